/*
 * Opens the lottery for a host and, at the start of the app, may lay an invitation to one over the
 * window. The invitation comes from a chain of requests: the offers for this user, then the name
 * and picture address of the chosen lottery, then the picture itself. Each answer starts the next
 * request, and an empty one ends the chain without a message. Both ways set the shared navigation
 * colour first, which other screens of the games read.
 */
#include "../GMFileUtil.h"
#include "../GoldModule.h"
#include "ActivityView.h"
#include "LotteryViewController.h"

#include <QJsonArray>
#include <core/state/UserControl.h>
#include <kit/look/ImageStore.h>
#include <kit/look/Photos.h>
#include <kit/screens/NavigationController.h>
#include <kit/screens/PhoneWindow.h>
#include <kit/storage/Bundle.h>
#include <kit/text/JsonText.h>
#include <kit/text/Values.h>
#include <kit/web/WebProfile.h>

namespace {

void sendForInvitation(const QString &key, const QString &body, std::function<void(const QJsonValue &)> then)
{
    const LibraryCall call{GMFileUtil::getURLAddressByKey(key), body};
    call.send(PhoneWindow::key(),
              [then = std::move(then)](const LibraryReply &reply) { then(reply.json()); });
}

// Below what lies over the window already: the start advertisement, or a screen that the reader has opened
// meanwhile.
void layBelowOthers(ViewController *invitation)
{
    // The overlays are listed before the invitation joins them, so the loop raises only the others
    // and the invitation ends up beneath them.
    PhoneWindow *window = PhoneWindow::key();
    const QList<ViewController *> others = window->overlays();
    window->lay(invitation);
    for (ViewController *other : others) window->raise(other);
}

void invite(const QJsonObject &lottery, const QJsonObject &advertisement)
{
    const QString picture = Values::text(lottery.value(u"m_Item3"));
    ImageStore::instance().fetch(picture, PhoneWindow::key(),
                                 [lottery, advertisement](const QByteArray &bytes) {
                                     // Bytes that give no picture size are not a usable picture,
                                     // and then no invitation appears.
                                     if (!Photos::sizeOfBytes(bytes).isEmpty())
                                         layBelowOthers(new ActivityView(lottery, advertisement));
                                 });
}

} // namespace

// Only makes the screen; showing it is left to the caller, as showLotteryViewWithLogin does by
// pushing it.
LotteryViewController *GoldModule::appearPresentLotteryViewWithLogin(LotteryHost level,
                                                                     const QColor &themeColor,
                                                                     std::function<void()> leave)
{
    GoldModuleCommHelp::shareInstance().setGMNavColor(themeColor);
    // The session cookie has to go before the screen is made, or its pages could go on with the
    // former session.
    WebProfile::deleteCookie(u"ASP.NET_SessionId"_s);
    return new LotteryViewController(level, themeColor, std::move(leave));
}

void GoldModule::showLotteryViewWithLogin(NavigationController *navigation, LotteryHost level,
                                          const QColor &themeColor, std::function<void()> leave)
{
    navigation->push(appearPresentLotteryViewWithLogin(level, themeColor, std::move(leave)));
}

void GoldModule::getLuckyViewWithNavigationController(const QColor &colorStyle)
{
    GoldModuleCommHelp::shareInstance().setGMNavColor(colorStyle);
    // Without an application context or a window the chain does not start, though the colour is
    // already set.
    if (UserControl::applicationContext().isEmpty() || !PhoneWindow::key()) return;
    // IsAnnon is "0" for a user who has logged in and "1" for a guest.
    const QString who =
        JsonText::filled(uR"({"dto":{"AppId":"%@","IsAnnon":"%@","UserId":"%@"}})"_s,
                         {Bundle::infoText(Bundle::appId), UserControl::hasCerUserLogin() ? u"0"_s : u"1"_s,
                          UserControl::userId()});
    sendForInvitation(u"GetCatechismAdURL"_s, who, [](const QJsonValue &offers) {
        const QJsonObject chosen = ActivityView::LotteryNoRemind(offers.toArray());
        if (chosen.isEmpty()) return;
        const QString which = JsonText().add("lotteryId", Values::text(chosen.value(u"BizId"))).text();
        // The chosen offer travels along in the capture, because the invitation needs it together
        // with the lottery's details.
        sendForInvitation(u"GetLotteryPicAndNameByLidURL"_s, which, [chosen](const QJsonValue &reply) {
            const QJsonObject lottery = reply[u"Data"].toObject();
            if (!lottery.isEmpty()) invite(lottery, chosen);
        });
    });
}
