/*
 * Decides who is offered lotteries when the app starts, and names a lottery for the app. Console
 * commands set one shared choice, which each later request for invitations consults.
 */
#include "platform/accounts/Accounts.h"
#include "platform/games/Lotteries.h"
#include "platform/server/Theme.h"

namespace platform {

namespace {

// Who is invited to a lottery when his app starts.
struct Guests
{
    // One setting for the whole platform; until a command changes it, nobody is invited.
    enum { Nobody, Accounts, Everybody } invited = Nobody;
};

bool isInvited(const Call &call)
{
    const Guests &guests = call.the<Guests>();
    return guests.invited == Guests::Everybody ||
           (guests.invited == Guests::Accounts && call.the<Accounts>().isOfficial(call.userId));
}

// Two of the lotteries; the app leaves out those that its reader has turned down.
Reply invitations(const Call &call)
{
    QJsonArray offers;
    // Taking the first two requires at least two lotteries in the content. Somebody not invited
    // gets an empty array, not an error.
    for (const Lottery &lottery : Lottery::all().first(isInvited(call) ? 2 : 0))
        offers << QJsonObject{{"ADId", "activity-" + lottery.id}, {"BizId", lottery.id}};
    return offers;
}

Reply nameAndPicture(const Call &call)
{
    // An unknown id gives the first lottery, so there is always an answer.
    const Lottery &lottery = Lottery::withId(call.text("lotteryId"));
    return data(QJsonObject{{"m_Item1", lottery.id},
                            {"m_Item2", lottery.title()},
                            {"m_Item3", call.world.picture(lottery.picture, 540, 580)}});
}

// Each choice becomes a function of its own, which can be registered as a command without a
// parameter.
template <auto whom>
Console::Answer invite(const Order &order)
{
    order.the<Guests>().invited = whom;
    return whom == Guests::Nobody ? "no start of an app offers an activity"
                                  : "activities are offered when an app starts";
}

const Registration invitationServices("games", [](Theme &theme) {
    theme.on("GetCatechismAd", invitations);
    theme.on("GetLotteryPicAndNameByLid", nameAndPicture);
    theme.command("lucky all", "every start of an app offers an activity", invite<Guests::Everybody>);
    theme.command("lucky official", "only to accounts", invite<Guests::Accounts>);
    theme.command("lucky off", "to nobody", invite<Guests::Nobody>);
});

} // namespace

} // namespace platform
