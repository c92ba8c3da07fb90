#include "ZVAdvertisement.h"

#include "ZVADVFileUtil.h"

#include <ads/places/LaunchSplash.h>
#include <core/state/UserControl.h>
#include <kit/device/LocalNotifications.h>
#include <kit/screens/PhoneWindow.h>
#include <kit/storage/Bundle.h>
#include <kit/storage/UserDefaults.h>
#include <session/SessionNames.h>

ZVAdvertisement::ZVAdvertisement()
    : m_appId(Bundle::infoText(Bundle::appId)), m_isWrc(UserDefaults::standard().integer(u"ISBTB"_s) == 1)
{
    NotificationCenter::instance().observe(Notifications::loginIn, this, [](const Notification &) {
        LocalNotifications::instance().cancelAll();
    });
}

ZVAdvertisement *ZVAdvertisement::sharedZVAdvertisement(ViewController *presenter)
{
    static ZVAdvertisement shared;
    if (presenter) shared.setZvAsvertiseViewController(presenter);
    return &shared;
}

ViewController *ZVAdvertisement::zvAsvertiseViewController() const
{
    // The pointer turns null by itself when its screen is destroyed. m_hasPresenter tells that
    // case, which gets the window's root, from a presenter never set, which stays null.
    if (m_presenter || !m_hasPresenter) return m_presenter;
    return PhoneWindow::key() ? PhoneWindow::key()->root() : nullptr;
}

void ZVAdvertisement::setZvAsvertiseViewController(ViewController *presenter)
{
    m_presenter = presenter;
    m_hasPresenter = presenter;
}

QColor ZVAdvertisement::themeColor() const
{
    return m_themeColor.isValid() ? m_themeColor : UserControl::themeColor();
}

bool ZVAdvertisement::clearLocalADCache() { return ZVADVFileUtil::clearLocalADCache(); }
