#pragma once

#include <QQmlEngine>

// For the faces that lie over a failure: what was refused for want of a login may be had after one, and
// nobody needs to tap for it.
class Logins : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
public:
    Logins();

Q_SIGNALS:
    // Somebody has logged in, and whatever follows logins by itself has done so.
    void followed();
};
