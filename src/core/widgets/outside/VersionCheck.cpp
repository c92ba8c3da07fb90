/*
 * Asks the service for a newer version and offers it in an alert, in two ways. ask stays silent
 * without an offer and hands an accepted address to OutsideApps::install. checkUpdates serves a
 * reader who waits: it also tells that nothing is newer or that the check failed, and opens a
 * download page. Both read the answer through VersionOffer, and m_isCanClick keeps a second
 * checkUpdates out until the answer or cancel.
 */
#include "VersionCheck.h"

#include <QJsonObject>
#include <core/service/NetEngine.h>
#include <core/web/AdsViewController.h>
#include <kit/device/OutsideApps.h>
#include <kit/dialogs/Alert.h>
#include <kit/screens/PhoneWindow.h>
#include <kit/storage/Bundle.h>
#include <kit/text/Values.h>

namespace {

// What the service tells of a newer version; all empty when there is none.
struct VersionOffer
{
    explicit VersionOffer(const BSAPIResponse &response)
    {
        if (response.retCode != BSAPIResponse::Success) return;
        version = Values::text(response.jsonResponse[u"NewVersion"]);
        message = Values::text(response.jsonResponse[u"Message"]);
        updateUrl = Values::text(response.jsonResponse[u"DownLoadUrl"]);
    }

    void show(QObject *context, void (*update)(const QString &address)) const
    {
        constexpr int updateButton = 1;
        Alert::show(message, u"更新到%1版本"_s.arg(version), {u"取消"_s, u"更新"_s}, context,
                    [update, address = updateUrl](int button) {
                        // Buttons count from 0, so 取消 ends here without a call.
                        if (button == updateButton) update(address);
                    });
    }

    QString version, message, updateUrl;
};

void showDownloadPage(const QString &address)
{
    auto *page = new AdsViewController;
    page->setSoruceUrl(address);
    PhoneWindow::key()->lay(page, ScreenList::Slide::FromRight);
}

// Only a service that has looked can say that nothing is newer.
QString wordsWithoutOffer(BSAPIResponse response)
{
    constexpr int firstErrorStatus = 400;
    // This works on its own copy, since it may mark the response as failed: a status of 404 must
    // not pass for 已是最新版本.
    if (response.resStatusCode >= firstErrorStatus) response.fail(BSAPIResponse::Unreadable);
    const bool answered =
        response.retCode == BSAPIResponse::Success || response.retCode == BSAPIResponse::Refused;
    return answered ? u"已是最新版本"_s : response.errMsg;
}

} // namespace

void VersionCheck::ask(QObject *context)
{
    const auto answered = [context](const BSAPIResponse &response) {
        const VersionOffer offer(response);
        // An offer without an address is passed over too, as there would be nothing to install.
        if (offer.version.isEmpty() || offer.updateUrl.isEmpty()) return;
        offer.show(context, [](const QString &address) { OutsideApps::install(address); });
    };
    NetEngine::sharedInstance()->checkVersionUpdate(Bundle::infoText(Bundle::version), context, answered);
}

void VersionCheck::checkUpdates()
{
    // Reads the flag and closes it in one step; a second tap returns here.
    if (!std::exchange(m_isCanClick, false)) return;
    // Here the last part of the version goes out alone: "5.2.17" is sent as "17".
    NetEngine::sharedInstance()->checkVersionUpdate(
        Bundle::infoText(Bundle::version).section(u'.', -1), this,
        [this](const BSAPIResponse &response) { updateCurrentVersions(response); });
}

void VersionCheck::cancel()
{
    NetEngine::sharedInstance()->cancelRequestInDelegate(this);
    // The dropped answer will not set the flag again, so it is done here.
    m_isCanClick = true;
}

void VersionCheck::updateCurrentVersions(const BSAPIResponse &response)
{
    m_isCanClick = true;
    const VersionOffer offer(response);
    if (offer.version.isEmpty())
        Alert::show(wordsWithoutOffer(response), {}, {u"取消"_s});
    else
        offer.show(this, showDownloadPage);
}
