#pragma once

#include <QJsonObject>
#include <QString>

namespace platform {

class Store;

// The people of the platform: anonymous devices and registered accounts, with salted and hashed passwords,
// the names they log in with, and their sessions.
class Accounts
{
public:
    explicit Accounts(Store &store) : m_store(store) {}

    QJsonObject account(const QString &userId) const;
    // The account with this login name (phone number, e-mail address, name, or the text of a device); "" when
    // unknown.
    QString userOf(const QString &loginName) const;
    QString create(const QJsonObject &account, const QString &password);
    void change(const QString &userId, const QString &member, const QJsonValue &value);

    bool isPassword(const QString &userId, const QString &password, const QString &member = "Password") const;
    void setPassword(const QString &userId, const QString &password, const QString &member = "Password");

    // A new session; its id is known to the caller only, the store keeps a digest.
    QString openSession(const QString &userId);
    QString userOfSession(const QString &sessionId) const;
    void expireSessions();

private:
    Store &m_store;
};

} // namespace platform
