#pragma once

#include <QJsonArray>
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
    // The account with this login name (phone number, e-mail address, name, the text of a device, or a bound
    // account of another service); "" when unknown.
    QString userOf(const QString &loginName) const;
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

private:
    Store &m_store;
};

} // namespace platform
