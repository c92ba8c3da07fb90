/*
 * Converts voices between WAVE and AMR-NB with the opencore codec, frame by frame. `wholeFrames`
 * is the one scan of a file that `toWave`, `heardPart` and `seconds` share, so that sound, kept
 * bytes and length agree.
 */
#include "Amr.h"

#include <QScopeGuard>
#include <algorithm>
#include <array>
#include <kit/device/Speech.h>
#include <opencore-amrnb/interf_dec.h>
#include <opencore-amrnb/interf_enc.h>

namespace {

constexpr QByteArrayView amrHeader = "#!AMR\n";
// At the 8000 samples a second of AMR-NB this is 50 frames a second, so `mostFrames` is 6000.
constexpr qsizetype samplesInFrame = 160, framesInSecond = Speech::rate / samplesInFrame;
constexpr qsizetype mostFrames = 120 * framesInSecond;
// With room behind the longest frame, so that the codec never reads or writes past it.
using AmrFrame = std::array<unsigned char, 64>;

// By its first byte, which counts too; 0 for the types that this format does not have.
qsizetype amrFrameSize(char first)
{
    constexpr std::array<qsizetype, 16> sizes{13, 14, 16, 18, 20, 21, 27, 32, 6, 0, 0, 0, 0, 0, 0, 1};
    // The type is in bits 3 to 6: 0x3C gives 7, a frame of 32 bytes.
    return sizes[quint8(first) >> 3 & 0xf];
}

QList<QByteArrayView> wholeFrames(const QByteArray &amr)
{
    // The views point into `amr`, which must stay unchanged while they are used.
    QList<QByteArrayView> frames;
    if (!Amr::isAmr(amr)) return frames;
    QByteArrayView rest = QByteArrayView(amr).sliced(amrHeader.size());
    while (!rest.isEmpty() && frames.size() < mostFrames) {
        const qsizetype size = amrFrameSize(rest.front());
        // A size of 0 would not move `rest` forward.
        if (size == 0 || size > rest.size()) break;
        frames.append(rest.first(size));
        rest = rest.sliced(size);
    }
    return frames;
}

} // namespace

namespace Amr {

bool isAmr(const QByteArray &file) { return file.startsWith(amrHeader); }

QByteArray fromWave(const QByteArray &wave)
{
    Speech::Samples samples = Speech::fromWave(wave);
    void *encoder = samples.isEmpty() ? nullptr : Encoder_Interface_init(0);
    if (!encoder) return {};
    const auto ending = qScopeGuard([encoder] { Encoder_Interface_exit(encoder); });
    // Fills the last frame with silence: 161 samples become 320.
    samples.resize((samples.size() + samplesInFrame - 1) / samplesInFrame * samplesInFrame, 0);
    QByteArray amr = amrHeader.toByteArray();
    for (qsizetype place = 0; place < samples.size(); place += samplesInFrame) {
        AmrFrame frame{};
        const int size = Encoder_Interface_Encode(encoder, MR122, samples.data() + place, frame.data(), 0);
        amr.append(QByteArrayView(frame.data(), size));
    }
    return amr;
}

QByteArray toWave(const QByteArray &amr)
{
    const QList<QByteArrayView> frames = wholeFrames(amr);
    void *decoder = frames.isEmpty() ? nullptr : Decoder_Interface_init();
    if (!decoder) return {};
    const auto ending = qScopeGuard([decoder] { Decoder_Interface_exit(decoder); });
    Speech::Samples samples(frames.size() * samplesInFrame);
    for (qsizetype index = 0; index < frames.size(); ++index) {
        AmrFrame frame{};
        // The decoder is not told the length, so a short frame is followed by zeros.
        std::ranges::copy(frames[index], frame.begin());
        Decoder_Interface_Decode(decoder, frame.data(), samples.data() + index * samplesInFrame, 0);
    }
    return Speech::toWave(samples);
}

QByteArray heardPart(const QByteArray &amr)
{
    const QList<QByteArrayView> frames = wholeFrames(amr);
    // Header, two frames of 32 bytes and 10 bytes of a cut one are 80 bytes, of which 70 stay.
    // Without a frame at most the first six bytes do.
    return amr.left(frames.isEmpty() ? amrHeader.size() : frames.last().end() - amr.constData());
}

double seconds(const QByteArray &amr) { return double(wholeFrames(amr).size()) / framesInSecond; }

} // namespace Amr
