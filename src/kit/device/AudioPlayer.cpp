/*
 * Fetches a whole sound over HTTP, hands it to an engine and starts it once the engine reports it
 * as opened. m_isOpening and m_isOpen follow that path, while m_waits holds back the start when a
 * pause came first. The audio session beside it is one shared object that keeps route, claims and
 * proximity monitoring and signals changes to whoever listens.
 */
#include "AudioPlayer.h"

#include <kit/Log.h>
#include <kit/network/HttpClient.h>

// The media library takes long to load: not before there is a sound.
void AudioPlayer::makeEngine()
{
    m_engine = AudioEngine::make();
    connect(m_engine.get(), &AudioEngine::opened, this, [this] {
        // stop() clears this flag, so an opening that is reported late does not start a sound
        // nobody wants any more.
        if (!std::exchange(m_isOpening, false)) return; // stopped in the meantime
        m_isOpen = true;
        if (!m_waits) start();
    });
    connect(m_engine.get(), &AudioEngine::failed, this, &AudioPlayer::fail);
    connect(m_engine.get(), &AudioEngine::ended, this, [this] {
        enter(InternalState::Stopped, State::Stopped);
        Q_EMIT finishedPlaying(m_address);
    });
}

AudioPlayer::~AudioPlayer()
{
    // The engine is destroyed after this body has run; its signals must not reach a player that is
    // half gone.
    if (m_engine) m_engine->disconnect(this);
}

bool AudioPlayer::isBusy() const
{
    return m_state == State::Running || m_state == State::Playing || m_state == State::Paused;
}

void AudioPlayer::enter(InternalState internalState, State state)
{
    // Values are stored before their signals, and entering the same state again is silent. From
    // WaitingForData to WaitingForQueueToStart only the internal signal is sent, as both belong to
    // Running.
    if (std::exchange(m_internalState, internalState) != internalState)
        Q_EMIT internalStateChanged(internalState);
    // Whoever heard that may have asked for something else.
    if (m_internalState == internalState && std::exchange(m_state, state) != state)
        Q_EMIT stateChanged(state);
}

void AudioPlayer::play(const QString &address)
{
    // Cancels the request under way and silences the old sound. It comes before the new address is
    // set, so listeners to the stop still read the old one.
    stop();
    m_address = address;
    enter(InternalState::WaitingForData, State::Running);
    const HttpRequest request{.method = "GET", .address = address, .timeout = 30'000, .limit = 0};
    HttpClient::instance().send(request, this, [this](const HttpReply &reply) {
        if (reply.status == 200)
            arrived(reply.body);
        else
            fail(reply.arrived() ? u"status %1"_s.arg(reply.status) : reply.error);
    });
}

void AudioPlayer::arrived(const QByteArray &sound)
{
    Q_EMIT finishedBuffering(m_address);
    // A sound paused while it was fetched stays Paused, but is opened all the same, ready for
    // resume().
    if (!m_waits) enter(InternalState::WaitingForQueueToStart, State::Running);
    // Set before open(), in case the engine reports back during that call.
    m_isOpening = true;
    if (!m_engine) makeEngine();
    m_engine->open(sound);
}

void AudioPlayer::start()
{
    m_engine->play();
    enter(InternalState::Playing, State::Playing);
    // Sent once for each play(), not again after a pause.
    if (!std::exchange(m_hasStarted, true)) Q_EMIT startedPlaying(m_address);
}

void AudioPlayer::pause()
{
    if (m_state != State::Running && m_state != State::Playing) return;
    // If the sound is not open yet, this alone keeps the opened handler from starting it.
    m_waits = true;
    if (m_isOpen) m_engine->pause();
    enter(InternalState::Paused, State::Paused);
}

void AudioPlayer::resume()
{
    if (m_state != State::Paused) return;
    m_waits = false;
    // Without an open sound there is nothing to start yet; with m_waits cleared, the opened
    // handler will do it.
    if (m_isOpen)
        start();
    else
        enter(InternalState::WaitingForData, State::Running);
}

void AudioPlayer::stop()
{
    HttpClient::instance().cancel(this);
    if (m_isOpen) m_engine->pause();
    // Reset before the state changes, because a listener may call play() at once and its new flags
    // must last. After an error the state stays Error.
    m_isOpening = m_isOpen = m_waits = m_hasStarted = false;
    if (isBusy()) enter(InternalState::Stopped, State::Stopped);
}

void AudioPlayer::seekToTime(double seconds)
{
    // Ignored until the sound is open. In a sound of 12 seconds, 15 becomes 12 and -3 becomes 0.
    if (m_isOpen) m_engine->seek(qBound(0.0, seconds, duration()));
}

double AudioPlayer::duration() const { return m_isOpen ? m_engine->duration() : 0; }

double AudioPlayer::progress() const { return m_isOpen ? m_engine->position() : 0; }

void AudioPlayer::fail(const QString &reason)
{
    // A failure that arrives after a stop or an end is of no interest, and a second one is not
    // reported again.
    if (!isBusy()) return;
    qCWarning(moduleLog, "%s cannot be played: %s", qPrintable(m_address), qPrintable(reason));
    m_isOpen = false;
    enter(InternalState::Error, State::Error);
    Q_EMIT encounteredError(reason);
}

AudioSession &AudioSession::instance()
{
    static AudioSession session;
    return session;
}

void AudioSession::changeRoute(const QString &route)
{
    if (std::exchange(m_route, route) != route) Q_EMIT routeChanged(route);
}

void AudioSession::claim(const QObject *claimant, bool claims)
{
    // Removing before appending lets a claimant count once however often it claims. Only the first
    // claim and the last release are signalled: A claims (true), B claims, A releases, B releases
    // (false).
    const bool wasFree = m_claimants.isEmpty();
    m_claimants.removeOne(claimant);
    if (claims) m_claimants.append(claimant);
    if (wasFree != m_claimants.isEmpty()) Q_EMIT claimed(wasFree);
}

void AudioSession::holdToEar(bool near)
{
    if (m_proximityMonitored) Q_EMIT proximityChanged(near);
}
