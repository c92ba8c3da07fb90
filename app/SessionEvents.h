#pragma once

#include <QObject>
#include <core/state/AppContext.h>

class AppDelegate;
struct Notification;

// Brings the app in line with a new user: what follows a login and a logout. After each of them, and after
// the start, pushed articles raise no alert for a minute.
class SessionEvents : public QObject
{
    Q_OBJECT
public:
    explicit SessionEvents(AppDelegate &app);

    // Shows or hides the point of the reader's own page as the user's mark says.
    static void followMoreMark();

private:
    void handlelogin(const Notification &login);
    void hasloginOut();
    void rest(AppContext::AlertGate gate);
    void closeComments();

    AppDelegate &m_app;
};
