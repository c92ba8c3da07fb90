/*
 * Fetches the trades of one month at a time and tells the screen through changed(). A tap leads to
 * requestDataFromTransactionRecords(), which asks the service or, without a network, reads the
 * file kept for that place; LoadedMore() then asks for longer lists. Both ways end in show(), the
 * one place that fills m_detailedData. That list also serves as the open mark: a month without
 * trades is never open.
 */
#include "MonthTrades.h"

#include "../GMFileUtil.h"
#include "RecordsCall.h"
#include "TradeFiles.h"

#include <core/state/PresentUser.h>
#include <core/widgets/notices/HeldSign.h>
#include <kit/screens/ViewController.h>
#include <kit/text/JsonText.h>

namespace {

constexpr int pageSize = 20;

QString reasonOf(const LibraryReply &failure)
{
    return failure.message().isEmpty() ? LibraryHuds::failureWords(u"数据加载失败"_s) : failure.message();
}

// Not more than were asked for.
QJsonArray tradesIn(const LibraryReply &reply, int count)
{
    // The cut matters to show(), which takes any size other than the one asked for as the end.
    // With 25 trades for a count of 20, the month would pass for complete.
    QJsonArray trades = reply.object()[u"Data"].toArray();
    while (trades.size() > count) trades.removeLast();
    return trades;
}

} // namespace

MonthTrades::MonthTrades(ViewController *screen, const PresentUser &user)
    : QObject(screen), m_screen(screen), m_user(user)
{
}

void MonthTrades::requestDataFromTransactionRecords(int section, const CoinMonth &month)
{
    const auto firstDay = month.firstDay();
    if (!firstDay) return;
    // This drops the trades of the month before and sets the page count back to 1. Otherwise the
    // old trades would stand under the new month's head until the answer came.
    close();
    m_month = month.m_Item1;
    m_span = CoinMonths::ForOneDay(*firstDay);
    if (!LibraryHuds::isReachable()) {
        readFile(section);
        // readFile() has filled the list by now, so the words appear only if nothing usable was
        // kept.
        return sayWhenEmpty(u"没有网络"_s);
    }
    request(pageSize, [this, section](const LibraryReply &reply) { takeFirstPage(section, reply); });
}

void MonthTrades::takeFirstPage(int section, const LibraryReply &reply)
{
    if (reply.hasCodeZero()) {
        const QJsonArray trades = tradesIn(reply, pageSize);
        TradeFiles::write(section, trades);
        show(trades, pageSize);
        return sayWhenEmpty(u"暂无收支记录"_s);
    }
    // A reply without any code means that the service did not answer, and the kept trades step in.
    // A refusal with a code leaves the month closed and only gives its reason.
    if (!reply.code()) readFile(section);
    sayWhenEmpty(reasonOf(reply));
}

// The file may stem from another month that once stood at this place.
void MonthTrades::readFile(int section)
{
    QJsonArray trades;
    const QJsonArray kept = TradeFiles::read(section);
    // Trades without a readable time are dropped along with those outside m_span, which must
    // already be that of the tapped month.
    for (const QJsonValue trade : kept)
        if (const auto moment = CoinTrade::moment(trade); moment && m_span.contains(*moment))
            trades.append(trade);
    show(trades, pageSize);
}

void MonthTrades::LoadedMore()
{
    ++m_dataCount;
    if (!LibraryHuds::isReachable()) return;
    // Each wish asks for the list from its start again: the second page requests 40 trades, which
    // replace the 20 shown. The closure keeps its own number, as m_dataCount may have risen again
    // before the answer comes.
    const int number = m_dataCount * pageSize;
    request(number, [this, number](const LibraryReply &reply) {
        if (!isOpen()) return; // closed meanwhile, by months that arrived
        if (!reply.hasCodeZero()) return LibraryHuds::say(reasonOf(reply), m_screen);
        show(tradesIn(reply, number), number);
    });
}

void MonthTrades::request(int count, std::function<void(const LibraryReply &)> answer)
{
    const HeldSign sign = loadingSign(m_screen);
    const QString body = JsonText()
                             .add(u"ownerId"_s, m_user.id())
                             .add(u"fromTime"_s, CoinMonths::dateText(m_span.begin))
                             .add(u"toTime"_s, CoinMonths::dateText(m_span.end))
                             .add(u"count"_s, count)
                             .text();
    askForRecords(m_user, {GMFileUtil::getURLAddressByKey(u"GetTradeDetail"_s), body}, this,
                  [sign, answer = std::move(answer)](const LibraryReply &reply) { answer(reply); });
}

void MonthTrades::show(const QJsonArray &trades, int number)
{
    m_detailedData.clear();
    for (const QJsonValue trade : trades) m_detailedData.append(CoinTrade::from(trade));
    // 13 trades for 20 asked are the end; exactly 20 leave it open whether more exist.
    m_isComplete = trades.size() != number;
    Q_EMIT changed();
}

// Nothing else would show that the month was touched.
void MonthTrades::sayWhenEmpty(const QString &reason)
{
    if (!isOpen()) LibraryHuds::say(reason, m_screen);
}

void MonthTrades::close()
{
    m_detailedData.clear();
    m_dataCount = 1;
    // Sent even if nothing was open, for setTableData() of the screen relies on it to have its
    // rows rebuilt.
    Q_EMIT changed();
}
