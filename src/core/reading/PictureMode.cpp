/*
 * Decides whether pictures may be fetched, from the reader's setting and, for the Wi-Fi setting
 * only, the network check, which must then return 3.
 */
#include "PictureMode.h"

#include <core/service/NetEngine.h>
#include <core/state/SystemConfiguration.h>

bool PictureMode::mayLoad()
{
    const SystemConfiguration::PictureMode mode = SystemConfiguration::sharedInstance().downloadPicWifiOnly();
    return mode == SystemConfiguration::LoadPictures ||
           (mode == SystemConfiguration::PicturesOnWifiOnly && NetEngine::isExistenceNetwork() == 3);
}
