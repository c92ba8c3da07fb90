/*
 * Gives the pages of the game host a common frame. For each request it looks for a valid session,
 * then shows the page's own body, starts a renewal, or reports the expired session through a
 * hidden frame. A page opened with a valid session sets a cookie, so later links work without a
 * session id in the address.
 */
#include "platform/games/GamePages.h"

#include "platform/accounts/Accounts.h"
#include "platform/shop/ShopLook.h"

#include <QUrl>

namespace platform {

namespace {

const char sessionCookie[] = "ASP.NET_SessionId";

// The last word of the frame's address differs by case, such as "/lottInfo/list/ErrorFrameContent"
// for Closes. Renews gets the same word as Tells.
QString errorFrame(OldSession oldSession, const QString &place)
{
    const bool closes = oldSession == OldSession::Closes;
    return u"<p>登录信息过期了，返回以后再进来一次就好。</p><iframe hidden src=\"%1%2\"></iframe>"_s.arg(
        place, closes ? "ErrorFrameContent" : "NotifyErrorFrame");
}

Reply nothingToSee(const Call &) { return Reply::page({}); }

const Registration frames("games", [](Theme &theme) {
    theme.onOpen("game:ask/*", nothingToSee);
    theme.onOpen("game:lottInfo/list/*", nothingToSee);
    theme.onOpen("game:Ggl/index/*", nothingToSee);
});

} // namespace

Player playerOf(const Call &call)
{
    const Accounts &accounts = call.the<Accounts>();
    // The first session that belongs to a user wins, so an expired one in the address does not
    // hide a valid cookie.
    for (const QString &session :
         {call.request.sessionId(), call.text("sessionId"), cookieOf(call, sessionCookie)})
        if (const QString user = accounts.userOfSession(session); !user.isEmpty())
            return {user, session, accounts.isOfficial(user)};
    return {};
}

void onGamePage(Theme &theme, const QString &path, const QString &title, OldSession oldSession,
                const GameBody &body, const QString &errorFrames)
{
    theme.onOpen("game:" + path, [=](const Call &call) {
        const Player player = playerOf(call);
        const bool isKnown = !player.userId.isEmpty();
        // Without a cookie there is nothing to renew, and the page falls through to the message
        // below.
        if (!isKnown && oldSession == OldSession::Renews && !cookieOf(call, sessionCookie).isEmpty())
            return renewal(call, sessionCookie);
        Reply page =
            plainPage(title, pageTemplate("games/ask") +
                                 (isKnown ? body(call, player) : errorFrame(oldSession, errorFrames)));
        // The page depends on who opens it, so no copy may be kept.
        page.headers.emplaceBack("Cache-Control", "no-store");
        if (isKnown)
            page.headers.emplaceBack("Set-Cookie", sessionCookie +
                                                       ("=" + QUrl::toPercentEncoding(player.session)) +
                                                       "; Path=/; HttpOnly");
        return page;
    });
}

QString askingLink(const QString &id, const QString &wish, const QString &text)
{
    return u"<a id=\"%1\" class=\"button\" target=\"ask\" href=\"/ask/%2\">%3</a>"_s.arg(
        id, wish.toHtmlEscaped(), text);
}

QString wishList(const QString &name, const QStringList &values)
{
    QString list = name;
    // Encoding turns a "$" inside a value into "%24", so it cannot be taken for a separator.
    for (const QString &value : values) list += '$' + QString::fromLatin1(QUrl::toPercentEncoding(value));
    return list;
}

} // namespace platform
