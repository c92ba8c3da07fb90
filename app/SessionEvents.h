#pragma once

#include <QObject>

class AppDelegate;
struct Notification;

// Brings the app in line with a new user: what follows a login and a logout. After each of them, and after
// the start, pushed articles raise no alert for a minute.
class SessionEvents : public QObject
{
    Q_OBJECT
public:
    // How far the rest from article alerts is (AppContext::isNewLogin).
    enum AlertGate { AfterStart = 0, Open = 1, AfterLogin = 3, AfterLogout = 4 };

    explicit SessionEvents(AppDelegate &app);

    // Shows or hides the point of the reader's own page as the user's mark says.
    static void followMoreMark();

private:
    void handlelogin(const Notification &login);
    void hasloginOut();
    void rest(AlertGate gate);
    void closeComments();

    AppDelegate &m_app;
};
