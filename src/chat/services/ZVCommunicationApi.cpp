/*
 * Opens the chat's screens and looks after the records behind them. Opening a group or a person
 * finds or makes the conversation record, saves it and builds the screen from it; the service desk
 * asks for its scenes first and answers through callbacks. The skin colour and the app type lie in
 * the one shared ZVContactsUtil, so what one opening sets there is seen by later ones. Changes to
 * records are followed by a save of the store, once for a whole batch.
 */
#include "ZVCommunicationApi.h"

#include "ChatServices.h"
#include "ConversationSettings.h"
#include "ZVContactsUtil.h"

#include <QCoreApplication>
#include <algorithm>
#include <chat/receiving/ZVMessageCenterModel.h>
#include <chat/sending/Outbox.h>
#include <chat/store/ChatMarkers.h>
#include <chat/store/Conversations.h>
#include <chat/store/SMCoreDataUtile.h>
#include <core/doors/AdvertisingDoors.h>
#include <core/records/Records.h>
#include <core/state/UserControl.h>
#include <kit/dialogs/Alert.h>
#include <kit/network/Reachability.h>
#include <kit/screens/NavigationController.h>

namespace {

QList<SMEncUser> listedConversations()
{
    // The owner is read once, before the store goes through its records.
    return chatStore().all<SMEncUser>([owner = ChatOwner::userId()](const SMEncUser &user) {
        return user.isListed() && user.chatUserId == owner;
    });
}

} // namespace

void ZVCommunicationApi::makeChatStore()
{
    chatStore().applicationWillTerminate();
    ChatMarkers::removeAll();
    setZVAppType(1);
    // Starts the model without asking whether it runs; initializeApiMessageCenter() is the one
    // that asks, so it can be called again and again.
    chatModel().start();
    Outbox::instance(); // hears of texts that an earlier run has sent
}

void ZVCommunicationApi::initializeApiMessageCenter()
{
    if (!chatModel().isStarted()) chatModel().start();
}

void ZVCommunicationApi::setZVAppType(quint64 type)
{
    ZVContactsUtil::shareInstance().appType = qint32(type);
}

ViewController *ZVCommunicationApi::ZVSquareInitWithSquareId(const QString &squareId, const QString &title,
                                                             bool sameApp, const QColor &color)
{
    if (squareId.isEmpty()) return nullptr;
    getUserInfor();
    const SMEncUser group = getSMuserWith(squareId, title);
    ZVContactsUtil::shareInstance().color = color;
    // getSMuserWith() names the state sameApp for whatever group it makes, so the real state is
    // written here, for a stored group too. The copy in `group` is older than this change; only
    // its id is used from here on.
    chatStore().change<SMEncUser>(group.id, [sameApp](SMEncUser &user) {
        user.userPosition = sameApp ? GroupStates::sameApp : GroupStates::otherApp;
    });
    // The save inside getSMuserWith() came before the change of state, which needs this one.
    chatStore().saveContext();
    return new NavigationController(
        conversationScreen({.receiverData = group.id, .isGroupChatSameAppID = sameApp}));
}

ViewController *ZVCommunicationApi::ZVCommunicationWithUerId(const QString &userId, const QString &name,
                                                             const QString &photo, const QString &appId)
{
    if (userId.isEmpty() || appId.isEmpty()) return nullptr;
    // A reference, so a theme colour filled in below stays in the shared object for later screens.
    QColor &skin = ZVContactsUtil::shareInstance().color;
    if (!skin.isValid()) skin = UserControl::themeColor(); // the lists, which bring it, were not open yet
    ChatMarkers::chatUserId.set(userId);
    const SMEncUser person =
        getSMuserWith(userId, name.isEmpty() ? ChatOwner::namelessUser() : name, photo, appId);
    return conversationScreen(ConversationSettings::of(person));
}

SMEncUser ZVCommunicationApi::getSMuserWith(const QString &groupId, const QString &name)
{
    const SMEncUser group = Conversations::group(groupId, name, GroupStates::sameApp);
    chatStore().saveContext();
    return group;
}

SMEncUser ZVCommunicationApi::getSMuserWith(const QString &userId, const QString &name, const QString &photo,
                                            const QString &appId)
{
    // Name and photo are written without a look at the flag, so an empty photo replaces an earlier
    // one. No scene is given, unlike in ServiceUser::conversation().
    const SMEncUser person = Conversations::peer({userId, appId}, [&](SMEncUser &user, bool) {
        user.userName = name;
        user.userPhoto = photo;
    });
    chatStore().saveContext();
    return person;
}

void ZVCommunicationApi::getChatWithCustomControllerWithAppID(const ServiceDeskChat &wish, QObject *context,
                                                              Opened success, Failed failure)
{
    wish.open(context, std::move(success), std::move(failure));
}

void ZVCommunicationApi::getCustomControllerBlockWithAppID(const QString &appId, const QColor &color,
                                                           QObject *context, Opened success, Failed failure)
{
    // Set before the request, so the colour changes even if the scenes can't be fetched.
    ZVContactsUtil::shareInstance().color = color;
    ChatServices::scenes(appId, u""_s, context, [=](const ChatReply &reply) {
        // `failure` may be empty, but `success` is called unchecked and must hold a function.
        if (!reply.succeeded) return failure ? failure() : void();
        const QList<SceneListModel> scenes = recordList<SceneListModel>(reply.content());
        // No scene gives success(nullptr), three scenes give the list of scenes, and exactly one
        // skips that list and goes on to its agents below.
        if (scenes.size() != 1) return success(scenes.isEmpty() ? nullptr : sceneList(color, scenes, appId));
        success(
            agentList({.sceneId = scenes[0].sceneId, .sceneName = scenes[0].sceneName, .fromAppId = appId}));
    });
}

void ZVCommunicationApi::ZVCommunicationEntitysWithAppID(const QString &appId, const QString &userId)
{
    // The application object is the context because no screen waits for this answer.
    ChatServices::scenes(appId, userId, QCoreApplication::instance(), [](const ChatReply &) {});
}

// The reader is an agent to talk with only in another app's scene.
ViewController *ZVCommunicationApi::initWithTitle(const QString &title, const QString &sceneId,
                                                  const QList<ServiceUser> &agents, const QString &appId)
{
    if (!checkIdentity()) return nullptr;
    QList<SMEncUser> conversations;
    for (const ServiceUser &agent : agents) {
        const SMEncUser conversation = agent.conversation(sceneId, title, appId);
        // For reader "u1" in app "a1", agent "u1" is left out when appId is "a1" and kept when it
        // is "a2"; agent "u2" is kept in both.
        if (agent.userId != ChatOwner::userId() || appId != ChatOwner::appId()) conversations << conversation;
    }
    chatStore().saveContext();
    // Even an empty list is a value in the optional, which differs from the omitted argument in
    // getCustomControllerBlockWithAppID().
    return agentList({.sceneId = sceneId, .sceneName = title, .fromAppId = appId}, conversations);
}

void ZVCommunicationApi::openRedEnvelope(const QString &messageId)
{
    chatModel().removeUnReadMessageNumber(messageId);
    AdvertisingDoors::open().wallet(messageId, UserControl::themeColor());
}

void ZVCommunicationApi::getUserInfor()
{
    // The model has to run before it is asked for the user's data.
    initializeApiMessageCenter();
    chatModel().getUserInfor();
}

QVariantMap ZVCommunicationApi::isHaveMsgList()
{
    const QList<SMEncUser> listed = listedConversations();
    // ranksAbove() takes the place of "less than", so the minimum is the conversation that no
    // other ranks above. On an empty list the result is end(), which must not be read.
    const auto top = std::ranges::min_element(listed, &SMEncUser::ranksAbove);
    if (top == listed.end()) return {};
    return {{u"chatTime"_s, top->chatTime}, {u"lastChatContent"_s, top->lastChatContent}};
}

void ZVCommunicationApi::clearMsgList()
{
    // The loop runs over a list of copies, so changing the records in the store does not disturb
    // it. The conversations themselves are kept; the change below empties only their time.
    for (const SMEncUser &conversation : listedConversations()) {
        chatStore().removeMessages(conversation.id);
        chatStore().change<SMEncUser>(conversation.id, [](SMEncUser &user) { user.chatTime = {}; });
    }
    chatStore().saveContext();
}

QString ZVCommunicationApi::getUniqueStrByUUID() { return ZVMessageCenterModel::getUniqueStrByUUID(); }

bool ZVCommunicationApi::isNetworkEnabled()
{
    // Asks about the chat's own host, not about the network at large.
    return Reachability::instance().isReachable(ZVContactsUtil::chatHost());
}

bool ZVCommunicationApi::checkIdentity()
{
    if (!ChatOwner::userId().isEmpty()) return true;
    Alert::show(u"温馨提示"_s, u"身份验证失败"_s, {u"确认"_s});
    return false;
}
