/*
 * Translates a stored conversation or advertisement into the settings of the conversation screen,
 * and creates that screen. Openers adjust the settings between the two steps.
 */
#include "ConversationSettings.h"

#include <chat/conversation/ChatViewController.h>
#include <chat/store/ChatNames.h>

ConversationSettings ConversationSettings::of(const SMEncUser &conversation)
{
    return {.receiverData = conversation.id,
            .sceneType = conversation.sceneType,
            .isGroupChatSameAppID =
                conversation.isGroup() && conversation.userPosition == GroupStates::sameApp,
            .chatStyle = conversation.isAtServiceDesk() ? ServiceDesk : Plain};
}

// Leaves receiverData at 0, since the id belongs to another kind of record; chatType tells the two
// apart.
ConversationSettings ConversationSettings::of(const SMEncAdv &advertisement, bool isAdCustom)
{
    return {.chatType = u"adChat"_s,
            .receiverAdData = advertisement.id,
            .sceneType = ChatScenes::advertisement,
            .isAdCustom = isAdCustom};
}

ViewController *conversationScreen(const ConversationSettings &settings)
{
    return new ChatViewController(settings);
}
