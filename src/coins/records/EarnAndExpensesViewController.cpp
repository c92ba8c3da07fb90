/*
 * Loads the user's coin months and shows them as one flat list of rows. Replies pass through
 * request(), which turns them into months or into nothing; showMonths() takes the result of a
 * first load or a refresh, loadDataEnd() that of a pull beyond the end. Both store months with
 * setTableData(), which closes the open month, and the changed signal of m_trades then has
 * showRows() build the rows anew. A tap on a month ends in the same signal, so the rows are always
 * made from m_tableData and m_trades together.
 */
#include "EarnAndExpensesViewController.h"

#include "../GMFileUtil.h"
#include "../GoldModuleCommHelp.h"
#include "RecordsCall.h"
#include "TitleMenu.h"

#include <core/records/Records.h>
#include <core/state/Notifications.h>
#include <core/widgets/notices/HeldSign.h>
#include <kit/Clock.h>
#include <kit/screens/NavigationController.h>
#include <kit/text/JsonText.h>

namespace {

constexpr int shortWait = 10'000, longWait = 15'000, pullPause = 2'000; // milliseconds
// The list springs back after a pull, which would wipe away the word of a failure that comes at once.
constexpr int springTime = 500;

} // namespace

// The order of the members in the class counts here: m_menu is handed m_nav, and m_trades keeps a
// reference to m_user, so m_nav and m_user have to be declared before them.
EarnAndExpensesViewController::EarnAndExpensesViewController(const GMInitParameters &parameters)
    : PullRefreshTableViewController(u"News/Coins/EarnAndExpensesView.qml"_s), m_gmInitParameters(parameters),
      m_user([this] { popToSupperViewController(); }),
      m_nav(CustomNav::moreDetailCustomNav(u"收支记录"_s, this, u"top-fanhuinew"_s,
                                           [this] { popToSupperViewController(); })),
      m_menu(new TitleMenu(TitleMenu::Records, 50, m_nav, this,
                           [this](TitleMenu::Place place) {
                               if (place == TitleMenu::Coins) popToSupperViewController();
                           })),
      m_tableView({[this] { beginToReloadData(); }, {}, Clock::now}), m_trades(this, m_user)
{
    m_nav->setColor(GoldModuleCommHelp::shareInstance().getGMNavColor());
    m_nav->makeTitleTappable([this] { navBtnClicked(); });
    m_tableView.createHeaderView();
    m_tableView.setEmptyText({});
    m_tableView.setEmptyPicture({});
    setTexts({.textPull = u"上拉加载更多"_s,
              .textRelease = u"松开立即加载"_s,
              .textLoading = u"加载中..."_s,
              .textNoMore = u"更多记录请登录www.zenvor.example查看"_s});
    connect(&m_trades, &MonthTrades::changed, this, &EarnAndExpensesViewController::showRows);
}

void EarnAndExpensesViewController::navBtnClicked() { m_menu->toggle(); }

void EarnAndExpensesViewController::popToSupperViewController()
{
    // The menu lies over the window and not inside this screen, so it is taken away before the
    // screen goes.
    m_menu->close();
    NotificationCenter::instance().post(Notifications::showMenu);
    if (isOnTop())
        navigationController()->pop(m_gmInitParameters.animated);
    else
        leaveCarrier();
}

void EarnAndExpensesViewController::loadFirstMonths()
{
    underWaitingSign(u"GetMonthTrades"_s, monthsBody(m_currentCount), shortWait);
}

void EarnAndExpensesViewController::reloadData()
{
    const QString body = JsonText()
                             .add(u"ownerId"_s, m_user.id())
                             .add(u"type"_s, 1)
                             .add(u"from"_s, 0)
                             .add(u"count"_s, m_currentCount)
                             .text();
    underWaitingSign(u"GetTradesURL"_s, body, longWait);
}

void EarnAndExpensesViewController::beginToReloadData()
{
    Clock::after(pullPause, this, [this] { refreshView(); });
}

// The strip above the list closes at once, for the waiting sign shows what goes on.
void EarnAndExpensesViewController::refreshView()
{
    underWaitingSign(u"GetMonthTrades"_s, monthsBody(m_currentCount), shortWait);
    m_tableView.finishReloadingData();
}

void EarnAndExpensesViewController::underWaitingSign(const QString &key, const QString &body, int timeout)
{
    // The closure owns the sign, which therefore lives as long as the answer is awaited, whether
    // the request succeeds or fails.
    request(key, body, timeout,
            [this, sign = loadingSign(this)](const Months &months) { showMonths(months); });
}

void EarnAndExpensesViewController::showMonths(const Months &months)
{
    const QString failed = LibraryHuds::failureWords(u"数据加载失败"_s);
    if (months) setTableData(*months);
    if (!months && !m_tableData.isEmpty()) LibraryHuds::say(failed, this);
    // Words in place of the list are only for an empty list: one text when the service knows no
    // months, another when the request failed. If a refresh fails while months are shown, they
    // stay, and the failure is told in passing by the line above.
    m_failure = !m_tableData.isEmpty() ? u""_s : months ? u"暂无收支记录"_s : failed;
    Q_EMIT failureChanged();
}

QString EarnAndExpensesViewController::monthsBody(int count) const
{
    // The span is counted back from now, so a request brings the whole run again and not just the
    // added month: a count of 4 asks for four months, three of which may be on the screen already.
    return JsonText()
        .add(u"ownerId"_s, m_user.id())
        .add(u"endMonth"_s, CoinMonths::dateText(Clock::now()))
        .add(u"months"_s, count)
        .text();
}

void EarnAndExpensesViewController::request(const QString &key, const QString &body, int timeout,
                                            std::function<void(const Months &)> answer)
{
    askForRecords(m_user, {GMFileUtil::getURLAddressByKey(key), body, timeout}, this,
                  [answer = std::move(answer)](const LibraryReply &reply) {
                      // A failed call becomes an empty optional, while a good reply without months
                      // becomes an empty list. Callers depend on the difference, so the two must
                      // not be merged.
                      if (!reply.hasCodeZero()) return answer({});
                      const QJsonValue months = reply.object()[u"Data"];
                      answer(
                          CoinMonths::judgementDataSource(recordList<CoinMonth>(months, CoinMonths::most)));
                  });
}

void EarnAndExpensesViewController::setTableData(const QList<CoinMonth> &months)
{
    // The months have to be in place before close(), because its signal runs showRows() at once,
    // and that reads m_tableData. The other way round the old months would stay on the screen.
    m_tableData = months;
    m_trades.close();
}

void EarnAndExpensesViewController::scrollViewDidScroll(double offset, double beyond)
{
    // A full list shows the last text even during a drag. With m_noMore alone it stands there only
    // at rest, and a drag can bring back the texts for pulling and releasing, since
    // loadDataBegin() still lets such a pull through. A drag while months are loading leaves the
    // label as it is.
    if (m_tableData.size() >= CoinMonths::most || (!isDragging() && !isLoading() && m_noMore))
        setRefreshLabel(texts().textNoMore);
    else if (!isDragging())
        setRefreshLabel(isLoading() ? texts().textLoading : texts().textPull);
    else if (!isLoading() && offset > 0)
        setRefreshLabel(beyond > 0 ? texts().textRelease : texts().textPull);
}

void EarnAndExpensesViewController::releasedBeyondEnd(double offset)
{
    if (offset > 0) loadDataBegin();
}

void EarnAndExpensesViewController::loadDataBegin()
{
    // An empty list has no end to pull at, and a full one could not grow, as the count stops at
    // CoinMonths::most.
    if (!isLoading() && !m_tableData.isEmpty() && m_tableData.size() < CoinMonths::most) startLoading();
}

void EarnAndExpensesViewController::loadDataing()
{
    // The count goes up before the answer is known and stays up after a failure. If the request
    // for 4 months fails, the next pull asks for 5, and as the whole run is asked for, the month
    // that was missed comes with it.
    m_currentCount = qMin(m_currentCount + 1, CoinMonths::most);
    request(u"GetMonthTrades"_s, monthsBody(m_currentCount), longWait,
            [this](const Months &months) { loadDataEnd(months); });
}

void EarnAndExpensesViewController::loadDataEnd(const Months &months)
{
    if (!months) return Clock::after(springTime, this, [this] { endLoading(u"数据加载失败"_s); });
    // Fewer months than asked for mean that there are no earlier ones: 4 received for a count of 5
    // sets the flag, and it is not taken back. An empty answer sets it too, but the months on the
    // screen are kept.
    m_noMore = m_noMore || months->size() != m_currentCount;
    if (!months->isEmpty()) setTableData(CoinMonths::judegmentNextDataSource(*months, m_currentCount));
    endLoading(m_noMore ? u"  "_s : texts().textPull);
}

// With a month open the tap only closes it.
void EarnAndExpensesViewController::expandButtonClicked(int section)
{
    if (m_trades.isOpen())
        m_trades.close();
    else if (section < m_tableData.size() && m_tableData[section].hasTrades())
        m_trades.requestDataFromTransactionRecords(section, m_tableData[section]);
}

void EarnAndExpensesViewController::showRows()
{
    QList<RecordsRow> rows;
    for (int section = 0; section < m_tableData.size(); ++section) {
        // A copy, so that the open mark goes into the row and m_tableData stays as it was
        // received. Three months with the second open on 20 trades give 3 heads, 20 trades and one
        // row for more, 24 in all.
        CoinMonth month = m_tableData[section];
        month.open = m_trades.isOpen(month);
        rows.append({.kind = RecordsRow::Month, .section = section, .month = month});
        if (!month.open) continue;
        for (const CoinTrade &trade : m_trades.detailedData())
            rows.append({.kind = RecordsRow::Trade, .section = section, .trade = trade});
        rows.append({.kind = RecordsRow::More, .section = section, .complete = m_trades.isComplete()});
    }
    m_rows.replace(rows);
    // The heads alone fit on the screen; it may have shown the last of many trades.
    if (!m_trades.isOpen()) Q_EMIT m_tableView.topWanted(false);
}
