#pragma once

#include <QJsonObject>
#include <QString>

// One of the ways to earn coins, as the game service tells it.
struct EarnTask
{
    static EarnTask from(const QJsonValue &task);
    bool isLottery() const { return m_Item1 == u"LotteryInfo"; }
    bool operator==(const EarnTask &) const = default;

    QString m_Item1; // what it is called among the tasks that are new
    QString m_Item2; // the title
    QString m_Item3; // the picture's address
    QString m_Item4; // the page's address
};
