#pragma once

#include <QPointer>
#include <QQmlEngine>
#include <kit/Clock.h>
#include <kit/dialogs/Hud.h>

class GroupPartner;

// The way into a group: the request, seven seconds of waiting for its confirmation, and the face of a
// failure.
class GroupJoin : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
    Q_PROPERTY(QString failure READ failure NOTIFY failureChanged)
public:
    GroupJoin(GroupPartner &group, ViewController *screen);

    // Empty unless the group has not answered.
    QString failure() const { return m_failure; }

    // Asks unless the group is joined already; the service remembers its members. To be called on every new
    // connection: a request goes down with the old one.
    void start();
    // Asks to join. A request that cannot be sent shows nothing.
    Q_INVOKABLE void getGroupSquareid();
    // The group is joined. A confirmation that names no group counts for this one.
    void getGroupSquareidScuess(const QString &groupId);
    void endWaiting();

Q_SIGNALS:
    void failureChanged();

private:
    void motionTime();
    void setFailure(const QString &text);

    GroupPartner &m_group;
    ViewController *m_screen;
    ClockTimer m_timer;
    int m_ticks = 0;
    QPointer<Hud> m_sign;
    QString m_failure;
};
