#include "ConversationSettings.h"

#include <chat/store/ChatNames.h>
#include <chat/store/SMCoreDataUtile.h>
#include <core/doors/Doors.h>

namespace {

constexpr char settingsProperty[] = "conversationSettings";

QString conversationTitle(const ConversationSettings &settings)
{
    if (const auto user = chatStore().find<SMEncUser>(settings.receiverData)) return user->userName;
    return chatStore().find<SMEncAdv>(settings.receiverAdData).value_or(SMEncAdv()).userName;
}

} // namespace

ConversationSettings ConversationSettings::of(const SMEncUser &conversation)
{
    return {.receiverData = conversation.id,
            .sceneType = conversation.sceneType,
            .isGroupChatSameAppID =
                conversation.isGroup() && conversation.userPosition == GroupStates::sameApp};
}

ConversationSettings ConversationSettings::of(const SMEncAdv &advertisement, bool isAdCustom)
{
    return {.chatType = u"adChat"_s,
            .receiverAdData = advertisement.id,
            .sceneType = ChatScenes::advertisement,
            .isAdCustom = isAdCustom};
}

std::optional<ConversationSettings> ConversationSettings::ofScreen(const ViewController *screen)
{
    const QVariant settings = screen ? screen->property(settingsProperty) : QVariant();
    return settings.isValid() ? std::optional(settings.value<ConversationSettings>()) : std::nullopt;
}

// This app has no conversation screen yet: the notice stands in its place.
ViewController *conversationScreen(const ConversationSettings &settings)
{
    ViewController *screen = Doors::notice(conversationTitle(settings));
    screen->setProperty(settingsProperty, QVariant::fromValue(settings));
    return screen;
}
