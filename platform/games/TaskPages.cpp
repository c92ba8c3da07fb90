#include "platform/coins/Ledger.h"
#include "platform/coins/Tasks.h"
#include "platform/games/GamePages.h"
#include "platform/server/Failures.h"

#include <QDate>

namespace platform {

namespace {

// A game that earns coins once a day.
struct Game
{
    QString task; // among the tasks that earn coins
    QString title;
    int coins;
};

const Game scratchCard{"ScratchCard", "刮刮乐", 15}, dailyReward{"DailyReward", "每日奖励", 10},
    wheel{"Wheel", "幸运大转盘", 20};

// The app puts a further "?" behind the title.
const Game &cardCalled(const QString &title)
{
    return title.section('?', 0, 0) == dailyReward.title ? dailyReward : scratchCard;
}

QString rewardKey(const Game &game, const QString &user)
{
    return "task " + game.task + ' ' + user + ' ' + QDate::currentDate().toString(Qt::ISODate);
}

// The word for sharing stands where the app takes the tap.
QString gamePage(const Call &call, const Player &player, const Game &game, const QString &page)
{
    const bool isDone = call.the<Ledger>().isBooked(rewardKey(game, player.userId));
    return pageTemplate("games/" + page)
        .replace("{task}", game.task)
        .replace("{done}", isDone ? "true" : "false");
}

QString card(const Call &call, const Player &player)
{
    return gamePage(call, player, cardCalled(call.text("Title")), "card");
}

QString wholePage(const Call &call, const Player &player) { return gamePage(call, player, wheel, "wheel"); }

// However often a page asks, and whatever is reloaded.
Reply play(const Call &call)
{
    const QString user = playerOf(call).userId;
    if (user.isEmpty()) return expired();
    for (const Game &game : {scratchCard, dailyReward, wheel}) {
        if (call.request.method != "POST" || call.text("task") != game.task) continue;
        const Ledger::Transfer reward{rewardKey(game, user), Ledger::house, user, game.coins, game.title};
        const bool isRewarded = call.the<Ledger>().transfer(reward) == Ledger::Outcome::Booked;
        Tasks::markPlayed(call.world, user, game.task);
        return QJsonObject{{"coins", isRewarded ? game.coins : 0}};
    }
    return Reply::error(400, "没有这个游戏");
}

const Registration taskPages("games", [](Theme &theme) {
    onGamePage(theme, "/Ggl/Card", "每天都有金币", OldSession::Tells, card, "/Ggl/index/");
    onGamePage(theme, "/lottery/WholePage", "幸运大转盘", OldSession::Tells, wholePage, "/Ggl/index/");
    theme.onOpen("game:/Ggl/Play", play);
});

} // namespace

} // namespace platform
