#pragma once

#include <QJsonValue>
#include <QString>

// One scene of a service desk, or one group among the reader's contacts.
struct SceneListModel
{
    // From an element of GetScenes, and of GetAllFromContact.
    static SceneListModel from(const QJsonValue &scene);
    static SceneListModel fromContact(const QJsonValue &group);
    bool operator==(const SceneListModel &) const = default;

    QString sceneId;
    QString sceneName;
    QString photoImageString; // of a group
    QString fromAppId;        // of a scene
};
