/*
 * Passes the app's wishes about advertising on to the one shared facade, and fills in the
 * session's reader and the theme colour where the facade wants them. At the start the cover is
 * laid first and the request for its advertisement comes later; both go to the same splash.
 * Nothing is stored here.
 */
#include "AppAdvertising.h"

#include <ads/service/ZVADGloble.h>
#include <ads/service/ZVAdvertisement.h>
#include <core/doors/CoinDoors.h>
#include <core/state/UserControl.h>
#include <session/LoginAndRegister.h>

namespace {

constexpr double startInterval = 5.0; // seconds

ZVAdvertisement *library() { return ZVAdvertisement::sharedZVAdvertisement(); }

} // namespace

namespace AppAdvertising {

void layStartCover(PhoneWindow *window, const QUrl &startPicture)
{
    library()->setIsTUWEN(true);
    library()->layStartCover(window, startInterval, startPicture);
}

void showRedEnvelopeOrLuckyView()
{
    // The alert refuses when the reader has no id, has been greeted before, or there is no key
    // window; the lucky view then takes its place.
    if (!ZVAdvertisement::showRedBonusAlertWithColor(UserControl::themeColor()))
        CoinDoors::open().luckyView();
    // Last, because the alert or the lucky view may just have been laid over the start cover.
    library()->raiseStartCover();
}

void showStartAdvertisement()
{
    // The interval counts only if no cover lies on the key window yet; a cover laid earlier keeps
    // the time it was started with.
    library()->showStartADVRequestTimeInterval(startInterval, AdReader::ofSession(),
                                               UserControl::themeColor());
}

// A new reader has no id until the launch login has ended.
void advertisements(const QString &place, QObject *context, std::function<void(const QList<AdNews> &)> answer)
{
    session()->afterLaunchLogin(context, [=] {
        // Id and anonymity are read inside the callback, so they are those after the login, not
        // those at the time of the call.
        library()->getZVAD({ZVADGloble::userId(), place, ZVADGloble::isAnon()}, context,
                           [answer](const auto &offers) {
                               // A request without a result gives the caller no answer at all,
                               // while an empty list is passed on.
                               if (offers) answer(*offers);
                           });
    });
}

void articleAdvertisement(QObject *context, std::function<void(ViewController *)> answer)
{
    // There is no author here; the text "null" stands for that and goes bare into the click
    // report.
    library()->getDetailInfoAds(ZVADGloble::userId(), ZVADGloble::isAnon(), u"null"_s, context,
                                std::move(answer));
}

void advertisementShown(const QString &place, const QString &id) { library()->browseADWithADId(id, place); }

void openAdvertisement(const QString &place, const AdNews &offer)
{
    library()->adOnClickWithADId(offer.ADId, place, offer.URL, UserControl::themeColor());
}

void landingPage(const QString &address, const QString &title, const QColor &color)
{
    title.isEmpty() ? library()->ZVCommunicate(color, address)
                    : library()->ZVCommunicate(color, address, title);
}

void wallet(const QString &messageId, const QColor &color)
{
    library()->ZVCommunicateRedBonus(color, messageId);
}

} // namespace AppAdvertising
