/*
 * Shows group chats under one fixed row that stands for the app's own group; the groups of the
 * chat model follow in the model's order. The rows are built anew when the screen is about to
 * appear and whenever the model reports a change. Choosing a row fetches the stored record of that
 * group, saves the store and opens the conversation.
 */
#include "ZVGroupChatListViewController.h"

#include <chat/receiving/ZVMessageCenterModel.h>
#include <chat/services/ConversationSettings.h>
#include <chat/store/Conversations.h>
#include <chat/store/SMCoreDataUtile.h>

ZVGroupChatListViewController::ZVGroupChatListViewController()
    : ChatListScreen(u"News/Chat/SceneListView.qml"_s)
{
    setTitle(u"群组"_s);
    connect(&chatModel(), &ZVMessageCenterModel::changed, this, [this] { ZVCommunicationReload(); });
}

void ZVGroupChatListViewController::viewWillAppear()
{
    ChatListScreen::viewWillAppear();
    ZVCommunicationReload();
}

void ZVGroupChatListViewController::ZVCommunicationReload()
{
    QList<ChatListRow> shown{ChatListRow::of({.sceneId = ChatOwner::appId(), .sceneName = u"群聊"_s})};
    for (SceneListModel group : chatModel().groupChatArry()) {
        // The loop works on a copy, so the stored photo replaces the picture in this row alone. A
        // group without a record keeps the model's picture.
        if (const std::optional<SMEncUser> stored = Conversations::findGroup(group.sceneId))
            group.photoImageString = stored->userPhoto;
        shown << ChatListRow::of(group);
    }
    showRows(shown);
}

SMEncUser ZVGroupChatListViewController::getSMuserWith(const QString &groupId, const QString &name)
{
    const SMEncUser group = Conversations::group(groupId, name, {});
    chatStore().saveContext();
    return group;
}

void ZVGroupChatListViewController::choose(const ChatListRow &row)
{
    const SMEncUser group = getSMuserWith(row.sceneId, row.name);
    openConversation(group, ConversationSettings::of(group));
}
