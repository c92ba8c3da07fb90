/*
 * Records from the default audio input and keeps the sound as speech samples until somebody takes
 * them. The opening function picks a format, builds the microphone with it and starts it. From
 * then on each arrival of data is converted and appended, and take() empties the store.
 */
#include "MediaMicrophone.h"

#include <QAudioDevice>
#include <QAudioSource>
#include <QMediaDevices>

namespace {

QAudioFormat formatToAsk(const QAudioDevice &device)
{
    QAudioFormat speech;
    speech.setSampleRate(Speech::rate);
    speech.setChannelCount(1);
    speech.setSampleFormat(QAudioFormat::Int16);
    // A device that cannot deliver 16-bit mono at the speech rate is asked for its own format, and
    // the converter bridges the difference.
    return device.isFormatSupported(speech) ? speech : device.preferredFormat();
}

class MediaMicrophone : public Microphone
{
public:
    // Converter and source must get the same format: for stereo floats the converter is told 2
    // channels of 4 bytes each.
    MediaMicrophone(const QAudioDevice &device, const QAudioFormat &format)
        : m_converter({.rate = format.sampleRate(),
                       .channels = format.channelCount(),
                       .bytes = format.bytesPerSample(),
                       .floats = format.sampleFormat() == QAudioFormat::Float}),
          m_source(device, format)
    {
    }

    // The device holds little: what it has is fetched at once.
    bool start()
    {
        QIODevice *stream = m_source.start();
        if (!stream || m_source.error() != QAudio::NoError) return false;
        QObject::connect(stream, &QIODevice::readyRead, &m_source,
                         [this, stream] { m_heard += m_converter.convert(stream->readAll()); });
        return true;
    }

    // Leaves an empty store behind, so no sample is handed out twice.
    Speech::Samples take() override { return std::exchange(m_heard, {}); }

private:
    Speech::Converter m_converter;
    Speech::Samples m_heard;
    // Declared last and so destroyed first, while the samples and the converter its callback uses
    // still exist.
    QAudioSource m_source;
};

} // namespace

std::unique_ptr<Microphone> openMediaMicrophone()
{
    const QAudioDevice device = QMediaDevices::defaultAudioInput();
    if (device.isNull()) return nullptr;
    const QAudioFormat format = formatToAsk(device);
    if (!format.isValid()) return nullptr;
    auto microphone = std::make_unique<MediaMicrophone>(device, format);
    if (!microphone->start()) return nullptr;
    return microphone;
}
