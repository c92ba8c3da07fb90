#pragma once

#include "platform/shop/Goods.h"

#include <QDate>
#include <optional>

namespace platform {

class Store;
class World;

// The shop as an app of the platform.
QString shopId();
QString shopName();
// One of the writers, who receives what is paid there.
QString shopOwnerId();

// One of the goods that somebody has ordered. Another app sells in the same way: its orders name it, its
// owner and, as the note, what was ordered.
struct ShopOrder
{
    enum State { Unpaid, OnDelivery, Paid };
    static constexpr int coinsAFen = 10;

    const Goods &goods() const { return Goods::withId(goodsId); }
    QString subject() const { return appId == shopId() ? goods().name : note; }
    qint64 coins() const { return qint64(fen) * coinsAFen; }
    QString stateText() const;

    QString id; // digits, and nobody else's
    QString userId;
    QString goodsId;
    int fen = 0;
    QString note;
    QDate day;
    State state = Unpaid; // what the customer's app has reported; the ledger knows who has really paid
    QString appId = shopId();
    QString payeeId = shopOwnerId();
    QString receipt = {}; // of the cashier, when it was paid there
};

// Everybody's orders. An account gets those of the content file when it is first asked for them.
class Orders
{
public:
    explicit Orders(World &world);

    // Newest first: what this account has ordered in the shop.
    QList<ShopOrder> of(const QString &userId);
    // Everybody's, and of every app, newest first.
    QList<ShopOrder> all() const;
    // Keeps a new order under a number of its own, and gives it back with that.
    ShopOrder add(ShopOrder order);
    std::optional<ShopOrder> withId(const QString &id) const;
    // None when it is another's.
    std::optional<ShopOrder> own(const QString &userId, const QString &id) const;
    bool save(const ShopOrder &order);

private:
    QList<ShopOrder> stored(const QString &userId) const;

    Store &m_store;
};

} // namespace platform
