#include "MediaAudioEngine.h"

#include <QAudioDevice>
#include <QAudioOutput>
#include <QFile>
#include <QGuiApplication>
#include <QMediaDevices>
#include <QMediaPlayer>
#include <kit/Clock.h>
#include <sys/mman.h>

namespace {

// Without a screen there is nobody to hear anything either.
bool hasLoudspeaker()
{
    return QGuiApplication::platformName() != u"offscreen" && !QMediaDevices::audioOutputs().isEmpty();
}

class MediaEngine : public AudioEngine
{
public:
    MediaEngine()
    {
        // Given an output where there is no device, the media library crashes.
        if (hasLoudspeaker()) m_player.setAudioOutput(m_output = new QAudioOutput(&m_player));
        connect(&m_player, &QMediaPlayer::errorOccurred, this,
                [this](auto, const QString &reason) { fail(reason); });
        connect(&m_player, &QMediaPlayer::mediaStatusChanged, this, &MediaEngine::statusChanged);
        connect(&m_end, &ClockTimer::fired, this, [this] { end(); });
        connect(&m_rest, &ClockTimer::fired, this, [this] { rest(); });
    }

    void open(const QByteArray &sound) override
    {
        m_rest.stop();
        m_player.setSource({}); // may once more report the former sound as loaded
        m_isOpen = m_hasFailed = false;
        m_silentPosition = 0;
        m_file.close();
        // A file, if only in memory: of any other device the media library would keep 33 KB for each sound.
        m_file.open(memfd_create("sound", MFD_CLOEXEC), QFile::WriteOnly | QFile::Unbuffered,
                    QFile::AutoCloseHandle);
        m_file.write(sound);
        m_player.setSource(QUrl::fromLocalFile(u"/proc/self/fd/%1"_s.arg(m_file.handle())));
    }

    void play() override
    {
        if (m_output) return playAloud();
        m_since = Clock::now();
        m_end.start(int((duration() - m_silentPosition) * 1000));
    }

    void pause() override
    {
        if (m_output) return m_player.pause();
        m_silentPosition = position();
        m_since = {};
        m_end.stop();
    }

    void seek(double seconds) override
    {
        if (m_output) return m_player.setPosition(qint64(seconds * 1000));
        const bool playing = m_since.isValid();
        m_silentPosition = seconds;
        if (playing) play();
    }

    double duration() const override { return m_isOpen ? double(m_player.duration()) / 1000 : 0; }

    double position() const override
    {
        if (m_output) return double(m_player.position()) / 1000;
        const double played = m_since.isValid() ? double(m_since.msecsTo(Clock::now())) / 1000 : 0;
        return qMin(m_silentPosition + played, duration());
    }

private:
    void playAloud()
    {
        m_rest.stop();
        m_player.setAudioOutput(m_output);
        m_player.play();
    }
    // A player that has come to the end would keep its stream open, and wake the app eleven times a second.
    void rest()
    {
        m_player.stop();
        m_player.setAudioOutput(nullptr);
    }
    void statusChanged(QMediaPlayer::MediaStatus status)
    {
        if (status == QMediaPlayer::EndOfMedia) return end();
        if (status == QMediaPlayer::InvalidMedia) return fail(u"no sound"_s);
        const bool playable = status == QMediaPlayer::LoadedMedia || status == QMediaPlayer::BufferedMedia;
        if (!playable || m_hasFailed || std::exchange(m_isOpen, true)) return;
        Q_EMIT opened();
    }
    void fail(const QString &reason)
    {
        if (!std::exchange(m_hasFailed, true)) Q_EMIT failed(reason);
    }
    void end()
    {
        constexpr int stillHeard = 1'000; // milliseconds; the media library reports the end a little early
        if (m_output) m_rest.start(stillHeard);
        m_silentPosition = duration();
        m_since = {};
        Q_EMIT ended();
    }

    QFile m_file;
    QMediaPlayer m_player;
    QAudioOutput *m_output = nullptr;
    bool m_isOpen = false;
    bool m_hasFailed = false;
    double m_silentPosition = 0; // where the silent playing began
    QDateTime m_since;
    ClockTimer m_end;
    ClockTimer m_rest;
};

} // namespace

std::unique_ptr<AudioEngine> makeMediaAudioEngine() { return std::make_unique<MediaEngine>(); }
