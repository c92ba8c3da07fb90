#pragma once

#include "CoinMonths.h"
#include "CoinTrade.h"

#include <QJsonArray>

class PresentUser;
class ViewController;
struct LibraryReply;

// The trades of the one month that is open: twenty at first, and twenty more at each wish. Without a network,
// or when the service does not answer, those that were last seen.
class MonthTrades : public QObject
{
    Q_OBJECT
public:
    // Its waiting signs lie over the screen, which belongs to the user.
    MonthTrades(ViewController *screen, const PresentUser &user);

    // The section is the month's place in the list, by which its trades are kept.
    void requestDataFromTransactionRecords(int section, const CoinMonth &month);
    void LoadedMore();
    void close();

    bool isOpen() const { return !m_detailedData.isEmpty(); }
    bool isOpen(const CoinMonth &month) const { return isOpen() && month.m_Item1 == m_month; }
    const QList<CoinTrade> &detailedData() const { return m_detailedData; }
    // The service has sent fewer than were asked for.
    bool isComplete() const { return m_isComplete; }

Q_SIGNALS:
    void changed();

private:
    void request(int count, std::function<void(const LibraryReply &)> answer);
    void takeFirstPage(int section, const LibraryReply &reply);
    void readFile(int section);
    void show(const QJsonArray &trades, int number);
    void sayWhenEmpty(const QString &reason);

    ViewController *m_screen;
    const PresentUser &m_user;
    QString m_month;
    CoinMonths::Span m_span;
    QList<CoinTrade> m_detailedData;
    int m_dataCount = 1; // pages asked for
    bool m_isComplete = false;
};
