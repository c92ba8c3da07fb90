/*
 * Shows the pages on which an order is paid, at the cashier and at a bank. Each page finds its
 * order by the "order" parameter. An offer leads to a confirmation, which asks the Cashier to pay
 * and then redirects to a result page. The Cashier alone decides whether an order is paid; the
 * pages keep no state.
 */
#include "platform/cashier/Cashier.h"
#include "platform/server/Theme.h"
#include "platform/shop/Goods.h"

namespace platform {

namespace {

// Fills the named template with the order's details. The texts are escaped, since they go into
// HTML as they were given or stored.
Reply cashierPage(const Call &call, const QString &title, const QString &name)
{
    const auto order = call.the<Cashier>().order(call.text("order"));
    if (!order) return plainPage(title, "<p>没有这笔订单。</p>");
    QString body = pageTemplate("cashier/" + name);
    body.replace("{callback}", call.world.address("pay", "/Zenvor.BZQ.Pay.UI/Alipay/Callback"))
        .replace("{bank}", call.world.address("bank", ""))
        .replace("{order}", call.text("order").toHtmlEscaped())
        .replace("{yuan}", yuanOf(order->fen))
        .replace("{payee}", order->payee.toHtmlEscaped())
        .replace("{subject}", order->subject.toHtmlEscaped());
    Reply page = plainPage(title, body);
    page.headers = {{"Cache-Control", "no-store"}}; // the way back leads here after the payment
    return page;
}

// A page that offers to pay: who comes back to it after that is told so.
Services::Function offer(const QString &title, const QString &name)
{
    return [=](const Call &call) {
        const auto order = call.the<Cashier>().order(call.text("order"));
        // A missing order needs no care here, because cashierPage looks it up again and answers
        // for it.
        return cashierPage(call, title, order && order->isPaid ? "done" : name);
    };
}

Services::Function confirmation(const QString &result)
{
    // pay also gives true for an order that is already paid, so loading the confirmation again
    // leads to the same result page and not to a failure.
    return [=](const Call &call) {
        return call.the<Cashier>().pay(call.text("order"))
                   ? Reply::redirect(result + call.text("order"))
                   : plainPage("付款失败", "<p>商家没有接受这笔付款，没有扣款。</p>");
    };
}

// Anybody can open its address: only a paid order is called one.
Services::Function result(const QString &title)
{
    return [=](const Call &call) {
        const auto order = call.the<Cashier>().order(call.text("order"));
        return order && order->isPaid ? cashierPage(call, title, "paid")
                                      : plainPage(title, "<p>还没有收到这笔付款。</p>");
    };
}

// The result addresses have no host, so a payer stays where he confirmed: at the cashier or at the
// bank. The order's id is appended directly, which is why both end in "order=".
const Registration cashierPages("cashier", [](Theme &theme) {
    const QString paidHere = "/cashier/asyn_payment_result.htm?order=";
    theme.onOpen("cashier:/cashier/pay", offer("收银台", "pay"));
    theme.onOpen("cashier:/cashier/ways", offer("其他付款方式", "ways"));
    theme.onOpen("cashier:/cashier/confirm", confirmation(paidHere));
    theme.onOpen("cashier:/cashier/asyn_payment_result.htm", result("付款结果"));
    const QString paidAtBank = "/app/B2CMainPlatVM?order=";
    theme.onOpen("bank:/app/B2CPay", offer("澜湾银行", "bank"));
    theme.onOpen("bank:/app/B2CConfirm", confirmation(paidAtBank));
    theme.onOpen("bank:/app/B2CMainPlatVM", result("澜湾银行"));
});

} // namespace

} // namespace platform
