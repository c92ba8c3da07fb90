#pragma once

#include <QJsonObject>
#include <QObject>

// The platform's push service as the phone knows it: a token that names this installation, and notifications
// from outside. A desktop has no such service: a file given with the start option `--notification` stands for
// the notification whose tap started the app.
class RemoteNotifications : public QObject
{
    Q_OBJECT
public:
    static RemoteNotifications &instance();

    // Answers a moment later with `registered` or `registrationFailed`.
    void registerDevice();
    // Whether the system lets the app have notifications.
    bool isAvailable() const { return m_available; }
    // For tests.
    void setAvailable(bool available) { m_available = available; }

    // The notification that a file holds; empty without a file, or when it holds none.
    static QJsonObject payloadIn(const QString &file);
    // A notification comes while the app runs; the reader may have tapped it.
    void deliver(const QJsonObject &payload, bool tapped);

Q_SIGNALS:
    // The token's bytes are the same on every start of this installation.
    void registered(const QByteArray &token);
    void registrationFailed();
    // `AppState::now()` tells whether the reader tapped it (Inactive).
    void received(const QJsonObject &payload);

private:
    RemoteNotifications() = default;

    bool m_available = true;
};
