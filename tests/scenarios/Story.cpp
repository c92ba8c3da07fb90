#include "Story.h"

#include <QTest>
#include <app/Wiring.h>
#include <core/doors/AdvertisingDoors.h>
#include <core/doors/CoinDoors.h>
#include <core/state/UserControl.h>
#include <core/uploads/ZenvorUploadPool.h>
#include <kit/network/Reachability.h>
#include <kit/storage/UserDefaults.h>
#include <push/ZVMessageCenterApi.h>
#include <session/Endpoints.h>
#include <square/data/HDCoreDataHelper.h>

namespace {

// The reader has seen the red envelope, and nothing covers the start or takes room. `offerAdvertisements`
// (AdvertisingStory.h) brings it all back.
void leaveOutAdvertising()
{
    AdvertisingDoors &doors = AdvertisingDoors::open();
    doors.showRedEnvelopeOrLuckyView = [] { CoinDoors::open().luckyView(); };
    doors.layStartCover = {};
    doors.showStartAdvertisement = {};
    doors.advertisements = {};
    doors.articleAdvertisement = {};
}

} // namespace

Story::Story() : platform(m_platformData.path())
{
    qputenv("ZENVORNEWS_HOME", m_home.path().toUtf8());
    if (!platform.listen()) qFatal("the platform does not start");
    Endpoints::setLocalPorts(platform.port(), platform.push().port());
    Reachability::instance().forget(); // an earlier story may have had this port
    wireModules();
    leaveOutAdvertising();
}

Story::~Story() { stop(); }

void Story::start(const QVariantMap &remoteNotification)
{
    stop();
    UserDefaults::standard().reload();
    UserControl::forgetTheme();
    UserControl::loadNetDataStatusDictionary().clear();
    m_app = std::make_unique<AppDelegate>();
    m_app->didFinishLaunching(remoteNotification);
    m_phone = std::make_unique<Phone>(m_app->window());
}

void Story::stop()
{
    UserDefaults::standard().synchronize();
    m_phone.reset();
    m_app.reset();
    ZenvorUploadPool::forget();
    postStore().applicationWillTerminate();
    ZVMessageCenterApi::shareInstance().closeSocket();
}
