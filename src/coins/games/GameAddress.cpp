/*
 * Builds the addresses for the games' pages and reads values out of those that come back. The
 * device id in them is kept in the user defaults: renewDeviceId has to store one before deviceId
 * can give it, and a later renewal changes the addresses made from then on, not those already
 * built.
 */
#include "GameAddress.h"

#include <QRandomGenerator>
#include <QUuid>
#include <core/web/rules/OwnPages.h>
#include <kit/storage/Bundle.h>
#include <kit/storage/UserDefaults.h>
#include <session/Endpoints.h>

namespace {

constexpr auto deviceIdKey = "deviceId"_L1;

QString decodedText(const QString &value) { return QUrl::fromPercentEncoding(value.toUtf8()); }

} // namespace

namespace GameAddress {

void renewDeviceId()
{
    const QString fresh = QUuid::createUuid().toString(QUuid::WithoutBraces).toUpper();
    UserDefaults::standard().set(deviceIdKey, fresh);
}

QString deviceId() { return UserDefaults::standard().text(deviceIdKey); }

QString getUrlParameter(const QString &sessionId)
{
    const int rand = QRandomGenerator::global()->bounded(1'000);
    return Address::filled(u"appId=%@&sessionId=%@&deviceId=%@&rand=%@"_s,
                           {Bundle::infoText(Bundle::appId), sessionId, deviceId(), QString::number(rand)});
}

PageRequest fresh(const QString &address, int timeout)
{
    return {.address = address,
            .withCredential = OwnPages::isOwn(QUrl(address)),
            .ignoresCache = true,
            .timeout = timeout};
}

AddressTest onGameHost(const QString &path)
{
    return Address::contains(Endpoints::bareHost(u"game"_s) + path);
}

AddressTest isBlank() { return Address::contains(u"about:blank"_s); }

QString titleIn(const QString &address)
{
    const QString title = Address::after(u"Title="_s, address);
    // Null is handed on as it is, since callers tell by it that no title was named. The "=" go
    // after the decoding, so "a%3D" ends as "a".
    return title.isNull() ? title : decodedText(title).remove(u'=');
}

QStringList values(const QString &address)
{
    QStringList values = address.split(u'$');
    // Decoded only after the split, so that an encoded "$" stays within its value: "a%24b$c" gives
    // "a$b" and "c".
    for (QString &value : values) value = decodedText(value);
    return values;
}

} // namespace GameAddress
