#pragma once

#include "ChatRecorderView.h"
#include "VoiceRecorderBaseVC.h"

#include <kit/Clock.h>
#include <kit/device/Microphone.h>

class HoldToTalk;
class ViewInfo;

// Records a voice while the reader holds the bar, under an overlay with the level and the time that is left.
class ChatVoiceRecorderVC : public VoiceRecorderBaseVC
{
    Q_OBJECT
public:
    explicit ChatVoiceRecorderVC(QObject *parent = nullptr);
    ~ChatVoiceRecorderVC() override;

    // From now on the holds of this bar call the five operations below.
    void serve(HoldToTalk *bar);
    // Cancels a hold, and deletes itself when those that have ended are reported.
    void retire();

    void beginAudio() { beginRecordByFileName(getCurrentTimeString()); }
    // An end without a start does nothing.
    void endAudio() { touchEnded(RecordedVoice::Outcome::Spoken); }
    void cancellAudio() { touchEnded(RecordedVoice::Outcome::Cancelled); }
    // The overlay shows that letting go cancels, or the level again.
    void isCancell();
    void isShow();

    void beginRecordByFileName(const QString &name);
    // From the start of a hold to its end; the overlay's mask keeps gestures from the screen meanwhile.
    bool isHolding() const { return m_holding; }
    // Of the latest hold, while it is seen.
    ChatRecorderView *recorderView() const { return m_view; }

private:
    void initRecordView();
    void setHolding(bool holding);
    void updateMeters();
    void touchEnded(RecordedVoice::Outcome wish);
    void moveView(bool tooShort);
    void report(const RecordedVoice &voice);

    std::unique_ptr<Microphone> m_microphone;
    Speech::Samples m_samples;
    ClockTimer m_timer;
    QPointer<ChatRecorderView> m_view;
    QPointer<ViewInfo> m_overlay;
    double m_curCount = 0; // seconds, as the ticks count them
    int m_unreported = 0;  // holds
    bool m_holding = false;
    bool m_retired = false;
};
