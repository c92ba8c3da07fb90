/*
 * Turns sound of other formats into speech samples, and packs speech into a WAVE file. fromWave()
 * looks up the format and the data, and gives the data to a Converter in a single piece. A stream
 * gives its pieces to one Converter, whose fields carry unfinished work from call to call.
 */
#include "Speech.h"

#include <QDataStream>
#include <QIODevice>
#include <QtEndian>
#include <cmath>
#include <optional>

namespace {

constexpr double fullScale = 32768;
constexpr quint16 waveOfIntegers = 1, waveOfFloats = 3, waveExtended = 0xfffe;

// The content of a WAVE file's first chunk of that name, as far as it is there.
QByteArray waveChunk(const QByteArray &file, const char *name)
{
    if (!file.startsWith("RIFF") || file.mid(8, 4) != "WAVE") return {};
    for (qsizetype place = 12; place + 8 <= file.size();) {
        const qsizetype size = qFromLittleEndian<quint32>(file.constData() + place + 4);
        if (file.mid(place, 4) == name) return file.mid(place + 8, size);
        // Chunks start at even places: one of 5 bytes at 12 takes 8 + 5 + 1, so the next starts at
        // 26.
        place += 8 + size + size % 2;
    }
    return {};
}

std::optional<Speech::Format> waveFormat(const QByteArray &chunk)
{
    const auto word = [&](int place) { return qFromLittleEndian<quint16>(chunk.constData() + place); };
    if (chunk.size() < 16) return {};
    // The extended kind keeps the real one at byte 24, hence the need for 26 bytes.
    const quint16 kind = word(0) == waveExtended && chunk.size() >= 26 ? word(24) : word(0);
    const Speech::Format format{.rate = qFromLittleEndian<qint32>(chunk.constData() + 4),
                                .channels = word(2),
                                .bytes = word(14) / 8,
                                .floats = kind == waveOfFloats};
    const bool known = format.floats ? format.bytes == 4 : kind == waveOfIntegers && format.bytes <= 4;
    // A rate of zero would make convert() divide by zero.
    if (!known || format.bytes < 1 || format.channels < 1 || format.rate < 1000 || format.rate > 1'000'000)
        return {};
    return format;
}

} // namespace

namespace Speech {

// A sample of speech is the mean of those that fall into its time, so that high tones do not come back low.
Samples Converter::convert(const QByteArray &piece)
{
    m_rest += piece;
    const qsizetype frame = qsizetype(m_format.bytes) * m_format.channels;
    Samples samples;
    qsizetype place = 0;
    for (; place + frame <= m_rest.size(); place += frame) {
        for (int channel = 0; channel < m_format.channels; ++channel)
            m_sum += sampleAt(m_rest.constData() + place + channel * m_format.bytes);
        m_summed += m_format.channels;
        m_due += rate;
        // From 44100, five frames make 40000 due, too few; the sixth makes 48000, which gives one
        // sample and leaves 3900 for the next. From 4000, each frame gives its sample twice.
        if (m_due < m_format.rate) continue;
        const double mean = std::exchange(m_sum, 0) / std::exchange(m_summed, 0);
        // A float of 1.0 becomes 32768, one more than 16 bits hold, hence the upper bound.
        samples.insert(samples.size(), m_due / m_format.rate,
                       qint16(qBound(-fullScale, mean, fullScale - 1)));
        m_due %= m_format.rate;
    }
    m_rest.remove(0, place);
    return samples;
}

double Converter::sampleAt(const char *bytes) const
{
    if (m_format.floats) return qFromLittleEndian<float>(bytes) * fullScale;
    if (m_format.bytes == 1) return (quint8(*bytes) - 128) * 256;
    // The last two bytes are the high ones, so a sample of 24 bits loses its lowest 8.
    return qFromLittleEndian<qint16>(bytes + m_format.bytes - 2);
}

Samples fromWave(const QByteArray &file)
{
    const std::optional<Format> format = waveFormat(waveChunk(file, "fmt "));
    return format ? Converter(*format).convert(waveChunk(file, "data")) : Samples();
}

QByteArray toWave(const Samples &samples)
{
    const auto size = quint32(samples.size() * 2);
    QByteArray file;
    QDataStream out(&file, QIODevice::WriteOnly);
    out.setByteOrder(QDataStream::LittleEndian);
    out.writeRawData("RIFF", 4);
    // 36 is what follows this field besides the samples: 4 for WAVE, 24 for the format chunk, 8
    // for the header of the data.
    out << 36 + size;
    out.writeRawData("WAVEfmt ", 8);
    out << quint32(16) << waveOfIntegers << quint16(1) << quint32(rate) << quint32(rate * 2);
    out << quint16(2) << quint16(16);
    out.writeRawData("data", 4);
    out << size;
    for (const qint16 sample : samples) out << sample;
    return file;
}

double averagePower(const Samples &samples)
{
    constexpr double silence = -160;
    double sum = 0;
    for (const double sample : samples) sum += sample * sample;
    // Samples of 16384 throughout have a quarter of the full power, about -6; an empty list has
    // the sum 0 and does not reach the division.
    return sum > 0 ? 10 * std::log10(sum / double(samples.size()) / (fullScale * fullScale)) : silence;
}

} // namespace Speech
