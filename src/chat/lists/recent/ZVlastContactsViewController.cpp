/*
 * Shows the stored conversations as rows, opens the one that is chosen, and pins or deletes the
 * one that is held. A change is written to the store first and then shown by receiveMsgData(),
 * which reads the store and the unread counters anew and replaces the rows as a whole. The actions
 * go by a record's id and look the record up again, since it may have changed or gone after the
 * rows were built.
 */
#include "ZVlastContactsViewController.h"

#include "AdlistViewController.h"
#include "RecentConversations.h"
#include "TadeLastContectViewController.h"

#include <chat/receiving/ZVMessageCenterModel.h>
#include <chat/services/ConversationSettings.h>
#include <chat/store/ChatMarkers.h>
#include <chat/store/ChatNames.h>
#include <chat/store/ChatTexts.h>
#include <chat/store/Conversations.h>
#include <chat/store/SMCoreDataUtile.h>
#include <chat/store/UnreadCounters.h>
#include <kit/dialogs/Alert.h>

namespace {

QList<SMEncUser> recentConversations()
{
    return RecentConversations::listed(SMCoreDataUtile::AllUsers(), RecentConversations::Reader::present());
}

// None for a person or a group.
QString fixedPictureOf(const SMEncUser &conversation)
{
    if (conversation.is(ChatKinds::redPacketAssistant)) return u"adMoney"_s;
    if (conversation.is(ChatKinds::redPacketServiceAssistant)) return u"adCustom"_s;
    if (conversation.is(ChatKinds::serviceAssistant)) return u"ic_communication_components"_s;
    return conversation.is(ChatKinds::system) ? u"ic_system_msg"_s : QString();
}

} // namespace

ZVlastContactsViewController::ZVlastContactsViewController(QObject *parent)
    : ConversationListScreen(ChatMarkers::recentList,
                             {Notifications::newMessageForLists, Notifications::newAdForRecentList}, parent)
{
    setTitle(u"消息"_s);
}

void ZVlastContactsViewController::viewWillAppear()
{
    fitIntoHome();
    chatModel().catchUpOnTopics();
    ConversationListScreen::viewWillAppear();
}

void ZVlastContactsViewController::receiveMsgData()
{
    constexpr CellFrames first{.height = 55, .photoY = 10, .nameY = 10}, other;
    const QList<SMEncUser> conversations = recentConversations();
    // Comes before the counters are read, so that the rows show the counts as this call leaves
    // them.
    RecentConversations::forgetReadAssistants();
    const QVariantMap unread = UnreadCounters::conversations().all();
    QList<ChatListRow> shown;
    for (const SMEncUser &conversation : conversations) {
        // `shown` is still empty only for the top row, which is 55 high with its photo and name at
        // 10; the rest take the default frames.
        ChatListRow row = rowOf(conversation, unread, shown.isEmpty() ? first : other);
        row.pinned = conversation.isPinned();
        if (conversation.isGroup()) row.setGroupPhoto(conversation.userPhoto);
        // A fixed picture wins over the photo that rowOf() may have set, so the photo is emptied
        // along with it.
        if (const QString picture = fixedPictureOf(conversation); !picture.isEmpty()) {
            row.picture = picture;
            row.photo = {};
        }
        shown << row;
    }
    showRows(std::move(shown), u"还没有最近联系人哦亲"_s);
    NotificationCenter::instance().post(Notifications::reloadNumberTitle);
}

void ZVlastContactsViewController::upData()
{
    // The repair has to precede the rows, because they are built from the counters.
    getAllUnReadMessage();
    receiveMsgData();
}

void ZVlastContactsViewController::getAllUnReadMessage()
{
    RecentConversations::repairCounters(recentConversations());
}

void ZVlastContactsViewController::choose(const ChatListRow &row)
{
    const std::optional<SMEncUser> chosen = chatStore().find<SMEncUser>(row.recordId);
    // The record can be gone while its row is still on display; then nothing opens.
    if (!chosen) return;
    // Choosing counts as reading, so the count goes whatever the kind of conversation.
    UnreadCounters::conversations().remove(chosen->unreadKey());
    if (chosen->isWithPerson())
        openPerson(*chosen);
    else if (chosen->is(ChatKinds::serviceAssistant))
        open(new TadeLastContectViewController(chosen->id), appSlides());
    else if (chosen->is(ChatKinds::redPacketAssistant))
        open(new AdlistViewController(ChatScenes::advertisement, chosen->id), appSlides());
    else if (chosen->is(ChatKinds::redPacketServiceAssistant))
        open(new AdlistViewController(ChatScenes::standard, chosen->id), appSlides());
    else
        openConversation(*chosen, ConversationSettings::of(*chosen), appSlides());
}

void ZVlastContactsViewController::openPerson(const SMEncUser &person)
{
    if (!chatModel().isCustom()) forgetServiceAssistantsCount(person.chatUserId);
    if (!person.is(ChatKinds::service))
        return openConversation(person, ConversationSettings::of(person), appSlides());
    ChatMarkers::chatUserId.set(person.userId);
    openServiceChat({.appId = person.userAppId, .sceneId = person.sceneType, .conversation = person.id},
                    appSlides());
}

void ZVlastContactsViewController::handleTableviewCellLongPressed(const ChatListRow &row)
{
    giveUpOpening();
    const QStringList buttons{u"删除"_s, row.pinned ? u"取消置顶"_s : u"置顶"_s, u"取消"_s};
    // The answer comes later, when the list may have been rebuilt, so the sheet keeps the id and
    // not the row. Button 2, "取消", matches neither test and changes nothing.
    Alert::showSheet({}, buttons, this, [this, record = row.recordId](int button) {
        if (button == 0) deleteContactsWith(record);
        if (button == 1) StickyPostWithTag(record);
    });
}

void ZVlastContactsViewController::StickyPostWithTag(qint64 recordId)
{
    chatStore().change<SMEncUser>(recordId, [](SMEncUser &user) {
        // positionLat holds the pin: the time of pinning in seconds, or nothing once it is let go.
        // The stored record decides the direction, not the label that the sheet showed.
        user.positionLat = user.isPinned() ? QString() : ChatTime::nowInSeconds();
    });
    chatStore().saveContext();
    receiveMsgData();
}

void ZVlastContactsViewController::deleteContactsWith(qint64 recordId)
{
    // Without a record there is nothing to clear, but the rebuild below still takes the stale row
    // away.
    if (const std::optional<SMEncUser> conversation = chatStore().find<SMEncUser>(recordId))
        RecentConversations::clear(*conversation);
    chatStore().saveContext();
    receiveMsgData();
}
