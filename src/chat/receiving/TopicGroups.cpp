/*
 * Brings the stored groups in line with the server's list of topics and then does the same for the
 * app's own group. Each topic goes through `enterTopic`, which refreshes the record, moves its
 * unread count and settles membership with the push service, and then through `welcomeTo`. The
 * whole batch is saved once at the end.
 */
#include "TopicGroups.h"

#include <QJsonArray>
#include <chat/store/ChatMarkers.h>
#include <chat/store/ChatTexts.h>
#include <chat/store/Conversations.h>
#include <chat/store/SMCoreDataUtile.h>
#include <chat/store/UnreadCounters.h>
#include <kit/storage/UserDefaults.h>
#include <kit/text/Values.h>
#include <session/LoginAndRegister.h>
#include <session/PushChannel.h>

namespace {

struct Topic
{
    static Topic from(const QJsonValue &topic)
    {
        // An absent welcome text falls back to the member's own default, read from an empty
        // `Topic`.
        return {.id = Values::text(topic[u"id"]),
                .name = Values::text(topic[u"name"], u"热门话题"_s),
                .appId = Values::text(topic[u"appId"], {}),
                .icon = Values::text(topic[u"icon"], {}),
                .host = Values::integer(topic[u"host"]),
                .welcome = Values::text(topic[u"wel"], Topic().welcome)};
    }
    // The app id serves both as the group's id and as its app.
    static Topic ofApp() { return {ChatOwner::appId(), u"群聊"_s, ChatOwner::appId()}; }

    QString id, name, appId, icon;
    qint64 host = 0;
    QString welcome = u"欢迎加入群聊天"_s;
};

// The push service has not heard of a leave when the app ended in the conversation, or had no network then.
void joinOrQuitGroup(const SMEncUser &group)
{
    // Joins when the reader has not left and the record says not joined. Quits when she or he has
    // left for good and the group is not open; only the answer 1 marks it as not joined, so any
    // other is tried again next time.
    PushChannel *channel = session()->pushChannel();
    if (!channel) return;
    const bool hasLeft = UserDefaults::standard().text(group.quitKey()) == GroupStates::leftForGood;
    if (!hasLeft && group.tradeImage == GroupStates::notJoined)
        channel->GetGroupChatWithUserId(group.chatUserId, group.userId);
    if (hasLeft && !ChatMarkers::chatUserId.is(group.userId) &&
        channel->QuitGroupChatWithUserId(group.chatUserId, group.userId) == 1)
        chatStore().change<SMEncUser>(group.id,
                                      [](SMEncUser &left) { left.tradeImage = GroupStates::notJoined; });
}

SMEncUser enterTopic(const Topic &topic)
{
    const SMEncUser stored = Conversations::group(topic.id, topic.name, GroupStates::sameApp);
    const SMEncUser group = *chatStore().change<SMEncUser>(stored.id, [&](SMEncUser &user) {
        user.userName = topic.name;
        user.userAppId = topic.appId;
        user.userPhoto = topic.icon;
        user.host = topic.host;
        user.sceneType = ChatScenes::standard;
        user.chatTime = ChatTime::now();
    });
    // `stored` still holds the values from before the change. The unread key may follow from
    // fields that were just rewritten, so the count is carried from the old key to the new.
    UnreadCounters::conversations().move(stored.unreadKey(), group.unreadKey());
    joinOrQuitGroup(group);
    return group;
}

void welcomeTo(const SMEncUser &group, const Topic &topic, const QString &gap = u"   "_s)
{
    const QString text = topic.welcome + gap + u"[下拉可获取更多历史记录]"_s;
    // A welcome that exists is rewritten in place, so that repeated replies do not pile up rows.
    if (const std::optional<SMEncChat> stored = Conversations::welcomeOf(group))
        chatStore().change<SMEncChat>(stored->id, [&](SMEncChat &row) { row.msgContent = text; });
    else
        chatStore().insert(SMEncChat{.user = group.id,
                                     .chatTime = group.chatTime,
                                     .msgType = MessageMarks::received,
                                     .msgContent = text,
                                     .msgGuid = group.userId,
                                     .receiverid = group.chatUserId,
                                     .resultTag = true});
    // Set only while there is no preview, so that a welcome does not hide the last real message.
    if (group.lastChatContent.isEmpty()) Conversations::setPreview(group.id, ChatPreview::of(text));
}

} // namespace

void TopicGroups::take(const ChatReply &reply)
{
    const QJsonArray topics = reply.records(u"id").value_or(QJsonArray());
    for (const QJsonValue &described : topics) {
        const Topic topic = Topic::from(described);
        welcomeTo(enterTopic(topic), topic);
    }

    const Topic own = Topic::ofApp();
    // Has to be asked before `enterTopic`, after which the group has a record in any case.
    const bool isNew = !Conversations::findGroup(own.id);
    const SMEncUser group = enterTopic(own);
    // A failed request always writes the welcome. A successful one writes it for a new group or
    // when topics came; an empty success leaves a known group's welcome alone.
    if (!reply.succeeded)
        welcomeTo(group, own, u"  "_s);
    else if (isNew || !topics.isEmpty())
        welcomeTo(group, own);
    chatStore().saveContext();
}
