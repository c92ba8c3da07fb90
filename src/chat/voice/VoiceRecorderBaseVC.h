#pragma once

#include <QObject>
#include <kit/NotificationCenter.h>
#include <kit/device/Speech.h>

namespace Notifications {

// The recorder posts these: when it starts, and when the longest time is over.
inline constexpr NotificationName stopPlayVoice{"stopPlayVoice"};
inline constexpr NotificationName recordingTimeIsUp{"qiangzhijieshuluyin"};

} // namespace Notifications

// What one hold has given.
struct RecordedVoice
{
    // Nothing is to be said of any but the first: the reader has seen it.
    enum class Outcome { Spoken, TooShort, Cancelled, NotKept };

    // In seconds; 0 for what cannot be played.
    static double returnSoundTime(const QByteArray &amr);
    // The length as it is shown and sent: whole seconds, from 1 to 60.
    static int soundTime(const QByteArray &amr);

    Outcome outcome = Outcome::Cancelled;
    QByteArray amr = {}; // these two only of a voice that was spoken
    int seconds = 0;
};

// The files of voices, and what a recorder tells.
class VoiceRecorderBaseVC : public QObject
{
    Q_OBJECT
public:
    static constexpr int maxRecordTime = 61; // seconds

    using QObject::QObject;

    static QString getCurrentTimeString();
    // Made when it is missing. Nothing in it is ever deleted.
    static QString getCacheDirectory();
    static QString getPathByFileName(const QString &name, const QString &type = {});
    static Speech::Format getAudioRecorderSettingDict() { return {}; }

    // Of the latest recording.
    QString recordFileName() const { return m_recordFileName; }
    QString recordFilePath() const { return getPathByFileName(m_recordFileName, u"wav"_s); }

Q_SIGNALS:
    // Once for every hold that has started, when its overlay has gone.
    void recordFinish(const RecordedVoice &voice);

protected:
    void setRecordFileName(const QString &name) { m_recordFileName = name; }

private:
    QString m_recordFileName;
};
