#include "SMEnBehaviourFrequency.h"

#include <QJsonDocument>
#include <QJsonObject>
#include <kit/text/Values.h>

namespace {

constexpr auto interfaceKey = "InterfaceFrequency"_L1;
constexpr auto locationKey = "LocationRecordTime"_L1;
constexpr auto loginKey = "LoginFrequency"_L1;

} // namespace

SMEnBehaviourFrequency SMEnBehaviourFrequency::initWithJsonData(const QByteArray &reply)
{
    return initWithCoder(QJsonDocument::fromJson(reply).object().toVariantMap());
}

SMEnBehaviourFrequency SMEnBehaviourFrequency::initWithCoder(const QVariantMap &archive)
{
    const auto number = [&](const QString &key) {
        return Values::int32(QJsonValue::fromVariant(archive.value(key)));
    };
    return {number(interfaceKey), number(locationKey), number(loginKey)};
}

bool SMEnBehaviourFrequency::isIn(const QVariantMap &members)
{
    return members.contains(interfaceKey) || members.contains(locationKey) || members.contains(loginKey);
}

QVariantMap SMEnBehaviourFrequency::encodeWithCoder() const
{
    return {
        {interfaceKey, interfaceFrequency}, {locationKey, locationRecordTime}, {loginKey, loginFrequency}};
}

QString SMEnBehaviourFrequency::description() const
{
    return u"InterfaceFrequency = %1 \nLoginFrequency = %2 \n"_s.arg(interfaceFrequency).arg(loginFrequency);
}
