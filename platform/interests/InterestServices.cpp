/*
 * Lists the interests a reader can choose, keeps the choice, and tells whether one was made yet.
 * The names come from a content file, while the store holds the chosen ids per user. An id is
 * derived from its name, so renaming an interest drops it from earlier choices.
 */
#include "platform/server/Theme.h"

namespace platform {

namespace {

Reply interestsOfUser(const Call &call)
{
    const QJsonArray chosen = call.world.store.list("interests", call.user());
    QJsonArray interests;
    for (const QJsonValue name : contentFile("interests/tags")["tags"].toArray()) {
        const QString id = idOf("interest " + name.toString());
        interests << QJsonObject{{"InterestId", id},
                                 {"InterestName", name},
                                 {"IsCheck", chosen.contains(id)},
                                 {"SortNum", interests.size() + 1}};
    }
    return interests;
}

Reply keepInterests(const Call &call)
{
    if (call.userId.isEmpty() || call.user() != call.userId) return refused("请先登录");
    const QJsonArray ids = call.members.value("interestIds").toArray();
    // Nothing is stored for an empty list, so saving cannot bring a reader back to the first
    // choice.
    if (ids.isEmpty()) return refused("没有选择兴趣");
    call.world.store.put("interests", call.userId, ids);
    return done();
}

Reply isFirstChoice(const Call &call)
{
    return Reply::plain(call.world.store.list("interests", call.user()).isEmpty() ? "true" : "false");
}

const Registration interestServices("interests", [](Theme &theme) {
    theme.on("GetUserInterests", interestsOfUser);
    theme.on("SetUserInterests", keepInterests);
    theme.on("IsFirstChoice", isFirstChoice);
});

} // namespace

} // namespace platform
