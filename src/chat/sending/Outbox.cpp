/*
 * Takes the reader's texts, pictures and voices to the push service and records what became of
 * them. A new message goes through post, which saves it and then dispatches it; a resent one
 * enters at dispatch, since it is stored already. A text is delivered at once, while a file is
 * uploaded first and comes back through deliverFile. m_awaited holds what was written but not yet
 * acknowledged: an acknowledgement takes one entry out, and the end of the push connection clears
 * them all.
 */
#include "Outbox.h"

#include "OwnFiles.h"

#include <QCoreApplication>
#include <QTimer>
#include <chat/conversation/ChatPartner.h>
#include <chat/services/ZVCommunicationApi.h>
#include <chat/store/ChatNames.h>
#include <chat/store/ChatTexts.h>
#include <chat/store/Conversations.h>
#include <chat/store/SMCoreDataUtile.h>
#include <core/widgets/notices/Toasts.h>
#include <kit/Clock.h>
#include <session/SessionNames.h>

namespace {

// The store goes on showing what it could not save, so that is taken out again.
bool keepOnDisk(ChatPartner &partner, const OwnMessage &message)
{
    // 0 means that no record was made, so there is nothing to take out again.
    const qint64 stored = partner.saveMessageTime(message);
    if (stored && chatStore().saveContext()) return true;
    if (stored) chatStore().remove(stored);
    Toasts::displayHudError(u"保存失败"_s);
    return false;
}

// Where the reader's text to one person stands, also one of an earlier run of the app; 0 for any other id.
qint64 conversationWith(const QString &messageId)
{
    for (const SMEncUser &user : chatStore().all<SMEncUser>()) {
        const auto message = chatStore().message<SMEncChat>(user.id, messageId);
        if (message && !user.isGroup() && message->msgType.startsWith(MessageMarks::own)) return user.id;
    }
    return 0;
}

// What this holds for is neither uploaded nor transmitted; upload records it as delivered straight
// away.
bool goesNowhere(const ChatPartner &partner, const OwnMessage &message)
{
    return partner.look().kind == ConversationLook::System ||
           (message.kind == MessageKind::Voice && partner.settings().sceneType == ChatScenes::withoutVoices);
}

OutgoingDocument documentWithoutAddress(const ChatPartner &partner, const OwnMessage &message)
{
    OutgoingDocument document = partner.document({.id = message.id});
    document.layout =
        partner.isAdvertisement() ? OutgoingDocument::AdvertisementFile : OutgoingDocument::File;
    if (message.kind == MessageKind::Voice) document.soundtime = message.seconds();
    return document;
}

} // namespace

Outbox &Outbox::instance()
{
    static Outbox one;
    return one;
}

Outbox::Outbox()
{
    NotificationCenter::instance().observe(Notifications::chatMessageTaken, this,
                                           [this](const Notification &posted) { jianCeSendMessage(posted); });
    NotificationCenter::instance().observe(Notifications::pushEnded, this,
                                           [this](const Notification &) { giveUpAwaited(); });
    connect(qApp, &QCoreApplication::aboutToQuit, this, &Outbox::awaitAcknowledgements);
}

bool Outbox::sendTextAction(const Partner &partner, const QString &text, const QList<SysPresenter> &mentions)
{
    partner->sendTradeMessage();
    // An empty text is refused too: it has 0 spaces and size 0.
    if (text.count(u' ') == text.size()) return ChatPartner::refuse(u"不能发送空白消息"_s);
    return partner->admitsMessages() && post(partner, OwnMessage::ofText(text, mentions));
}

bool Outbox::sendAdMsgWithContentString(const Partner &advertiser, const QString &text,
                                        const QString &messageId)
{
    OwnMessage reply = OwnMessage::ofText(text);
    reply.id = messageId;
    // A reply that has a row is only sent again; post would store it a second time under the same
    // id.
    if (advertiser->row(messageId))
        dispatch(advertiser, reply);
    else if (!post(advertiser, reply))
        return false;
    // A text is handed over within this call, so the row read here already carries the result.
    return advertiser->row(messageId)->isSendScuess;
}

void Outbox::sendImage(const Partner &partner, const std::function<QImage()> &read)
{
    OwnFiles::picture(*partner, read, this,
                      [this, partner](const OwnMessage &message) { post(partner, message); });
}

void Outbox::sendAudio(const Partner &partner, const QByteArray &amr)
{
    if (const auto message = OwnFiles::voice(*partner, amr)) post(partner, *message);
}

bool Outbox::post(const Partner &partner, const OwnMessage &message)
{
    if (!keepOnDisk(*partner, message)) return false;
    partner->addContactsData(message.preview());
    dispatch(partner, message);
    // Comes after dispatch, so for a text resultChanged is emitted before messageAdded. A listener
    // must bear a result for a message it has not been told of yet.
    Q_EMIT messageAdded(partner->conversation(), message.id);
    return true;
}

void Outbox::sendImageAgain(const Partner &partner, const QString &messageId)
{
    // A partner made for a former reader must not send for the present one.
    if (partner->reader() != ChatOwner::userId()) return;
    const std::optional<MessageModel> row = partner->row(messageId);
    if (!row || !row->isOwn() || row->isSendScuess || !ZVCommunicationApi::isNetworkEnabled()) return;
    // A second upload under the same id would replace the callback of the first.
    if (row->isUnderWay || !partner->admitsMessages()) return;
    dispatch(partner, OwnMessage::again(*partner, *row));
}

void Outbox::dispatch(const Partner &partner, const OwnMessage &message)
{
    switch (message.kind) {
    case MessageKind::Text:
        return deliver(partner, partner->document(message));
    case MessageKind::Voice:
    case MessageKind::Picture:
        return upload(partner, message);
    case MessageKind::Goods:
    case MessageKind::TradeCard:
        return; // the reader writes none
    }
}

void Outbox::upload(const Partner &partner, const OwnMessage &message)
{
    if (message.file.isEmpty()) return;
    if (goesNowhere(*partner, message)) return sendMessageIsScuess(*partner, true, message.id);
    chatStore().saveContext(); // with its summary: the lists lead to the message also after a kill
    // Made before the upload, so what the partner fills in is that of this moment; the address and
    // the date come later.
    const OutgoingDocument document = documentWithoutAddress(*partner, message);
    m_uploads.start(message, [this, partner, document](const QString &address) {
        deliverFile(partner, document, address);
    });
    // Must follow start, which is what makes isUnderWay true for the listeners.
    Q_EMIT resultChanged(partner->conversation(), message.id); // it is under way
}

void Outbox::deliverFile(const Partner &partner, OutgoingDocument document, const QString &address)
{
    document.message = address;
    // An empty address means that the file did not arrive. For an advertisement admission is asked
    // at this point too, after the wait for the file.
    if (address.isEmpty() || (partner->isAdvertisement() && !partner->admitsMessages()))
        sendMessageIsScuess(*partner, false, document.msgId);
    else
        deliver(partner, document);
    Q_EMIT uploadEnded(partner->conversation());
}

void Outbox::deliver(const Partner &partner, OutgoingDocument document)
{
    // The time of handing over, not of writing: a message resent an hour later bears the later
    // time.
    document.date = ChatTime::nowInSeconds();
    const bool isSent = partner->transmit(document), isAwaited = isSent && partner->isAcknowledged();
    if (isAwaited) {
        // Entered before the result is announced, so that listeners find isAwaited true beside a
        // stored result that is still false.
        m_awaited.insert(document.msgId, partner->conversation());
        m_lastAwaited = Clock::milliseconds();
    }
    // Not transmitted stores false; transmitted to a partner without acknowledgements stores true;
    // transmitted and awaited stores false until jianCeSendMessage sets it, so an app that ends in
    // between leaves the message undelivered.
    sendMessageIsScuess(*partner, isSent && !isAwaited, document.msgId);
}

void Outbox::sendMessageIsScuess(ChatPartner &partner, bool isSent, const QString &messageId)
{
    partner.setDelivered(messageId, isSent);
    chatStore().saveContext();
    Q_EMIT resultChanged(partner.conversation(), messageId);
}

void Outbox::jianCeSendMessage(const Notification &acknowledgement)
{
    const QString messageId = acknowledgement.userInfo.value(u"messageId"_s).toString();
    // take gives 0 for an id that is not awaited, such as one from an earlier run; then the stored
    // conversations are searched.
    const qint64 awaited = m_awaited.take(messageId),
                 conversation = awaited ? awaited : conversationWith(messageId);
    const auto message = chatStore().message<SMEncChat>(conversation, messageId);
    if (!message) return;
    chatStore().change<SMEncChat>(message->id, [](SMEncChat &taken) { taken.resultTag = true; });
    chatStore().saveContext();
    Q_EMIT resultChanged(conversation, messageId);
}

// They are on the disk as not delivered.
void Outbox::giveUpAwaited()
{
    // Emptied before the signals, so listeners already find isAwaited false. Nothing needs saving,
    // as deliver has stored false for these.
    const auto lost = std::exchange(m_awaited, {});
    for (const auto &[messageId, conversation] : lost.asKeyValueRange())
        Q_EMIT resultChanged(conversation, messageId);
}

// Else a text that was sent just before the end would be marked at the next start. One that has waited for
// longer holds up nobody.
void Outbox::awaitAcknowledgements()
{
    constexpr qint64 longest = 1'000;
    // Written at 5,000 ms and now 5,300 leaves 700 ms; at 6,200 it is -200 and nothing is waited
    // for. If none was ever awaited, m_lastAwaited is 0 and the result is far below zero.
    const qint64 remaining = m_lastAwaited + longest - Clock::milliseconds();
    if (remaining <= 0) return;
    QTimer patience;
    patience.setSingleShot(true);
    patience.start(int(std::min(remaining, longest))); // the clock may have been set back
    // Events have to run here, since it is the handling of notifications that empties m_awaited.
    // The call sleeps between events, and the timer's own event wakes it at the limit.
    while (!m_awaited.isEmpty() && patience.isActive())
        QCoreApplication::processEvents(QEventLoop::ExcludeUserInputEvents | QEventLoop::WaitForMoreEvents);
}
