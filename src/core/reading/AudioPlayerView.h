#pragma once

#include <kit/Clock.h>
#include <kit/device/AudioPlayer.h>
#include <kit/screens/ViewController.h>

class AudioPlayerView;

// Who decides what the bar's button does.
class AudioPlayerViewDelegate
{
public:
    virtual ~AudioPlayerViewDelegate() = default;
    virtual void audioPlayerViewPlayFromHTTPSelected(AudioPlayerView *bar) = 0;
};

// The small bar with which a reader plays an audio item: play and pause, position and length. It follows its
// player; without one it only stands there. 300 × 54.
class AudioPlayerView : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
    Q_PROPERTY(bool playing READ isPlaying NOTIFY changed)
    Q_PROPERTY(bool paused READ isPaused NOTIFY changed)
    Q_PROPERTY(bool loading READ isLoading NOTIFY changed)
    Q_PROPERTY(double position READ position NOTIFY changed)
    Q_PROPERTY(double length READ length NOTIFY changed)
    Q_PROPERTY(QString progessLabel READ progessLabel NOTIFY changed)
    Q_PROPERTY(QString durationLabel READ durationLabel NOTIFY changed)
public:
    explicit AudioPlayerView(QObject *parent);

    // Neither the player nor the delegate is owned.
    void setAudioPlayer(AudioPlayer *player);
    AudioPlayer *audioPlayer() const { return m_player; }
    void setDelegate(AudioPlayerViewDelegate *delegate) { m_delegate = delegate; }

    // Four times a second; only while there is a player.
    void setupTimer();
    void stopTimer() { m_timer.stop(); }

    bool isPlaying() const { return m_player && m_player->state() == AudioPlayer::State::Playing; }
    bool isPaused() const { return m_player && m_player->state() == AudioPlayer::State::Paused; }
    bool isLoading() const { return m_isShowHUD; }
    double position() const { return m_position; }
    double length() const { return m_length; }
    QString progessLabel() const { return m_progessLabel; }
    QString durationLabel() const { return m_durationLabel; }

    static void sayOffline();

    // The button.
    Q_INVOKABLE void palyAudio();
    // The reader moves the slider, and the refresh leaves it alone until it is let go.
    Q_INVOKABLE void sliderChanged(double seconds);
    Q_INVOKABLE void sliderHeld(bool held) { m_held = held; }
    // The reader has swiped a paused bar away, which ends the track.
    Q_INVOKABLE void dismiss();

Q_SIGNALS:
    void changed();
    void dismissed();

private:
    void tick();
    void publicStateChanged(AudioPlayer::State state);
    void internalStateChanged(AudioPlayer::InternalState state);
    void fetching();
    void finishedPlaying();
    void rewind();
    void setLoading(bool loading);
    void interrupted(bool begins);

    QPointer<AudioPlayer> m_player;
    AudioPlayerViewDelegate *m_delegate = nullptr;
    ClockTimer m_timer;
    double m_position = 0;
    double m_length = 1;
    QString m_progessLabel = u"00:00"_s;
    QString m_durationLabel = u"00:00"_s;
    bool m_isShowHUD = false;
    bool m_held = false;
    bool m_wasInterrupted = false; // while it played
};
