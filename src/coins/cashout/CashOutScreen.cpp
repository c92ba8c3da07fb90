/*
 * The common ground of the cash-out screens: the colours of bar and buttons, the way out, short
 * messages, and questions to the coin service. A screen builds a question with call and sends it
 * with ask, which keeps the waiting sign alive until the answer has been handled.
 */
#include "CashOutScreen.h"

#include "../GMFileUtil.h"
#include "../GoldModuleCommHelp.h"

#include <core/state/UserControl.h>
#include <core/widgets/bar/WayBack.h>
#include <kit/dialogs/Alert.h>
#include <kit/screens/NavigationController.h>
#include <kit/text/JsonText.h>

CashOutScreen::CashOutScreen(const QString &viewFile, const QString &title,
                             const GMInitParameters &parameters, const QColor &plainButton)
    : FormScreen(u"News/Coins/"_s + viewFile, title), m_parameters(parameters),
      m_user([this] { leaveCashOut(false); }), m_plainButton(plainButton)
{
    nav()->setColor(GoldModuleCommHelp::shareInstance().getGMNavColor());
}

// The hosts' button pictures are in the theme's colour.
QColor CashOutScreen::buttonColor() const
{
    // A host's picture outranks the screen's own colour; the bar's accent is used when neither is
    // given.
    if (!m_parameters.btImageName.isEmpty()) return UserControl::themeColor();
    return m_plainButton.isValid() ? m_plainButton : nav()->accent();
}

void CashOutScreen::leaveCashOut(bool animated)
{
    NavigationController *navigation = navigationController();
    if (!navigation) return;
    ViewController *opener = nullptr;
    for (ViewController *screen : navigation->screens()) {
        // Stops at the first cash-out screen, so all of them go at once: from home, coins,
        // cash-out, card form it returns to coins.
        if (qobject_cast<CashOutScreen *>(screen)) break;
        opener = screen;
    }
    navigation->popTo(opener, animated);
}

void CashOutScreen::backBtnClicked() { popIfTopmost(this); }

void CashOutScreen::say(const QString &message, QObject *context, std::function<void()> afterwards)
{
    // The single button's index is ignored, and an empty function is allowed.
    Alert::show({}, message, {u"确定"_s}, context, [afterwards = std::move(afterwards)](int) {
        if (afterwards) afterwards();
    });
}

LibraryCall CashOutScreen::call(const QString &key, const QString &pattern, const QStringList &values)
{
    return {GMFileUtil::getURLAddressByKey(key), JsonText::filled(pattern, values)};
}

LibraryCall CashOutScreen::accountsCall() const
{
    return call(u"GetWithdrawAccountsURL"_s, uR"({"ownerId":"%@",})"_s, {userId()});
}

void CashOutScreen::ask(const LibraryCall &call, const HeldSign &sign, LibraryAnswer answer)
{
    // Without a connection nothing is sent and the answer is never called, so no caller may rely
    // on it for cleaning up.
    if (!LibraryHuds::isConnectionAvailable(this)) return;
    call.send(this, [sign, answer = std::move(answer)](const LibraryReply &reply) { answer(reply); });
}
