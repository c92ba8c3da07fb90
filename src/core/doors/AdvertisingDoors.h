#pragma once

#include "Doors.h"

#include <QColor>
#include <QUrl>
#include <core/records/AdNews.h>

class PhoneWindow;

// The places of advertisements, as the service numbers them.
namespace AdType {

inline constexpr QLatin1StringView launch{"0"};
inline constexpr QLatin1StringView carousel{"1"}; // among the headlines
inline constexpr QLatin1StringView content{"2"};  // text links, and the rows under an article
inline constexpr QLatin1StringView stream{"22"};
inline constexpr QLatin1StringView wholeColumn{"23"};

} // namespace AdType

// Advertisements and their pages. A place is one of AdType.
struct AdvertisingDoors : DoorsOf<AdvertisingDoors>
{
    // With the window, before anything is seen: covers it with the launch image (or the given picture) until
    // the start advertisement has had its time.
    Door<void(PhoneWindow *, const QUrl &startPicture)> layStartCover;
    // When the home stands and the launch login has ended, in this order; the advertisement not when that
    // login has used up its time.
    Door<void()> showRedEnvelopeOrLuckyView;
    Door<void()> showStartAdvertisement;

    // The offers for a place. A fetch that fails does not answer.
    Door<void(const QString &place, QObject *context, std::function<void(const QList<AdNews> &)>)>
        advertisements;
    // One view for the end of an article.
    Door<void(QObject *context, std::function<void(ViewController *)>)> articleAdvertisement;
    // The reader has seen it: reports that.
    Door<void(const QString &place, const QString &id)> advertisementShown;
    // The reader has tapped it: reports that and opens its page.
    Door<void(const QString &place, const AdNews &)> openAdvertisement;
    // The screen that presents the advertisements' pages from now on.
    Door<void(ViewController *screen)> advertisementPresenter;

    // Each lays its page over the window, in a navigation of its own. No click is reported.
    Door<void(const QString &address, const QString &title, const QColor &)> landingPage;
    // The red envelopes, for the message that announced one.
    Door<void(const QString &messageId, const QColor &)> wallet;
};
