/*
 * Builds the shop's addresses and pieces of HTML, and finds out whose call it is. customerSession
 * looks for a session of an official account, and onCustomerPage puts that check before a page's
 * body, so that a body runs with a known customer or not at all. Whoever is not known is led
 * through loginCheck, which carries the page to return to as its callback. A page that is shown
 * sets the session as a cookie, by which the next call is known.
 */
#include "platform/shop/ShopLook.h"

#include "platform/accounts/Accounts.h"
#include "platform/shop/Orders.h"

#include <QJsonDocument>
#include <QUrl>

namespace platform {

// The first of the call's sessions that belongs to an account.
QString customerSession(const Call &call)
{
    // The order matters: a session that comes with the request itself goes before the cookie of an
    // earlier visit, so a stale cookie cannot hide a fresh login.
    const Accounts &accounts = call.the<Accounts>();
    for (const QString &session :
         {call.request.sessionId(), call.text("sessionId"), cookieOf(call, "sessionId")})
        if (accounts.isOfficial(accounts.userOfSession(session))) return session;
    return {};
}

QString inShop(const QString &path) { return path + "?appId=" + shopId(); }

QString detailAddress(const Goods &goods)
{
    return inShop("/Mobile/CommodityDetail") + "&commodityId=" + goods.id;
}

QString shopDownloadAddress(const Call &call)
{
    return call.world.address("download", inShop("/AppScanDownload/Index"));
}

QString loginCheck(const Call &call, const QString &address)
{
    return "/Mobile/VCheckUserLogin?callback=" + call.world.address("wrc", address).section("://", 1);
}

QString loginCheck(const Call &call)
{
    QStringList query = QString::fromUtf8(call.request.query).split('&');
    // The old session must not travel along, or the page would be asked for again with the one
    // that has just failed.
    query.removeIf([](const QString &one) { return one.startsWith("sessionId="); });
    query.removeDuplicates(); // the app puts the user behind it each time
    const QString own = call.world.address(call.request.hostName(), call.request.path);
    return call.world.address("wrc", "/Mobile/VCheckUserLogin?callback=") + own.section("://", 1) + '?' +
           query.join('&');
}

Reply renewal(const Call &call, const QByteArray &cookie)
{
    Reply on = Reply::redirect(loginCheck(call));
    // Max-Age=0 makes the browser drop the cookie, but only with the same name and path as it was
    // set with, here "/".
    on.headers.emplaceBack("Set-Cookie", cookie + "=; Path=/; Max-Age=0");
    return on;
}

QString cookieOf(const Call &call, const QByteArray &name)
{
    // Browsers put a blank behind each ";", hence the trimming. The "=" in the comparison keeps
    // "sessionId2=…" from passing for "sessionId".
    for (const QByteArray &pair : call.request.header("Cookie").split(';'))
        if (pair.trimmed().startsWith(name + '='))
            return QUrl::fromPercentEncoding(pair.trimmed().mid(name.size() + 1));
    return {};
}

Reply shopPage(const QString &title, const QString &body)
{
    return plainPage(title, pageTemplate("shop/shop") + body);
}

QString contactLink()
{
    return pageLink("contact", "/Mobile/ContactAppOwner?type=goutong$appId=" + shopId(), "联系卖家");
}

QString goodsRow(const Call &call, const Goods &goods, const QString &address, const QString &below)
{
    // One arg call with all three texts fills them in a single pass, so a "%1" inside a name stays
    // as it is.
    return pageLink("goods" + goods.id, address,
                    u"<img src=\"%1\"><span>%2%3</span>"_s.arg(
                        call.world.picture(goods.picture, 192, 128).toHtmlEscaped(), goods.name, below),
                    "row");
}

QString goodsTile(const Call &call, const Goods &goods)
{
    return pageLink(
        "goods" + goods.id, detailAddress(goods),
        u"<img src=\"%1\"><span>%2%3</span>"_s.arg(
            call.world.picture(goods.picture, 288, 216).toHtmlEscaped(), goods.name, priceTag(goods.fen)),
        "tile");
}

QString priceTag(int fen) { return "<span class=\"price\">" + yuanOf(fen) + " 元</span>"; }

QString pictureOf(const Call &call, const Goods &goods)
{
    return call.world.picture(goods.picture, 640, 420);
}

QString shareScript(const QJsonObject &facts)
{
    return "<script>function GiveIsoShare() { return JSON.stringify(" +
           QString::fromUtf8(QJsonDocument(facts).toJson(QJsonDocument::Compact)) + ") }</script>";
}

void onCustomerPage(Theme &theme, const QString &path, const QString &title, const CustomerPage &body)
{
    // The handler runs long after this call has returned, so it takes copies of title and body.
    theme.onOpen("wrc:" + path, [=](const Call &call) {
        const QString session = customerSession(call);
        // This comes before the link to the login: renewal removes the cookie, so a second call
        // without a session gets past this line and ends at the link.
        if (session.isEmpty() && !cookieOf(call, "sessionId").isEmpty()) return renewal(call);
        if (session.isEmpty())
            return shopPage(title, "<p>登录后才能查看。</p>" + pageLink("login", loginCheck(call), "登录"));
        const QString customer = call.the<Accounts>().userOfSession(session);
        const QString name = call.the<Accounts>().nameOf(customer).toHtmlEscaped();
        Reply page = shopPage(title, "<p class=\"quiet\">账号：" + name + "</p>" + body(call, customer));
        // Set even when the session came in the address, so the links on the page need not carry
        // it. cookieOf undoes the percent encoding.
        page.headers.emplaceBack("Set-Cookie", "sessionId=" + QUrl::toPercentEncoding(session) + "; Path=/");
        // The page shows one account's data, so no cache may keep it for the next reader.
        page.headers.emplaceBack("Cache-Control", "no-store");
        return page;
    });
}

} // namespace platform
