#include "ThirdPartyViewController.h"

#include <QRegularExpression>
#include <core/forms/FormScreen.h>
#include <core/web/rules/OwnPages.h>
#include <kit/Log.h>
#include <kit/text/Values.h>
#include <session/Endpoints.h>

namespace {

constexpr int loadTimeout = 20'000;

QString portalPage(const ThirdPartyViewController::Request &request)
{
    const QString userId =
        request.userId.isNull() ? u"(null)"_s : QString::fromLatin1(QUrl::toPercentEncoding(request.userId));
    return Endpoints::base(u"portal"_s) +
           u"/phone/ThirdPartyJump.html?aitype=2&wbtype=%1&rbtype=%2&userid="_s.arg(request.wbType)
               .arg(int(request.rbType)) +
           userId;
}

} // namespace

ThirdPartyViewController::ThirdPartyViewController(const Request &request)
    : WebScreen(request.titleText), m_request(request)
{
    describe({.nav = CustomNav::commonCustomNav(title(), this, {[this] { close(); }}, {}),
              .color = FormScreen::faceColor(),
              .pageName = u"login page"_s,
              .start = PageRequest{.address = portalPage(request),
                                   .withCredential = request.rbType == Binding,
                                   .timeout = loadTimeout},
              .waiting = {WebWaiting::EachLoad},
              .rules = {{Address::hasScheme(u"thirdlogin"_s), AddressRule::Who::Anybody,
                         [this](const PageNavigation &navigation) { outcomeCame(navigation); }}}});
}

// Any page can name such an address: only the platform's own is believed, and only until the reader leaves.
void ThirdPartyViewController::outcomeCame(const PageNavigation &navigation)
{
    if (carrier() && OwnPages::asks(navigation)) return handOver(navigation.address);
    qCWarning(moduleLog, "a login outcome was ignored: it did not come from the portal's open page");
}

// The texts are taken as they stand: percent signs in them are no escapes.
void ThirdPartyViewController::handOver(const QString &address)
{
    static const QRegularExpression parts(u"username=(.*?)&password=(.*?)&suc"_s);
    const QRegularExpressionMatch match = parts.match(address);
    if (!match.hasMatch()) {
        qCWarning(moduleLog, "the portal's login outcome is incomplete");
        return;
    }
    const QString code = address.mid(match.capturedStart(2)).section(u"&msg="_s, 1);
    Q_EMIT loginWithName(
        {match.captured(1), match.captured(2), m_request.wbType, int(Values::integer(code))});
    if (m_request.rbType == Binding) close();
}
