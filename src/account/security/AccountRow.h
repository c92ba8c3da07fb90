#pragma once

#include <QObject>
#include <QQmlEngine>
#include <core/doors/PaymentDoors.h>

// One line of "my account".
struct AccountRow
{
    Q_GADGET
    QML_VALUE_TYPE(accountRow)
    Q_PROPERTY(QString title MEMBER title)
    Q_PROPERTY(QString detail MEMBER detail)
    Q_PROPERTY(QString picture MEMBER picture)
    Q_PROPERTY(int service MEMBER service)
    Q_PROPERTY(bool bound MEMBER bound)
    Q_PROPERTY(bool opens MEMBER opens)
    Q_PROPERTY(bool beginsSection MEMBER beginsSection)
    Q_PROPERTY(bool endsSection MEMBER endsSection)

public:
    enum Subject { Phone, Email, RealName, Service, LoginPassword, TradePassword, ForgottenTradePassword };
    bool operator==(const AccountRow &) const = default;

    Subject subject = Phone;
    QString title;
    QString detail = {};
    QString picture = {};
    int service = 0; // the type of the other service, in its row
    bool bound = false;
    bool opens = true; // shows an arrow
    bool beginsSection = false;
    bool endsSection = false;
};
