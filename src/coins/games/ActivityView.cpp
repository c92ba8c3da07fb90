/*
 * Invites to a lottery and remembers which ones have been answered. Joining asks for the login
 * first, then lays the lottery's page over the window and closes the invitation by the same path
 * as a plain dismissal. With an official login that path writes the lottery's id to a property
 * list among the documents, and LotteryNoRemind reads the same list to choose an advertisement
 * that is still to be offered.
 */
#include "ActivityView.h"

#include "../GMFileUtil.h"
#include "../PhoneBinding.h"
#include "ActivityViewController.h"
#include "GameAddress.h"

#include <QJsonArray>
#include <core/doors/AccountDoors.h>
#include <kit/screens/NavigationController.h>
#include <kit/screens/PhoneWindow.h>
#include <kit/storage/Bundle.h>
#include <kit/storage/Files.h>
#include <kit/storage/PropertyList.h>
#include <kit/text/Values.h>
#include <session/LoginAndRegister.h>

namespace {

// From the lottery's id to that of the advertisement.
QString dismissedActivities() { return Files::documents() + u"/lotteryTemp"_s; }

} // namespace

ActivityView::ActivityView(const QJsonObject &dictionary, const QJsonObject &lotteryDic)
    : ViewController(u"News/Coins/ActivityDialog.qml"_s),
      m_pictureAddress(Values::text(dictionary.value(u"m_Item3"))), m_lottDic(lotteryDic)
{
    setTitle(Values::text(dictionary.value(u"m_Item2")));
    setFrame({0, 0, 320, 480});
    GameAddress::renewDeviceId();
}

QString ActivityView::getUrlParameter(const QString &advertisement)
{
    return Address::filled(u"userId=%@&sessionId=%@&appId=%@&ADId=%@&"
                           "changeOrg=00000000-0000-0000-0000-000000000000&deviceId=%@"_s,
                           {session()->getUserID(), session()->getSessionId(),
                            Bundle::infoText(Bundle::appId), advertisement, GameAddress::deviceId()});
}

void ActivityView::ActivityButtonClickedGo()
{
    if (session()->needsLogin()) return ActivityViewController::clickToLogin();
    if (!carrier()) return; // the second half of a double click
    // Takes the advertisement by value and not the view, as the lottery's page may ask for its
    // address again after this invitation has closed. User and session are read at each call, so a
    // load after a new login names the new ones.
    const auto address = [advertisement = Values::text(m_lottDic.value(u"ADId"))] {
        return GMFileUtil::getURLAddressByKey(u"LuckyComeURL"_s) + getUrlParameter(advertisement);
    };
    PhoneWindow::key()->lay(new NavigationController(new ActivityViewController(address)),
                            ScreenList::Slide::FromRight);
    ActivityButtonClick();
}

void ActivityView::ActivityButtonClick()
{
    // Without an official login nothing is noted, and LotteryNoRemind can offer the same lottery
    // again.
    if (session()->isUserOfficialLogin()) markActivityBizId();
    leaveCarrier();
}

void ActivityView::markActivityBizId() const
{
    // The whole list is read, extended and written back, so that earlier lotteries stay in it; an
    // id that is there already only gets its advertisement replaced.
    QVariantMap dismissed = PropertyList::readDictionary(dismissedActivities());
    dismissed.insert(Values::text(m_lottDic.value(u"BizId")), Values::text(m_lottDic.value(u"ADId")));
    PropertyList::write(dismissedActivities(), dismissed);
}

QJsonObject ActivityView::LotteryNoRemind(const QJsonArray &advertisements)
{
    const QVariantMap dismissed = PropertyList::readDictionary(dismissedActivities());
    for (const QJsonValue advertisement : advertisements)
        if (!dismissed.contains(Values::text(advertisement[u"BizId"]))) return advertisement.toObject();
    return {};
}

void ActivityView::judgeMentIsOrNotBindPhone(std::function<void(bool)> answer)
{
    askWhetherPhoneIsBound(this, std::move(answer));
}

void ActivityView::alertViewWillDismiss(int button)
{
    if (button == 1) AccountDoors::open().bindPhone(nullptr);
}
