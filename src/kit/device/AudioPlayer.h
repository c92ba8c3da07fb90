#pragma once

#include "AudioEngine.h"

// Plays sounds from http addresses, one at a time.
class AudioPlayer : public QObject
{
    Q_OBJECT
public:
    // What the player does, as people see it.
    enum class State { Ready, Running, Playing, Paused, Stopped, Error, Disposed };
    // What it does behind that.
    enum class InternalState {
        Initialised,
        Running,
        Playing,
        StartingThread,
        WaitingForData,
        WaitingForQueueToStart,
        Paused,
        Rebuffering,
        Stopping,
        Stopped,
        Disposed,
        Error
    };

    using QObject::QObject;
    ~AudioPlayer() override;

    void play(const QString &address);
    void pause();
    // Goes on after a pause.
    void resume();
    void stop();
    void seekToTime(double seconds);

    // The sound that was last asked for.
    QString address() const { return m_address; }
    State state() const { return m_state; }
    InternalState internalState() const { return m_internalState; }
    // A sound is being fetched, played or paused.
    bool isBusy() const;
    // In seconds; 0 as long as they are unknown.
    double duration() const;
    double progress() const;

Q_SIGNALS:
    void stateChanged(AudioPlayer::State state);
    void internalStateChanged(AudioPlayer::InternalState state);
    void encounteredError(const QString &reason);
    void startedPlaying(const QString &address);
    void finishedBuffering(const QString &address);
    void finishedPlaying(const QString &address);

private:
    void makeEngine();
    void enter(InternalState internalState, State state);
    void arrived(const QByteArray &sound);
    void start();
    void fail(const QString &reason);

    std::unique_ptr<AudioEngine> m_engine;
    QString m_address;
    State m_state = State::Ready;
    InternalState m_internalState = InternalState::Initialised;
    bool m_isOpening = false;
    bool m_isOpen = false;
    bool m_hasStarted = false;
    bool m_waits = false; // paused before there was anything to play
};

// Where the phone's sound comes out, and the calls that interrupt it.
class AudioSession : public QObject
{
    Q_OBJECT
public:
    // While it may record, the phone plays through its earpiece.
    enum class Category { Playback, PlayAndRecord };

    static AudioSession &instance();

    // "Speaker" or "Headphone".
    QString route() const { return m_route; }
    void changeRoute(const QString &route);
    // An interruption begins or ends.
    void interrupt(bool begins) { Q_EMIT interrupted(begins); }

    Category category() const { return m_category; }
    void setCategory(Category category) { m_category = category; }
    // A voice is played or recorded: the app's other sounds wait until nobody has a claim any more.
    void claim(const QObject *claimant, bool claims);

    bool isProximityMonitored() const { return m_proximityMonitored; }
    void setProximityMonitoring(bool monitored) { m_proximityMonitored = monitored; }
    // The phone is held to the ear, or taken from it. A desktop never is: tests do it.
    void holdToEar(bool near);

Q_SIGNALS:
    void routeChanged(const QString &route);
    void interrupted(bool begins);
    void claimed(bool begins);
    // Only while it is monitored.
    void proximityChanged(bool near);

private:
    QString m_route = u"Speaker"_s;
    QList<const QObject *> m_claimants;
    Category m_category = Category::Playback;
    bool m_proximityMonitored = false;
};
