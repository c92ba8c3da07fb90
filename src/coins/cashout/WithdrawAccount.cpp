/*
 * Turns the service's records into accounts to offer, and keeps the id of the picked one in a
 * file. Records are filtered first, then their text is split into bank and last digits.
 */
#include "WithdrawAccount.h"

#include <QFile>
#include <QJsonArray>
#include <kit/storage/Files.h>
#include <kit/storage/PropertyList.h>
#include <kit/text/Values.h>

namespace {

const QString beforeLastDigits = u"尾号"_s;

bool isOffered(const QJsonValue &record)
{
    const QString kind = Values::text(record[u"m_Item4"]);
    const bool isAtBank = record[u"Bank"] != u"支付宝"_s && (kind == u"0" || kind == u"3");
    // An empty id is refused because PickedAccount uses it for no pick.
    return isAtBank && !Values::text(record[u"m_Item1"]).isEmpty();
}

WithdrawAccount accountFrom(const QJsonValue &record)
{
    const QString shown = Values::text(record[u"m_Item2"]);
    WithdrawAccount account{.id = Values::text(record[u"m_Item1"])};
    // "某银行尾号1234" gives the bank "某银行" and the number "尾号1234". Without the mark the bank keeps
    // its default name and the number stays empty.
    if (!shown.contains(beforeLastDigits)) return account;
    account.bank = shown.section(beforeLastDigits, 0, 0);
    account.cardNumber = beforeLastDigits + shown.section(beforeLastDigits, 1, 1);
    return account;
}

QString pickPath() { return Files::documents() + u"/bankSelectTure.plist"_s; }

} // namespace

QList<WithdrawAccount> WithdrawAccount::offered(const QJsonArray &records)
{
    constexpr qsizetype most = 100; // the list stands on the screen as a whole
    QList<WithdrawAccount> accounts;
    for (const QJsonValue record : records)
        if (accounts.size() < most && isOffered(record)) accounts << accountFrom(record);
    return accounts;
}

bool WithdrawAccount::isFor(const QString &number) const
{
    const QString lastDigits = cardNumber.mid(beforeLastDigits.size());
    // Every text ends with an empty one, so an account without digits would otherwise match any
    // number.
    return !lastDigits.isEmpty() && number.endsWith(lastDigits);
}

QString PickedAccount::saved() { return PropertyList::read(pickPath()).toList().value(0).toString(); }

void PickedAccount::save(const QString &id) { PropertyList::write(pickPath(), QVariantList{id}); }

void PickedAccount::forget() { QFile::remove(pickPath()); }
