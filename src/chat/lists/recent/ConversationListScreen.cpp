/*
 * Keeps a list of conversations current while it is in front. Store changes, model changes and the
 * given notifications meet in rebuildSoon(), whose timer leads to the derived class's rebuild();
 * appearing and swiping call rebuild() directly. The marker is set on appearing and given back on
 * disappearing. The open swipe is shared state: taps, swipes and deletions read or change it, and
 * derived classes ask for it when they build rows.
 */
#include "ConversationListScreen.h"

#include <chat/receiving/ZVMessageCenterModel.h>
#include <chat/store/ChatMarkers.h>
#include <chat/store/ChatTexts.h>
#include <chat/store/Conversations.h>
#include <chat/store/SMCoreDataUtile.h>
#include <chat/store/UnreadCounters.h>

namespace {

// After a change of user an open list is another reader's, and its assistant still the former one's.
std::optional<SMEncUser> readersAssistant(qint64 id)
{
    const std::optional<SMEncUser> stored = chatStore().find<SMEncUser>(id);
    const bool isOwn = stored && (stored->chatUserId == ChatOwner::userId() ||
                                  stored->chatUserId == ChatOwner::ofAdvertisements());
    return isOwn ? stored : std::nullopt;
}

} // namespace

ConversationListScreen::ConversationListScreen(QLatin1StringView marker, const QList<NotificationName> &news,
                                               QObject *parent)
    : ChatListScreen(u"News/Chat/ConversationListView.qml"_s, parent), m_marker(marker)
{
    m_rebuilding.setSingleShot(true);
    connect(&m_rebuilding, &QTimer::timeout, this, &ConversationListScreen::rebuild);
    for (const NotificationName &name : news)
        NotificationCenter::instance().observe(name, this, [this](const Notification &) { rebuildSoon(); });
    connect(&chatStore(), &SMCoreDataUtile::changed, this, &ConversationListScreen::rebuildSoon);
    connect(&chatModel(), &ZVMessageCenterModel::changed, this, &ConversationListScreen::rebuildSoon);
    // The rows go at once, so the former reader's conversations do not stay in view until a
    // rebuild.
    connect(&chatModel(), &ZVMessageCenterModel::userChanged, this, [this] { showRows({}); });
}

void ConversationListScreen::viewWillAppear()
{
    ChatListScreen::viewWillAppear();
    ChatMarkers::nrtIsStoreMsg.set(m_marker);
    m_isInFront = true;
    rebuild();
}

void ConversationListScreen::viewDidDisappear()
{
    // Another list may have set its own marker by now; only a marker that is still this list's is
    // reset.
    if (ChatMarkers::nrtIsStoreMsg.is(m_marker)) ChatMarkers::nrtIsStoreMsg.set(ChatMarkers::recentList);
    // The flag falls and the timer stops before the swiped row is closed, since closing may
    // rebuild directly. Store changes made by that rebuild then start no timer.
    m_isInFront = false;
    m_rebuilding.stop();
    closeSwipedRow();
    ChatListScreen::viewDidDisappear();
}

void ConversationListScreen::rebuildSoon()
{
    // A running timer is left alone. If three changes come in one turn, the first starts it and
    // the other two find it active, which gives one rebuild.
    if (m_isInFront && !m_rebuilding.isActive()) m_rebuilding.start(0);
}

void ConversationListScreen::tap(const ChatListRow &row)
{
    if (m_swipedRecord) return closeSwipedRow();
    choose(row);
    // Shows what choose() changed, such as a removed count. If this screen has already left the
    // front, nothing happens here and viewWillAppear() rebuilds later.
    rebuildSoon();
}

void ConversationListScreen::swipe(const ChatListRow &row, bool showsButton)
{
    const qint64 record = showsButton ? row.recordId : 0;
    // The new value is stored before rebuild(), which may read it through swipedRecord(). With
    // record 5 open, a swipe on 8 moves the button in one rebuild, and repeating it does nothing.
    if (std::exchange(m_swipedRecord, record) != record) rebuild();
}

void ConversationListScreen::deleteSwipedRow()
{
    // Kept aside because closing the row sets the member to 0.
    const qint64 record = m_swipedRecord;
    closeSwipedRow();
    if (record) deleteContactsWith(record);
}

ChatListRow ConversationListScreen::rowOf(const SMEncUser &conversation, const QVariantMap &unread,
                                          const CellFrames &frames)
{
    ChatListRow row{.recordId = conversation.id,
                    .name = conversation.userName,
                    .lastMessage = conversation.lastChatContent,
                    .time = ChatTime::rowText(conversation.chatTime),
                    .frames = frames};
    row.cellSetPhotoImageWith(conversation.userPhoto, conversation.userName);
    if (const int count = UnreadCounters::countOf(unread.value(conversation.unreadKey())))
        row.badge = ChatBadge::onPhoto(count);
    return row;
}

void ConversationListScreen::summarise(qint64 assistant, const QList<ChatListRow> &rows)
{
    const std::optional<SMEncUser> stored = readersAssistant(assistant);
    // Only a different text is written. A store change asks for another rebuild, so writing the
    // same text each time could keep the list rebuilding.
    if (stored && !rows.isEmpty() && stored->lastChatContent != rows.first().lastMessage)
        Conversations::setPreview(assistant, rows.first().lastMessage);
}

void ConversationListScreen::finishDeletion(qint64 assistant)
{
    // The rows must be built anew first, since their number decides whether the assistant is
    // emptied and the screen closes. Saving comes after both changes, so one save covers the
    // deletion and the assistant.
    rebuild();
    const bool isEmpty = rows()->count() == 0;
    if (isEmpty && readersAssistant(assistant))
        chatStore().change<SMEncUser>(assistant,
                                      [](SMEncUser &user) { user.lastChatContent = user.chatTime = {}; });
    chatStore().saveContext();
    if (isEmpty) pop(true);
}
