/*
 * Makes short sounds out of computed tones and records the numbers asked for. play() notes the
 * number, then either has chime() build a WAVE file in memory for the shared engine or, for the
 * vibration, alerts the windows. Playing starts with the engine's `opened` signal, not with the
 * call.
 */
#include "SystemSounds.h"

#include "AudioEngine.h"

#include <QDataStream>
#include <QGuiApplication>
#include <QIODevice>
#include <QWindow>
#include <cmath>

namespace {

QList<int> numbers;

// A sound file of a few tones, each an eighth of a second long.
QByteArray chime(const QList<double> &tones)
{
    constexpr quint32 rate = 22'050, toneLength = rate / 8;
    // 22050 / 8 is cut to 2756 samples a tone, so two tones take 2756 * 2 * 2 = 11024 bytes.
    const quint32 size = toneLength * quint32(tones.size()) * 2;
    QByteArray file;
    QDataStream out(&file, QIODevice::WriteOnly);
    out.setByteOrder(QDataStream::LittleEndian);
    out.writeRawData("RIFF", 4);
    out << quint32(36 + size);
    out.writeRawData("WAVEfmt ", 8);
    out << quint32(16) << quint16(1) << quint16(1) << rate << rate * 2 << quint16(2) << quint16(16);
    out.writeRawData("data", 4);
    out << size;
    for (const double tone : tones)
        for (quint32 i = 0; i < toneLength; ++i) {
            // Each tone fades to almost nothing, so the next one starts without a click.
            const double fading = 1 - double(i) / toneLength;
            out << qint16(9'000 * fading * std::sin(2 * M_PI * tone * i / rate));
        }
    return file;
}

void sound(int number)
{
    static AudioEngine *engine = [] {
        // release() gives up the hold on the engine, and the application owns it as its parent
        // from then on.
        AudioEngine *made = AudioEngine::make().release();
        made->setParent(QCoreApplication::instance());
        QObject::connect(made, &AudioEngine::opened, made, &AudioEngine::play);
        return made;
    }();
    engine->open(
        chime(number == SystemSounds::newItem ? QList<double>{1320, 1760} : QList<double>{880, 1108, 1320}));
}

} // namespace

namespace SystemSounds {

void play(int number)
{
    numbers.append(number);
    if (number != vibration) return sound(number);
    const auto windows = QGuiApplication::topLevelWindows();
    for (QWindow *window : windows) window->alert(0); // what a desktop has for it
}

QList<int> played() { return numbers; }

void forget() { numbers.clear(); }

} // namespace SystemSounds
