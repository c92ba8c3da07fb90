/*
 * Opens or plays a news item through Doors. open() first asks mayRead(): a paid item without a
 * read mark stops there with a message, while others go on to have their screen pushed.
 */
#include "ItemOpening.h"

#include <core/NewsRow.h>
#include <kit/Alert.h>
#include <kit/NavigationController.h>
#include <kit/Values.h>

namespace {

constexpr double coinsPerYuan = 1000;

void tellPrice(const News &news)
{
    // Here -1 means no price yet. The loop keeps the lowest, so 3000 and 1500 give 1500 coins,
    // shown as 1.500 yuan.
    qint64 price = -1;
    for (const QJsonValue &each : news.glodsArrDic) {
        const qint64 coins = Values::integer(each);
        if (price < 0 || coins < price) price = coins;
    }
    const QString text = QStringLiteral("此文章为收费内容，将扣除您%1金币,折合%2元人民币")
                             .arg(price)
                             .arg(double(price) / coinsPerYuan, 0, 'f', 3);
    Alert::show(QStringLiteral("提示"), text, {QStringLiteral("取消")});
}

// What has been opened once opens again without asking.
bool mayRead(const News &news)
{
    if (!news.isPaid() || ReadMarks::has(news)) return true;
    if (news.glodsArrDic.isEmpty())
        Doors::sayNotThere();
    else
        tellPrice(news);
    return false;
}

} // namespace

namespace ItemOpening {

void open(const Reading &reading, ViewController *opener)
{
    if (!mayRead(reading.news)) return;
    const bool isSet = reading.news.publishMethod == 1;
    const auto &door = isSet ? Doors::open().photoSet : Doors::open().article;
    // Without a door there is nothing to read, so the item stays unread.
    if (door) ReadMarks::set(reading.news);
    opener->navigationController()->push(Doors::screen(door, reading.news.newsTitle, reading));
}

void play(const News &news) { Doors::knock(Doors::open().playAudio, news); }

} // namespace ItemOpening
