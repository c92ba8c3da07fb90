#include "platform/shop/Orders.h"

#include "platform/accounts/People.h"

#include <algorithm>

namespace platform {

namespace {

const char ordersTable[] = "orders";
constexpr qint64 firstOrderNumber = 20'260'001;

ShopOrder storedOrder(const QString &id, const QJsonValue &stored)
{
    return {id,
            stored["UserId"].toString(),
            stored["Goods"].toString(),
            stored["Fen"].toInt(),
            stored["Note"].toString(),
            QDate::fromString(stored["Day"].toString(), Qt::ISODate),
            ShopOrder::State(stored["State"].toInt()),
            stored["App"].toString(shopId()),
            stored["Payee"].toString(shopOwnerId()),
            stored["Receipt"].toString()};
}

} // namespace

QString shopName() { return u"澜湾好物"_s; }

QString shopId() { return idOf("shop " + shopName()); }

QString shopOwnerId() { return idOf("person 许青禾"); }

QString ShopOrder::stateText() const
{
    return state == Unpaid ? u"待付款"_s : state == OnDelivery ? u"货到付款"_s : u"已付款"_s;
}

Orders::Orders(World &world) : m_store(world.store) {}

QList<ShopOrder> Orders::of(const QString &userId)
{
    if (!stored(userId).isEmpty()) return stored(userId);
    const QJsonArray ready = contentFile("shop/orders").toArray();
    for (qsizetype place = ready.size() - 1; place >= 0; --place) {
        const QJsonValue one = ready[place];
        const Goods &goods = Goods::withId(one["goods"].toString());
        add({{},
             userId,
             goods.id,
             one["fen"].toInt(goods.fen),
             one["note"].toString(),
             QDate::currentDate().addDays(-one["daysAgo"].toInt()),
             one["paid"].toBool() ? ShopOrder::Paid : ShopOrder::Unpaid});
    }
    return stored(userId);
}

QList<ShopOrder> Orders::all() const
{
    QList<ShopOrder> orders;
    const QJsonObject table = m_store.all(ordersTable);
    for (auto order = table.begin(); order != table.end(); ++order)
        orders.prepend(storedOrder(order.key(), order.value()));
    return orders;
}

ShopOrder Orders::add(ShopOrder order)
{
    order.id = QString::number(firstOrderNumber + m_store.all(ordersTable).size());
    save(order);
    return order;
}

std::optional<ShopOrder> Orders::withId(const QString &id) const
{
    const QJsonValue stored = m_store.value(ordersTable, id);
    return stored.isObject() ? std::optional(storedOrder(id, stored)) : std::nullopt;
}

std::optional<ShopOrder> Orders::own(const QString &userId, const QString &id) const
{
    const auto order = withId(id);
    return order && order->userId == userId ? order : std::nullopt;
}

bool Orders::save(const ShopOrder &order)
{
    return m_store.put(ordersTable, order.id,
                       QJsonObject{{"UserId", order.userId},
                                   {"Goods", order.goodsId},
                                   {"Fen", order.fen},
                                   {"Note", order.note},
                                   {"Day", order.day.toString(Qt::ISODate)},
                                   {"State", order.state},
                                   {"App", order.appId},
                                   {"Payee", order.payeeId},
                                   {"Receipt", order.receipt}});
}

QList<ShopOrder> Orders::stored(const QString &userId) const
{
    QList<ShopOrder> orders = all();
    orders.removeIf(
        [&](const ShopOrder &order) { return order.userId != userId || order.appId != shopId(); });
    return orders;
}

} // namespace platform
