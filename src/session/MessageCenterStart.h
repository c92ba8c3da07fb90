#pragma once

#include "PushChannel.h"

#include <QObject>

// Starts the push channel for the session's user, follows the account events that come over it and hands
// business messages to the app. Made once, when the channel has been joined to the session.
class MessageCenterStart : public QObject
{
    Q_OBJECT
public:
    explicit MessageCenterStart(QObject *parent = nullptr);

    // Tells the owner of the app that somebody has come online.
    static void ZVLoginUserOnLineWith(const QString &name);

private:
    void startConComponent(const QString &userId, bool fromLoginScreen);
};
