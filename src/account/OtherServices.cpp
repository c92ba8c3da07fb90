#include "OtherServices.h"

#include <QList>
#include <QUuid>
#include <algorithm>
#include <core/AccountMarks.h>

namespace {

// Whether the key is the flag of somebody's binding, below.
bool isFlag(const QString &key)
{
    return std::any_of(OtherServices::all().begin(), OtherServices::all().end(), [&](const auto &service) {
        return key.startsWith(service.flagKey) && !QUuid(key.mid(service.flagKey.size())).isNull();
    });
}

} // namespace

namespace OtherServices {

const QList<Service> &all()
{
    static const QList<Service> services{
        {1, "新浪微博", "使用新浪微博登录", "Xinglang_WeiBo", "XinL", 5},
        {2, "腾讯QQ", "使用腾讯QQ登陆", "QQWeiBo", "QQ", 3},
        {3, "腾讯微博", "使用腾讯微博登陆", "ZVTencentWeiBo", "QQ_WB", 6},
    };
    return services;
}

const Service *find(int type)
{
    for (const Service &service : all())
        if (service.type == type) return &service;
    return nullptr;
}

QString loginMark(const QString &accountName)
{
    const bool isFree = AccountMarks::canMark(accountName) && !isFlag(accountName);
    return isFree ? accountName : QStringLiteral("thirdlogin:") + accountName;
}

} // namespace OtherServices
