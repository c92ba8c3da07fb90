/*
 * Remembers per user the last day on which a task was played and lists the tasks not played today.
 * The store holds one object per user, from task id to ISO date. Nothing is reset at midnight: an
 * older date simply no longer equals today().
 */
#include "platform/coins/Tasks.h"

#include "platform/coins/CoinReply.h"
#include "platform/server/Theme.h"

namespace platform {

namespace {

const char playedTasks[] = "played";

QString today() { return QDate::currentDate().toString(Qt::ISODate); }

Reply earners(const Call &call)
{
    QJsonArray tasks;
    for (const QJsonValue task : contentFile("coins/tasks").toArray())
        tasks << QJsonObject{{"m_Item1", task["id"]},
                             {"m_Item2", task["title"]},
                             {"m_Item3", call.world.picture(task["picture"].toString(), 200, 200)},
                             {"m_Item4", call.world.address("game", task["page"].toString())}};
    return coinReply(tasks);
}

Reply noPlayedGames(const Call &call)
{
    return coinReply(QJsonArray::fromStringList(Tasks::unplayed(call.world, call.userId)));
}

const Registration taskServices("coins", [](Theme &theme) {
    theme.on("GetEarners", earners);
    theme.on("GetNoPlayedGames", noPlayedGames);
});

} // namespace

QStringList Tasks::unplayed(const World &world, const QString &userId)
{
    const QJsonObject played = world.store.object(playedTasks, userId);
    QStringList left;
    // A task that was not played yet has no member here, and that differs from today's date just
    // as an old date does.
    for (const QJsonValue task : contentFile("coins/tasks").toArray())
        if (played[task["id"].toString()] != today()) left << task["id"].toString();
    return left;
}

bool Tasks::markPlayed(World &world, const QString &userId, const QString &task)
{
    // The whole object is read, changed and written back, so the dates of the other tasks survive.
    QJsonObject played = world.store.object(playedTasks, userId);
    played[task] = today();
    return world.store.put(playedTasks, userId, played);
}

} // namespace platform
