#pragma once

#include "../account/FormFilling.h"
#include "SessionPhone.h"

#include <coins/GoldModule.h>
#include <platform/accounts/Accounts.h>
#include <platform/coins/Ledger.h>
#include <platform/server/World.h>

// What a service sends that has lost count.
inline QString endlessReply(const QString &record)
{
    return R"({"Code":0,"Data":[)" + QStringList(10'000, record).join(',') + "]}";
}

// A new phone beside a platform with a ledger. The coin screens are pushed on an empty root.
class CoinStand : public FormFilling<SessionPhone<ViewController>>
{
public:
    platform::Ledger &ledger() { return platform.world().the<platform::Ledger>(); }
    static QString user() { return UserControl::userId(); }

    // Books what is missing to this balance, or too much.
    void setBalance(qint64 coins)
    {
        const qint64 more = coins - ledger().balance(user());
        const bool earns = more > 0;
        ledger().transfer({QUuid::createUuid().toString(), earns ? platform::Ledger::house : user(),
                           earns ? user() : platform::Ledger::house, qAbs(more), "奖励"});
    }
    // What the screens announce to each other, counted from now on.
    int &countOf(const NotificationName &name)
    {
        int &count = m_counts[name.text];
        NotificationCenter::instance().observe(name, &context, [&count](const Notification &) { ++count; });
        return count;
    }

private:
    std::map<QString, int> m_counts;
};
