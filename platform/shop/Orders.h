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

// One of the goods that somebody has ordered.
struct ShopOrder
{
    enum State { Unpaid, OnDelivery, Paid };
    static constexpr int coinsAFen = 10;

    const Goods &goods() const { return Goods::withId(goodsId); }
    QString stateText() const;

    QString id; // digits, and nobody else's
    QString userId;
    QString goodsId;
    int fen = 0;
    QString note;
    QDate day;
    State state = Unpaid;
};

// Everybody's orders. An account gets those of the content file when it is first asked for them.
class Orders
{
public:
    explicit Orders(World &world);

    // Newest first.
    QList<ShopOrder> of(const QString &userId);
    std::optional<ShopOrder> withId(const QString &id) const;
    // None when it is another's.
    std::optional<ShopOrder> own(const QString &userId, const QString &id) const;
    bool save(const ShopOrder &order);

private:
    QList<ShopOrder> stored(const QString &userId) const;
    QString nextId() const;

    Store &m_store;
};

} // namespace platform
