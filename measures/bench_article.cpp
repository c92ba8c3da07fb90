// How fast a stored article is painted after the tap, whether its page rests afterwards, and what reading
// many articles leaves behind.
#include "Elsewhere.h"
#include "Measure.h"

#include <QDir>
#include <QJsonArray>
#include <QJsonObject>
#include <QTest>
#include <QThreadPool>
#include <Story.h>
#include <core/database/DatabaseOperation.h>
#include <core/doors/ReadingDoors.h>
#include <core/service/NetEngine.h>
#include <kit/screens/NavigationController.h>
#include <kit/storage/Files.h>
#include <kit/web/WebPage.h>
#include <session/Endpoints.h>

namespace {

// Each of these runs measures once in the bare web view and once through the tap.
constexpr int runs = 40;
constexpr int articlesRead = 50;
const QString headline = u"望潮大桥今晨通车 两岸通勤缩短二十分钟"_s;

// Polls the condition with short waits that keep the event loop turning, so the replies, page
// loads and title changes it waits for can arrive. After 30 seconds the program aborts, so a
// caller may take the condition as true on return.
void waitUntil(const std::function<bool()> &isTrue)
{
    QDeadlineTimer patience(30'000);
    while (!isTrue()) {
        if (patience.hasExpired()) qFatal("waited in vain");
        QTest::qWait(1);
    }
}

// Gives the milliseconds from the action until the page's title turns to "painted", which the
// script in paintWatch sets. The page's html must therefore carry that script, or the wait ends in
// an abort.
double untilPainted(WebPage *page, const std::function<void()> &action)
{
    // A title left from the round before would end the second wait at once, so the clock starts
    // only when it is gone and the page is idle. The 400 ms after it keep late work of that load
    // out of the time.
    waitUntil([&] { return page->title() != u"painted" && !page->isLoading(); });
    QTest::qWait(400);
    // With one run the median is simply the time of that run.
    return Measure::median(1, [&] {
        action();
        waitUntil([&] { return page->title() == u"painted"; });
    });
}

// The reply fills a local list by reference, which holds because the function stays until the list
// has something in it. A word that finds nothing ends the program after the 30 seconds of
// waitUntil.
QList<News> found(const QString &word)
{
    QObject asker;
    QList<News> items;
    NetEngine::sharedInstance()->searchNewsInfos(word, 0, &asker, [&](const BSAPIResponse &response) {
        for (const QJsonValue item : response.jsonResponse["NewsInfoDTOs"].toArray())
            items.append(News(item.toObject()));
    });
    waitUntil([&] { return !items.isEmpty(); });
    return items;
}

// The page that the article on the screen is read in, once it stands.
WebPage *standingPage(Story &phone)
{
    waitUntil([&] { return phone->item("article page") && !phone->item("正在加载..."); });
    phone->holds("article page");
    return phone->item("article page")->property("controller").value<WebPage *>();
}

void goBack(Story &phone)
{
    if (!phone->tap("back") || !phone->losesSight("article page")) qFatal("no way back");
}

// A web view that runs all the time, and lies over the window while it is measured.
double inEmptyWebView(Story &phone, WebPage &page, const QString &html)
{
    // The view joins the phone's window only for the measure. Taking it out again at the end
    // uncovers the list, which the next tap has to reach.
    QQuickItem *view = page.item(phone->view()->engine());
    view->setParentItem(phone->view()->contentItem());
    view->setSize({320, 496});
    // Replaces the text of the last round, whose title would otherwise still say that it is
    // painted.
    page.loadText({});
    const double time = untilPainted(&page, [&] { page.loadText(html, Endpoints::base("news")); });
    view->setParentItem(nullptr);
    return time;
}

// The first visit goes through the app, so that the article's detail is stored. The stored text
// then gets the paint script, and both sides of the comparison load the same html from there on.
bool paintingKeepsUp(Story &phone)
{
    phone->tap("news:" + headline);
    WebPage *page = standingPage(phone);
    goBack(phone);
    // Whatever the visit still has running in the global pool ends before the stored detail is
    // read and written back.
    QThreadPool::globalInstance()->waitForDone();
    NewsDetail stored = DatabaseOperation::getNewsDetailWithNewsId(found("望潮大桥今晨通车").first().newsId);
    stored.contentSourse += Measure::paintWatch;
    DatabaseOperation::newInsertNewsDetail(stored);

    // By turns, so that both meet the same load of the machine; as sums, for paints come in whole frames.
    WebPage empty;
    inEmptyWebView(phone, empty, stored.contentSourse); // it starts
    double bare = 0, tapped = 0;
    for (int run = 0; run < runs; ++run) {
        bare += inEmptyWebView(phone, empty, stored.contentSourse);
        phone->holds("news:" + headline);
        // The spot is worked out before the clock starts, so that only the click and what follows
        // it are timed.
        const QPoint row = phone->item("news:" + headline)->mapToScene({160, 30}).toPoint();
        const auto tap = [&] { QTest::mouseClick(phone->view(), Qt::LeftButton, {}, row); };
        // This is the page of the first visit, so the measure relies on the app showing the
        // article in that same WebPage in each round.
        tapped += untilPainted(page, tap);
        standingPage(phone);
        goBack(phone);
    }
    // If the bare loads add up to 800 ms and the tapped ones to 1,000 ms, the ratio is 1.25 and
    // keeps within 1.5.
    return Measure::keeps("from the tap to the painted page, against an empty running web view",
                          tapped / bare, 1.5);
}

// How often the web engine's compositor has woken so far.
int wakings()
{
    // Each folder here is one thread of this process. A voluntary switch is counted when a thread
    // gives up the processor by itself, as it does when it goes back to sleep, so the count stands
    // for its wakings.
    for (const QFileInfo &thread : QDir(u"/proc/self/task"_s).entryInfoList({u"[0-9]*"_s})) {
        const QByteArray status = Files::read(thread.filePath() + u"/status"_s);
        // The line break in front keeps the search from matching inside
        // "nonvoluntary_ctxt_switches".
        const auto count = status.indexOf("\nvoluntary_ctxt_switches:");
        // Linux cuts thread names to 15 characters, so only the beginning is compared. The number
        // is the second word from the found place on.
        if (status.startsWith("Name:\tVizCompositor"))
            return status.mid(count).simplified().split(' ').value(1).toInt();
    }
    qFatal("the web engine does not run");
}

// Has to follow paintingKeepsUp, which starts the web engine and leaves the article. After a
// second of rest, 24 wakings in 3 seconds would give 8, within the limit of 10.
bool leftPageRests()
{
    constexpr int seconds = 3;
    QTest::qWait(1'000);
    const int before = wakings();
    QTest::qWait(seconds * 1'000);
    return Measure::keeps("wakings of the web engine in a second after the last article",
                          double(wakings() - before) / seconds, 10, "");
}

double settledMemory()
{
    QTest::qWait(1'000);
    return Measure::memory();
}

bool nothingIsLeftBehind(Story &phone)
{
    QList<News> items = found("澜") + found("的");
    // Only items with publishMethod 0 and without this word in the title are read.
    items.removeIf(
        [](const News &news) { return news.publishMethod != 0 || news.newsTitle.contains("日记"); });
    auto *list = elsewhere("头条");
    // One web page serves all articles, so its own size is in both readings of the memory.
    auto *page = new WebPage(list);
    auto *navigation = new NavigationController(list);
    phone->window()->lay(navigation);
    // The remainder starts the list again when it is shorter than the reads: with 12 items, number
    // 14 reads item 2. At least one item must be left for this.
    const auto read = [&](int first, int count) {
        for (int number = first; number < first + count; ++number) {
            navigation->push(
                ReadingDoors::open().article({.news = items[number % items.size()], .contentWebView = page}));
            standingPage(phone);
            goBack(phone);
        }
    };
    // The first articles fill caches that stay, which would otherwise count as left behind.
    constexpr int warmingUp = 5;
    read(0, warmingUp);
    // Called for its wait alone; the reading that counts comes next, after free room is given
    // back.
    settledMemory();
    const double before = Measure::memoryWithoutFreeRoom();
    read(warmingUp, articlesRead);
    return Measure::keeps("memory left behind by 50 articles", settledMemory() - before, 10, "MB");
}

} // namespace

int main(int argc, char **argv)
{
    const auto application = Measure::softwareApplication(argc, argv);
    Story phone;
    phone.start();
    const bool quick = paintingKeepsUp(phone), rests = leftPageRests();
    // The memory measure stands first, so that it runs and prints its line even when an earlier
    // measure has failed.
    return nothingIsLeftBehind(phone) && quick && rests ? 0 : 1;
}
