#pragma once

#include <kit/device/AudioEngine.h>

// Plays the voices of all conversations, one at a time. Each is known by the id of its message.
class AVPlay : public QObject
{
    Q_OBJECT
public:
    // Gets the stored text with the sound in place of its address. It may come when the screen has gone.
    using Fetched = std::function<void(const QString &storedText)>;

    static AVPlay *sharedInstance();

    // A tap on a voice: it plays, and any other stops; or, when it is the one that plays, it stops.
    void play(const QString &messageId, const QByteArray &amr);
    // The same for a message's stored text: "base64" and the sound, or its address. That is fetched first,
    // and plays unless the reader has left or tapped another voice by then.
    void playStored(const QString &messageId, const QString &storedText, Fetched fetched);
    // The reader leaves the conversation.
    void stopPlay();

    // The voice that is heard now, whose icon moves; empty without one.
    QString playingId() const { return m_playingId; }

Q_SIGNALS:
    void playingChanged(const QString &messageId);

private:
    explicit AVPlay(QObject *parent);
    bool choose(const QString &messageId);
    void downLoadVoiceData(const QString &address, const Fetched &fetched);
    void playSetAvAudio(const QByteArray &amr);
    void open(const QByteArray &wave);
    void silence();
    void setPlaying(const QString &messageId);
    // The icon of the chosen voice begins to move.
    void setButtonAction() { setPlaying(QString(m_chosenId)); }
    void handleNotification(bool watchesTheEar);
    void sensorStateChange(bool near);

    AudioEngine *m_engine = nullptr;
    QString m_chosenId; // its next tap stops it
    QString m_playingId;
    quint64 m_turn = 0; // what arrives for an earlier one does not play
    bool m_fetching = false;
};
