#pragma once

#include <QList>
#include <QString>
#include <optional>

namespace platform {

struct Call;
struct ShopOrder;

// The lotteries as an app of the platform. One of the writers receives what tickets cost.
QString lotteriesId();
QString lotteriesName();
QString lotteriesOwnerId();

// Something that can be won.
struct Lottery
{
    static const QList<Lottery> &all();
    // The first of all for an id that nobody knows.
    static const Lottery &withId(const QString &id);

    QString title() const { return prize + "抽奖"; }

    QString id;
    QString prize;
    int fen = 0; // for a ticket
    QString picture;
    QString about;
};

// A ticket is an order of that app, whose goods are the lottery.
namespace Tickets {

// The customer's open one, or a new one.
ShopOrder take(const Call &call, const QString &customer, const Lottery &lottery);
// The latest; none when this customer has none of that lottery.
std::optional<ShopOrder> latest(const Call &call, const QString &customer, const Lottery &lottery);
bool isPaid(const Call &call, const ShopOrder &ticket);
bool hasWon(const ShopOrder &ticket);

} // namespace Tickets

} // namespace platform
