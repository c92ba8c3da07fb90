#include "ZVPINetEngine.h"

#include <QUrl>
#include <kit/Log.h>

QString ZVPIFileUtil::getURLAddressByKey(const QString &key)
{
    const QString address = ServiceLibraries::publisher.getURLAddressByKey(key);
    if (!address.isEmpty()) qCInfo(moduleLog, "发布者信息统一配置的网络环境为:%s", qPrintable(address));
    return address;
}

QString ZVPIFileUtil::detailAddress(const QString &type, const QString &id)
{
    constexpr auto mark = "%@"_L1;
    QString address = getURLAddressByKey(u"GetDetailContentURL"_s);
    for (const QString &value : {type, id})
        if (const qsizetype place = address.indexOf(mark); place >= 0)
            address.replace(place, mark.size(), QString::fromLatin1(QUrl::toPercentEncoding(value)));
    return address;
}
