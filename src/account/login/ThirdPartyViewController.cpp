#include "ThirdPartyViewController.h"

#include <QRegularExpression>
#include <core/web/rules/OwnPages.h>
#include <core/widgets/HeldSign.h>
#include <kit/Log.h>
#include <kit/text/Values.h>
#include <session/Endpoints.h>
#include <session/LoginAndRegister.h>

namespace {

constexpr int loadTimeout = 20'000;

} // namespace

ThirdPartyViewController::ThirdPartyViewController(const Request &request)
    : AccountScreen({.viewFile = u"ThirdPartyView.qml"_s, .title = request.titleText}, nullptr),
      m_request(request)
{
    m_page.addRule(this,
                   [this](const WebPage::Navigation &navigation) { return shouldStartLoad(navigation); });
    connect(&m_page, &WebPage::loadFinished, &m_patience, &ClockTimer::stop);
    connect(&m_patience, &ClockTimer::fired, &m_page, &WebPage::stop);
}

void ThirdPartyViewController::viewDidLoad()
{
    if (m_request.rbType == Binding)
        session()->renewIfExpired(this, [this, sign = loadingSign(this, u"加载中..."_s, false)] { load(); });
    else
        load();
}

void ThirdPartyViewController::load()
{
    const QString userId = m_request.userId.isNull()
                               ? u"(null)"_s
                               : QString::fromLatin1(QUrl::toPercentEncoding(m_request.userId));
    const QString address =
        Endpoints::base(u"portal"_s) +
        u"/phone/ThirdPartyJump.html?aitype=2&wbtype=%1&rbtype=%2&userid="_s.arg(m_request.wbType)
            .arg(int(m_request.rbType)) +
        userId;
    m_page.load({.address = address, .withCredential = m_request.rbType == Binding});
    m_patience.start(loadTimeout);
}

// Any page can name such an address: only the platform's own is believed, and only until the reader leaves.
WebPage::Verdict ThirdPartyViewController::shouldStartLoad(const WebPage::Navigation &navigation)
{
    if (!navigation.address.startsWith(u"thirdlogin:"_s, Qt::CaseInsensitive))
        return WebPage::Verdict::Undecided;
    if (carrier() && OwnPages::asks(navigation))
        handOver(navigation.address);
    else
        qCWarning(moduleLog, "a login outcome was ignored: it did not come from the portal's open page");
    return WebPage::Verdict::Refuse;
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
    if (m_request.rbType == Binding) back();
}
