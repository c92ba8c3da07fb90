#pragma once

#include <QString>
#include <QVariant>
#include <functional>

// What the session needs of the push channel. The channel's own module fills it in.
class PushChannel
{
public:
    // A push message as the session and the app read it; texts may be absent.
    struct Message
    {
        QString fromuid, msgtype, msg, productType, productSecondType;
    };
    using Handler = std::function<void(const Message &)>;

    virtual ~PushChannel() = default;

    // 0: started and running.
    virtual int start(const QString &server, const QString &port, const QString &userId,
                      const QString &appId) = 0;
    virtual void setAppVersion(const QString &version) = 0;
    // One handler a message type; a later one replaces it.
    virtual void handle(const QString &messageType, Handler handler) = 0;
    virtual int addUser(const QString &userId, const QString &appId) = 0;
    virtual int removeUser(const QString &userId, const QString &appId) = 0;
    virtual int registerToken(const QString &appId, const QString &userId, const QString &token) = 0;
    virtual int removeToken(const QString &appId, const QString &userId) = 0;
};
