#pragma once

#include <QByteArray>
#include <QList>

// Sound as voices are recorded: 8000 samples a second, of 16 bits, in one channel.
namespace Speech {

inline constexpr int rate = 8000;
using Samples = QList<qint16>;

// Of other sound. Its samples are little-endian, and signed unless they have one byte.
struct Format
{
    int rate = Speech::rate;
    int channels = 1;
    int bytes = 2; // of one sample
    bool floats = false;
};

// Makes speech of a stream in another format, however the stream is cut into pieces.
class Converter
{
public:
    explicit Converter(const Format &format) : m_format(format) {}
    Samples convert(const QByteArray &piece);

private:
    double sampleAt(const char *bytes) const;

    Format m_format;
    QByteArray m_rest; // the beginning of a frame
    double m_sum = 0;
    int m_summed = 0, m_due = 0;
};

// None of a file that is no uncompressed WAVE file.
Samples fromWave(const QByteArray &file);
QByteArray toWave(const Samples &samples);
// In decibels: 0 is the loudest, -160 silence.
double averagePower(const Samples &samples);

} // namespace Speech
