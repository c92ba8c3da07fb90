/*
 * Provides the lotteries and their tickets. Lotteries are read from content once; a ticket is a
 * shop order marked with the lottery app's id and the lottery's id as goods. Whether it is paid
 * comes from the settlements, and whether it wins follows from its number, so no result is stored.
 */
#include "platform/games/Lotteries.h"

#include "platform/accounts/People.h"
#include "platform/pay/Settlements.h"

#include <algorithm>

namespace platform {

QString lotteriesName() { return u"幸运抽奖"_s; }

// Derived from the name: a new name would give a new id, and tickets sold before would no longer
// be found.
QString lotteriesId() { return idOf("app " + lotteriesName()); }

QString lotteriesOwnerId() { return personIdOf(u"陆小满"_s); }

const QList<Lottery> &Lottery::all()
{
    // Filled once and never changed, so references to its entries stay valid.
    static const QList<Lottery> lotteries = [] {
        QList<Lottery> read;
        for (const QJsonValue one : contentFile("games/lotteries").toArray())
            read << Lottery{one["id"].toString(), one["prize"].toString(), one["fen"].toInt(),
                            one["picture"].toString(), one["about"].toString()};
        return read;
    }();
    return lotteries;
}

const Lottery &Lottery::withId(const QString &id)
{
    const auto found = std::ranges::find(all(), id, &Lottery::id);
    return found == all().end() ? all().first() : *found;
}

namespace Tickets {

std::optional<ShopOrder> latest(const Call &call, const QString &customer, const Lottery &lottery)
{
    // The first match is taken as the latest, which relies on the orders being listed newest
    // first.
    for (const ShopOrder &order : call.the<Orders>().all())
        if (order.userId == customer && order.appId == lotteriesId() && order.goodsId == lottery.id)
            return order;
    return std::nullopt;
}

bool isPaid(const Call &call, const ShopOrder &ticket) { return call.the<Settlements>().isPaid(ticket); }

ShopOrder take(const Call &call, const QString &customer, const Lottery &lottery)
{
    const auto known = latest(call, customer, lottery);
    // An unpaid ticket is handed out again, so pressing twice does not leave two open orders. Only
    // after payment does the next press make a new one.
    if (known && !isPaid(call, *known)) return *known;
    return call.the<Orders>().add({.userId = customer,
                                   .goodsId = lottery.id,
                                   .fen = lottery.fen,
                                   .note = lottery.title(),
                                   .day = QDate::currentDate(),
                                   .appId = lotteriesId(),
                                   .payeeId = lotteriesOwnerId()});
}

// Even numbers win: 1042 does, 1043 does not. The same ticket therefore gives the same result
// however often it is looked at.
bool hasWon(const ShopOrder &ticket) { return ticket.id.toLongLong() % 2 == 0; }

} // namespace Tickets

} // namespace platform
