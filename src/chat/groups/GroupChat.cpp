/*
 * Drives what a conversation has only in a group. `start` asks for the hosts, begins the join and
 * listens for three notifications, until `stop`. An arriving message is appended to the history
 * and then either scrolls the table down or raises the unseen count, which returns to 0 when the
 * reader ends a drag, reaches the bottom or uses the button. The menu is a list of item texts, and
 * a click is told by its text. A change of the contacts goes to the service first and into the
 * local list once that has agreed.
 */
#include "GroupChat.h"

#include "GroupPartner.h"
#include "ZVGroupChatSetViewController.h"

#include <algorithm>
#include <chat/bubbles/table/ConversationTable.h>
#include <chat/conversation/ConversationHistory.h>
#include <chat/conversation/PrivateChat.h>
#include <chat/receiving/ChatDocument.h>
#include <chat/receiving/ZVMessageCenterModel.h>
#include <chat/store/ChatTexts.h>
#include <kit/screens/NavigationController.h>
#include <session/SessionNames.h>

namespace {

constexpr QStringView addItem = u"添加到通讯录", removeItem = u"从通讯录移除", settingsItem = u" 提醒设置 ",
                      hostsItem = u" 主持人 ";

// The contacts follow the service also when the screen has gone, but never another reader's.
ChatServices::Answer changingContacts(const SceneListModel &group, bool isKept)
{
    // The answer may come after another reader has logged in, so the id is taken now and compared
    // then. The group is captured as a copy, and nothing here refers to the screen.
    return [=, reader = ChatOwner::userId()](const ChatReply &reply) {
        if (!reply.succeeded || reply.isRefusal() || ChatOwner::userId() != reader) return;
        QList<SceneListModel> groups = chatModel().groupChatArry();
        // Taking the group out first serves both directions: adding one that is there already
        // leaves a single entry, now at the end.
        groups.removeIf([&](const SceneListModel &one) { return one.sceneId == group.sceneId; });
        if (isKept) groups << group;
        chatModel().setGroupChatArry(groups);
    };
}

// A kind that this app does not know is not stored, and shows as an empty bubble.
MessageModel rowOfUnknownKind(const ZVMessageEntity &message)
{
    // The sender is still read from the message, so a tap on him can open the private conversation
    // as with other rows.
    const ChatDocument document = ChatDocument::of(message);
    return {.messageContent = u""_s,
            .isText = true,
            .messageType = MessageModel::Received,
            .messageFromUserName = document.userName,
            .messageFromUserPhoto = document.iconPath,
            .messageFromUserId = document.fromid,
            .messageDelegateTime = ChatTime::nowInSeconds(),
            .messageGid = message.msgid};
}

} // namespace

GroupChat::GroupChat(GroupPartner &group, ConversationHistory &history, ConversationTable &table,
                     ViewController *screen)
    : m_group(group), m_history(history), m_table(table), m_screen(screen), m_join(group, screen),
      m_older(group, history, table)
{
    // Explicit C++ ownership keeps the garbage collector of the QML engine from deleting this
    // object.
    QJSEngine::setObjectOwnership(this, QJSEngine::CppOwnership);
    group.setScreen(screen);
    // The end of a drag clears the count even if the table is still scrolled up.
    connect(&table, &ConversationTable::dragEnded, this, [this] { setUnseen(0); });
    connect(&table, &ConversationTable::scrolledUpChanged, this, [this] {
        if (!m_table.isScrolledUp()) setUnseen(0);
    });
    connect(&table, &ConversationTable::senderTapped, this,
            [this](const MessageModel &row) { PrivateChat::open(getUserByMessageModel(row), m_screen); });
}

void GroupChat::start()
{
    loadPresenterData();
    m_join.start();
    NotificationCenter &center = NotificationCenter::instance();
    // A new connection repeats the join, which returns at once when the group's record says
    // joined.
    center.observe(Notifications::pushRegistered, this, [this](const Notification &) { m_join.start(); });
    center.observe(Notifications::groupJoined, this, [this](const Notification &posted) {
        m_join.getGroupSquareidScuess(posted.userInfo.value(u"squareid"_s).toString());
    });
    center.observe(Notifications::openGroupMessage, this, [this](const Notification &posted) {
        motionGroupMessageNotifation(posted.userInfo.value(u"GroupMessage"_s).value<ZVMessageEntity>());
    });
}

void GroupChat::stop()
{
    NotificationCenter::instance().forget(this);
    m_join.endWaiting();
}

void GroupChat::motionGroupMessageNotifation(const ZVMessageEntity &message)
{
    constexpr int highestCount = 99;
    // Messages of other groups and those the table shows already are dropped, so a repeated one
    // neither adds a row nor counts.
    if (message.msg.isEmpty() || message.squareid != m_group.groupId() || m_table.row(message.msgid)) return;
    // Read before the append, so that the choice below rests on where the reader was when the
    // message came.
    const bool isScrolledUp = m_table.isScrolledUp();
    const std::optional<MessageModel> stored = m_group.row(message.msgid);
    m_history.append(stored ? *stored : rowOfUnknownKind(message));
    // Either the count rises or the table follows, not both. At 99 one more stays 99, and then
    // `setUnseen` emits nothing.
    isScrolledUp ? setUnseen(std::min(m_unseen + 1, highestCount)) : m_table.scrollToLastRow();
}

void GroupChat::tableViewButtonOnClick()
{
    setUnseen(0);
    m_table.scrollToLastRow();
}

void GroupChat::setUnseen(int count)
{
    if (std::exchange(m_unseen, count) != count) Q_EMIT countChanged();
}

void GroupChat::groupChatSetBtn()
{
    // The same button opens and closes the menu: with items showing, it empties them.
    if (!m_menu.isEmpty()) return setMenu({});
    // The group whose id is the app's own gets the settings alone, without contacts or hosts.
    if (m_group.groupId() == ChatOwner::appId()) return setMenu({settingsItem.toString()});
    QStringList items{(judgeIsStoreGroup() ? removeItem : addItem).toString(), settingsItem.toString()};
    if (!m_presenterList.isEmpty()) items << hostsItem.toString();
    setMenu(items);
}

void GroupChat::groupChatBtnClick(const QString &item)
{
    setMenu({});
    // The text has to come back exactly as `menu` gave it, since two of the items have spaces
    // around them.
    if (item == hostsItem) pushPresenterList();
    if (item == settingsItem) push(new ZVGroupChatSetViewController(m_group.conversation()));
    if (item == addItem) addGroupChatBtn();
    if (item == removeItem) delegateGroupChatBtn();
}

void GroupChat::setMenu(const QStringList &items)
{
    if (std::exchange(m_menu, items) != items) Q_EMIT menuChanged();
}

bool GroupChat::judgeIsStoreGroup() const
{
    return std::ranges::count(chatModel().groupChatArry(), m_group.groupId(), &SceneListModel::sceneId) > 0;
}

void GroupChat::addGroupChatBtn()
{
    const SMEncUser group = m_group.receiverData();
    ChatServices::addGroupToContacts(group.userId, group.userName, m_group.groupAppId(), &chatModel(),
                                     changingContacts({group.userId, group.userName, group.userPhoto}, true));
}

void GroupChat::delegateGroupChatBtn()
{
    // The id is enough here, because the local list is matched by `sceneId` alone.
    ChatServices::removeGroupFromContacts(m_group.groupId(), &chatModel(),
                                          changingContacts({m_group.groupId()}, false));
}

void GroupChat::loadPresenterData()
{
    // A failed load leaves no hosts, so the next menu lacks their item and `offerHosts` does
    // nothing. A menu that is open already keeps its items.
    GroupHost::load(m_group.groupId(), this, [this](const std::optional<QList<GroupHost>> &hosts) {
        m_presenterList = hosts.value_or(QList<GroupHost>());
    });
}

void GroupChat::pushPresenterList()
{
    push(new ZVPresenterListViewController(m_group.groupId(), m_presenterList,
                                           ZVPresenterListViewController::Talk));
}

void GroupChat::offerHosts(ZVPresenterListViewController::ReturnBlock chosen)
{
    // `chosen` is then dropped without being called, so a caller must not wait for it.
    if (m_presenterList.isEmpty()) return;
    push(new ZVPresenterListViewController(m_group.groupId(), m_presenterList,
                                           ZVPresenterListViewController::Mention, std::move(chosen)));
}

SMEncUser GroupChat::getUserByMessageModel(const MessageModel &row)
{
    return PrivateChat::peer({row.messageFromUserId}, row.messageFromUserName, row.messageFromUserPhoto);
}

// Takes over the new screen: callers make it before they know whether it can be shown, so it is
// deleted here when another screen lies on top.
void GroupChat::push(ViewController *screen)
{
    if (m_screen->isOnTop())
        m_screen->navigationController()->push(screen);
    else
        delete screen;
}
