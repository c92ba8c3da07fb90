/*
 * Builds the addresses of the platform's pages by filling `%@` patterns with values from the
 * caller, the session and the app. Three go through `pageOn`, which puts the host found by its key
 * before the filled path; the order list takes its base from `ShopAddresses` and has user and
 * session appended. The values must stand in the order of the pattern's marks.
 */
#include "PersonalAddresses.h"

#include <core/shopping/ShopAddresses.h>
#include <core/web/rules/AddressTest.h>
#include <kit/storage/Bundle.h>
#include <kit/storage/UserDefaults.h>
#include <session/Endpoints.h>
#include <session/LoginAndRegister.h>

namespace {

QString pageOn(const QString &hostKey, const QString &pattern, const QStringList &values)
{
    return Endpoints::address(Endpoints::bareHost(hostKey) + Address::filled(pattern, values));
}

} // namespace

namespace PersonalAddresses {

QString orders()
{
    const QString userId = session()->getUserID();
    // The appended text begins with `&`, so it relies on `orderList` having begun the query.
    return ShopAddresses::inEnvironment().orderList(userId) +
           Address::filled(u"&userId=%@&sessionId=%@"_s, {userId, session()->getSessionId()});
}

QString wallet(const QString &userId, const QString &appId)
{
    // Fills msgId and curChangeOrg, and deviceId as long as no instance id is stored.
    const QString nothing = u"00000000-0000-0000-0000-000000000000"_s;
    const QString device = UserDefaults::standard().text(u"APP_INSTANCE_ID"_s);
    return pageOn(
        u"api_host_wqv"_s,
        u"/Wallet/WalletList?userId=%@&appId=%@&isAnnon=%@&os=ios&msgId=%@&curChangeOrg=%@&deviceId=%@&appName=%@"_s,
        {userId, appId, session()->isUserOfficialLogin() ? u"false"_s : u"true"_s, nothing, nothing,
         device.isEmpty() ? nothing : device, Bundle::infoText(Bundle::displayName)});
}

QString saleEnvelopes(const QString &userId, const QString &appId)
{
    return pageOn(u"api_host_wrc"_s,
                  u"/ShareRedEnvelope/ShareRedEnvelopesList?userId=%@&appId=%@&os=ios&sessionId=%@"_s,
                  {userId, appId, session()->getSessionId()});
}

QString crowdEnvelopes(const QString &appId)
{
    return pageOn(u"api_host_wrc"_s,
                  u"/ShareRedEnvelope/CrowdRedEnvelopesList?appId=%@&userId=%@&sessionId=%@&os=ios"_s,
                  {appId, session()->getUserID(), session()->getSessionId()});
}

} // namespace PersonalAddresses
