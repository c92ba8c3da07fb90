#pragma once

#include <chat/bubbles/records/SysPresenter.h>
#include <chat/store/MessageKind.h>

class ChatPartner;
struct MessageModel;

// What the reader has written, as the outbox stores and sends it.
struct OwnMessage
{
    // With a new id and the present time.
    static OwnMessage ofText(const QString &text, const QList<SysPresenter> &mentions = {});
    static OwnMessage ofFile(MessageKind kind, const QByteArray &file, const QString &storedText);
    // A stored one under its id, to be resent. A file that the store no longer has is empty.
    static OwnMessage again(const ChatPartner &partner, const MessageModel &row);

    // As the store has it: a voice adds its seconds.
    QString msgType() const;
    // What the lists show of it.
    QString preview() const { return MessageKinds::preview(kind, text); }
    // Of a voice.
    int seconds() const;

    QString id;
    QString time; // seconds since 1970, with six decimals
    QString text; // of a picture or a voice, what the store keeps of it
    QList<SysPresenter> mentions = {};
    bool isResent = false;
    MessageKind kind = MessageKind::Text; // or Picture, or Voice
    QByteArray file = {};                 // what is uploaded
};
