/*
 * Opens the coin screens and answers for the user's balance. An entry first stores the host's
 * colour in GoldModuleCommHelp, where the screens find it, and then makes its screen and pushes or
 * returns it. The last shown balance and the view that lies on the homes are shared by the whole
 * process, while the return button and the swipe belong to one GoldModule and go to the home it
 * makes.
 */
#include "GoldModule.h"

#include "GMFileUtil.h"
#include "home/MainCoinController.h"
#include "recharge/CashViewController.h"

#include <core/state/UserControl.h>
#include <core/widgets/notices/LibraryHuds.h>
#include <kit/screens/NavigationController.h>
#include <kit/text/JsonText.h>
#include <kit/text/Values.h>
#include <session/LoginAndRegister.h>

namespace {

// Guarded, because its owner may delete it at any time; then _menuView gives null.
QPointer<ViewController> menuView;

// The digits are kept together with the user they belong to, so after a change of user
// _userBalance gives an empty text and not the former user's coins.
struct
{
    QString userId, digits;
} shownBalance;

// What an absent value and a null have always been told as.
QString balanceIn(const LibraryReply &reply)
{
    // A reply without JSON gives an empty text, an object without "Data" gives "(null)", and
    // {"Data":null} gives "<null>". A caller that expects digits has to reckon with both words.
    if (reply.json().isUndefined()) return {};
    const QJsonValue balance = reply.object().value(u"Data");
    return balance.isUndefined() ? u"(null)"_s : balance.isNull() ? u"<null>"_s : Values::text(balance);
}

} // namespace

void GoldModule::addViewOnMainViewController(ViewController *view) { menuView = view; }

ViewController *GoldModule::_menuView() { return menuView; }

QString GoldModule::_userBalance()
{
    return shownBalance.userId == UserControl::userId() ? shownBalance.digits : QString();
}

void GoldModule::keepUserBalance(const QString &digits) { shownBalance = {UserControl::userId(), digits}; }

void GoldModule::showGoldMouleWithNavigationController(NavigationController *navigation,
                                                       const GMInitParameters &parameters,
                                                       const QColor &color)
{
    navigation->push(appearPresentGoldMouleWithParams(parameters, color), parameters.animated);
}

MainCoinController *GoldModule::appearPresentGoldMouleWithParams(const GMInitParameters &parameters,
                                                                 const QColor &color)
{
    // The colour has to be set before the screen is made, since screens may read it in their
    // constructors, as CashOutScreen does.
    GoldModuleCommHelp::shareInstance().setGMNavColor(color);
    auto *home = new MainCoinController(parameters, color, m_returnBtn);
    home->setRecognizer(m_recognizer);
    return home;
}

void GoldModule::clickToRechargeYourCount(NavigationController *navigation, const QColor &color)
{
    GoldModuleCommHelp::shareInstance().setGMNavColor(color);
    if (!UserControl::hasCerUserLogin()) return;
    GMInitParameters parameters;
    parameters.httpAuthHeader = UserControl::applicationContext();
    parameters.userID = UserControl::userId();
    // Without a credential the page is not opened at all.
    if (parameters.httpAuthHeader.isEmpty()) return LibraryHuds::sayFailed(navigation);
    // Nobody has set animated here, so it is false and the page appears without sliding in.
    navigation->push(new CashViewController(parameters), parameters.animated);
}

void GoldModule::getBalanceOfUser(QObject *context, std::function<void(const QString &)> answer)
{
    session()->whenCredentialIsReady(context, [=](const QString &credential) {
        // Read only when the credential has come, so the question is about whoever is the user by
        // then.
        const QString userId = UserControl::userId();
        if (credential.isEmpty() || userId.isEmpty()) return answer({});
        LibraryCall{GMFileUtil::getURLAddressByKey(u"GetBalanceURL"_s),
                    JsonText::filled(uR"({"userId":"%@"})"_s, {userId})}
            .send(context, [answer](const LibraryReply &reply) { answer(balanceIn(reply)); });
    });
}
