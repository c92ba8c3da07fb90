#include "OtherServices.h"

#include <QUuid>
#include <algorithm>
#include <core/state/AccountMarks.h>

namespace {

bool isUserId(const QString &text) { return !QUuid(text).isNull(); }

// What the app keeps for each user: a mark under the bare id, and the flags of the bindings.
bool isKeptForUser(const QString &key)
{
    return isUserId(key) || std::ranges::any_of(OtherServices::all(), [&](const OtherService &service) {
               return key.startsWith(service.flagKey) && isUserId(key.mid(service.flagKey.size()));
           });
}

} // namespace

namespace OtherServices {

const QList<OtherService> &all()
{
    static const QList<OtherService> services{
        {1, "新浪微博", "使用新浪微博登录", "Xinglang_WeiBo", "XinL", 5},
        {2, "腾讯QQ", "使用腾讯QQ登陆", "QQWeiBo", "QQ", 3},
        {3, "腾讯微博", "使用腾讯微博登陆", "ZVTencentWeiBo", "QQ_WB", 6},
    };
    return services;
}

const OtherService *find(int type)
{
    const auto service = std::ranges::find(all(), type, &OtherService::type);
    return service == all().end() ? nullptr : &*service;
}

QString loginMark(const QString &accountName)
{
    const bool isFree = AccountMarks::canMark(accountName) && !isKeptForUser(accountName);
    return isFree ? accountName : u"thirdlogin:"_s + accountName;
}

} // namespace OtherServices
