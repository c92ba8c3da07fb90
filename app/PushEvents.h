#pragma once

#include "BusinessMessages.h"

#include <functional>

class AppDelegate;
struct Notification;
struct ZVMessageEntity;

// What push messages and notifications do in the app: points on the main menu, the screens behind tapped
// notifications, and the device token by which those find this phone. What comes before the window waits for
// it.
class PushEvents : public QObject
{
    Q_OBJECT
public:
    explicit PushEvents(AppDelegate &app);

private:
    void windowIsReady();
    void withWindow(std::function<void()> action);
    void messageArrived(const ZVMessageEntity &message);
    void didRegisterForRemoteNotificationsWithDeviceToken(const QByteArray &token);
    void followUser(const Notification &login);
    void sendToken();
    void didReceiveRemoteNotification(const QJsonObject &payload);
    void openNotification(const QJsonObject &payload);
    void didReceiveLocalNotification(const QVariantMap &userInfo);

    AppDelegate &m_app;
    BusinessMessages m_business;
    QList<std::function<void()>> m_waiting;
    bool m_hasWindow = false;
    QString m_unsentToken; // waits until the channel is registered
};
