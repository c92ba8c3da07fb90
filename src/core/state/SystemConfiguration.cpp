/*
 * Fills the settings from the database and hands the whole object back to it for storing. The
 * names of the map's keys are the contract with the reading side of DatabaseOperation.
 */
#include "SystemConfiguration.h"

#include <core/database/DatabaseOperation.h>

SystemConfiguration &SystemConfiguration::sharedInstance()
{
    static SystemConfiguration configuration;
    return configuration;
}

void SystemConfiguration::readConfigurationFromDB()
{
    // A failed read gives an empty map, and a missing key an invalid value. Both end as false, or
    // as 0, which is LoadPictures, so a second read can also reset fields.
    const QVariantMap settings = DatabaseOperation::readConfigurationFromDataBase().value_or(QVariantMap());
    m_showPushNoti = settings["showPushNoti"].toBool();
    m_downloadPicWifiOnly = PictureMode(settings["downloadPicWifiOnly"].toInt());
    m_downloadStoryWifiOnly = settings["downloadStoryWifiOnly"].toBool();
    m_uploadPicWifiOnly = settings["uploadPicWifiOnly"].toBool();
    m_uploadStoryWifiOnly = settings["uploadStoryWifiOnly"].toBool();
    m_playStoryBackMode = settings["playStoryBackMode"].toBool();
}

bool SystemConfiguration::writeConfigurationToDB() const
{
    return DatabaseOperation::writeConfigurationToDB(*this);
}
