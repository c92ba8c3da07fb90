#include "Outbox.h"

#include "OutgoingDocument.h"

#include <chat/conversation/ChatPartner.h>
#include <chat/services/ZVCommunicationApi.h>
#include <chat/store/ChatNames.h>
#include <chat/store/ChatTexts.h>
#include <chat/store/SMCoreDataUtile.h>
#include <core/widgets/Toasts.h>

namespace {

// The store goes on showing what it could not save, so that is taken out again.
bool keepOnDisk(ChatPartner &partner, const OwnMessage &message)
{
    const qint64 stored = partner.saveMessageTime(message);
    if (stored && chatStore().saveContext()) return true;
    if (stored) chatStore().remove(stored);
    Toasts::displayHudError(u"保存失败"_s);
    return false;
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
    listenToUploads();
}

bool Outbox::sendTextAction(const Partner &partner, const QString &text, const QList<SysPresenter> &mentions)
{
    partner->sendTradeMessage();
    if (text.count(u' ') == text.size()) return ChatPartner::refuse(u"不能发送空白消息"_s);
    return partner->admitsMessages() && post(partner, OwnMessage::ofText(text, mentions));
}

bool Outbox::sendAdMsgWithContentString(const Partner &advertiser, const QString &text,
                                        const QString &messageId)
{
    OwnMessage reply = OwnMessage::ofText(text);
    reply.id = messageId;
    if (advertiser->row(messageId))
        dispatch(advertiser, reply);
    else if (!post(advertiser, reply))
        return false;
    return !m_unconfirmed.contains(messageId);
}

bool Outbox::post(const Partner &partner, const OwnMessage &message)
{
    if (!keepOnDisk(*partner, message)) return false;
    partner->addContactsData(message.preview());
    dispatch(partner, message);
    Q_EMIT messageAdded(partner->conversation(), message.id);
    return true;
}

void Outbox::sendImageAgain(const Partner &partner, const QString &messageId)
{
    const std::optional<MessageModel> row = partner->row(messageId);
    if (!row || !row->isOwn() || row->isSendScuess || !ZVCommunicationApi::isNetworkEnabled()) return;
    if (row->isUnderWay || !partner->admitsMessages()) return;
    if (row->isVoice()) return resendVoice(partner, messageId);
    if (row->isPicture() || !row->imagePhoto.isEmpty()) return resendPicture(partner, *row);
    dispatch(partner, {.id = messageId, .text = row->messageContent, .isResent = true});
}

void Outbox::dispatch(const Partner &partner, const OwnMessage &message)
{
    if (message.kind != OwnMessage::Text) return upload(partner, message);
    deliver(partner, partner->document(message));
}

void Outbox::deliver(const Partner &partner, OutgoingDocument document)
{
    document.date = ChatTime::nowInSeconds();
    const bool isSent = partner->transmit(document);
    sendMessageIsScuess(*partner, isSent, document.msgId);
    if (!isSent) m_unconfirmed.insert(document.msgId, partner);
}

void Outbox::sendMessageIsScuess(ChatPartner &partner, bool isSent, const QString &messageId)
{
    partner.setDelivered(messageId, isSent);
    chatStore().saveContext();
    if (isSent) m_unconfirmed.remove(messageId);
    Q_EMIT resultChanged(partner.conversation(), messageId);
}

void Outbox::jianCeSendMessage(const Notification &acknowledgement)
{
    const QString messageId = acknowledgement.userInfo.value(u"messageId"_s).toString();
    if (const Partner partner = m_unconfirmed.value(messageId))
        sendMessageIsScuess(*partner, true, messageId);
}
