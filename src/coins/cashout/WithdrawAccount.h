#pragma once

#include <QJsonObject>
#include <QQmlEngine>
#include <core/formats/Money.h>

// An account of the user's to which coins can be cashed out, ready to show.
struct WithdrawAccount
{
    Q_GADGET
    QML_VALUE_TYPE(withdrawAccount)
    Q_PROPERTY(QString id MEMBER id)
    Q_PROPERTY(QString bank MEMBER bank)
    Q_PROPERTY(QString cardNumber MEMBER cardNumber)
public:
    // Of a person or a company at a bank: the others are not offered.
    static QList<WithdrawAccount> offered(const QJsonArray &records);
    bool operator==(const WithdrawAccount &) const = default;
    // As far as the last digits tell.
    bool isFor(const QString &number) const;

    QString id;
    QString bank = u"银行卡"_s;
    QString cardNumber; // "尾号" and the last digits
};

// What somebody wants to cash out.
struct Withdrawal
{
    WithdrawAccount account;
    Coins gold = 0;
    QString drawer;
    QString phoneNumber;
};

// Which of the accounts the user wants to be paid to, from one withdrawal to the next.
namespace PickedAccount {

// The account's id; empty when there is none.
QString saved();
void save(const QString &id);
void forget();

} // namespace PickedAccount
