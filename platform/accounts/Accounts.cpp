#include "platform/accounts/Accounts.h"

#include "platform/accounts/People.h"
#include "platform/server/Resources.h"
#include "platform/server/Values.h"
#include "platform/server/World.h"

#include <QCryptographicHash>
#include <QPasswordDigestor>
#include <QRandomGenerator>

namespace platform {

namespace {

QByteArray randomBytes()
{
    QByteArray bytes(16, 0);
    QRandomGenerator::system()->fillRange(reinterpret_cast<quint32 *>(bytes.data()), bytes.size() / 4);
    return bytes;
}

QByteArray hashed(const QString &password, const QByteArray &salt)
{
    return QPasswordDigestor::deriveKeyPbkdf2(QCryptographicHash::Sha256, password.toUtf8(), salt, 2000, 32)
        .toHex();
}

QString digest(const QString &sessionId)
{
    return QString::fromLatin1(
        QCryptographicHash::hash(sessionId.toUtf8(), QCryptographicHash::Sha256).toHex());
}

QStringList namesOf(const QJsonObject &account, const QJsonArray &bindings)
{
    QStringList names{account["Name"].toString(), account["Phone"].toString(), account["Email"].toString()};
    for (const QJsonValue binding : bindings) names << binding["Account"].toString();
    return names;
}

} // namespace

Accounts::Accounts(World &world) : m_store(world.store)
{
    for (const QJsonValue ready : contentFile("accounts/people")["accounts"].toArray()) settle(ready);
}

void Accounts::settle(const QJsonValue &ready)
{
    const QString userId = personIdOf(ready["name"].toString());
    if (!account(userId).isEmpty()) return;
    create({{"UserId", userId},
            {"Name", ready["login"]},
            {"Phone", ready["phone"]},
            {"Email", ready["email"]},
            {"Groups", ready["groups"]}},
           ready["password"].toString());
    if (ready["tradePassword"].isString())
        setPassword(userId, ready["tradePassword"].toString(), "TradePassword");
    m_store.put("profiles", userId, ready["profile"]);
}

QJsonObject Accounts::account(const QString &userId) const { return m_store.object("accounts", userId); }

QString Accounts::userOf(const QString &loginName) const
{
    const QJsonObject accounts = m_store.all("accounts");
    if (loginName.isEmpty() || accounts.contains(loginName)) return loginName;
    for (const QString &userId : accounts.keys())
        if (namesOf(accounts[userId].toObject(), bindings(userId)).contains(loginName, Qt::CaseInsensitive))
            return userId;
    return {};
}

QString Accounts::nameOf(const QString &userId) const
{
    const QJsonObject found = account(userId);
    if (found.contains("Device")) return "guest-" + userId.left(8);
    QStringList names = namesOf(found, bindings(userId));
    names.removeAll(QString());
    return names.value(0, userId);
}

QString Accounts::userCalled(const QString &name) const
{
    for (const QString &userId : m_store.all("accounts").keys())
        if (nameOf(userId) == name) return userId;
    return userOf(name);
}

bool Accounts::isOfficial(const QString &userId) const
{
    const QJsonObject found = account(userId);
    return !found.isEmpty() && !found.contains("Device");
}

QString Accounts::create(const QJsonObject &account, const QString &password)
{
    const QString userId = account["UserId"].toString(newId());
    m_store.put("accounts", userId, account);
    setPassword(userId, password);
    return userId;
}

void Accounts::change(const QString &userId, const QString &member, const QJsonValue &value)
{
    QJsonObject changed = account(userId);
    changed[member] = value;
    m_store.put("accounts", userId, changed);
}

bool Accounts::isPassword(const QString &userId, const QString &password, const QString &member) const
{
    const QString stored = account(userId)[member].toString();
    const QByteArray salt = QByteArray::fromHex(stored.section(':', 0, 0).toLatin1());
    return !salt.isEmpty() && hashed(password, salt) == stored.section(':', 1).toLatin1();
}

void Accounts::setPassword(const QString &userId, const QString &password, const QString &member)
{
    const QByteArray salt = randomBytes();
    change(userId, member, QString::fromLatin1(salt.toHex() + ':' + hashed(password, salt)));
}

QJsonArray Accounts::bindings(const QString &userId) const { return m_store.list("bindings", userId); }

void Accounts::bind(const QString &userId, const QString &name, int accountType)
{
    const QJsonObject binding{{"AccountType", accountType},
                              {"ThirdKey", QString::fromLatin1(randomBytes().toHex())},
                              {"Account", name}};
    m_store.put("bindings", userId, bindings(userId) << binding);
}

bool Accounts::unbind(const QString &userId, const QString &key)
{
    QJsonArray kept = bindings(userId);
    const auto found = std::find_if(kept.begin(), kept.end(),
                                    [&](const QJsonValue &binding) { return binding["ThirdKey"] == key; });
    if (found == kept.end()) return false;
    kept.erase(found);
    m_store.put("bindings", userId, kept);
    return true;
}

QString Accounts::openSession(const QString &userId)
{
    const QString sessionId = QString::fromLatin1(randomBytes().toHex());
    m_store.put("sessions", digest(sessionId), userId);
    m_lastLogin = QDateTime::currentDateTime();
    return sessionId;
}

QString Accounts::userOfSession(const QString &sessionId) const
{
    return m_store.value("sessions", digest(sessionId)).toString();
}

void Accounts::expireSessions() { m_store.clear("sessions"); }

} // namespace platform
