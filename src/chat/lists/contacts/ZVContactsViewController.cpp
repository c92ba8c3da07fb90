/*
 * Builds the contacts tab from fixed entries and the people nearby. Answers from NearbyPeople go
 * through `take`, which updates m_dataArry and m_failed, and `reload` then rebuilds the rows from
 * these and the shared chat model. The model's signals lead there too: a change rebuilds the rows,
 * and a new user first empties the people. Fixed entries have no record id and are told apart by
 * sceneId when tapped.
 */
#include "ZVContactsViewController.h"

#include "ZVCommunicationNews.h"
#include "ZVGroupChatListViewController.h"

#include <algorithm>
#include <chat/receiving/ZVMessageCenterModel.h>
#include <chat/services/ConversationSettings.h>
#include <chat/services/ZVCommunicationApi.h>
#include <chat/services/ZVContactsUtil.h>
#include <chat/store/Conversations.h>
#include <chat/store/SMCoreDataUtile.h>
#include <kit/screens/OnDisplay.h>

namespace {

constexpr QLatin1StringView groupsEntry{"groups"}, serviceEntry{"service"};

ChatListRow groupsRow()
{
    return {.sceneId = groupsEntry,
            .name = chatModel().groupChatArry().isEmpty() ? u"群聊"_s : u"群组"_s,
            .picture = u"ic_chat_square"_s,
            .frames = {.height = 56, .photoY = 7, .nameY = 18}};
}

ChatListRow serviceRow()
{
    const QList<SceneListModel> &scenes = chatModel().sceneListArry();
    // A single scene lends the row its own name, since a tap then leads straight to that scene.
    return {.sceneId = serviceEntry,
            .name = scenes.size() == 1 ? scenes.first().sceneName : u"客服"_s,
            .picture = u"ic_npc_list"_s,
            .frames = {.height = 51, .nameY = 15}};
}

ChatListRow personRow(const SMEncUser &person)
{
    ChatListRow row{.recordId = person.id, .name = person.userName};
    row.cellSetPhotoImageWith(person.userPhoto);
    row.setSex(person.userSex);
    row.setDistance(person.userPosition);
    return row;
}

} // namespace

ZVContactsViewController::ZVContactsViewController(QObject *parent)
    : ChatListScreen(u"News/Chat/ContactsView.qml"_s, parent)
{
    setTitle(u"通讯录"_s);
    makePullable([this] { refreshUserData(true); }, [this] { endPull(); });
    connect(&chatModel(), &ZVMessageCenterModel::changed, this, [this] { reload(); });
    connect(&chatModel(), &ZVMessageCenterModel::userChanged, this, [this] { setDataArry({}); });
}

void ZVContactsViewController::viewDidLoad()
{
    ChatListScreen::viewDidLoad();
    reload();
}

void ZVContactsViewController::viewWillAppear()
{
    ChatListScreen::viewWillAppear();
    // Repeated at each appearance, because the room and the bars depend on where the screen stands
    // and on shared settings.
    fitIntoHome();
}

void ZVContactsViewController::viewDidAppear()
{
    // In an app of type 4 each appearance asks anew; elsewhere only one after a failure does.
    if (m_failed || ZVContactsUtil::shareInstance().appType == 4) refreshUserData();
    if (chatModel().isFistLogin()) reload();
    chatModel().setIsFistLogin(false);
}

void ZVContactsViewController::setDataArry(const QList<SMEncUser> &people)
{
    m_dataArry = orderWithDistance(people);
    m_failed = false;
    reload();
}

void ZVContactsViewController::take(const NearbyPeople::Answer &answer)
{
    using Answer = NearbyPeople::Answer;
    // The answer belongs to a former reader, so neither the people nor the failure mark may
    // change.
    if (answer.outcome == Answer::Overtaken) return;
    if (answer.outcome == Answer::Found) return setDataArry(answer.people);
    // NothingNew clears an earlier failure and leaves the people as they are.
    m_failed = answer.outcome == Answer::Failed;
    reload();
}

QList<SMEncUser> ZVContactsViewController::orderWithDistance(QList<SMEncUser> people)
{
    // Compares numbers, not texts, so "900" comes before "1200". The sort is stable: people at
    // equal distance keep the order of the answer.
    std::ranges::stable_sort(
        people, {}, [](const SMEncUser &person) { return ChatListRow::metresOf(person.userPosition); });
    return people;
}

void ZVContactsViewController::reload()
{
    QList<ChatListRow> shown{groupsRow()};
    if (!chatModel().isCustom()) shown << serviceRow();
    shown << ChatListRow{.caption = u"  附近的人"_s, .frames = {.height = 25}};
    for (const SMEncUser &person : std::as_const(m_dataArry)) shown << personRow(person);
    // After a failure the text shows only if no people are left from an earlier answer, because
    // showRows drops it once a row has a record.
    showRows(shown, m_failed ? u"数据加载失败"_s : QString());
}

void ZVContactsViewController::refreshUserData(bool tellsFailure)
{
    // The last four characters tell nameless people apart: id "123456" becomes "用户3456", and a
    // shorter id is used whole.
    const auto nameOfNew = [](const QString &userId) { return u"用户"_s + userId.right(4); };
    NearbyPeople::ask(nameOfNew, this, [=, this](const NearbyPeople::Answer &answer) {
        take(answer);
        // After NothingNew the pull is left to the five-second watchdog of makePullable, which
        // ends it.
        if (answer.outcome != NearbyPeople::Answer::NothingNew) endPull();
        if (answer.outcome == NearbyPeople::Answer::Failed && tellsFailure && isAwaited(this))
            sayLoadingFailed();
    });
}

void ZVContactsViewController::choose(const ChatListRow &row)
{
    if (row.sceneId == groupsEntry) return openGroups();
    if (row.sceneId == serviceEntry) return openServiceDesk();
    if (const std::optional<SMEncUser> person = chatStore().find<SMEncUser>(row.recordId))
        openConversation(*person, ConversationSettings::of(*person), appSlides());
}

void ZVContactsViewController::openGroups()
{
    // With groups of his own the reader gets their list; without any, the tap opens the app's
    // common group chat at once.
    if (!chatModel().groupChatArry().isEmpty()) return open(new ZVGroupChatListViewController);
    const SMEncUser group = ZVCommunicationApi::getSMuserWith(ChatOwner::appId(), u"群聊"_s);
    ConversationSettings settings = ConversationSettings::of(group);
    settings.isGroupChatSameAppID = true;
    openConversation(group, settings, appSlides());
}

void ZVContactsViewController::openServiceDesk()
{
    const QList<SceneListModel> scenes = chatModel().sceneListArry();
    // One scene is asked for an agent directly, and several are offered as a list. Without scenes
    // the tap does nothing.
    if (scenes.size() == 1)
        openServiceChat({.appId = ChatOwner::appId(), .sceneId = scenes[0].sceneId, .goodsId = u"123123"_s});
    if (scenes.size() > 1)
        open(new ZVCommunicationNews(ZVContactsUtil::shareInstance().getSkinColor(), scenes,
                                     ChatOwner::appId()));
}
