/*
 * Shows a customer the ways to pay for one lottery ticket, or the way to its result once it is
 * paid. The order is looked up among the customer's own, then both payment links get the same
 * facts about it as encoded JSON and differ in their type, coins or money.
 */
#include "platform/games/GamePages.h"
#include "platform/games/Lotteries.h"
#include "platform/shop/Orders.h"
#include "platform/shop/ShopLook.h"

#include <QJsonDocument>
#include <QUrl>

namespace platform {

namespace {

// As the app's pay desk reads it; "lotteryId" comes back in the address of the result page.
QString paymentData(const ShopOrder &ticket)
{
    const QJsonObject facts{{"AppId", ticket.appId},
                            {"storeAppId", ticket.appId},
                            {"payNumber", QString::number(ticket.coins())},
                            {"outTradeId", ticket.id},
                            {"money", yuanOf(ticket.fen)},
                            {"subject", ticket.subject()},
                            {"payorInfoDefault", ticket.subject()},
                            {"lotteryId", ticket.goodsId}};
    // Percent-encoding lets the JSON's quotes and any "&" in the subject pass through a link's
    // query. It leaves plain ASCII, so Latin-1 loses nothing.
    return QString::fromLatin1(QJsonDocument(facts).toJson(QJsonDocument::Compact).toPercentEncoding());
}

// The app never leads to it when the payment's answer was lost.
QString resultLink(const Call &call, const ShopOrder &ticket)
{
    const QString result = call.world.address("game", u"/LottInfo/PayResult?lotteryId=%1&sessionId=%2"_s.arg(
                                                          ticket.goodsId, customerSession(call)));
    return pageLink("result", result, "查看开奖结果", "button main");
}

// On the shop's host, where the app takes payments.
QString payment(const Call &call, const QString &customer)
{
    const auto ticket = call.the<Orders>().own(customer, call.text("orderId"));
    // An order of another app is answered like a missing one, for only lottery orders are tickets.
    if (!ticket || ticket->appId != lotteriesId()) return "<p>没有这张奖券。</p>";
    // Comes before the links are built, so reloading the page after paying offers the result and
    // no second payment.
    if (Tickets::isPaid(call, *ticket)) return "<p>这张奖券已经付过款了。</p>" + resultLink(call, *ticket);
    const QString data = paymentData(*ticket);
    return u"<p>%1</p><p class=\"quiet\">奖券号 %2</p>"_s.arg(ticket->subject(), ticket->id) +
           pageLink("coins", "/?type=jinbi&data=" + data, u"金币支付（%1 金币）"_s.arg(ticket->coins()),
                    "button main") +
           pageLink("online", "/?type=zenvorzfb&data=" + data,
                    u"在线支付（%1 元）"_s.arg(yuanOf(ticket->fen))) +
           pageTemplate("games/ask") +
           "<a id=\"recharge\" class=\"button\" target=\"ask\" href=\"/?type=chongzhi\">金币充值</a>";
}

const Registration ticketPayment("games", [](Theme &theme) {
    onCustomerPage(theme, "/Mobile/Payment/Ticket", "支付奖券", payment);
});

} // namespace

} // namespace platform
