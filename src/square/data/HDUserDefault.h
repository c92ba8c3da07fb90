#pragma once

#include <QObject>
#include <square/data/records/HDOrgUserInfoShortDTO.h>
#include <square/data/records/SquareMessage.h>

struct Notification;

// Who the square's user is, and the messages that were pushed to this phone. Nothing is remembered here:
// every answer comes from the session or the user defaults. The one instance listens for profiles, logouts
// and pushes from the start of the app.
class HDUserDefault : public QObject
{
    Q_OBJECT
public:
    static HDUserDefault &shareInstance();

    static QString userId();
    static QString appId();
    static QString applicationContext();
    static bool isLogin();
    static bool isUserOfficialLogin();
    static bool needsLogin();
    // The profile's name, else the login name with stars behind its fourth character, else nothing.
    static QString userName() { return changeLoginName(); }
    static QString changeLoginName();
    static QString userIcon();
    static QString userMood();
    // Name, icon and id in one.
    static HDOrgUserInfoShortDTO user();

    // The oldest first. They outlast restarts and logouts.
    static QList<SquareMessage> messageCenterNews();
    // How many there are, and the newest: cheap, however many wait.
    static qsizetype messageCount();
    static SquareMessage latestMessage();
    // Gives them, and forgets them.
    static QList<SquareMessage> clearMessageCenterNews();
    // Keeps it, and posts Notifications::squareMessage with the message as its object.
    static void saveSquareMessages(const SquareMessage &message);

private:
    HDUserDefault();
    void zvRefreshUserInfomation(const Notification &announcement);
    // After a login the stored profile is the former user's until the new one has arrived.
    void forgetOthersProfile();
    static void ZVLoginPlugLogout(const Notification &);
    static void zvMessageCenterApiNotification(const Notification &push);

    QString m_profilesUser = userId();
};
