/*
 * Shows the stored picture mode and stores the reader's choice before the screen hears of it.
 */
#include "SysConfigurationViewController.h"

#include <core/state/SystemConfiguration.h>
#include <profile/table/TableScreen.h>

SysConfigurationViewController::SysConfigurationViewController()
    : ViewController(u"News/Profile/SysConfigurationView.qml"_s), m_nav(barWithWayBack(u"设置"_s, this)),
      m_mode(SystemConfiguration().downloadPicWifiOnly()) // as the database has it
{
}

void SysConfigurationViewController::choose(int mode)
{
    // The number is a place in modes(): 2 stands for "仅wifi下加载".
    SystemConfiguration::sharedInstance().setDownloadPicWifiOnly(SystemConfiguration::PictureMode(mode));
    m_mode = mode;
    Q_EMIT modeChanged();
}
