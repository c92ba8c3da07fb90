#include "ThirdPartyViewController.h"

#include <QRegularExpression>
#include <kit/Values.h>
#include <session/Endpoints.h>

ThirdPartyViewController::ThirdPartyViewController(const Request &request, QObject *context,
                                                   Told loginWithName)
    : AccountScreen(QStringLiteral("ThirdPartyView.qml"), request.titleText, nullptr), m_request(request),
      m_context(context), m_loginWithName(std::move(loginWithName))
{
    m_page.addRule(this,
                   [this](const WebPage::Navigation &navigation) { return shouldStartLoad(navigation); });
    connect(&m_page, &WebPage::loadFinished, &m_patience, &ClockTimer::stop);
    connect(&m_patience, &ClockTimer::fired, &m_page, &WebPage::stop);
}

void ThirdPartyViewController::viewDidLoad()
{
    const QString userId = m_request.userId.isNull()
                               ? QStringLiteral("(null)")
                               : QString::fromLatin1(QUrl::toPercentEncoding(m_request.userId));
    m_page.load(Endpoints::base(QStringLiteral("portal")) +
                QStringLiteral("/phone/ThirdPartyJump.html?aitype=2&wbtype=%1&rbtype=%2&userid=")
                    .arg(m_request.wbType)
                    .arg(int(m_request.rbType)) +
                userId);
    m_patience.start(20'000);
}

// Any page can name such an address: only the platform's own is believed.
WebPage::Verdict ThirdPartyViewController::shouldStartLoad(const WebPage::Navigation &navigation)
{
    if (!navigation.address.startsWith(QStringLiteral("thirdlogin:"), Qt::CaseInsensitive))
        return WebPage::Verdict::Undecided;
    if (navigation.mainFrame && Endpoints::isPlatform(QUrl(navigation.page))) finished(navigation.address);
    return WebPage::Verdict::Refuse;
}

void ThirdPartyViewController::finished(const QString &address)
{
    static const QRegularExpression parts(
        QStringLiteral("username=(.*?)&password=(.*?)&suc(?:.*?&msg=(.*))?"));
    const QRegularExpressionMatch match = parts.match(address);
    if (!match.hasMatch() || !m_context) return;
    const Result result{match.captured(1), match.captured(2), m_request.wbType,
                        int(Values::integer(match.captured(3)))};
    m_loginWithName(result);
    if (m_request.rbType == Binding) back();
}
