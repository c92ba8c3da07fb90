/*
 * Fills the envelope template with its text, the data for sharing and, where wanted, a login
 * button; a request without a user gets a 401 page instead.
 */
#include "platform/ads/EnvelopePage.h"

#include "platform/server/Resources.h"

#include <QUrl>

namespace platform {

// The app takes the two addresses as they stand, and decodes the text.
Reply envelopePage(const Call &call, const EnvelopeFace &face)
{
    if (call.userId.isEmpty()) return onlyInTheApp(face.title);
    // The separators are written as "&amp;" because the string goes into HTML. Only the text is
    // percent-encoded.
    const QString share = u"shareIcon=%1&amp;sharecont=%2&amp;shareurl=%3"_s.arg(
        call.world.picture(face.sharedScene, 120, 120),
        QString::fromLatin1(QUrl::toPercentEncoding(face.sharedWords)), face.sharedAddress);
    const char *login =
        R"(<a class="button" id="login" href="{scheme}://redbonusrequestlogin/">登录领红包</a>)";
    QString body = pageTemplate("ads/envelope");
    // The order matters: the login button itself contains {scheme}, so it must be in place before
    // that is replaced. The body comes last, so that braces in its text are not taken for
    // placeholders.
    body.replace("{share}", share).replace("{login}", face.offersLogin ? login : "");
    body.replace("{scheme}", face.scheme).replace("{words}", face.body);
    return plainPage(face.title, body);
}

Reply onlyInTheApp(const QString &title)
{
    Reply refusal = plainPage(title, "<p>请在应用内打开这个页面。</p>");
    refusal.status = 401;
    return refusal;
}

} // namespace platform
