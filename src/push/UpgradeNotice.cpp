/*
 * Decides whether an upgrade message deserves an alert, shows it, and starts the installation when
 * the reader agrees. The version and time of the last alert lie in the user defaults: check writes
 * them before the alert appears, isNews compares with them, and install removes them, so that the
 * same version can be announced again that day if the app is still the old one.
 */
#include "UpgradeNotice.h"

#include <kit/Clock.h>
#include <kit/Log.h>
#include <kit/device/OutsideApps.h>
#include <kit/dialogs/Alert.h>
#include <kit/storage/Bundle.h>
#include <kit/storage/UserDefaults.h>
#include <kit/text/Values.h>

namespace {

const QString alertVersion = u"ALERT_VERSTION"_s, alertDate = u"ALERT_VERSION_DATE"_s;

constexpr int upgradeButton = 1;

// The notice names several addresses; those of install manifests are meant.
void install(const QString &addresses)
{
    UserDefaults &defaults = UserDefaults::standard();
    defaults.remove(alertVersion);
    defaults.remove(alertDate);
    const QStringList parts = addresses.split(u';');
    for (const QString &address : parts) {
        if (!address.endsWith(u"plist"_s)) continue;
        if (!OutsideApps::install(address))
            qCWarning(moduleLog, "the new version cannot be installed from %s", qUtf8Printable(address));
    }
}

} // namespace

bool UpgradeNotice::isNews(const QString &announced) const
{
    if (announced.isNull()) return true;
    const QString running = m_appVersion.isNull() ? Bundle::infoText(Bundle::version) : m_appVersion;
    const UserDefaults &defaults = UserDefaults::standard();
    // Local calendar days are compared, not 24 hours: a version shown at 23:50 is news again at
    // 00:10.
    const bool wasShown = defaults.has(alertVersion) && announced == defaults.text(alertVersion) &&
                          defaults.value(alertDate).toDateTime().toLocalTime().date() == Clock::now().date();
    return announced != running && !wasShown;
}

void UpgradeNotice::check(const ZVMessageEntity &message)
{
    const QJsonValue notice = message.document();
    const QString version = Values::text(notice[u"VersionCode"], QString());
    if (!notice.isObject() || !isNews(version)) return;
    UserDefaults &defaults = UserDefaults::standard();
    // A notice without a version must not leave an earlier version paired with the new date.
    if (version.isNull())
        defaults.remove(alertVersion);
    else
        defaults.set(alertVersion, version);
    defaults.set(alertDate, Clock::now());
    const QString addresses = Values::text(notice[u"Url"]);
    // The button's number is its place in this list, so the order must agree with upgradeButton.
    Alert::show(u"发现新版本"_s, Values::text(notice[u"Message"]), {u"稍后升级"_s, u"立即升级"_s}, this,
                [addresses](int button) {
                    if (button == upgradeButton) install(addresses);
                });
}
