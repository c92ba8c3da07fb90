#pragma once

#include <QString>

// The other services whose accounts can be used to log in, or be bound to an account.
namespace OtherServices {

struct Service
{
    int type; // as the login page and the app number them
    QString title, loginTitle;
    QString picture;
    QString flagKey; // with the user id behind it: whether this user has bound an account of the service
    int accountType; // as the user service numbers them
};

const QList<Service> &all();
// None for an unknown type.
const Service *find(int type);

// The setting that marks an account name as a login through another service. The name comes from a web page:
// it never reaches a setting of the app itself.
QString loginMark(const QString &accountName);

} // namespace OtherServices
