#include "platform/accounts/Accounts.h"
#include "platform/ads/EnvelopePage.h"
#include "platform/cashier/Cashier.h"
#include "platform/coins/Ledger.h"
#include "platform/shop/ShopLook.h"

namespace platform {

namespace {

constexpr int offeredYuan[] = {10, 50, 100, 200, 500, 1000};
constexpr int coinsAYuan = 1000;

bool hasCredential(const Call &call) { return !call.request.header("ApplicationContext").isEmpty(); }

// The app gives the credential with the first page only. The others know the reader by the cookie that it
// sets, or by the session with which the app has come back, never by a user id. The cookie may be a former
// reader's, so it counts only without either.
QString rechargeSession(const Call &call)
{
    if (hasCredential(call)) return call.request.sessionId();
    const QString given = call.text("sessionId");
    return call.the<Accounts>().userOfSession(given).isEmpty() ? cookieOf(call, "sessionId") : given;
}

Reply unknownReader(const Call &call)
{
    const bool wasKnown = !hasCredential(call) && !cookieOf(call, "sessionId").isEmpty();
    return wasKnown ? renewal(call) : onlyInTheApp("充值");
}

void remember(const QString &session, Reply &page)
{
    page.headers.emplaceBack("Set-Cookie",
                             "sessionId=" + QUrl::toPercentEncoding(session) + "; Path=/; HttpOnly");
}

Reply rechargeOptions(const Call &call)
{
    const QString session = rechargeSession(call);
    const QString user = call.the<Accounts>().userOfSession(session);
    if (user.isEmpty()) return unknownReader(call);
    QString offers;
    for (const int yuan : offeredYuan)
        offers +=
            u"<a id=\"yuan%1\" class=\"button\" href=\"/alipay/charge?yuan=%1\"><b>%1 元</b><br><small>%2 金币</small></a>"_s
                .arg(yuan)
                .arg(yuan * coinsAYuan);
    QString body = pageTemplate("cashier/recharge");
    body.replace("{balance}", QString::number(call.the<Ledger>().balance(user))).replace("{offers}", offers);
    Reply page = plainPage("充值", body);
    page.headers = {{"Cache-Control", "no-store"}};
    remember(session, page);
    return page;
}

Reply charge(const Call &call)
{
    const QString session = rechargeSession(call);
    const QString user = call.the<Accounts>().userOfSession(session);
    const int yuan = int(call.number("yuan"));
    if (user.isEmpty()) return unknownReader(call);
    if (!std::ranges::count(offeredYuan, yuan)) return Reply::redirect("/alipay/chargingoptions");
    Reply on = Reply::redirect(call.the<Cashier>().open({.purpose = "recharge",
                                                         .reference = user,
                                                         .payee = "澜湾平台",
                                                         .subject = u"充值 %1 金币"_s.arg(yuan * coinsAYuan),
                                                         .fen = yuan * 100}));
    remember(session, on); // for the way back
    return on;
}

bool credit(World &world, const QString &id, const CashierOrder &order)
{
    const auto outcome = world.the<Ledger>().transfer(
        {"recharge " + id, Ledger::sales, order.reference, order.fen / 100 * coinsAYuan, "充值"});
    return outcome == Ledger::Outcome::Booked || outcome == Ledger::Outcome::BookedBefore;
}

// Where the cashier leads back to. Whoever opens it learns no more than what was paid.
Reply callback(const Call &call)
{
    const auto order = call.the<Cashier>().order(call.text("order"));
    if (!order || !order->isPaid) return plainPage("付款结果", "<p>还没有收到这笔付款。</p>");
    return plainPage("付款成功", u"<p>%1，已付 %2 元。</p><p>可以返回应用了。</p>"_s.arg(
                                     order->subject.toHtmlEscaped(), yuanOf(order->fen)));
}

const Registration rechargePages("cashier", [](Theme &theme) {
    theme.world.the<Cashier>().settle("recharge", credit);
    theme.onOpen("pay:/alipay/chargingoptions", rechargeOptions);
    theme.onOpen("pay:/alipay/charge", charge);
    theme.onOpen("pay:/Zenvor.BZQ.Pay.UI/Alipay/Callback", callback);
});

} // namespace

} // namespace platform
