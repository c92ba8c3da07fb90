/*
 * Lists the agents of one service scene and opens a conversation with the one picked. Agents come
 * from the constructor, from the first appearance, or from a pull or a tap on the empty face. They
 * end up in m_dataArry, from which UpDataController rebuilds title and rows. Replies are checked
 * against the reader who asked, since the account can change while a request runs. The scene id
 * that the first load finds is kept in m_scene and used by later requests.
 */
#include "TadeChatViewController.h"

#include <chat/receiving/ZVMessageCenterModel.h>
#include <chat/services/ChatServices.h>
#include <chat/services/ConversationSettings.h>
#include <chat/services/ZVCommunicationApi.h>
#include <chat/store/Conversations.h>
#include <chat/store/SMCoreDataUtile.h>
#include <core/records/Records.h>
#include <kit/NotificationCenter.h>
#include <kit/screens/OnDisplay.h>

namespace {

// Whoever has changed a scene's agents.
constexpr NotificationName sceneUpdated{"upDataSceneTypeViewController"};

} // namespace

// An empty list of conversations is not the same as none: only a missing one makes the first
// appearance load the agents.
TadeChatViewController::TadeChatViewController(const SceneListModel &scene,
                                               const std::optional<QList<SMEncUser>> &conversations)
    : ChatListScreen(u"News/Chat/ServiceUsersView.qml"_s), m_scene(scene),
      m_dataArry(conversations.value_or(QList<SMEncUser>())), m_isRapidEntrance(!conversations)
{
    makePullable([this] { getUserData(); }, [this] { endPull(); });
    NotificationCenter::instance().observe(sceneUpdated, this,
                                           [this](const Notification &) { UpDataController(); });
    connect(&chatModel(), &ZVMessageCenterModel::userChanged, this, [this] { doneLoadingTableViewData({}); });
    UpDataController();
}

void TadeChatViewController::viewDidAppear()
{
    // The exchange clears the flag, so coming back from a conversation does not load again.
    if (std::exchange(m_isRapidEntrance, false)) downLoadDataWithRaidEntrance();
}

void TadeChatViewController::downLoadDataWithRaidEntrance()
{
    ChatServices::sceneUsersByIndex(
        m_scene.fromAppId, this, [this, reader = ChatOwner::userId()](const ChatReply &reply) {
            if (reader != ChatOwner::userId()) return;
            const auto agents = reply.records(u"UserId");
            // A failed answer leaves before the list is cleared, so the agents shown so far stay.
            if (!agents) return tellFailure();
            m_dataArry.clear();
            for (const ServiceUser &agent : recordList<ServiceUser>(*agents)) {
                // The scene was asked for by app alone, so its id is learned from the agents. One
                // who brings no id gets the id known so far.
                if (!agent.sceneId.isEmpty()) m_scene.sceneId = agent.sceneId;
                m_dataArry << agent.conversation(m_scene.sceneId, m_scene.sceneName, m_scene.fromAppId);
            }
            chatStore().saveContext();
            UpDataController();
        });
}

// Whoever has gone on hears nothing of it.
void TadeChatViewController::tellFailure()
{
    if (isAwaited(this)) sayLoadingFailed();
}

void TadeChatViewController::getUserData()
{
    const auto take = [this, reader = ChatOwner::userId()](const ChatReply &reply) {
        const QString present = ChatOwner::userId();
        // An answer is dropped if another reader is there now. If nobody is, it is still taken.
        if (present != reader && !present.isEmpty()) return;
        if (const auto agents = reply.records(u"UserId"))
            return getUserInfoWithUserId(recordList<ServiceUser>(*agents));
        endPull();
        tellFailure();
    };
    ChatServices::sceneUsers(m_scene.fromAppId, m_scene.sceneId, this, take);
}

// The reader is an agent to talk with only in another app's scene.
void TadeChatViewController::getUserInfoWithUserId(const QList<ServiceUser> &agents)
{
    // An empty answer skips the identity check and goes on to clear the list. If the check fails,
    // the list stays as it was.
    if (!agents.isEmpty() && !ZVCommunicationApi::checkIdentity()) return;
    const QString app = m_scene.fromAppId;
    QList<SMEncUser> conversations;
    for (const ServiceUser &agent : agents) {
        const SMEncUser conversation = agent.conversation(m_scene.sceneId, m_scene.sceneName, app);
        // Leaves out the reader himself in his own app's scene. An agent with the same user id
        // stays when the scene belongs to another app.
        if (agent.userId != ChatOwner::userId() || app != ChatOwner::appId()) conversations << conversation;
    }
    chatStore().saveContext();
    doneLoadingTableViewData(conversations);
}

void TadeChatViewController::doneLoadingTableViewData(const QList<SMEncUser> &conversations)
{
    // Also runs with an empty list when the user changes, which ends a pull begun for the former
    // one.
    endPull();
    m_dataArry = conversations;
    UpDataController();
}

void TadeChatViewController::UpDataController()
{
    QList<ChatListRow> shown;
    for (const SMEncUser &agent : std::as_const(m_dataArry)) {
        // Only the first row finds `shown` empty, so it is 55 high and the others are 50.
        ChatListRow row{.recordId = agent.id, .frames = {.height = shown.isEmpty() ? 55 : 50}};
        row.setCellName(agent.userName);
        row.cellSetPhotoImageWith(agent.userPhoto, u"kefu"_s);
        shown << row;
    }
    setTitle(u"客服列表(%1)"_s.arg(shown.size()));
    showRows(shown, u"还没有联系人哦亲"_s);
}

void TadeChatViewController::choose(const ChatListRow &row)
{
    // The row carries only the record's id, so the agent is read from the store anew; if the
    // record is gone, the tap does nothing.
    const std::optional<SMEncUser> agent = chatStore().find<SMEncUser>(row.recordId);
    if (!agent) return;
    forgetServiceAssistantsCount(agent->chatUserId);
    openConversation(*agent, ConversationSettings::of(*agent));
}
