/*
 * Sends the app's version to the platform and, when a successful answer names a version and a
 * download address, offers it in an alert.
 */
#include "VersionCheck.h"

#include <QJsonObject>
#include <core/service/NetEngine.h>
#include <kit/device/OutsideApps.h>
#include <kit/dialogs/Alert.h>
#include <kit/storage/Bundle.h>
#include <kit/text/Values.h>

namespace {

// The place of "更新" in the list of buttons given to Alert::show, counted from 0. It has to change
// when that list does.
constexpr int updateButton = 1;

void offer(const BSAPIResponse &response, QObject *context)
{
    if (response.retCode != BSAPIResponse::Success) return;
    const QJsonObject reply = response.jsonResponse.toObject();
    const auto text = [&](const char *key) { return Values::text(reply.value(QLatin1String(key))); };
    const QString version = text("NewVersion"), address = text("DownLoadUrl");
    // The title needs the version and the button needs the address, so without either of them
    // nothing is shown.
    if (version.isEmpty() || address.isEmpty()) return;
    Alert::show(text("Message"), u"更新到%1版本"_s.arg(version), {u"取消"_s, u"更新"_s}, context,
                [address](int button) {
                    if (button == updateButton) OutsideApps::install(address);
                });
}

} // namespace

void VersionCheck::ask(QObject *context)
{
    const QString version = Bundle::infoText(Bundle::version);
    NetEngine::sharedInstance()->checkVersionUpdate(
        version, context, [context](const BSAPIResponse &response) { offer(response, context); });
}
