#pragma once

#include <QString>

// A user of the chat, such as the agent who answers in an advertisement's conversation.
struct NobUserModel
{
    bool operator==(const NobUserModel &) const = default;

    QString userName = {};
    QString sceneName = {};
    QString userPhotoUrl = {};
    QString userId = {};
    QString position = {};
    QString displayName = {};
    QString sceneType = {};
    QString appId = {};
};
