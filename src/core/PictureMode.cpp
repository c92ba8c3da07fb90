/*
 * Allows pictures when the setting loads them anyway, or when it asks for Wi-Fi and the network
 * check answers 3.
 */
#include "PictureMode.h"

#include "NetEngine.h"
#include "SystemConfiguration.h"

bool PictureMode::mayLoad()
{
    const int mode = SystemConfiguration::sharedInstance().downloadPicWifiOnly();
    return mode == SystemConfiguration::LoadPictures ||
           (mode == SystemConfiguration::PicturesOnWifiOnly && NetEngine::isExistenceNetwork() == 3);
}
