/*
 * Takes an order to the cashier and books it once the money has come. The request is checked
 * against the stored order, then a cashier page is opened with the order's id as its reference;
 * later the cashier hands that reference to the settling function, which marks the order paid.
 */
#include "platform/app/Apps.h"
#include "platform/cashier/Cashier.h"
#include "platform/coins/CoinReply.h"
#include "platform/pay/Settlements.h"
#include "platform/server/Theme.h"

#include <cmath>

namespace platform {

namespace {

// Opening and settling must use the same purpose, as it links a cashier page to settleOrder.
const QString orderAtCashier = "order";

Reply noCashier(const QString &why) { return coinRefusal(1, why); }

bool isPriceOf(const ShopOrder &order, const QString &yuan)
{
    bool isNumber = false;
    const double fen = yuan.toDouble(&isNumber) * 100;
    // Allows half a fen, because a product such as 19.99 times 100 need not be exactly 1999. Text
    // that is no number never matches, not even for a price of zero.
    return isNumber && std::abs(fen - order.fen) < 0.5;
}

Reply payViaOnline(const Call &call)
{
    const auto order = call.the<Orders>().own(call.userId, call.text("outTradeId"));
    if (!order) return noCashier("没有这个订单");
    if (order->state != ShopOrder::Unpaid || call.the<Settlements>().isPaid(*order))
        return noCashier("这个订单不用付款");
    if (call.text("payeeId") != order->payeeId) return noCashier("收款人与订单不符");
    if (!isPriceOf(*order, call.text("money"))) return noCashier("付款金额与订单不符");
    // The amount comes from the order; the money in the call only has to agree with it.
    return coinReply(call.the<Cashier>().open({.purpose = orderAtCashier,
                                               .reference = order->id,
                                               .payee = App::withId(order->appId).name,
                                               .subject = order->subject(),
                                               .fen = order->fen}));
}

// An order that was paid meanwhile, with coins or on another page of the cashier, takes no more money.
bool settleOrder(World &world, const QString &id, const CashierOrder &paid)
{
    auto order = world.the<Orders>().withId(paid.reference);
    // The same id may come again, but a second receipt for the order is refused.
    if (!order || !(order->receipt.isEmpty() || order->receipt == id)) return false;
    Settlements &settlements = world.the<Settlements>();
    settlements.payOnline(*order);
    // The order is marked and saved only after the settlements confirm the payment.
    if (!settlements.isPaidOnline(*order)) return false;
    order->state = ShopOrder::Paid;
    order->receipt = id;
    return world.the<Orders>().save(*order);
}

const Registration onlinePayments("pay", [](Theme &theme) {
    theme.on("PayViaOnline", payViaOnline);
    theme.world.the<Cashier>().settle(orderAtCashier, settleOrder);
});

} // namespace

} // namespace platform
