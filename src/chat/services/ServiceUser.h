#pragma once

#include <QJsonValue>
#include <QString>
#include <chat/store/ChatRecords.h>

// An agent of a service desk, as the chat's services describe one. What they left out is a null text.
struct ServiceUser
{
    static ServiceUser from(const QJsonValue &user);

    // "[position]name", with what there is of the two; without either, the given text.
    QString name(const QString &otherwise = {}) const;
    // Finds or makes the present reader's conversation with this agent in a scene, and gives it the photo,
    // the name and an app id: one for a record that was there, one for a new record. It is not saved.
    SMEncUser conversation(const QString &scene, const QString &sceneTitle, const QString &appIdOfStored,
                           const QString &appIdOfNew) const;

    QString sceneId, sceneName;
    QString userId, userName, userIcon;
    QString position, displayName;
    QString welcomeString;
};
