#pragma once

#include <QObject>
#include <QQmlEngine>

// Another service whose accounts can be used to log in, or be bound to an account.
struct OtherService
{
    Q_GADGET
    QML_VALUE_TYPE(otherService)
    Q_PROPERTY(int type MEMBER type)
    Q_PROPERTY(QString loginTitle MEMBER loginTitle)
    Q_PROPERTY(QString picture MEMBER picture)

public:
    bool operator==(const OtherService &) const = default;

    int type = 0; // as the portal's page and the app number them
    QString title, loginTitle;
    QString picture;
    QString flagKey;     // with the user id behind it: whether this user has bound an account of the service
    int accountType = 0; // as the user service numbers them
};

namespace OtherServices {

const QList<OtherService> &all();
// None for an unknown type.
const OtherService *find(int type);

// Remembers that the account has logged in through another service. The name comes from a web page: it never
// reaches a setting of the app itself.
void markLogin(const QString &accountName);
bool isLoginMarked(const QString &accountName);

} // namespace OtherServices
