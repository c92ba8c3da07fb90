#pragma once

#include "Story.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <frame/menu/ZVMenuConfiguration.h>
#include <kit/NotificationCenter.h>

// Steps that the stories about the homes, the menu and a change of user share.
namespace HomeStory {

const QString homeHeadline = u"望潮大桥今晨通车 两岸通勤缩短二十分钟"_s;

inline void post(NotificationName name, const QVariant &object = {}, const QVariantMap &userInfo = {})
{
    NotificationCenter::instance().post(name, object, userInfo);
}

// The next start has this menu in place of the shipped one.
inline void useMenu(const QList<QVariantMap> &entries)
{
    ZVMenuConfiguration::configure(ZVMenu::listFrom(QVariantList(entries.begin(), entries.end())));
}

inline void answer(Story &phone, const QString &function, const QJsonObject &reply)
{
    phone.platform.heal();
    phone.platform.fail(function,
                        {platform::Failure::Body, 200, QString::fromUtf8(QJsonDocument(reply).toJson())});
}

inline bool startsAtHome(Story &phone)
{
    phone.start();
    return phone->sees("menu:首页") && phone->losesSight("launch image") && phone->sees(homeHeadline);
}

// With the login form in sight.
inline bool logsIn(Story &phone, const QString &account = "ashu", const QString &password = "lanwan3")
{
    return phone->type("account", account) && phone->type("password", password) &&
           phone->tap("login button") && phone->losesSight("login button");
}

} // namespace HomeStory
