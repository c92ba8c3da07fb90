#include "OtherServices.h"

#include <algorithm>
#include <kit/storage/UserDefaults.h>

namespace {

QString loginMark(const QString &accountName) { return u"thirdlogin:"_s + accountName; }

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

void markLogin(const QString &accountName) { UserDefaults::standard().set(loginMark(accountName), true); }

// Earlier versions stored it under the bare name.
bool isLoginMarked(const QString &accountName)
{
    const UserDefaults &defaults = UserDefaults::standard();
    return defaults.flag(loginMark(accountName)) || defaults.flag(accountName);
}

} // namespace OtherServices
