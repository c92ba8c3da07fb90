/*
 * Computes three sounds as samples between about -1 and 1 and packs them as WAV or AMR. A name
 * leads to a generator, whose samples are kept in one static table that both formats and the
 * length query read. The generators work at 22050 samples a second; only the AMR path converts to
 * another rate.
 */
#include "platform/painters/Sounds.h"

#include <QDataStream>
#include <QHash>
#include <QIODevice>
#include <QList>
#include <QRandomGenerator>

#include <array>
#include <cmath>
#include <opencore-amrnb/interf_enc.h>

namespace platform {

namespace {

constexpr int rate = 22050;
constexpr double turn = 6.283185307;

// Clips before scaling, since overlapping bell strokes can add up to more than 1 and would
// overflow 16 bits.
qint16 level(double sample) { return qint16(qBound(-1.0, sample, 1.0) * 32000); }

QByteArray wav(const QList<double> &samples)
{
    QByteArray file;
    QDataStream out(&file, QIODevice::WriteOnly);
    out.setByteOrder(QDataStream::LittleEndian);
    const quint32 size = quint32(samples.size() * 2);
    out.writeRawData("RIFF", 4);
    // This size leaves out the first eight bytes of the file; the header is 44 bytes in all. The
    // fields after it say one channel of 16 bits, two bytes a sample.
    out << quint32(36 + size);
    out.writeRawData("WAVEfmt ", 8);
    out << quint32(16) << quint16(1) << quint16(1) << quint32(rate) << quint32(rate * 2) << quint16(2)
        << quint16(16);
    out.writeRawData("data", 4);
    out << size;
    for (const double sample : samples) out << level(sample);
    return file;
}

// Noise that swells and ebbs; the louder the wave, the brighter it is.
QList<double> tide()
{
    // The fixed seed makes the noise the same on every run.
    QRandomGenerator chance(7);
    QList<double> samples(rate * 15);
    double low = 0;
    for (qsizetype at = 0; at < samples.size(); ++at) {
        // Swell goes from 0 to 1 and back every five seconds, which gives three waves in fifteen.
        const double time = double(at) / rate, swell = std::pow(0.5 - 0.5 * std::cos(turn * time / 5), 1.5);
        // A low-pass filter: low follows the noise by 2 percent a sample in the calm and 22
        // percent at the crest, which lets more high tones through.
        low += (chance.generateDouble() * 2 - 1 - low) * (0.02 + 0.2 * swell);
        samples[at] = low * (0.35 + 1.3 * swell);
    }
    return samples;
}

// Four strokes, each with the partials of a bell that die away one after the other.
QList<double> strokes(const std::array<double, 4> &pitches, double apart, int seconds)
{
    static const double partials[] = {0.5, 1, 1.19, 2, 2.74, 4.07};
    QList<double> samples(rate * seconds);
    // Strokes are added to the ringing of earlier ones. The bells start at 0, 2.25, 4.5 and 6.75
    // seconds.
    for (int stroke = 0; stroke < 4; ++stroke)
        for (qsizetype at = qsizetype(stroke * rate * apart); at < samples.size(); ++at) {
            const double time = double(at) / rate - stroke * apart;
            for (const double partial : partials)
                samples[at] += 0.11 * std::sin(turn * pitches[stroke] * partial * time) *
                               std::exp(-time * (0.4 + partial * 0.5));
        }
    return samples;
}

QList<double> samplesOf(const QString &name)
{
    if (name == "tide") return tide();
    if (name == "bells") return strokes({392, 329.6, 293.7, 196}, 2.25, 12);
    return name == "chime" ? strokes({523.3, 659.3, 784, 1046.5}, 0.5, 6) : QList<double>();
}

// Each sound is made once.
QList<double> sound(const QString &name)
{
    static QHash<QString, QList<double>> made;
    const QList<double> samples = made.contains(name) ? made[name] : samplesOf(name);
    // Unknown names give no samples and are not stored, so they cannot fill the table.
    if (!samples.isEmpty()) made[name] = samples;
    return samples;
}

QByteArray amr(const QList<double> &samples)
{
    constexpr int voiceRate = 8000, frameSamples = 160, longestFrame = 32;
    QByteArray file = "#!AMR\n";
    void *encoder = Encoder_Interface_init(0);
    // Counts whole frames of 20 milliseconds and drops a rest: 330750 samples of tide become
    // 120000 at the lower rate, or 750 frames.
    for (qint64 frame = 0; frame < samples.size() * voiceRate / rate / frameSamples; ++frame) {
        short speech[frameSamples];
        for (int at = 0; at < frameSamples; ++at)
            speech[at] = level(samples[(frame * frameSamples + at) * rate / voiceRate]);
        unsigned char bytes[longestFrame];
        const int size = Encoder_Interface_Encode(encoder, MR122, speech, bytes, 0);
        file.append(reinterpret_cast<const char *>(bytes), size);
    }
    Encoder_Interface_exit(encoder);
    return file;
}

} // namespace

QByteArray soundFile(const QString &name) { return sound(name).isEmpty() ? QByteArray() : wav(sound(name)); }

QByteArray voiceFile(const QString &name) { return sound(name).isEmpty() ? QByteArray() : amr(sound(name)); }

int secondsOfSound(const QString &name) { return int(sound(name).size() / rate); }

} // namespace platform
