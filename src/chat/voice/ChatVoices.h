#pragma once

#include <QPointer>
#include <chat/sending/Outbox.h>

class ChatVoiceRecorderVC;
class ConversationTable;
class NobSWEmoticonsKeyboard;

// The voices of a conversation's screen: from a hold of the bar to the outbox, from a bubble to the player.
class ChatVoices : public QObject
{
public:
    ChatVoices(const Outbox::Partner &partner, ConversationTable &table, NobSWEmoticonsKeyboard &bar);
    ~ChatVoices() override;

    // A tap: the voice counts as heard, and plays or stops.
    void upDateVoice(const QString &messageId);
    // The reader has left: the sound stops and a hold is cancelled. What was spoken before is still sent.
    void stop();

private:
    const Outbox::Partner m_partner;
    ConversationTable &m_table;
    QPointer<ChatVoiceRecorderVC> m_recorderVC; // outlives the screen until it has reported its holds
};
