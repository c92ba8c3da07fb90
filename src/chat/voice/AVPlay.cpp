/*
 * Takes a tapped voice through `choose`, a fetch when only its address is stored, the conversion
 * to WAVE in the background and an engine that plays it. Each stop goes through `silence`, which
 * raises `m_turn`; a fetch or conversion remembers the turn it began in and plays only if that is
 * still the present one. `setPlaying` is where the icon, the claim on the audio session and the
 * proximity sensor change together.
 */
#include "AVPlay.h"

#include "Amr.h"
#include "VoiceRecorderBaseVC.h"

#include <chat/store/ChatNames.h>
#include <kit/Background.h>
#include <kit/Log.h>
#include <kit/device/AudioPlayer.h>
#include <kit/network/HttpClient.h>
#include <kit/storage/Files.h>
#include <kit/text/Base64.h>

namespace {

// The path lacks the files' types. A voice is heard also when they cannot be written.
QByteArray playableWave(const QByteArray &amr, const QString &path)
{
    const QByteArray wave = Amr::toWave(amr);
    // The WAVE file is written only beside an AMR file that could be written.
    if (!wave.isEmpty() && Files::replace(path + u".amr"_s, amr)) Files::replace(path + u".wav"_s, wave);
    return wave;
}

} // namespace

AVPlay *AVPlay::sharedInstance()
{
    // Made at the first call, which needs the application object to exist, and deleted with it.
    static auto *shared = new AVPlay(QCoreApplication::instance());
    return shared;
}

AVPlay::AVPlay(QObject *parent) : QObject(parent)
{
    NotificationCenter::instance().observe(Notifications::stopPlayVoice, this,
                                           [this](const Notification &) { silence(); });
    connect(qApp, &QCoreApplication::aboutToQuit, this, &AVPlay::stopPlay); // while the media library stands
    connect(&AudioSession::instance(), &AudioSession::proximityChanged, this, &AVPlay::sensorStateChange);
    connect(&AudioSession::instance(), &AudioSession::interrupted, this, [this](bool begins) {
        if (begins) stopPlay();
    });
}

void AVPlay::play(const QString &messageId, const QByteArray &amr)
{
    if (choose(messageId)) playSetAvAudio(amr);
}

void AVPlay::playStored(const QString &messageId, const QString &storedText, Fetched fetched)
{
    const QString content = storedText.mid(MessageMarks::voice.size());
    constexpr auto addressOfFile = u"http://"; // the platform names its files so, also where it speaks https
    if (!content.startsWith(addressOfFile)) return play(messageId, BASE64::base64Decode(content));
    if (choose(messageId)) downLoadVoiceData(content, fetched);
}

// Whether the tap asks for the sound. Nothing shows that a voice is being fetched, so one more tap is no
// stop.
bool AVPlay::choose(const QString &messageId)
{
    // An empty id never counts as a second tap, so such a voice starts anew each time.
    const bool again = !messageId.isEmpty() && messageId == m_chosenId;
    if (again && m_fetching) return false;
    // Clears `m_chosenId`, so the new id can be set only after it.
    stopPlay();
    if (!again) m_chosenId = messageId;
    return !again;
}

void AVPlay::downLoadVoiceData(const QString &address, const Fetched &fetched)
{
    m_fetching = true;
    const HttpRequest request{.method = "GET", .address = address, .timeout = 60'000, .limit = 0};
    HttpClient::instance().send(request, this, [this, fetched, turn = m_turn](const HttpReply &reply) {
        const bool isVoice = reply.status / 100 == 2 && Amr::isAmr(reply.body);
        const QByteArray amr = Amr::heardPart(reply.body);
        if (turn == m_turn) isVoice ? playSetAvAudio(amr) : stopPlay();
        // Also for an earlier turn, so that a sound that came too late to play can still be
        // stored.
        if (isVoice && fetched) fetched(MessageMarks::voice + BASE64::base64Encode(amr));
        if (!isVoice && reply.arrived()) qCInfo(moduleLog, "the address of a voice gave no sound");
    });
}

void AVPlay::playSetAvAudio(const QByteArray &amr)
{
    // From here one more tap does stop the voice, though it is not heard yet.
    m_fetching = false;
    const QString path = VoiceRecorderBaseVC::getPathByFileName(VoiceRecorderBaseVC::getCurrentTimeString());
    inBackground([amr, path] { return playableWave(amr, path); }, this,
                 [this, turn = m_turn](const QByteArray &wave) {
                     if (turn == m_turn) wave.isEmpty() ? stopPlay() : open(wave);
                 });
}

void AVPlay::open(const QByteArray &wave)
{
    m_engine = AudioEngine::make().release();
    m_engine->setParent(this);
    connect(m_engine, &AudioEngine::opened, this, [this] {
        AudioSession::instance().setCategory(AudioSession::Category::Playback);
        setButtonAction();
        // `setButtonAction` emits `playingChanged`, and a receiver may have stopped the voice
        // meanwhile.
        if (m_engine) m_engine->play();
    });
    connect(m_engine, &AudioEngine::ended, this, &AVPlay::stopPlay);
    connect(m_engine, &AudioEngine::failed, this, [this](const QString &reason) {
        qCWarning(moduleLog, "a voice cannot be played: %s", qPrintable(reason));
        stopPlay();
    });
    m_engine->open(wave);
}

void AVPlay::stopPlay()
{
    m_chosenId.clear();
    silence();
}

// A voice that was heard stays the chosen one.
void AVPlay::silence()
{
    ++m_turn;
    // A voice being fetched was not heard yet; left chosen, its next tap would count as a stop and
    // play nothing.
    if (std::exchange(m_fetching, false)) m_chosenId.clear();
    // Cleared before the engine is touched and disconnected before the pause, so that no signal of
    // it leads back here. It is deleted later because `ended` and `failed` call this from within
    // the engine.
    if (AudioEngine *engine = std::exchange(m_engine, nullptr)) {
        engine->disconnect(this);
        engine->pause();
        engine->deleteLater();
    }
    setPlaying({});
}

void AVPlay::setPlaying(const QString &messageId)
{
    if (std::exchange(m_playingId, messageId) == messageId) return;
    AudioSession::instance().claim(this, !messageId.isEmpty());
    handleNotification(!messageId.isEmpty());
    Q_EMIT playingChanged(messageId);
}

void AVPlay::handleNotification(bool watchesTheEar)
{
    AudioSession::instance().setProximityMonitoring(watchesTheEar);
}

void AVPlay::sensorStateChange(bool near)
{
    using Category = AudioSession::Category;
    AudioSession::instance().setCategory(near ? Category::PlayAndRecord : Category::Playback);
}
