/*
 * Runs the launch cover from the moment it is laid until it leaves the window. The constructor
 * starts the waiting time, ask() requests the offers, and the last offer's picture is downloaded
 * and then shown and reported. The flag m_isShowStartAD guards each asynchronous step: once it is
 * false, late answers change nothing. In the Countdown manner the arrival of an offer replaces the
 * waiting time by a download limit and then a countdown; in the Duration manner the first timer
 * alone sets the end, whatever arrives.
 */
#include "LaunchSplash.h"

#include "AdPictures.h"

#include <ads/service/ZVAdvertisement.h>
#include <kit/Log.h>
#include <kit/screens/PhoneWindow.h>

namespace {

constexpr int oneSecond = 1'000, longestDownload = 10'000; // milliseconds

} // namespace

LaunchSplash::LaunchSplash(PhoneWindow *window, Manner manner, double seconds, const QUrl &startPicture)
    : ViewController(u"News/Ads/LaunchSplashView.qml"_s), m_window(window), m_manner(manner),
      m_startPicture(startPicture)
{
    connect(&m_startADTimer, &ClockTimer::fired, this, &LaunchSplash::timeIsUp);
    connect(&m_countdown, &ClockTimer::fired, this, &LaunchSplash::changeADTime);
    m_startADTimer.start(qRound(seconds * oneSecond));
    window->lay(this);
}

void LaunchSplash::raise() { m_window->raise(this); }

void LaunchSplash::ask()
{
    // Set even when the time is already up, so that the facade does not ask this cover a second
    // time.
    m_wasAsked = true;
    if (!m_isShowStartAD) return;
    ZVAdvertisement *facade = ZVAdvertisement::sharedZVAdvertisement();
    qCDebug(moduleLog, "开始请求广告");
    facade->getZVAD({facade->reader.userID, facade->startADType, facade->reader.isAnon}, this,
                    [this](const std::optional<QList<AdNews>> &offers) {
                        qCDebug(moduleLog, "请求广告结束");
                        if (m_isShowStartAD) offersArrived(offers.value_or(QList<AdNews>()));
                    });
}

void LaunchSplash::offersArrived(const QList<AdNews> &offers)
{
    if (offers.isEmpty()) return nothingToShow();
    m_ADDic = offers.last();
    if (countsDown()) {
        // An offer came in time, so the waiting time no longer ends the cover. The download gets
        // ten seconds of its own, and a cover still without a picture then leaves.
        m_startADTimer.stop();
        Clock::after(longestDownload, this, [this] {
            if (!isShowing()) end();
        });
    }
    AdPictures::downloadAndKeep(m_ADDic, this, [this](const QString &file) {
        if (m_isShowStartAD) file.isEmpty() ? nothingToShow() : show(file);
    });
}

void LaunchSplash::show(const QString &file)
{
    // The picture is set before the signal, because the view rereads showing, words and takesTap
    // on it, and a filled m_picture is what makes isShowing() true.
    m_picture = QUrl::fromLocalFile(file);
    Q_EMIT shown();
    raise();
    if (countsDown()) m_countdown.start(oneSecond, true);
    ZVAdvertisement *facade = ZVAdvertisement::sharedZVAdvertisement();
    facade->report(AdActivation::impression(m_ADDic.ADId, facade->startADType, facade->reader));
}

void LaunchSplash::nothingToShow()
{
    // With a fixed duration the launch image simply stays until its timer fires.
    if (countsDown()) end();
}

void LaunchSplash::timeIsUp()
{
    // Cleared first, so an answer during the extra second is ignored. With a countdown and an
    // interval of 5 seconds, a cover without an offer leaves after about 6.
    m_isShowStartAD = false;
    countsDown() ? Clock::after(oneSecond, this, [this] { end(); }) : end();
}

void LaunchSplash::changeADTime()
{
    // From 3, the first tick leaves 2, the second leaves 1, and the third ends the cover, so the
    // view never gets a 0.
    if (m_adMaxShowTime == 1) return end();
    --m_adMaxShowTime;
    Q_EMIT ticked();
}

void LaunchSplash::startADClicked()
{
    if (!isShowing() || !takesTap()) return;
    ZVAdvertisement *facade = ZVAdvertisement::sharedZVAdvertisement();
    facade->showAdvertisementDetails(
        m_ADDic.URL, AdActivation::click(m_ADDic.ADId, facade->startADType, facade->reader),
        countsDown() ? ZVAdvertisement::From::Presenter : ZVAdvertisement::From::WindowRoot);
}

void LaunchSplash::end()
{
    m_isShowStartAD = false;
    // The end can come from a skip while the timers run; both stop here, so neither fires into a
    // cover that is leaving.
    m_startADTimer.stop();
    m_countdown.stop();
    leaveCarrier();
}
