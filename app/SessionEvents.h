#pragma once

#include <QObject>

class AppDelegate;

// Brings the app in line with a new user: what follows a login and a logout.
class SessionEvents : public QObject
{
    Q_OBJECT
public:
    explicit SessionEvents(AppDelegate &app);

private:
    AppDelegate &m_app;
};
