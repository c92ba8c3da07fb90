#include "MediaAudioEngine.h"

#include <QAudioDevice>
#include <QAudioOutput>
#include <QFile>
#include <QGuiApplication>
#include <QMediaDevices>
#include <QMediaPlayer>
#include <QTimer>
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
        makePlayer();
        connect(&m_end, &ClockTimer::fired, this, [this] { end(); });
    }

    void open(const QByteArray &sound) override
    {
        m_player->setSource({}); // may once more report the former sound as loaded
        m_isOpen = m_hasFailed = false;
        m_silentPosition = 0;
        m_file.close();
        // A file, if only in memory: of any other device the media library would keep 33 KB for each sound.
        m_file.open(memfd_create("sound", MFD_CLOEXEC), QFile::WriteOnly | QFile::Unbuffered,
                    QFile::AutoCloseHandle);
        m_file.write(sound);
        m_player->setSource(QUrl::fromLocalFile(u"/proc/self/fd/%1"_s.arg(m_file.handle())));
    }

    void play() override
    {
        if (m_output) return m_player->play();
        m_since = Clock::now();
        m_end.start(int((duration() - m_silentPosition) * 1000));
    }

    void pause() override
    {
        if (m_output) return m_player->pause();
        m_silentPosition = position();
        m_since = {};
        m_end.stop();
    }

    void seek(double seconds) override
    {
        if (m_output) return m_player->setPosition(qint64(seconds * 1000));
        const bool playing = m_since.isValid();
        m_silentPosition = seconds;
        if (playing) play();
    }

    double duration() const override { return m_isOpen ? double(m_player->duration()) / 1000 : 0; }

    double position() const override
    {
        if (m_output) return double(m_player->position()) / 1000;
        const double played = m_since.isValid() ? double(m_since.msecsTo(Clock::now())) / 1000 : 0;
        return qMin(m_silentPosition + played, duration());
    }

private:
    void makePlayer()
    {
        m_player = std::make_unique<QMediaPlayer>();
        // Given an output where there is no device, the media library crashes.
        m_output = hasLoudspeaker() ? new QAudioOutput(m_player.get()) : nullptr;
        if (m_output) m_player->setAudioOutput(m_output);
        connect(m_player.get(), &QMediaPlayer::errorOccurred, this,
                [this](auto, const QString &reason) { fail(reason); });
        connect(m_player.get(), &QMediaPlayer::mediaStatusChanged, this, &MediaEngine::statusChanged);
    }
    // A player that has come to the end keeps its stream open, and would wake the app eleven times a second.
    // But its end is reported a little early: it goes a second later, whatever becomes of this engine.
    void leavePlayer()
    {
        constexpr int stillHeard = 1'000; // milliseconds
        QMediaPlayer *player = m_player.release();
        player->disconnect(this);
        QTimer::singleShot(stillHeard, player, &QObject::deleteLater);
        connect(qApp, &QCoreApplication::aboutToQuit, player, &QObject::deleteLater);
        makePlayer();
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
        if (m_output) leavePlayer();
        m_silentPosition = duration();
        m_since = {};
        Q_EMIT ended();
    }

    QFile m_file;
    std::unique_ptr<QMediaPlayer> m_player;
    QAudioOutput *m_output = nullptr;
    bool m_isOpen = false;
    bool m_hasFailed = false;
    double m_silentPosition = 0; // where the silent playing began
    QDateTime m_since;
    ClockTimer m_end;
};

} // namespace

std::unique_ptr<AudioEngine> makeMediaAudioEngine() { return std::make_unique<MediaEngine>(); }
