/*
 * Implements the part of the advertising facade that puts offers on screens: the start cover, the
 * red envelope alert, carousel pages, text links and article rows. A request goes through getZVAD,
 * then through a chain that reports the offers or gathers their pictures one by one, and at last
 * an AdBlock is made and handed to the answer. The facade keeps the covered window, the splash,
 * the reader, the ad types and the author between calls, and some taps read them later, so each
 * entry point sets what it needs before it asks.
 */
#include "AdBlock.h"
#include "AdPictures.h"
#include "LaunchSplash.h"
#include "ZVAdvRedBonusAlert.h"

#include <ads/service/ZVADGloble.h>
#include <ads/service/ZVAdvertisement.h>
#include <kit/screens/PhoneWindow.h>

namespace {

constexpr int offersInABlock = 2;

using Pictured = QList<std::pair<AdNews, QString>>;

ZVAdvertisement *advertising() { return ZVAdvertisement::sharedZVAdvertisement(); }

// One after the other.
void reportAll(QList<AdNews> offers, qint64 sum, QObject *context, const std::function<void(qint64)> &done)
{
    // Each answer starts the next report with a shorter list and a larger sum. Rewards of 3 and 4
    // give the sums 0, 3 and 7, and done gets 7.
    if (offers.isEmpty()) return done(sum);
    const QString ADId = offers.takeFirst().ADId;
    advertising()->browseContentADClickWithADId(
        ADId, context, [=](qint64 gold) { reportAll(offers, sum + gold, context, done); });
}

// Fetches the advertisements of a block, reports them and shows the sum of their coins; only then the block
// is made, if its screen is still there.
void fetchAndReport(const QString &userID, const QString &isAnon, QObject *context,
                    const std::function<void(const QList<AdNews> &)> &make)
{
    advertising()->getZVAD(
        {userID, AdType::content, isAnon, offersInABlock}, context, [=](const auto &offers) {
            // On a failure or an empty list make is never called, so the caller's answer stays out
            // too.
            if (!offers || offers->isEmpty()) return;
            // The facade is the context here, not the screen: reports and coins go on when the
            // reader leaves the screen, and the guarded pointer then only keeps the block from
            // being made.
            reportAll(*offers, 0, advertising(), [=, screen = QPointer(context)](qint64 sum) {
                ZVADGloble::earnMoneyWithCount(sum);
                if (screen) make(*offers);
            });
        });
}

// In their order; one whose picture cannot be had is left out.
void gatherPictures(QList<AdNews> offers, const Pictured &gathered, QObject *context,
                    const std::function<void(const Pictured &)> &done)
{
    // Each picture is awaited before the next is asked for, which keeps the order. Of offers A, B
    // and C, where B has no picture, done gets A and C.
    if (offers.isEmpty()) return done(gathered);
    const AdNews offer = offers.takeFirst();
    AdPictures::cachedOrDownloaded(offer, context, [=](const QString &file) {
        gatherPictures(offers, file.isEmpty() ? gathered : gathered + Pictured{{offer, file}}, context, done);
    });
}

void carouselADClicked(const AdNews &offer)
{
    // Type and reader are those that the facade holds at the tap, not those of the request that
    // made the page.
    advertising()->showAdvertisementDetails(
        offer.URL, AdActivation::click(offer.ADId, advertising()->adType, advertising()->reader));
}

void textLinkClicked(const AdNews &offer)
{
    // The author too is read at the tap, from what the latest link request left in the facade.
    advertising()->showAdvertisementDetails(
        offer.URL,
        AdActivation::click(offer.ADId, AdType::content, advertising()->reader, advertising()->authorid));
}

} // namespace

void ZVAdvertisement::layStartCover(PhoneWindow *window, double seconds, const QUrl &startPicture)
{
    // The exchange remembers the window and tells whether it was covered already, so a second call
    // for the same window lays no second splash and leaves the running one alone.
    if (std::exchange(m_coveredWindow, window) != window)
        m_splashView = new LaunchSplash(window, LaunchSplash::Manner::Countdown, seconds, startPicture);
}

void ZVAdvertisement::raiseStartCover()
{
    if (m_splashView) m_splashView->raise();
}

void ZVAdvertisement::showStartADVRequestTimeInterval(double seconds, const AdReader &reader,
                                                      const QColor &themeColor)
{
    // Does nothing when the app laid its cover on this window earlier; the request below then goes
    // to that splash, with its launch image and its time.
    layStartCover(PhoneWindow::key(), seconds, {});
    askForStartADV(reader, AdType::launch, themeColor);
}

void ZVAdvertisement::showStartADVDuration(double seconds, const AdReader &reader, const QColor &themeColor,
                                           const QString &ADType)
{
    // A window that was covered before gets neither a new splash nor a request, unlike in the
    // function above, which still asks.
    if (std::exchange(m_coveredWindow, PhoneWindow::key()) == PhoneWindow::key()) return;
    m_splashView = new LaunchSplash(PhoneWindow::key(), LaunchSplash::Manner::Duration, seconds);
    askForStartADV(reader, ADType, themeColor);
}

void ZVAdvertisement::askForStartADV(const AdReader &startReader, const QString &ADType,
                                     const QColor &themeColor)
{
    // The splash may be gone by now, and one that was asked must not have its reader and type
    // changed, since its reports still use them.
    if (!m_splashView || m_splashView->wasAsked()) return;
    // Reader and type must stand before ask(), which takes its query from the facade and not from
    // arguments.
    reader = startReader;
    startADType = ADType;
    setThemeColor(themeColor);
    m_splashView->ask();
}

bool ZVAdvertisement::showRedBonusAlertWithColor(const QColor &color)
{
    return ZVAdvRedBonusAlert::showWithSkinColor(color);
}

void ZVAdvertisement::getZVCarouselADImages(const AdQuery &query, double imageViewHeight,
                                            const QColor &themeColor, QObject *context,
                                            std::function<void(const QList<ViewController *> &)> answer)
{
    setThemeColor(themeColor);
    reader.userID = query.userID;
    adType = query.ADType;
    const auto makePages = [=](const Pictured &offers) {
        QList<ViewController *> pages;
        // The pages are made only when all pictures are settled, so the answer comes once, with
        // the whole set.
        for (const auto &[offer, file] : offers)
            pages.append(AdBlock::carouselPage(offer, file, imageViewHeight, carouselADClicked));
        answer(pages);
    };
    getZVAD(query, context, [=](const auto &offers) {
        // A failed request counts as an empty list here, so the caller still gets an answer, with
        // no pages.
        gatherPictures(offers.value_or(QList<AdNews>()), {}, context, makePages);
    });
}

void ZVAdvertisement::getZVLinkAds(const QString &userID, const QString &isAnon, const QString &authorId,
                                   QObject *context, Block answer)
{
    // Set before the request, since textLinkClicked reads it from the facade.
    authorid = authorId;
    fetchAndReport(userID, isAnon, context, [answer](const QList<AdNews> &offers) {
        answer(AdBlock::textLinks(offers, false, textLinkClicked));
    });
}

void ZVAdvertisement::getZVPlainLinkAds(const QString &userID, const QString &isAnon, const QString &authorId,
                                        QObject *context, Block answer, int ADNum)
{
    authorid = authorId;
    getZVAD({userID, AdType::content, isAnon, ADNum}, context, [answer](const auto &offers) {
        // These links are neither reported nor rewarded when they load, and the caller gets a null
        // block when there are no offers, so it must check for that.
        answer(offers && !offers->isEmpty() ? AdBlock::textLinks(*offers, true, textLinkClicked) : nullptr);
    });
}

void ZVAdvertisement::getDetailInfoAds(const QString &userID, const QString &isAnon, const QString &authorId,
                                       QObject *context, Block answer)
{
    // Unlike the text links, article rows hold their own author, so a later request for another
    // article does not change what they report; the reader is taken from the session at the tap.
    const auto open = [this, authorId](const AdNews &offer) {
        showDetailInfoAdsView(
            offer.URL, AdActivation::click(offer.ADId, AdType::content, AdReader::ofSession(), authorId));
    };
    fetchAndReport(userID, isAnon, context,
                   [=](const QList<AdNews> &offers) { answer(AdBlock::articleRows(offers, open)); });
}
