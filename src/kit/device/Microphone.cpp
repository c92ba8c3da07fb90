/*
 * Opens the desktop's microphone through the media library, or a sound that plays one as the app's
 * clock moves on. Once playFile() was called, even with nothing readable, the desktop's microphone
 * is out of use.
 */
#include "Microphone.h"

#include <QGuiApplication>
#include <kit/Clock.h>
#include <kit/plugins/MediaLibrary.h>
#include <kit/storage/Files.h>
#include <optional>

namespace {

std::optional<Speech::Samples> microphoneFile;

class FileMicrophone : public Microphone
{
public:
    explicit FileMicrophone(Speech::Samples sound) : m_sound(std::move(sound)) {}

    Speech::Samples take() override
    {
        // Counted from the start and not from the last call, so that rounding does not add up:
        // after 250 ms a quarter of Speech::rate is due in all, less what was given before.
        const qint64 due = m_since.msecsTo(Clock::now()) * Speech::rate / 1000;
        Speech::Samples heard;
        // The remainder begins the sound again at its end. It needs a sound that is not empty,
        // which open() sees to.
        for (; m_given < due; ++m_given) heard.append(m_sound.at(m_given % m_sound.size()));
        return heard;
    }

private:
    Speech::Samples m_sound;
    QDateTime m_since = Clock::now();
    qint64 m_given = 0;
};

// Without a screen there is nobody to speak either.
bool usesDesktopMicrophone() { return !microphoneFile && QGuiApplication::platformName() != u"offscreen"; }

} // namespace

std::unique_ptr<Microphone> Microphone::open()
{
    if (usesDesktopMicrophone()) return MediaLibrary::instance().openMicrophone();
    if (!microphoneFile || microphoneFile->isEmpty()) return nullptr;
    return std::make_unique<FileMicrophone>(*microphoneFile);
}

void Microphone::prepare()
{
    if (usesDesktopMicrophone()) Plugin::preload(u"media"_s);
}

bool Microphone::playFile(const QString &path)
{
    microphoneFile = Speech::fromWave(path.isEmpty() ? QByteArray() : Files::read(path));
    return !microphoneFile->isEmpty();
}
