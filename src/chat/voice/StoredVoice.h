#pragma once

#include <QString>

class ChatPartner;

// A voice as the store has it, in a conversation of either kind. It needs no screen, and one that is no
// longer stored has no text and takes no change. Changes are saved at once.
class StoredVoice
{
public:
    StoredVoice(const ChatPartner &partner, const QString &messageId);

    // "base64" and the sound, or its address.
    QString text() const;
    // What its text holds, read as Base64.
    QByteArray sound() const;
    void setText(const QString &text) const;
    void markHeard() const;

private:
    qint64 m_conversation;
    QString m_messageId;
};
