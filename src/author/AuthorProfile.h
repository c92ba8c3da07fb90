#pragma once

#include <QJsonValue>
#include <QStringList>

// What an author lets readers know. Which service tells it depends on who owns the app.
struct AuthorProfile
{
    // An organisation's app asks the user service, which knows tags and what the author keeps hidden.
    static AuthorProfile fromUserService(const QJsonValue &reply);
    // A person's app asks the news service, which knows neither.
    static AuthorProfile fromUserQuery(const QJsonValue &reply);

    QString userName;
    QString headIcon;
    QStringList infoArray = {}; // the lines below the name: "QQ: 20250318"
    QString uTag = {};          // between ","
};
