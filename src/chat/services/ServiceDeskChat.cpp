/*
 * Opens the chat with a service desk: it looks for a stored conversation, asks the service for an
 * agent, brings the stored record in line with the answer and hands a screen to the caller. One
 * DeskOpening carries the state of an attempt and travels as a copy inside the request's callback.
 * Without a network, a conversation that has messages opens for reading at once, and a later
 * answer then only updates the store. A trade adds a card for the goods ahead of the agent's
 * welcome.
 */
#include "ServiceDeskChat.h"

#include "ChatServices.h"
#include "ConversationSettings.h"
#include "ServiceUser.h"
#include "ZVCommunicationApi.h"
#include "ZVContactsUtil.h"

#include <algorithm>
#include <chat/conversation/ChatPartner.h>
#include <chat/store/ChatTexts.h>
#include <chat/store/Conversations.h>
#include <chat/store/SMCoreDataUtile.h>
#include <chat/store/UnreadCounters.h>
#include <core/writing/KeptText.h>
#include <kit/dialogs/Alert.h>

namespace {

// The one in which something was said last.
std::optional<SMEncUser> deskConversation(const QString &appId, const QString &sceneId)
{
    const QList<SMEncUser> found =
        chatStore().all<SMEncUser>([&, owner = ChatOwner::userId()](const SMEncUser &user) {
            // An empty scene id matches the conversations of every scene of the app.
            return user.is(ChatKinds::service) && user.chatUserId == owner && user.userAppId == appId &&
                   (sceneId.isEmpty() || user.sceneType == sceneId);
        });
    // Must precede the next line, which dereferences the greatest element and needs at least one.
    if (found.isEmpty()) return std::nullopt;
    return *std::ranges::max_element(found, std::less(), &SMEncUser::chatTime);
}

// Takes an optional so that a failed lookup can be passed straight in: no conversation and no
// messages both give nullopt.
std::optional<SMEncChat> lastMessageOf(const std::optional<SMEncUser> &conversation)
{
    const auto last =
        conversation ? chatStore().newestMessages<SMEncChat>(conversation->id, 1) : QList<SMEncChat>();
    return last.isEmpty() ? std::nullopt : std::optional(last.first());
}

// The key is worked out from the record as it is given, so a record before and after a change may
// have different keys.
QString keptTextKeyOf(const SMEncUser &conversation)
{
    return ChatPartner::of(ConversationSettings::of(conversation))->keptTextKey();
}

// One opening, from the wish to its screen or its failure.
class DeskOpening
{
public:
    DeskOpening(const ServiceDeskChat &wish, ServiceDeskChat::Opened success, ServiceDeskChat::Failed failure)
        : m_wish(wish), m_success(std::move(success)), m_failure(std::move(failure))
    {
    }

    // Offline, a trade fails without an alert, and another wish fails with one unless there is
    // something to read.
    void start(QObject *context)
    {
        if (!ZVCommunicationApi::checkIdentity()) return fail();
        const std::optional<SMEncUser> stored = storedConversation(m_wish.sceneId);
        // A conversation without messages is still used below to name the former agent, but is not
        // worth a screen for reading.
        if (lastMessageOf(stored)) m_readable = stored;
        m_opensOffline = !ZVCommunicationApi::isNetworkEnabled();
        if (m_opensOffline && (m_wish.isTrade || !m_readable)) {
            if (!m_wish.isTrade) Alert::show(u"提示"_s, u"网络连接失败!"_s, {u"确定"_s});
            return fail();
        }
        // The callback gets a copy, because the object itself is a temporary that is gone when the
        // answer comes. Members set after this point would not reach it, so m_readable and
        // m_opensOffline have to be settled before.
        ChatServices::assignServiceUser(
            m_wish.appId, m_wish.sceneId, stored ? stored->userId : QString(), context,
            [opening = *this](const ChatReply &reply) { opening.answered(reply); });
        if (m_opensOffline) m_success(screenForReading());
    }

private:
    void answered(const ChatReply &reply) const
    {
        // Another user may have logged in during the request. Going on would write this agent into
        // a conversation under the new user's id.
        if (ChatOwner::userId() != m_owner) return fail();
        if (!reply.succeeded) {
            Alert::show(u"温馨提示"_s, u"网络连接失败"_s, {u"确认"_s});
            return fail();
        }
        const ServiceUser agent = ServiceUser::from(reply.content());
        // An agent without an id counts as no agent, whatever else the reply says.
        if (agent.userId.isEmpty()) return nobodyIsFree();
        const SMEncUser conversation = meet(agent);
        if (!m_opensOffline) m_success(screenForTalking(conversation));
    }

    // With messages to read, the alert comes on top of the reading screen, or alone if that screen
    // was opened offline. Without them the alert is followed by the failure callback, and if the
    // caller gave none, nothing is shown at all.
    void nobodyIsFree() const
    {
        if (!m_readable && !m_failure) return;
        if (m_readable && !m_opensOffline) m_success(screenForReading());
        Alert::show(u"提示"_s, u"客服正忙,请稍后再试"_s, {u"确定"_s});
        if (!m_readable) fail();
    }

    void fail() const
    {
        if (m_failure) m_failure();
    }

    // The conversation named in the wish wins; only if the store does not find it is the desk
    // searched. The scene is a parameter because it can differ: first the wished one, which may be
    // empty, later the one the agent really serves.
    std::optional<SMEncUser> storedConversation(const QString &sceneId) const
    {
        const std::optional<SMEncUser> chosen = chatStore().find<SMEncUser>(m_wish.conversation);
        return chosen ? chosen : deskConversation(m_wish.appId, sceneId);
    }

    // The desk goes on where it was, whoever serves there now; the first time, where the reader has talked
    // with this agent already.
    SMEncUser meet(const ServiceUser &agent) const
    {
        const std::optional<SMEncUser> stored = storedConversation(agent.sceneId);
        const SMEncUser before =
            stored ? *stored
                   : Conversations::peer({agent.userId, m_wish.appId, agent.sceneId}, [](auto &, bool) {});
        // Has to be read before the change below, since afterwards the old key could no longer be
        // worked out from the record.
        const QString keptTextKey = keptTextKeyOf(before);
        const SMEncUser conversation = *chatStore().change<SMEncUser>(before.id, [&](SMEncUser &user) {
            user.userId = agent.userId;
            user.userAppId = m_wish.appId;
            user.userType = ChatKinds::service;
            user.userName = agent.sceneName;
            user.userPhoto = agent.userIcon;
        });
        UnreadCounters::conversations().remove(before.unreadKey()); // nobody would find it any more
        // Moves the reader's unsent words from the old key to the new one, so that a change of
        // agent does not lose them.
        KeptText unsent;
        if (const QString words = unsent.take(keptTextKey); !words.isEmpty())
            unsent.keep(keptTextKeyOf(conversation), words);
        // Compares with the copy from before the change, as the stored record already has the new
        // agent. The same agent with earlier messages adds nothing to a plain chat; a different
        // agent adds a welcome, and in a trade a card too.
        if (before.userId != agent.userId || isNewMatter(before)) {
            if (m_wish.isTrade) addTradeCard(conversation.id, agent);
            addWelcome(conversation.id, agent);
        }
        // Comes last so that it sees the final newest message, also when no welcome was added just
        // now.
        renewWelcome(conversation, agent);
        chatStore().saveContext();
        return conversation;
    }

    // A plain chat is new while it has no messages. A trade is new when the last card shows other
    // goods: after cards for goods 5 and 7, a wish for 5 counts as new again, although an older
    // card has it.
    bool isNewMatter(const SMEncUser &conversation) const
    {
        if (!m_wish.isTrade) return !lastMessageOf(conversation);
        const QList<SMEncChat> cards = chatStore().tradeCards(conversation.id);
        return cards.isEmpty() || cards.last().receiverid != m_wish.goodsId;
    }

    void addTradeCard(qint64 conversation, const ServiceUser &agent) const
    {
        // The content is title, description and agent's name in this order, such as
        // "Lamp:::Red:::Desk". The text parts are not escaped, so a ":::" within one of them would
        // look like a border.
        const QStringList parts{m_wish.title, m_wish.description, agent.userName};
        chatStore().append(SMEncChat{.user = conversation,
                                     .chatTime = ChatTime::now(),
                                     .msgType = MessageMarks::tradeCard,
                                     .msgContent = parts.join(u":::"),
                                     .msgGuid = ZVCommunicationApi::getUniqueStrByUUID(),
                                     .receiverid = m_wish.goodsId,
                                     .tradeImage = m_wish.tradeImage,
                                     .tradeUrl = m_wish.url,
                                     .groupPhotoIcon = agent.userIcon,
                                     .isText = true});
    }

    // In a trade the time is taken with an offset of 1, which puts the welcome after the card
    // stamped just before. The welcome mark goes into tradeImage, where renewWelcome looks for it.
    void addWelcome(qint64 conversation, const ServiceUser &agent) const
    {
        const SMEncChat welcome =
            chatStore().append(SMEncChat{.user = conversation,
                                         .chatTime = ChatTime::now(m_wish.isTrade ? 1 : 0),
                                         .msgType = MessageMarks::received,
                                         .msgContent = agent.welcomeString,
                                         .msgGuid = ZVCommunicationApi::getUniqueStrByUUID(),
                                         .chatSendEr = u"1"_s,
                                         .tradeImage = MessageMarks::welcome,
                                         .groupPhotoIcon = agent.userIcon,
                                         .isText = true});
        // The conversation takes over the time and text of the welcome, and with that time it
        // competes in deskConversation as the one used last.
        chatStore().change<SMEncUser>(conversation, [&](SMEncUser &user) {
            user.chatTime = welcome.chatTime;
            user.lastChatContent = welcome.msgContent;
        });
    }

    // A welcome that nobody has answered reads as the desk words it today.
    static void renewWelcome(const SMEncUser &conversation, const ServiceUser &agent)
    {
        const std::optional<SMEncChat> last = lastMessageOf(conversation);
        // Any newer message, from either side, ends the renewal: older welcomes keep their
        // wording.
        if (!last || last->tradeImage != MessageMarks::welcome) return;
        chatStore().change<SMEncChat>(last->id,
                                      [&](SMEncChat &row) { row.msgContent = agent.welcomeString; });
        Conversations::setPreview(conversation.id, agent.welcomeString);
    }

    // Needs m_readable to be set. Each caller sees to that: nobodyIsFree asks for it, and start
    // has already failed offline without it.
    ViewController *screenForReading() const
    {
        ConversationSettings settings = ConversationSettings::of(*m_readable);
        settings.needHiddenKeyBoard = true;
        return conversationScreen(settings);
    }

    // The trade details go along only for a trade; otherwise tradeInfo stays unset, which differs
    // from an empty map.
    ViewController *screenForTalking(const SMEncUser &conversation) const
    {
        ConversationSettings settings = ConversationSettings::of(conversation);
        settings.isCustomChat = true;
        if (m_wish.isTrade)
            settings.tradeInfo = {{u"url"_s, m_wish.url},
                                  {u"image"_s, m_wish.tradeImage},
                                  {u"title"_s, m_wish.title},
                                  {u"des"_s, m_wish.description}};
        return conversationScreen(settings);
    }

    ServiceDeskChat m_wish;
    ServiceDeskChat::Opened m_success;
    ServiceDeskChat::Failed m_failure;
    // The user at the time of the wish, kept to be compared when the answer arrives.
    QString m_owner = ChatOwner::userId();
    std::optional<SMEncUser> m_readable; // the stored conversation, when it has messages
    bool m_opensOffline = false;         // then it gets no second screen, should the desk answer after all
};

} // namespace

void ServiceDeskChat::open(QObject *context, Opened success, Failed failure) const
{
    // An invalid colour means that none was wished, and the shared one stays as it is.
    if (color.isValid()) ZVContactsUtil::shareInstance().color = color;
    DeskOpening(*this, std::move(success), std::move(failure)).start(context);
}
