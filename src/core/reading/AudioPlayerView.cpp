/*
 * Mirrors an audio player in a small bar: its state, position, length and labels. Two signals of
 * the player drive it, the public state for the refresh timer and the internal state for the
 * loading mark, while tick() reads the position. Button presses go to the delegate, whereas the
 * slider and the swipe act on the player directly. Interruptions of the audio session pause the
 * player and may resume it.
 */
#include "AudioPlayerView.h"

#include <core/service/NetEngine.h>
#include <core/state/Notifications.h>
#include <core/widgets/notices/Toasts.h>
#include <kit/NotificationCenter.h>
#include <kit/dialogs/Hud.h>

namespace {

constexpr int refreshTime = 250;

QString timeText(double seconds)
{
    // Fractions are cut off: 125.9 gives "02:05". There are no hours, so 3725 gives "62:05".
    const int whole = int(seconds);
    return u"%1:%2"_s.arg(whole / 60, 2, 10, QLatin1Char('0')).arg(whole % 60, 2, 10, QLatin1Char('0'));
}

} // namespace

AudioPlayerView::AudioPlayerView(QObject *parent) : ViewController(u"News/Core/AudioPlayerBar.qml"_s, parent)
{
    AudioSession *session = &AudioSession::instance();
    connect(session, &AudioSession::interrupted, this, &AudioPlayerView::interrupted);
    connect(session, &AudioSession::claimed, this, &AudioPlayerView::interrupted);
    connect(session, &AudioSession::routeChanged, this, [this](const QString &route) {
        if (route != u"Speaker" || !m_player) return;
        // Cleared so that the end of an earlier interruption does not start the sound again over
        // the speaker.
        m_wasInterrupted = false;
        m_player->pause();
    });
    connect(&m_timer, &ClockTimer::fired, this, &AudioPlayerView::tick);
}

// The player reports one failure in several ways.
void AudioPlayerView::sayOffline()
{
    const QString text = u"网络连接失败啦！请连接网络"_s;
    if (!Hud::texts().contains(text)) Toasts::displayHudError(text);
}

void AudioPlayerView::setAudioPlayer(AudioPlayer *player)
{
    // The old player must be let go first, or its signals would go on changing a bar that shows
    // another one.
    if (m_player) m_player->disconnect(this);
    m_player = player;
    if (player) {
        connect(player, &AudioPlayer::stateChanged, this, &AudioPlayerView::publicStateChanged);
        connect(player, &AudioPlayer::internalStateChanged, this, &AudioPlayerView::internalStateChanged);
        connect(player, &AudioPlayer::finishedPlaying, this, &AudioPlayerView::finishedPlaying);
        connect(player, &AudioPlayer::encounteredError, this, [this] {
            sayOffline();
            setLoading(false);
        });
    }
    Q_EMIT changed();
}

void AudioPlayerView::setupTimer()
{
    if (m_player && !m_timer.isActive()) m_timer.start(refreshTime, true);
}

void AudioPlayerView::tick()
{
    const double duration = m_player && m_player->isBusy() ? m_player->duration() : 0;
    // While the slider is held nothing is refreshed, or the position would jump back under the
    // finger.
    if (m_held) return;
    // Without a known duration the position falls to 0, but length and labels keep their last
    // values.
    m_position = duration > 0 ? m_player->progress() : 0;
    if (duration > 0) {
        m_length = duration;
        m_progessLabel = timeText(m_position);
        m_durationLabel = timeText(duration);
    }
    Q_EMIT changed();
}

void AudioPlayerView::sliderChanged(double seconds)
{
    if (!m_player) return;
    // The slider stops one second before the end: with a length of 200, 199.5 becomes 199.
    m_position = m_length - seconds < 1 ? m_length - 1 : seconds;
    m_player->seekToTime(m_position);
    m_progessLabel = timeText(m_player->progress());
    Q_EMIT changed();
}

void AudioPlayerView::palyAudio()
{
    if (!APIRequest::isReachable()) return sayOffline();
    m_wasInterrupted = false; // the reader decides
    if (m_delegate) m_delegate->audioPlayerViewPlayFromHTTPSelected(this);
}

void AudioPlayerView::publicStateChanged(AudioPlayer::State state)
{
    if (state == AudioPlayer::State::Error) sayOffline();
    if (state == AudioPlayer::State::Playing) {
        setupTimer();
        // Refreshes at once instead of waiting 250 ms for the timer.
        tick();
    }
    Q_EMIT changed();
}

void AudioPlayerView::internalStateChanged(AudioPlayer::InternalState state)
{
    using State = AudioPlayer::InternalState;
    switch (state) {
    case State::Playing:
    case State::WaitingForQueueToStart:
    case State::Paused:
    case State::Stopped:
        return setLoading(false);
    case State::Initialised:
    case State::Running:
    case State::Stopping:
        break;
    case State::Error:
        // While loading, the message is left to encounteredError, which also ends the loading.
        if (!m_isShowHUD) sayOffline();
        break;
    default:
        // States not named above count as waiting for data. Once the loading mark is set, further
        // ones do not ask again.
        if (!m_isShowHUD) fetching();
    }
    Q_EMIT changed();
}

void AudioPlayerView::fetching()
{
    if (APIRequest::isReachable()) return setLoading(true);
    m_player->pause();
    sayOffline();
}

void AudioPlayerView::finishedPlaying()
{
    Toasts::hideHUD();
    rewind();
}

void AudioPlayerView::dismiss()
{
    // This also covers a bar without a player, so m_player can be used below.
    if (!isPaused()) return;
    m_wasInterrupted = false;
    m_player->stop();
    rewind();
    Q_EMIT dismissed();
}

void AudioPlayerView::rewind()
{
    m_position = 0;
    m_progessLabel = u"00:00"_s;
    Q_EMIT changed();
    NotificationCenter::instance().post(Notifications::audioStateChanged);
}

void AudioPlayerView::setLoading(bool loading)
{
    m_isShowHUD = loading;
    Q_EMIT changed();
}

void AudioPlayerView::interrupted(bool begins)
{
    if (!m_player) return;
    if (begins) {
        // A player that is idle or already paused is not marked, so the end of the interruption
        // does not start what the reader had paused. A second beginning leaves an earlier mark in
        // place.
        if (!m_player->isBusy() || m_player->state() == AudioPlayer::State::Paused) return;
        m_wasInterrupted = true;
        m_player->pause();
    } else if (std::exchange(m_wasInterrupted, false)) {
        m_player->resume();
    }
}
