/*
 * Plays one audio item at a time through a shared bar and keeps that bar floating over the window.
 * The bar is fetched at the first play(); from then on the player's state changes lead to
 * followPlayer(), which shows the bar and tells the lists. The bar leaves when the track ends,
 * fails or is dismissed, and is set aside while the keyboard or a registered panel is up.
 */
#include "AudioNews.h"

#include <core/doors/FrameDoors.h>
#include <core/records/News.h>
#include <core/service/NetEngine.h>
#include <core/state/Notifications.h>
#include <kit/NotificationCenter.h>
#include <kit/device/Keyboard.h>
#include <kit/network/WebAddress.h>
#include <kit/screens/PhoneWindow.h>

namespace {

using State = AudioPlayer::State;

constexpr QSizeF audioBarSize{300, 54};

} // namespace

AudioNews::AudioNews(QObject *parent) : QObject(parent)
{
    NotificationCenter::instance().observe(Notifications::audioTrackChosen, this,
                                           [this](const Notification &) { pauseOrResume(); });
    connect(&Keyboard::instance(), &Keyboard::changed, this, &AudioNews::stepAside);
}

// Nothing plays on without a window, and the bar's view cannot move to the next one.
AudioNews::~AudioNews()
{
    if (!player()) return;
    // Disconnected before the stop, so that the state change it may cause does not reach an object
    // that is being destroyed.
    player()->disconnect(this);
    player()->stop();
    delete m_bar->existingItem();
}

AudioNews &AudioNews::shared()
{
    static QPointer<AudioNews> audio;
    // The window owns the object. When it goes, the QPointer becomes null and the next call makes
    // a new one for the window of that time.
    if (!audio) audio = new AudioNews(PhoneWindow::key());
    return *audio;
}

void AudioNews::takeBar()
{
    m_bar = FrameDoors::open().audioBar();
    m_floating = std::make_unique<FloatingBar>(m_bar, audioBarSize);
    connect(player(), &AudioPlayer::stateChanged, this, &AudioNews::followPlayer);
    const auto leave = [this] { m_bar->leaveCarrier(); };
    connect(player(), &AudioPlayer::finishedPlaying, this, leave);
    connect(player(), &AudioPlayer::encounteredError, this, leave);
    connect(m_bar, &AudioPlayerView::dismissed, this, leave);
}

void AudioNews::play(const News &news)
{
    if (!player()) takeBar();
    // The same item under way is treated like a press on the bar's button. Once it has ended it is
    // no longer busy, and plays from the address again below.
    if (player()->address() == news.newsUrl && player()->isBusy()) return m_bar->palyAudio();
    if (!WebAddress::isWeb(news.newsUrl) || !APIRequest::isReachable()) return AudioPlayerView::sayOffline();
    player()->play(news.newsUrl);
}

void AudioNews::followPlayer()
{
    PhoneWindow *window = PhoneWindow::key();
    // A player that is no longer busy does not hide the bar here; that is left to the connections
    // made in takeBar().
    if (player() && player()->isBusy() && window) m_floating->show(window);
    stepAside();
    Q_EMIT changed();
}

bool AudioNews::isPlaying(const QString &address) const
{
    return player() && player()->address() == address && player()->isBusy() &&
           player()->state() != State::Paused;
}

void AudioNews::pauseOrResume()
{
    if (player()) player()->state() == State::Paused ? player()->resume() : player()->pause();
}

void AudioNews::makeRoomFor(ViewController *panel)
{
    m_panel = panel;
    connect(panel, &ViewController::appearedChanged, this, &AudioNews::stepAside);
    // The QPointer is already null when destroyed() arrives, so stepAside() no longer counts the
    // panel and the bar can come back.
    connect(panel, &QObject::destroyed, this, &AudioNews::stepAside);
}

void AudioNews::stepAside()
{
    if (m_floating)
        m_floating->setAside(Keyboard::instance().isShown() || (m_panel && m_panel->hasAppeared()));
}
