#pragma once

#include <QObject>

class AppDelegate;

// What push messages and notifications do in the app.
class PushEvents : public QObject
{
    Q_OBJECT
public:
    explicit PushEvents(AppDelegate &app);

private:
    AppDelegate &m_app;
};
