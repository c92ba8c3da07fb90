/*
 * Lets an app report that an order was paid, and lets an operator list orders or add one. An app's
 * report only triggers a look at the settlements: the order becomes paid when a payment is found
 * there, or is put down for cash on delivery when the app says so. Both commands describe orders
 * with the same line of text.
 */
#include "platform/accounts/Accounts.h"
#include "platform/pay/Settlements.h"
#include "platform/server/Theme.h"

namespace platform {

namespace {

// How the app says that an order was paid. After the cashier it names itself in place of the shop.
const QString onDelivery = "1", atCashier = "3";

Reply notUpdated(const QString &why)
{
    QJsonObject reply = refused(why);
    // Refusals carry 1 here, where a success carries 0.
    reply["ResultCode"] = 1;
    return reply;
}

// The state follows from the payment that the platform has seen. Only cash on delivery is believed.
Reply updateOrder(const Call &call)
{
    auto order = call.the<Orders>().own(call.userId, call.text("orderId"));
    // The test for an order comes first, so the later parts never read a missing one. The app's
    // own id is needed unless the payment is "3".
    const bool isApp = order && (call.text("payment") == atCashier || call.text("appId") == order->appId);
    if (!isApp || call.user() != call.userId) return notUpdated("没有这个订单");
    if (order->state == ShopOrder::Paid) return notUpdated("订单状态无法支付");
    if (call.text("state") != "1") return notUpdated("不支持这种订单状态");
    // The payment is looked up before the delivery cases, so an order on delivery can still become
    // paid. Without one, a first "1" puts it on delivery, a repeat is refused, and "3" is told
    // that no money has come.
    if (call.the<Settlements>().isPaid(*order))
        order->state = ShopOrder::Paid;
    else if (order->state == ShopOrder::OnDelivery)
        return notUpdated("订单已选择货到付款");
    else if (call.text("payment") == onDelivery)
        order->state = ShopOrder::OnDelivery;
    else
        return notUpdated("还没有收到付款");
    call.the<Orders>().save(*order);
    return done({{"Message", "Success"}, {"ResultCode", 0}});
}

QString orderLine(const World &world, const ShopOrder &order)
{
    // All texts go in with one call, so a percent sign in a name or subject is not taken for a
    // placeholder.
    return u"%1  %2  %3  %4 元 = %5 coins  %6"_s.arg(order.id, world.the<Accounts>().nameOf(order.userId),
                                                     order.subject(), yuanOf(order.fen),
                                                     QString::number(order.coins()), order.stateText());
}

QString listOrders(const Order &order)
{
    QStringList lines;
    for (const ShopOrder &one : order.the<Orders>().all()) lines << orderLine(order.world, one);
    return lines.isEmpty() ? u"nobody has looked at any orders yet"_s : lines.join('\n');
}

// One after the other of the shop's goods.
QString orderAnew(const Order &order)
{
    const QString customer = order.the<Accounts>().userCalled(order.text());
    if (!order.the<Accounts>().isOfficial(customer)) return "refused: there is no account " + order.text();
    Orders &orders = order.the<Orders>();
    // The customer's number of orders picks the goods and starts over at the end: with five goods,
    // the eighth order gets index 7 % 5 = 2.
    const Goods &goods = Goods::all()[orders.of(customer).size() % Goods::all().size()];
    return orderLine(order.world, orders.add({{}, customer, goods.id, goods.fen, {}, QDate::currentDate()}));
}

const Registration orderUpdates("pay", [](Theme &theme) {
    theme.on("UpdateCommodityOrder", updateOrder);
    theme.command("orders", "everybody's orders, newest first", listOrders);
    theme.command("orders new NAME", "adds one that is not paid yet", orderAnew);
});

} // namespace

} // namespace platform
