#pragma once

#include "OwnMessage.h"

#include <QHash>
#include <QObject>
#include <kit/NotificationCenter.h>
#include <memory>

class ChatPartner;
struct OutgoingDocument;

// The one way out of the chat. A message is on the disk, as not delivered, before its packet leaves; then its
// result is recorded. The outbox holds on to the partner for as long as a message needs it, so nothing here
// depends on a screen.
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
    // Sends a stored message that has failed once more, under its id. Nothing happens without a network.
    void sendImageAgain(const Partner &partner, const QString &messageId);
    // Records and saves the result of a stored message.
    void sendMessageIsScuess(ChatPartner &partner, bool isSent, const QString &messageId);

Q_SIGNALS:
    // Each names the id of an SMEncUser or an SMEncAdv, and comes after the store was changed.
    void messageAdded(qint64 conversation, const QString &messageId);
    void resultChanged(qint64 conversation, const QString &messageId);

private:
    Outbox();
    bool post(const Partner &partner, const OwnMessage &message);
    // The way of a stored message, be it new or resent: its document is signed now, and then delivered.
    void dispatch(const Partner &partner, const OwnMessage &message);
    void deliver(const Partner &partner, OutgoingDocument document);
    void jianCeSendMessage(const Notification &acknowledgement);

    // By message id: those that count as failed, though the push service may have got them.
    QHash<QString, Partner> m_unconfirmed;
};

inline Outbox &outbox() { return Outbox::instance(); }
