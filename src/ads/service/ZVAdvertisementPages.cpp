/*
 * Turns a tapped advertisement or link into a Landing and hands it to presentLandingPage(). The
 * entries that take a colour store it first, because present() copies the shared colour and bar
 * style into the landing. A click is not reported here: it travels in the landing as a callback,
 * which the page calls and which leads to report().
 */
#include "ZVADGloble.h"
#include "ZVAdvertisement.h"

#include <QUrl>
#include <ads/landing/LandingPage.h>
#include <kit/Log.h>
#include <kit/device/Device.h>
#include <kit/screens/ViewController.h>
#include <kit/storage/Bundle.h>
#include <session/Endpoints.h>
#include <session/LoginAndRegister.h>

namespace {

Landing walletLanding(const QString &messageId)
{
    const QString address = ZVAdvertisement::walletAddress(messageId);
    // Only the part before the '?' is logged, since the rest carries the user, device and session
    // ids.
    qCDebug(moduleLog, "redBouns Request URL = %s", qUtf8Printable(address.section(u'?', 0, 0)));
    return {.url = address, .isRedBonus = true};
}

} // namespace

void ZVAdvertisement::present(Landing landing, From from, bool animated)
{
    // The presenter is only a condition here; it is not handed on. Without one the request ends
    // silently.
    if (from == From::Presenter && !zvAsvertiseViewController()) return;
    landing.themeColor = themeColor();
    landing.isWrc = m_isWrc;
    presentLandingPage(landing, animated);
}

void ZVAdvertisement::showAdvertisementDetails(const QString &address,
                                               const std::optional<AdActivation> &dict, From from)
{
    Landing landing{address};
    // The click is copied into the callback, because the caller's reference may be gone when the
    // page calls it.
    if (dict)
        landing.reportClick = [this, click = *dict](ViewController *page) {
            m_presenter = page; // none when it has been closed: the window's root stands in
            // Set by hand, not through the setter: that would make this false for a null page, and
            // zvAsvertiseViewController() would then give null instead of the window's root.
            m_hasPresenter = true;
            report(click);
        };
    present(landing, from);
}

void ZVAdvertisement::adOnClickWithADId(const QString &ADId, const QString &ADType, const QString &adURL,
                                        const QColor &themeColor)
{
    setThemeColor(themeColor);
    // The session's reader is taken at the tap, so a login before the page reports does not change
    // whose click it is.
    showDetailInfoAdsView(adURL, AdActivation::click(ADId, ADType, AdReader::ofSession()));
}

void ZVAdvertisement::ZVCommunicate(const QColor &color, const QString &address)
{
    setThemeColor(color);
    showAdvertisementDetails(address, {});
}

void ZVAdvertisement::ZVCommunication(const QColor &color, const QString &address)
{
    setThemeColor(color);
    showDetailInfoAdsView(address, {});
}

void ZVAdvertisement::ZVCommunicate(const QColor &color, const QString &address, const QString &title)
{
    setThemeColor(color);
    present({.url = address, .title = title}, m_isTUWEN ? From::Presenter : From::WindowRoot);
}

void ZVAdvertisement::ZVCommodityAPP(const QColor &color, const QString &address)
{
    setThemeColor(color);
    present({.url = address, .isRedBonus = true}, From::WindowRoot, true);
}

void ZVAdvertisement::ZVCommunicateRedBonus(const QColor &color, const QString &messageId)
{
    setThemeColor(color);
    present(walletLanding(messageId), From::WindowRoot);
}

void ZVAdvertisement::ZVCommunicateRedBonusForTW(const QColor &color, const QString &messageId)
{
    setThemeColor(color);
    present(walletLanding(messageId), From::Presenter);
}

QString ZVAdvertisement::walletAddress(const QString &messageId)
{
    const std::pair<QString, QString> values[]{{u"msgId"_s, messageId},
                                               {u"appId"_s, Bundle::infoText(Bundle::appId)},
                                               {u"userId"_s, ZVADGloble::userId()},
                                               {u"deviceId"_s, Device::identifierForVendor()},
                                               {u"appname"_s, Bundle::infoText(Bundle::displayName)},
                                               {u"isannon"_s, ZVADGloble::isAnon()},
                                               {u"os"_s, u"ios"_s},
                                               {u"curChangeOrg"_s, u"00000000-0000-0000-0000-000000000000"_s},
                                               {u"sessionId"_s, session()->getSessionId()}};
    QStringList items;
    // Values are percent-encoded so that none can break the query apart: a messageId of "a&b"
    // gives "msgId=a%26b". The encoded bytes are plain ASCII, so fromLatin1 loses nothing.
    for (const auto &[name, value] : values)
        items.append(name + u'=' + QString::fromLatin1(QUrl::toPercentEncoding(value)));
    const QString host = Endpoints::propertyList(u"ipFile.plist"_s).value(u"api_host_wqv"_s).toString();
    return Endpoints::address(host) + u"/Wallet/RemindWallet?"_s + items.join(u'&');
}
