#include "PaymentCalls.h"

#include <core/formats/Money.h>
#include <kit/text/JsonText.h>

namespace PaymentCalls {

LibraryCall hasTradePassword(const QString &userId)
{
    return {.address = ServiceLibraries::payment.getURLAddressByKey(u"HasPasswordURL"_s),
            .body = JsonText().add("ownerId", userId).text(),
            .timeout = 60'000};
}

LibraryCall setTradePassword(const QString &userId, const QString &password)
{
    return {ServiceLibraries::payment.getURLAddressByKey(u"ChangePasswordURL"_s),
            JsonText().add("newPwd", Money::md5HexDigest(password)).add("userId", userId).text()};
}

LibraryCall payee(const QString &appId)
{
    return {ServiceLibraries::coins.getURLAddressByKey(u"GetAppByIdURL"_s),
            JsonText().add("appId", appId).text()};
}

} // namespace PaymentCalls
