/*
 * Receives every push message and keeps the chat state of the present user. `receiveMessage` first
 * follows a change of user, then picks a saver by command and namespace, or handles registration
 * and confirmations itself. A registration starts the requests for assistants, agent state,
 * profile, topics and groups, once per user and login. Their answers pass through `forThisUser`,
 * which discards what was asked for somebody else. `start` has to run first: it creates `m_run`,
 * the object to which observers and requests are bound.
 */
#include "ZVMessageCenterModel.h"

#include "AdvertisementSavers.h"
#include "ChatDocument.h"
#include "GroupSaver.h"
#include "PersonSavers.h"
#include "Reception.h"
#include "TopicGroups.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QUuid>
#include <chat/conversation/NrtAnimationsView.h>
#include <chat/services/ServiceUser.h>
#include <chat/services/ZVContactsUtil.h>
#include <chat/store/Assistants.h>
#include <chat/store/ChatTexts.h>
#include <chat/store/Conversations.h>
#include <chat/store/SMCoreDataUtile.h>
#include <chat/store/UnreadCounters.h>
#include <core/records/Records.h>
#include <core/state/Notifications.h>
#include <core/state/PresentUser.h>
#include <kit/device/LocalNotifications.h>
#include <kit/network/Reachability.h>
#include <kit/storage/Bundle.h>
#include <kit/storage/UserDefaults.h>
#include <kit/text/Values.h>
#include <session/LoginAndRegister.h>
#include <session/SessionNames.h>

namespace {

// One that is meant for the reader who was here before, or who is to come, waits for that reader.
bool isForPresentUser(const ZVMessageEntity &message)
{
    const QString user = ChatOwner::userId();
    // A group message may carry the group's own id as its addressee, which names no reader. With
    // nobody logged in the answer is no for every message.
    const bool namesNobody =
        message.touid.isEmpty() || message.touid == u"0" || message.touid == message.squareid;
    return !user.isEmpty() && (namesNobody || message.touid.compare(user, Qt::CaseInsensitive) == 0);
}

void takeFromPerson(const ZVMessageEntity &message, const ChatDocument &document)
{
    // An id of three characters is still a scene of its own for `ChatSavers::person`, but is not
    // looked up as one of this app's desks.
    const bool isOwnDesk = document.sceneType.size() >= 4 && chatModel().isCustomMsg(document.sceneType);
    ChatSavers::person(message, document, isOwnDesk);
}

} // namespace

ZVMessageCenterModel &ZVMessageCenterModel::sharZVMessageCenterModel()
{
    static ZVMessageCenterModel model;
    return model;
}

void ZVMessageCenterModel::start()
{
    // A second start destroys the former object, and with it the calls still queued for it.
    m_run = std::make_unique<QObject>();
    // Takes up the user of the last registration, so that `followUser` notices when somebody else
    // is logged in now.
    m_user = UserDefaults::standard().text(DefaultsKeys::userId);
    m_loginUserString.reset();
    // Scenes kept from an earlier run serve until the server answers. A missing or unreadable text
    // gives an empty list.
    const QByteArray keptScenes = UserDefaults::standard().text(DefaultsKeys::serviceScenes).toUtf8();
    m_sceneListArry = recordList<SceneListModel>(QJsonDocument::fromJson(keptScenes).array());
    m_groupChatArry.clear();
    m_isCustom = m_isFistLogin = m_lacksTopics = false;

    NotificationCenter &center = NotificationCenter::instance();
    center.observe(Notifications::pushMessage, m_run.get(),
                   [this](const Notification &posted) { receiveMessage(posted); });
    PresentUser::followLogins(m_run.get(), [this](bool) {
        followUser();
        m_loginUserString.reset(); // what a refused login has missed is asked for again
    });
    center.observe(Notifications::refreshUserInformation, m_run.get(),
                   [this](const Notification &) { getUserInfor(); });
    const auto afterLaunch = [this] {
        getScenesList();
        Reachability::instance().watch(ZVContactsUtil::chatHost());
        ZVContactsUtil::shareInstance().getLoaction();
    };
    // Queued, so the requests begin only when the event loop runs, after `start` has returned.
    QMetaObject::invokeMethod(m_run.get(), afterLaunch, Qt::QueuedConnection);
}

void ZVMessageCenterModel::receiveMessage(const Notification &notification)
{
    const auto message = notification.userInfo.value(u"message"_s).value<ZVMessageEntity>();
    if (message.msgtype == u"SQUARE_MSG") return;
    // Comes before the saver, so that no message is handled with the former user's state.
    followUser();
    if (const Saver save = saverFor(message))
        isForPresentUser(message) ? (this->*save)(message) : Reception::withhold();
    else if (message.cmd == u"REGISTER_CLIENT")
        registered();
    else if (message.cmd == u"SEND_MSG" && message.xns == u"XNS_CHAT_MSG")
        Reception::announce(Notifications::chatMessageTaken, {{u"messageId"_s, message.msgid}});
    else if (message.cmd == u"JOIN_SQUARE" && message.ret == u"1")
        Reception::announce(Notifications::groupJoined, {{u"squareid"_s, message.squareid}});
}

ZVMessageCenterModel::Saver ZVMessageCenterModel::saverFor(const ZVMessageEntity &message)
{
    if (message.cmd == u"Business_Push_Msg" && message.xns == u"XNS_CHAT_MSG")
        return &ZVMessageCenterModel::saveAdMessage;
    // A null answer is no error: `receiveMessage` then tries the commands that need no saving.
    if (message.cmd != u"PUSH_MSG") return nullptr;
    if (message.xns == u"XNS_CHAT_MSG") return &ZVMessageCenterModel::saveChatRecord;
    if (message.xns == u"XNS_SQUARE_MSG") return &ZVMessageCenterModel::saveGroupMsg;
    if (message.xns != u"XNS_CLIENT_MSG") return nullptr;
    const qint64 product = Values::integer(message.productType);
    const qint64 second = Values::integer(message.productSecondType);
    if (product == 4 && second == 2) return &ZVMessageCenterModel::saveAddData;
    // Of the pairs of product and second type, 4/2 went to `saveAddData` above, 4/3 and 2/3 go to
    // `saveNewAdMessage`, and others such as 2/2 have no saver.
    return (product == 4 || product == 2) && second == 3 ? &ZVMessageCenterModel::saveNewAdMessage : nullptr;
}

// The document is read once: it may be long.
void ZVMessageCenterModel::saveChatRecord(const ZVMessageEntity &message)
{
    ChatDocument document = ChatDocument::of(message);
    if (document.sceneType == ChatKinds::system) return ChatSavers::system(message, document);
    // Comes after the system scene, whose messages are handed on whatever their type.
    if (document.isIgnored()) return;
    // Null and empty differ here: a notice gives its scene as an empty text, while a message
    // without the key is an ordinary one of a person.
    const bool isNotice =
        document.sceneType.isEmpty() && !document.sceneType.isNull() && document.tellsOfArrival();
    if (!isNotice) return takeFromPerson(message, document);
    // `addSystemRow` greets only for the kind Text, so the notice is made one whatever type it
    // gave.
    document.kind = MessageKind::Text;
    ChatSavers::system(message, document);
}

void ZVMessageCenterModel::saveMessage(const ZVMessageEntity &message, int type)
{
    takeFromPerson(message, ChatDocument::of(message, type));
}

void ZVMessageCenterModel::saveSysMsg(const ZVMessageEntity &message, int type)
{
    ChatSavers::system(message, ChatDocument::of(message, type));
}

void ZVMessageCenterModel::saveGroupMsg(const ZVMessageEntity &message) { ChatSavers::group(message); }

void ZVMessageCenterModel::saveAdMessage(const ZVMessageEntity &message)
{
    ChatSavers::advertisementReply(message);
}

void ZVMessageCenterModel::saveAddData(const ZVMessageEntity &message)
{
    // A picture is loaded only for an advertisement that was handed back as stored.
    if (const std::optional<SMEncAdvChat> stored = ChatSavers::advertisement(message)) loadAdPicture(*stored);
}

void ZVMessageCenterModel::saveNewAdMessage(const ZVMessageEntity &message)
{
    ChatSavers::redPacket(message);
}

void ZVMessageCenterModel::loadAdPicture(const SMEncAdvChat &message)
{
    ChatSavers::advertisementPicture(message, m_run.get());
}

bool ZVMessageCenterModel::isCustomMsg(const QString &sceneId) const
{
    QString ids;
    for (const SceneListModel &scene : m_sceneListArry) ids += scene.sceneId;
    // Looks for the id within all scene ids joined to one text. The empty id is refused first,
    // because every text contains it.
    return !sceneId.isEmpty() && ids.contains(sceneId);
}

void ZVMessageCenterModel::setGroupChatArry(const QList<SceneListModel> &groups)
{
    m_groupChatArry = groups;
    Q_EMIT changed();
}

void ZVMessageCenterModel::registered()
{
    // Kept for the next `start`, which compares it with the user then logged in.
    UserDefaults::standard().set(DefaultsKeys::userId, m_user);
    if (m_sceneListArry.isEmpty()) getScenesList(); // there may have been no network at the launch
    // True for the first registration of a user or after a login has reset the string. When the
    // channel merely registers again for the same user, both are equal and nothing is requested
    // twice.
    if (std::exchange(m_loginUserString, m_user) != m_user) {
        LocalNotifications::instance().cancelAll();
        creatAdUser();
        getUserIsCustom();
        getUserInfor();
        getTopicData();
        getGroupList();
    }
    m_isFistLogin = true;
}

// Cheap when nothing has changed, so it can run before every message and request. On a change it
// clears what belongs to the former user; the scenes stay, since they are requested for the app
// and not for a user.
void ZVMessageCenterModel::followUser()
{
    const QString user = ChatOwner::userId();
    if (std::exchange(m_user, user) == user) return;
    for (const auto key :
         {DefaultsKeys::chatName, DefaultsKeys::chatPhoto, DefaultsKeys::agentName, DefaultsKeys::agentPhoto})
        UserDefaults::standard().remove(key);
    m_loginUserString.reset();
    m_groupChatArry.clear();
    m_isCustom = m_lacksTopics = false;
    // The signals come last, so that whoever listens reads the cleared state.
    Q_EMIT userChanged();
    Q_EMIT changed();
}

ChatServices::Answer ZVMessageCenterModel::forThisUser(ChatServices::Answer answer)
{
    // Brings `m_user` up to date before it is captured; else a late answer would be compared with
    // the former user.
    followUser();
    return [user = m_user, answer = std::move(answer)](const ChatReply &reply) {
        if (ChatOwner::userId() == user) answer(reply);
    };
}

void ZVMessageCenterModel::creatAdUser()
{
    // Checks the user again, because a refresh may end without one, and the assistants need an
    // owner.
    const auto prepare = [](bool) {
        if (ChatOwner::userId().isEmpty()) return;
        Assistants::prepare();
        chatStore().saveContext();
    };
    ChatOwner::userId().isEmpty() ? session()->refreshAuthenticationInfo(m_run.get(), prepare)
                                  : prepare(true);
}

void ZVMessageCenterModel::getUserIsCustom()
{
    const auto take = [this](const ChatReply &reply) {
        // Content that is neither a list nor null says nothing about the agent, so the last state
        // stays. Null counts as an empty list: the reader is no agent.
        if (!reply.content().isArray() && !reply.content().isNull()) return;
        const QList<ServiceUser> agents = recordList<ServiceUser>(reply.content());
        const ServiceUser agent = agents.value(0);
        if (!agent.userIcon.isNull()) UserDefaults::standard().set(DefaultsKeys::agentPhoto, agent.userIcon);
        if (!agent.name().isEmpty()) UserDefaults::standard().set(DefaultsKeys::agentName, agent.name());
        m_isCustom = !agents.isEmpty();
        Q_EMIT changed();
    };
    ChatServices::ownAgentState(m_run.get(), forThisUser(take));
}

void ZVMessageCenterModel::getUserInfor()
{
    const auto take = [](const ChatReply &reply) {
        const QJsonValue profile = reply.json[0];
        if (!profile.isObject()) return;
        const QString name = Values::text(profile[u"userName"]);
        // The server's placeholder for a nameless user counts as no name and is replaced by the
        // app's own.
        const bool hasName = !name.isEmpty() && name != u"匿名用户";
        UserDefaults::standard().set(DefaultsKeys::chatName, hasName ? name : ChatOwner::namelessUser());
        UserDefaults::standard().set(DefaultsKeys::chatPhoto, Values::text(profile[u"userIconPath"]));
    };
    ChatServices::ownProfile(m_run.get(), forThisUser(take));
}

void ZVMessageCenterModel::getTopicData()
{
    const auto take = [this](const ChatReply &reply) {
        // The first failure still goes to `TopicGroups::take`, which then sets up the app's own
        // group. Further failures in a row are skipped, since they would only repeat that; a
        // success clears the flag.
        const bool failsAgain = std::exchange(m_lacksTopics, !reply.succeeded) && !reply.succeeded;
        if (!failsAgain) TopicGroups::take(reply);
    };
    ChatServices::topicGroups(m_run.get(), forThisUser(take));
}

void ZVMessageCenterModel::getGroupList()
{
    const auto take = [this](const ChatReply &reply) {
        const auto records = reply.records(u"cId");
        // Without readable records the old groups stay; a list that is there but empty replaces
        // them.
        if (!records) return;
        QList<SceneListModel> groups;
        for (const QJsonValue &group : *records) groups << SceneListModel::fromContact(group);
        setGroupChatArry(groups);
    };
    ChatServices::contactGroups(m_run.get(), forThisUser(take));
}

void ZVMessageCenterModel::getScenesList()
{
    const auto take = [this](const ChatReply &reply) {
        const auto records = reply.records(u"Id");
        if (!records) return;
        m_sceneListArry = recordList<SceneListModel>(*records);
        // Keeps the records as they came, so that `start` can read them with the same
        // `recordList`.
        const QByteArray kept = QJsonDocument(*records).toJson(QJsonDocument::Compact);
        UserDefaults::standard().set(DefaultsKeys::serviceScenes, QString::fromUtf8(kept));
        Q_EMIT changed();
    };
    // Not wrapped in `forThisUser`: the scenes hold for any user of the app, and may be asked for
    // before anybody is logged in.
    ChatServices::scenes(ChatOwner::appId(), Bundle::infoText(Bundle::subId), m_run.get(), take);
}

void ZVMessageCenterModel::getConiCountWithAdMessageId(const QString &messageId)
{
    const auto show = [](const ChatReply &reply) {
        // Shown only for a positive number; a missing or unreadable one gives no animation.
        if (const qint64 coins = Values::integer(reply.json[u"GoldNum"]); coins > 0)
            NrtAnimationsView::showInfo(coins);
    };
    ChatServices::coinsForAdvertisement(messageId, m_run.get(), forThisUser(show));
}

void ZVMessageCenterModel::addContactsDataTwo(const SMEncUser &conversation, const QString &sceneId)
{
    Conversations::stamp(conversation.id, sceneId);
}

void ZVMessageCenterModel::getUnReadMessageNumber(const SMEncUser &conversation)
{
    Reception::count(conversation);
}

void ZVMessageCenterModel::removeUnReadMessageNumber(const QString &messageId)
{
    // Made only to work out the unread key, and not stored.
    const SMEncAdv notice{
        .userId = messageId, .chatUserId = ChatOwner::userId(), .chatSceneType = ChatScenes::redPacket};
    UnreadCounters::advertisements().remove(notice.unreadKey());
    Reception::announce(Notifications::newAdForRecentList);
}

QString ZVMessageCenterModel::replaceUnicode(const QString &text) { return AdvertisementBody::decoded(text); }

QString ZVMessageCenterModel::chatTime(const QString &time) { return ChatTime::longText(time); }

QString ZVMessageCenterModel::getUniqueStrByUUID()
{
    return QUuid::createUuid().toString(QUuid::WithoutBraces).toUpper();
}
