/*
 * Turns the JSON of a service agent into a record, builds the name to show and finds or makes the
 * conversation with that agent, leaving the save to the caller.
 */
#include "ServiceUser.h"

#include <chat/store/Conversations.h>
#include <kit/text/Values.h>

ServiceUser ServiceUser::from(const QJsonValue &user)
{
    const auto text = [&](QStringView key) { return Values::text(user[key], {}); };
    return {.sceneId = text(u"SceneId"),
            .sceneName = text(u"SceneName"),
            .userId = text(u"UserId"),
            .userName = text(u"UserName"),
            .userIcon = text(u"UserIcon"),
            .position = text(u"Position"),
            .displayName = text(u"DisplayName"),
            .welcomeString = text(u"WelcomeString")};
}

QString ServiceUser::name(const QString &otherwise) const
{
    const QString own = displayName.isEmpty() ? userName : displayName;
    // The given text is used only when all three are empty: position "A" and user name "B" give
    // "[A]B", the position alone gives "[A]".
    if (!position.isEmpty()) return u'[' + position + u']' + own;
    return own.isEmpty() ? otherwise : own;
}

SMEncUser ServiceUser::conversation(const QString &scene, const QString &sceneTitle,
                                    const QString &appId) const
{
    const QString ownName = name(sceneTitle);
    SMEncUser found = Conversations::peer({userId, appId, scene}, [&](SMEncUser &user, bool) {
        user.userPhoto = userIcon;
        // A service conversation keeps its stored name; the assignment after the call names only
        // the returned copy.
        if (!user.is(ChatKinds::service)) user.userName = ownName;
    });
    found.userName = ownName;
    return found;
}
