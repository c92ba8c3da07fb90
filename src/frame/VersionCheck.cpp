/*
 * Sends the app's own version to the platform and, if the reply names a new version and an
 * address, offers the update in an alert. Agreeing opens the address outside the app. Failed or
 * incomplete replies end without a word to the reader.
 */
#include "VersionCheck.h"

#include <QJsonObject>
#include <core/service/NetEngine.h>
#include <kit/Alert.h>
#include <kit/Bundle.h>
#include <kit/OutsideApps.h>
#include <kit/Values.h>

namespace {

// The place of the update button in the list given to the alert, counted from 0. It has to change
// if the buttons are reordered.
constexpr int updateButton = 1;

void offer(const BSAPIResponse &response, QObject *context)
{
    if (response.retCode != BSAPIResponse::Success) return;
    const QJsonObject reply = response.jsonResponse.toObject();
    const auto text = [&](const char *key) { return Values::text(reply.value(QLatin1String(key))); };
    const QString version = text("NewVersion"), address = text("DownLoadUrl");
    // The title needs the version and the button needs the address, so no alert comes up without
    // both.
    if (version.isEmpty() || address.isEmpty()) return;
    Alert::show(text("Message"), QStringLiteral("更新到%1版本").arg(version),
                {QStringLiteral("取消"), QStringLiteral("更新")}, context, [address](int button) {
                    if (button == updateButton) OutsideApps::open(address);
                });
}

} // namespace

void VersionCheck::ask(QObject *context)
{
    const QString version = Bundle::infoText(QStringLiteral("CFBundleShortVersionString"));
    NetEngine::sharedInstance()->checkVersionUpdate(
        version, context, [context](const BSAPIResponse &response) { offer(response, context); });
}
