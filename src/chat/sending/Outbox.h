#pragma once

#include "FileUploads.h"
#include "OutgoingDocument.h"
#include "OwnMessage.h"

#include <QHash>
#include <QObject>
#include <kit/NotificationCenter.h>
#include <memory>

class ChatPartner;
class QImage;

// The one way out of the chat. A message is on the disk, as not delivered, before its packet leaves; then its
// result is recorded. What goes to one person is delivered when the push service says so; a picture or a
// voice waits for its file first. The outbox holds on to the partner for as long as a message needs it, so
// nothing here depends on a screen.
class Outbox : public QObject
{
    Q_OBJECT
public:
    using Partner = std::shared_ptr<ChatPartner>;

    static Outbox &instance();

    // False when the text was refused or could not be saved. The reader has been told why, and keeps the
    // text.
    bool sendTextAction(const Partner &partner, const QString &text,
                        const QList<SysPresenter> &mentions = {});
    // A reply to an advertisement under a given id, stored and sent like any text. True when it has left.
    bool sendAdMsgWithContentString(const Partner &advertiser, const QString &text, const QString &messageId);
    // `OwnFiles` makes the messages of these two, and tells the reader what stands in the way.
    void sendImage(const Partner &partner, const std::function<QImage()> &read);
    void sendAudio(const Partner &partner, const QByteArray &amr);
    // Its file is on the way to the server: it is not delivered, and has not failed.
    bool isUnderWay(const QString &messageId) const { return m_uploads.isUnderWay(messageId); }
    // It was written to the present push connection, and counts as delivered for as long as that lives.
    bool isAwaited(const QString &messageId) const { return m_awaited.contains(messageId); }
    // Sends a stored message of any kind that has failed once more, under its id. Nothing happens without a
    // network.
    void sendImageAgain(const Partner &partner, const QString &messageId);
    // Records and saves the result of a stored message.
    void sendMessageIsScuess(ChatPartner &partner, bool isSent, const QString &messageId);

Q_SIGNALS:
    // Each names the id of an SMEncUser or an SMEncAdv, and comes after the store was changed.
    void messageAdded(qint64 conversation, const QString &messageId);
    void resultChanged(qint64 conversation, const QString &messageId);
    void uploadEnded(qint64 conversation);

private:
    Outbox();
    bool post(const Partner &partner, const OwnMessage &message);
    // The way of a stored message, be it new or resent: its document is signed now, and then delivered.
    void dispatch(const Partner &partner, const OwnMessage &message);
    // A file that the store no longer has stays as it is.
    void upload(const Partner &partner, const OwnMessage &message);
    void deliver(const Partner &partner, OutgoingDocument document);
    void deliverFile(const Partner &partner, OutgoingDocument document, const QString &address);
    // The push service has taken a message.
    void jianCeSendMessage(const Notification &acknowledgement);
    void giveUpAwaited();
    void awaitAcknowledgements();

    FileUploads m_uploads;
    QHash<QString, qint64> m_awaited; // the conversations of messages, by their ids
    qint64 m_lastAwaited = 0;         // when the last of them was written, in milliseconds since 1970
};

inline Outbox &outbox() { return Outbox::instance(); }
