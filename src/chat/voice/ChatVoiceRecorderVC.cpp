/*
 * Turns a hold of the bar into one `recordFinish`. A start opens the microphone, timer ticks
 * gather its samples, and `touchEnded` hands them to the background, where `keptVoice` writes the
 * files. A new hold may start while earlier ones are still being written or shown, so what belongs
 * to an ended hold lies in its own `EndingHold`, and `m_unreported` counts the holds that a
 * retired recorder must still wait for.
 */
#include "ChatVoiceRecorderVC.h"

#include "Amr.h"
#include "ViewInfo.h"

#include <chat/input/HoldToTalk.h>
#include <core/widgets/notices/Toasts.h>
#include <kit/Background.h>
#include <kit/device/AudioPlayer.h>
#include <kit/storage/Files.h>

namespace {

using HoldOutcome = RecordedVoice::Outcome;

constexpr int meterTick = 100, tooShortShown = 1000;
// Ten doubles of 0.1 add up to 0.9999999999999999, which `touchEnded` would take for less than a
// second.
constexpr double secondsOfTick = 0.1F; // a little more than a tenth, so that ten ticks are a second
constexpr QRectF overlayFrame{80, 120, 160, 160};

// The path lacks the files' types.
RecordedVoice keptVoice(const Speech::Samples &samples, const QString &path, HoldOutcome outcome)
{
    const QByteArray wave = Speech::toWave(samples);
    // A cancelled or too short hold leaves its WAVE file too; without samples there is nothing to
    // write, which is no failure.
    const bool written = samples.isEmpty() || Files::replace(path + u".wav"_s, wave);
    if (outcome != HoldOutcome::Spoken) return {outcome};
    const QByteArray amr = written ? Amr::fromWave(wave) : QByteArray();
    if (amr.isEmpty() || !Files::replace(path + u".amr"_s, amr)) return {HoldOutcome::NotKept};
    return {outcome, amr, RecordedVoice::soundTime(amr)};
}

// A hold is reported by the later of two: its overlay has gone, its files are written.
struct EndingHold
{
    std::optional<RecordedVoice> voice;
    bool hidden = false;
};

} // namespace

ChatVoiceRecorderVC::ChatVoiceRecorderVC(QObject *parent) : VoiceRecorderBaseVC(parent)
{
    connect(&m_timer, &ClockTimer::fired, this, &ChatVoiceRecorderVC::updateMeters);
    connect(&AudioSession::instance(), &AudioSession::interrupted, this, [this](bool begins) {
        if (begins) cancellAudio();
    });
    connect(qApp, &QCoreApplication::aboutToQuit, this, [this] {
        if (m_overlay) m_overlay->removeMaskViewAndDisplay(); // what it has heard is reported now
    });
}

ChatVoiceRecorderVC::~ChatVoiceRecorderVC()
{
    AudioSession::instance().claim(this, false);
    if (m_overlay) m_overlay->hide();
}

void ChatVoiceRecorderVC::serve(HoldToTalk *bar)
{
    connect(bar, &HoldToTalk::recordDidStart, this, &ChatVoiceRecorderVC::beginAudio);
    connect(bar, &HoldToTalk::recordDidFinished, this, &ChatVoiceRecorderVC::endAudio);
    connect(bar, &HoldToTalk::recordDidCancel, this, &ChatVoiceRecorderVC::cancellAudio);
    connect(bar, &HoldToTalk::recordPrepareCancel, this, &ChatVoiceRecorderVC::isCancell);
    connect(bar, &HoldToTalk::recordContinue, this, &ChatVoiceRecorderVC::isShow);
}

void ChatVoiceRecorderVC::retire()
{
    // Ends a running hold first; it is still counted, so `report` does the deleting.
    cancellAudio();
    m_retired = true;
    if (m_unreported == 0) deleteLater();
}

void ChatVoiceRecorderVC::beginRecordByFileName(const QString &name)
{
    if (m_holding) return;
    ++m_unreported;
    setRecordFileName(name);
    setHolding(true);
    NotificationCenter::instance().post(Notifications::stopPlayVoice);
    AudioSession::instance().setCategory(AudioSession::Category::PlayAndRecord);
    m_curCount = 0;
    // Without a microphone the timer stays off and the count at 0, so a spoken hold ends as too
    // short.
    m_microphone = Microphone::open();
    if (m_microphone) m_timer.start(meterTick, true);
    initRecordView();
}

void ChatVoiceRecorderVC::initRecordView()
{
    // The last hold's overlay may still be telling that it was too short.
    if (m_overlay) m_overlay->hide();
    m_view = new ChatRecorderView;
    m_overlay = ViewAnimation::showView(m_view, ViewInfo::Popping, overlayFrame);
    ViewAnimation::setTopMaskViewCanTouch(false);
}

void ChatVoiceRecorderVC::setHolding(bool holding)
{
    m_holding = holding;
    AudioSession::instance().claim(this, holding);
}

void ChatVoiceRecorderVC::isCancell()
{
    // After the hold a late call would replace the too-short face.
    if (m_holding && m_view) m_view->setIsCancell(true);
}

void ChatVoiceRecorderVC::isShow()
{
    if (m_holding && m_view) m_view->setIsCancell(false);
}

void ChatVoiceRecorderVC::updateMeters()
{
    // The timer runs only while there is a microphone.
    const Speech::Samples heard = m_microphone->take();
    m_samples += heard;
    if (m_curCount >= maxRecordTime) {
        NotificationCenter::instance().post(Notifications::recordingTimeIsUp);
        return endAudio();
    }
    if (m_view && !heard.isEmpty()) m_view->updateMetersByAvgPower(Speech::averagePower(heard));
    // Whole seconds, cut off: 9.9 left shows 9.
    if (m_view) m_view->showSecondsLeft(int(maxRecordTime - m_curCount));
    m_curCount += secondsOfTick;
}

void ChatVoiceRecorderVC::touchEnded(HoldOutcome wish)
{
    // After the time is up the reader still lets go, and that second end must do nothing.
    if (!m_holding) return;
    m_timer.stop();
    // Adds what was heard since the last tick, and destroys the microphone.
    if (const auto microphone = std::move(m_microphone)) m_samples += microphone->take();
    const bool tooShort = m_curCount < 1 || m_samples.isEmpty();
    const HoldOutcome outcome = tooShort && wish == HoldOutcome::Spoken ? HoldOutcome::TooShort : wish;

    const auto hold = std::make_shared<EndingHold>();
    // The samples and the path are taken now, as the next hold starts empty and sets another name.
    const auto keep = [samples = std::exchange(m_samples, {}), path = getPathByFileName(recordFileName()),
                       outcome] { return keptVoice(samples, path, outcome); };
    inBackgroundForSure(keep, this, [this, hold](const RecordedVoice &voice) {
        hold->voice = voice;
        if (hold->hidden) report(voice);
    });
    const auto hidden = [this, hold] {
        hold->hidden = true;
        if (hold->voice) report(*hold->voice);
    };
    if (m_overlay) {
        connect(m_overlay, &ViewInfo::removed, this, hidden);
        moveView(tooShort);
    } else {
        hidden();
    }
    setHolding(false);
}

void ChatVoiceRecorderVC::moveView(bool tooShort)
{
    if (!tooShort) return m_overlay->hide();
    m_view->showTooShort();
    // Captures this overlay, since `m_overlay` may belong to a newer hold a second later.
    Clock::after(tooShortShown, m_overlay, [overlay = m_overlay] { overlay->hide(); });
}

void ChatVoiceRecorderVC::report(const RecordedVoice &voice)
{
    // The deletion waits for the event loop, so the signal below still goes out.
    if (--m_unreported == 0 && m_retired) deleteLater();
    if (voice.outcome == HoldOutcome::NotKept) Toasts::displayHudError(u"保存失败"_s);
    Q_EMIT recordFinish(voice);
}
