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
    // Finds or makes the present reader's conversation with this agent in a scene of an app. It is not saved.
    // The answer has the agent's name, though the list of conversations may know it by that of the desk.
    SMEncUser conversation(const QString &scene, const QString &sceneTitle, const QString &appId) const;

    QString sceneId, sceneName;
    QString userId, userName, userIcon;
    QString position, displayName;
    QString welcomeString;
};
