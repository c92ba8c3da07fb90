#pragma once

#include <QDateTime>
#include <QJsonArray>
#include <QJsonObject>
#include <QString>

namespace platform {

class Store;
class World;

// The people of the platform: anonymous devices and registered accounts, with salted and hashed passwords,
// the names they log in with, and their sessions.
class Accounts
{
public:
    // A new data folder gets the ready accounts of the content file.
    explicit Accounts(World &world);

    QJsonObject account(const QString &userId) const;
    // The account with this login name (phone number, e-mail address, name, the text of a device, or a bound
    // account of another service); "" when unknown.
    QString userOf(const QString &loginName) const;
    // What the console calls a user: a login name, else "guest-" and the beginning of the id. And back, from
    // that or any login name.
    QString nameOf(const QString &userId) const;
    QString userCalled(const QString &name) const;
    // Whether the account belongs to a person, not to a device.
    bool isOfficial(const QString &userId) const;
    QString create(const QJsonObject &account, const QString &password);
    void change(const QString &userId, const QString &member, const QJsonValue &value);

    bool isPassword(const QString &userId, const QString &password, const QString &member = "Password") const;
    void setPassword(const QString &userId, const QString &password, const QString &member = "Password");

    // Other services' accounts, each with "AccountType", "ThirdKey" and "Account".
    QJsonArray bindings(const QString &userId) const;
    void bind(const QString &userId, const QString &name, int accountType);
    bool unbind(const QString &userId, const QString &key);
    // Each bound account logs in with a password of its own, which the portal gives out.
    static QString passwordMemberOf(const QString &name) { return "Password of " + name; }

    // A new session; its id is known to the caller only, the store keeps a digest.
    QString openSession(const QString &userId);
    QString userOfSession(const QString &sessionId) const;
    void expireSessions();
    // When the last session was opened; invalid before the first one of this run.
    QDateTime lastLogin() const { return m_lastLogin; }

private:
    void settle(const QJsonValue &ready);

    Store &m_store;
    QDateTime m_lastLogin;
};

} // namespace platform
