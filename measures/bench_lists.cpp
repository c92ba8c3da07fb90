// How smoothly long columns scroll in the whole app, advertisements among them, what they hold on to, and
// what storing a page costs.
#include "AdvertisingStory.h"
#include "Measure.h"

#include <QDir>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QThread>
#include <core/database/DatabaseOperation.h>
#include <core/records/Records.h>
#include <core/state/UserControl.h>
#include <kit/Clock.h>
#include <kit/look/ImageStore.h>
#include <platform/server/Values.h>

namespace {

constexpr int listLength = 2'000, pageSize = 20;
constexpr double frame = 16.7; // milliseconds
constexpr double stride = 42;  // points a frame: the fastest flick
constexpr int rest = 4;        // milliseconds between frames, in which pictures are decoded
constexpr double noise = 5;    // MB by which the memory of a process wanders

// A picture of its own for every address, already on the phone.
QString storedPicture(int number, const QSize &size)
{
    const QString address = u"http://file.localhost/%1/%2.jpg"_s.arg(size.width()).arg(number);
    QImage picture(size, QImage::Format_RGB32);
    picture.fill(QColor::fromHsv(number % 360, 120, 200));
    QDir().mkpath(ImageStore::instance().folder());
    picture.save(ImageStore::instance().path(address), "JPEG");
    return address;
}

// Rows as columns mix them: one picture, three, or none.
QJsonObject item(int number)
{
    const QString date = u"/Date(%1+0800)/"_s.arg(1'700'000'000'000 - number * 60'000LL);
    QJsonObject facts{{"NewsId", number},
                      {"Title", u"第%1条：老街的灯光重新亮了起来"_s.arg(number)},
                      {"Content", u"修缮工程今天完成，%1位街坊在灯下吃了第一顿晚饭。"_s.arg(number)},
                      {"CreatedDate", date},
                      {"ModifiedOn", date},
                      {"CommentCount", number % 90}};
    if (number % 4 == 2) {
        QStringList three;
        for (int place = 0; place < 3; ++place) three.append(storedPicture(number + place, {240, 180}));
        facts["PicMinMore"] = three.join(u'|');
    } else if (number % 8 != 4) {
        facts["NewsPhoto"] = storedPicture(number, {480, 360});
    }
    return facts;
}

QJsonArray items(int count)
{
    QJsonArray all;
    for (int number = 0; number < count; ++number) all.append(item(number));
    return all;
}

// Moves the list on, lets the app do what comes of it, and draws: all that the main thread does for a frame.
double frameTime(QQuickView *view, QQuickItem *list)
{
    QElapsedTimer timer;
    timer.start();
    list->setProperty("contentY", list->property("contentY").toDouble() + stride);
    QCoreApplication::processEvents();
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    QEvent draw(QEvent::UpdateRequest);
    QCoreApplication::sendEvent(view, &draw);
    return double(timer.nsecsElapsed()) / 1e6;
}

// As after many pages: an answer brings no more than one.
void fillFirstColumn(Story &phone)
{
    phone.start();
    if (!phone->sees("menu:首页") || !phone->losesSight("launch image") || !phone->sees("segment:头条"))
        qFatal("there is no home");
    const QString column = platform::idOf("column headlines");
    if (!DatabaseOperation::insertNews(recordList<News>(items(listLength)), column))
        qFatal("nothing is stored");
    phone.platform.fail("QueryParts", {platform::Failure::Status, 500});
}

QQuickItem *longList(Story &phone)
{
    fillFirstColumn(phone);
    offerAdvertisements(phone);
    phone.start();
    if (!phone->tap("跳过广告>>") || !phone->tap("close envelope") || !phone->losesSight("red envelope"))
        qFatal("the start does not end");
    const QString first = "news:" + item(0)["Title"].toString();
    if (!phone->holds(first)) qFatal("the list does not show");
    QQuickItem *list = phone->item(first);
    while (!list->inherits("QQuickListView")) list = list->parentItem();
    if (!Phone::waitFor([&] { return list->property("count") == listLength + 2; }))
        qFatal("the list has no advertisements");
    return list;
}

bool scrollingKeepsUp(Story &phone)
{
    constexpr size_t warmedUp = 500; // frames, a tenth of the way
    QQuickItem *list = longList(phone);
    size_t drawn = 0;
    QObject::connect(phone->view(), &QQuickWindow::frameSwapped, list, [&drawn] { ++drawn; });
    std::vector<double> times;
    double early = 0;
    while (!list->property("atYEnd").toBool()) {
        times.push_back(frameTime(phone->view(), list));
        QThread::msleep(rest);
        if (times.size() == warmedUp) early = Measure::memory();
    }
    const double growth = Measure::memory() - early;
    phone->view()->disconnect(list);
    if (times.size() < warmedUp || drawn < times.size()) qFatal("not every step was drawn");
    std::sort(times.begin(), times.end());
    const double slow = times[times.size() * 95 / 100];
    return Measure::keeps("2,000 items end to end: the 95th of 100 frames, against 16.7 ms", slow / frame,
                          1) &
           Measure::keeps("memory gained from the first tenth of the way to the end", growth, noise, "MB");
}

bool storingKeepsUp()
{
    const QList<News> page = recordList<News>(items(pageSize));
    QList<HotSpot> headlines;
    for (const char *id : {"a", "b", "c"}) headlines.emplaceBack(QJsonObject{{"NewsId", id}});
    int run = 0;
    const double time = Measure::median(31, [&] {
        UserControl::updateLastUpdateTime(Clock::now().addSecs(++run));
        if (!DatabaseOperation::insertNews(page, "1") || !DatabaseOperation::insertHotSpot(headlines, "1"))
            qFatal("the page is not stored");
    });
    return Measure::keeps("storing a refreshed page of 20 items, against a frame", time / frame, 1.0 / 3);
}

} // namespace

int main(int argc, char **argv)
{
    const auto application = Measure::softwareApplication(argc, argv);
    Story phone;
    const bool scrolls = scrollingKeepsUp(phone);
    return storingKeepsUp() && scrolls ? 0 : 1;
}
