#include "platform/accounts/People.h"
#include "platform/coins/CoinReply.h"
#include "platform/pay/Settlements.h"

namespace platform {

namespace {

Reply noPayment(const QString &why) { return coinRefusal(1, why); }

Reply paymentBooked(const Call &call) { return coinReply(call.the<Ledger>().balance(call.userId)); }

// Why this call does not pay the order; empty when it may. What is paid to whom stands in the order.
QString objection(const Call &call, const ShopOrder &order)
{
    const Accounts &accounts = call.the<Accounts>();
    if (!accounts.isPassword(call.userId, call.text("password"), "TradePassword")) return "交易密码错误";
    const QString payee = call.text("payeeId");
    if (!accounts.isOfficial(payee) && personOf(call.world, payee).name().isEmpty()) return "收款人不存在";
    if (payee != order.payeeId) return "收款人与订单不符";
    if (call.text("gold") != QString::number(order.coins())) return "付款金额与订单不符";
    if (call.the<Ledger>().isFrozen(call.userId)) return "付款人金币账户被冻结";
    if (call.the<Ledger>().isFrozen(payee)) return "收款人金币账户被冻结";
    return order.state == ShopOrder::Unpaid ? QString() : u"这个订单不用付款"_s;
}

// An app that has lost the answer asks again: it is told of the first success.
Reply payByPayeeId(const Call &call)
{
    const auto order = call.the<Orders>().own(call.userId, call.text("outTradeId"));
    if (!order) return noPayment("没有这个订单");
    Settlements &settlements = call.the<Settlements>();
    if (settlements.isPaidWithCoins(*order)) return paymentBooked(call);
    if (const QString why = objection(call, *order); !why.isEmpty()) return noPayment(why);
    const QString remark = call.text("payeeComment").trimmed();
    switch (settlements.payWithCoins(*order, remark.isEmpty() ? order->subject() : remark)) {
    case Ledger::Outcome::Booked:
        return paymentBooked(call);
    case Ledger::Outcome::BookedBefore:
        return noPayment("这个订单已经在线支付");
    case Ledger::Outcome::TooFewCoins:
        return noPayment("金币不足，请先充值");
    default:
        return noPayment("交易未能完成");
    }
}

const Registration coinPayments("pay", [](Theme &theme) { theme.on("PayByPayeeId", payByPayeeId); });

} // namespace

} // namespace platform
