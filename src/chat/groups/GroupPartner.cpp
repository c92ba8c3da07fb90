/*
 * Adapts the conversation with a person to a group, with its own rules for joining, quitting, the
 * welcome row and who may write. Whether the group is joined stands in `tradeImage` of its record,
 * which GroupJoin reads before it asks. Messages go out through the group call of the push
 * channel.
 */
#include "GroupPartner.h"

#include <chat/services/ZVCommunicationApi.h>
#include <chat/services/ZVContactsUtil.h>
#include <chat/store/Conversations.h>
#include <chat/store/SMCoreDataUtile.h>
#include <core/doors/AccountDoors.h>
#include <kit/screens/NavigationController.h>
#include <kit/storage/UserDefaults.h>
#include <session/LoginAndRegister.h>

QString GroupPartner::groupAppId() const
{
    return settings().isGroupChatSameAppID ? ChatOwner::appId() : u""_s;
}

void GroupPartner::setJoined(bool isJoined)
{
    chatStore().change<SMEncUser>(conversation(), [=](SMEncUser &group) {
        group.tradeImage = isJoined ? GroupStates::joined : GroupStates::notJoined;
    });
    chatStore().saveContext();
}

void GroupPartner::leave()
{
    PersonPartner::leave();
    PushChannel *channel = session()->pushChannel();
    // Without the mark that the settings screen stores, the reader stays a member after leaving
    // the conversation.
    if (!channel || UserDefaults::standard().text(receiverData().quitKey()) != GroupStates::leftForGood)
        return;
    // The record changes only if the request went out; the next `GroupJoin::start` then asks to
    // join again.
    if (channel->QuitGroupChatWithUserId(reader(), groupId()) == 1) setJoined(false);
}

QList<MessageModel> GroupPartner::rowsToShow(int count)
{
    QList<MessageModel> rows = PersonPartner::rowsToShow(count);
    // The row under the group's own id is left out, as `groupChatWel` supplies the welcome
    // separately. This follows the count, so fewer than `count` rows can come back.
    rows.removeIf([welcomeId = groupId()](const MessageModel &row) { return row.messageGid == welcomeId; });
    return rows;
}

std::optional<MessageModel> GroupPartner::groupChatWel() const
{
    const SMEncChat usual{.msgContent = u"欢迎加入群聊天   [下拉可获取更多历史记录]"_s,
                          .msgGuid = ChatOwner::appId(),
                          .resultTag = true};
    // A welcome stored for the group goes before the usual text.
    const SMEncChat welcome = Conversations::welcomeOf(receiverData()).value_or(usual);
    return MessageModel{.messageContent = welcome.msgContent,
                        .isText = true,
                        .isSendScuess = welcome.resultTag,
                        .messageGid = welcome.msgGuid,
                        .tag = MessageModel::welcomeTag};
}

bool GroupPartner::admitsMessages()
{
    if (session()->isUserOfficialLogin()) return true;
    if (ZVContactsUtil::shareInstance().appType != 4) return refuse(u"请登录后发布信息"_s);
    // The screen may have gone by now; the QPointer is then null, and so is the controller passed
    // on. The message is not admitted, even if the login succeeds later.
    AccountDoors::open().accountManage(m_screen ? m_screen->navigationController() : nullptr);
    return false;
}

OutgoingDocument GroupPartner::document(const OwnMessage &message) const
{
    OutgoingDocument said = PersonPartner::document(message);
    said.squareName = name();
    said.squareAppid = ChatOwner::appId();
    said.mentions = message.mentions;
    return said;
}

bool GroupPartner::transmit(const OutgoingDocument &document)
{
    // A file takes the app id from the group's record, other layouts the one from `groupAppId`,
    // which may be empty.
    const QString appId = document.layout == OutgoingDocument::File ? receiverData().userAppId : groupAppId();
    return ZVCommunicationApi::isNetworkEnabled() &&
           write(&PushChannel::SendGroupChatWithUserid, document, groupId(), appId);
}
