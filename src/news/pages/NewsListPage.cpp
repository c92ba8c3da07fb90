#include "NewsListPage.h"

#include "ColumnAdvertisements.h"

#include <core/reading/AudioNews.h>
#include <core/state/Notifications.h>
#include <kit/NotificationCenter.h>
#include <kit/dialogs/Alert.h>
#include <kit/screens/NavigationController.h>
#include <kit/text/Values.h>

namespace {

constexpr double coinsPerYuan = 1000;

qint64 lowestPrice(const News &news)
{
    QList<qint64> prices;
    for (const QJsonValue &price : news.glodsArrDic) prices.append(Values::integer(price));
    return *std::min_element(prices.begin(), prices.end());
}

void tellPrice(qint64 coins)
{
    const QString text = u"此文章为收费内容，将扣除您%1金币,折合%2元人民币"_s.arg(coins).arg(
        double(coins) / coinsPerYuan, 0, 'f', 3);
    Alert::show(u"提示"_s, text, {u"取消"_s});
}

} // namespace

NewsListPage::NewsListPage(const QString &viewFile, Origin origin, QObject *parent)
    : BaseTableViewController(viewFile, parent), m_origin(origin)
{
    const auto renew = [this](const Notification &) { rowsChanged(); };
    for (const NotificationName name : {Notifications::audioStateChanged, Notifications::audioTrackChosen})
        NotificationCenter::instance().observe(name, this, renew);
}

void NewsListPage::viewWillAppear()
{
    if (std::exchange(m_wasSeen, true)) return rowsChanged(); // time has gone on, items were read elsewhere
    // Not before: the player belongs to the window, which a new page may not have yet.
    connect(&AudioNews::shared(), &AudioNews::changed, this, &NewsListPage::rowsChanged);
}

QList<NewsRow> NewsListPage::makeRows() const
{
    QList<NewsRow> rows;
    rows.reserve(items().size());
    for (const News &item : items()) {
        NewsRow &row = rows.emplaceBack(item);
        row.playing = row.sound && AudioNews::shared().isPlaying(item.newsUrl);
    }
    return rows;
}

// What has been opened once opens again without asking.
bool NewsListPage::mayRead(const News &news)
{
    if (!news.isPaid() || ReadMarks::has(news)) return true;
    if (news.glodsArrDic.isEmpty())
        navigationController()->push(Doors::notice(u"会员阅读"_s));
    else
        tellPrice(lowestPrice(news));
    return false;
}

void NewsListPage::open(const NewsRow &row)
{
    if (row.advertisement) return ColumnAdvertisements::open(row.place, row.offer, *this);
    if (!mayRead(row.news)) return;
    if (!m_contentWebView) m_contentWebView = new WebPage(this);
    const Reading reading{row.news, navTitle(), m_origin, m_contentWebView, this};
    const auto &door = row.photoSet ? ReadingDoors::open().photoSet : ReadingDoors::open().article;
    const QString name = row.photoSet ? u"图集"_s : u"文章"_s;
    if (door) ReadMarks::set(row.news);
    navigationController()->push(Doors::screen(door, name, reading));
    rowsChanged();
}

void NewsListPage::play(const NewsRow &row)
{
    if (mayRead(row.news)) Doors::knock(ReadingDoors::open().playAudio, row.news);
}
