/*
 * Checks the article screen from the first request to the way back, with a real web page inside a
 * scrolling screen. The tests mostly feed their own HTML through readText or an altered answer,
 * move the screen by wheel, swipe or script, and compare the screen's offset and the page's height
 * with what the page itself reports. Loading and measuring happen in another process, so the tests
 * wait for a state before they compare. The list lends its web page to the article opened from it,
 * and the later tests open, leave and delete articles at awkward moments to see that this page is
 * fit for the next one.
 */
#include "../kit/Peer.h"
#include "ArticleStand.h"
#include "Elsewhere.h"
#include "TestMain.h"

#include <QJsonDocument>
#include <QSignalSpy>
#include <QTimer>
#include <core/doors/AdvertisingDoors.h>
#include <core/doors/CoinDoors.h>
#include <core/doors/ReadingDoors.h>
#include <core/state/Notifications.h>
#include <kit/NotificationCenter.h>

using platform::Failure;

// The article screen with a real web page: loading, storing, scrolling, leaving.
class TestArticleScreen : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void failuresAreToldAndNotStored_data();
    void failuresAreToldAndNotStored();
    void expiredSessionIsNotNoticed();
    void pageWhoseProcessHasEndedComesBack();
    void pageThatIsGivenUpBeforeItStandsSaysSo();
    void storedReplyThatIsNoPageIsAskedForAgain();
    void pageWithoutPicturesIsNotKeptForGood();
    void blocksFollowThePage();
    void recommendedRowsLeadOn();
    void slowPictureKeepsNobodyWaiting();
    void screenFollowsAJump();
    void heightFollowsWhatOpensAndCloses();
    void titleBarMakesRoom();
    void textSizeKeepsThePlace();
    void longAndPlainPagesAreReadToTheEnd();
    void swipesLeadBackAndToTheComments();
    void lentPageServesOneArticleAfterTheOther();
    void articleThatFollowsAtOnceStands();
    void busyScriptStopsNoFurtherArticle_data();
    void busyScriptStopsNoFurtherArticle();
    void busyArticleIsLeftAsItComes();
    void waysBack();

private:
    // Makes text of a predictable order: the ids run from p0 to count - 1 and serve as landmarks
    // whose offsetTop is compared with the screen's offset. The blocks of fixed height make the
    // text long enough to scroll.
    static QString paragraphs(int count)
    {
        QString text;
        for (int number = 0; number < count; ++number)
            text += u"<p id=p%1>%2</p><div style='height: 90px'></div>"_s.arg(number).arg(QString(60, u'字'));
        return text;
    }
    // Waits for the global thread pool first, so that a write still queued there is not missed.
    // The result is empty when nothing is stored for the article.
    static QString stored(const News &news)
    {
        QThreadPool::globalInstance()->waitForDone();
        return DatabaseOperation::getNewsDetailWithNewsId(news.newsId).contentSourse;
    }
};

// The flag tells a deleted article from a failed one. {"IsSuccess":false} with the status 500
// counts as failed, and so does an object that claims success but carries no page.
void TestArticleScreen::failuresAreToldAndNotStored_data()
{
    QTest::addColumn<Failure>("failure");
    QTest::addColumn<bool>("deleted");
    QTest::newRow("refusal") << Failure{Failure::Refusal} << true;
    QTest::newRow("error page") << Failure{Failure::Body, 502, "<p>gateway"} << false;
    QTest::newRow("refused with an error") << Failure{Failure::Body, 500, R"({"IsSuccess":false})"} << false;
    QTest::newRow("empty") << Failure{Failure::Body, 200, ""} << false;
    QTest::newRow("blanks") << Failure{Failure::Body, 200, " \r\n"} << false;
    QTest::newRow("null") << Failure{Failure::Body, 200, "null\n"} << false;
    QTest::newRow("error object") << Failure{Failure::Body, 200, R"({"Message":"An error."})"} << false;
    QTest::newRow("success object") << Failure{Failure::Body, 200, R"({"IsSuccess":true})"} << false;
}

// The bad answer is given once. A tap on the message therefore loads the article after a failure,
// while a deleted one is not asked for again.
void TestArticleScreen::failuresAreToldAndNotStored()
{
    QFETCH(Failure, failure);
    QFETCH(bool, deleted);
    ArticleStand stand;
    const News news = stand.news();
    stand->fail("GetNews", failure, 1);
    auto *article = stand.open(news);
    const QString text = deleted ? "文章已删除" : "获取数据失败啦,点击屏幕重新加载";
    QVERIFY(stand.phone.sees(text));
    stand.phone.picture(deleted ? "article-deleted" : "article-failed");
    QVERIFY(!stand.phone.item("more"));
    QVERIFY(stored(news).isEmpty());

    QVERIFY(stand.phone.tap(text));
    // Compared straight after the tap, with no wait: a new attempt has to begin at once.
    QCOMPARE(article->isLoading(), !deleted);
    if (deleted) return;
    QVERIFY(stand.page.stands());
    QVERIFY(stand.phone.sees("more") && !stand.phone.item(text));
    QVERIFY(stored(news).contains("望潮大桥"));
}

// The session ends on the service's side before the article is opened. Both the page and the
// recommended rows still have to arrive.
void TestArticleScreen::expiredSessionIsNotNoticed()
{
    ArticleStand stand;
    const News news = stand.news();
    stand->console("expire");
    auto *article = stand.read(news);
    QVERIFY(article && article->recommended()->rows()->count() > 0);
}

void TestArticleScreen::pageWhoseProcessHasEndedComesBack()
{
    ArticleStand stand;
    auto *article = stand.read(stand.news());
    QVERIFY(article);
    WebPage *web = article->page()->contentWebView();
    // The end is announced by calling this by hand; no render process is really stopped.
    web->ended(false, web->address(), -1);
    QVERIFY(stand.phone.tap("获取数据失败啦,点击屏幕重新加载") && stand.page.stands());
    QVERIFY(stand.phone.sees("more") && !stand.phone.item("获取数据失败啦,点击屏幕重新加载"));
}

// The script never returns, so the page cannot be measured. The reader gets the message that
// offers another attempt, and no panel button.
void TestArticleScreen::pageThatIsGivenUpBeforeItStandsSaysSo()
{
    ArticleStand stand;
    const QByteArray talk = "<html><body>好<script>for (;;) console.info('again')</script></body></html>";
    stand->fail("GetNews", {Failure::Body, 200, talk}, 1);
    stand.open(stand.news());
    QVERIFY(stand.phone.sees("获取数据失败啦,点击屏幕重新加载") && !stand.phone.item("more"));
}

void TestArticleScreen::storedReplyThatIsNoPageIsAskedForAgain()
{
    ArticleStand stand;
    const News news = stand.news();
    DatabaseOperation::newInsertNewsDetail(
        NewsDetail(QJsonObject{{"NewsId", news.newsId}, {"ContentSourse", "{}<!--needImage=0-->"}}));
    // On a mobile connection with this setting a stored page without pictures is good enough. The
    // new request is therefore owed to the stored text, {}, and not to its needImage=0 mark.
    SystemConfiguration::sharedInstance().setDownloadPicWifiOnly(SystemConfiguration::PicturesOnWifiOnly);
    Device::values().connection = Device::Connection::Cellular;
    QVERIFY(stand.read(news));
    QVERIFY(stored(news).contains("望潮大桥"));
}

// The stored text carries a mark when it was fetched without pictures. It then serves as long as
// pictures are not wanted, and is replaced once they are.
void TestArticleScreen::pageWithoutPicturesIsNotKeptForGood()
{
    ArticleStand stand;
    const News news = stand.news();
    // What a reading asks the platform for.
    const auto asked = [&]() -> QByteArray {
        // Earlier requests are forgotten, so the answer speaks of this reading alone. It is the
        // third part of the query, or "nothing" when the stored page was enough.
        stand->forgetRequests();
        if (!stand.read(news) || !stand.leave()) return "not shown";
        const auto requests = stand->requests("GetNews");
        return requests.isEmpty() ? "nothing" : requests.last().query.split('&').at(2);
    };
    SystemConfiguration::sharedInstance().setDownloadPicWifiOnly(SystemConfiguration::PicturesOnWifiOnly);
    Device::values().connection = Device::Connection::Cellular;
    QCOMPARE(asked(), "needImage=0");
    QVERIFY(stored(news).endsWith("<!--needImage=0-->"));
    QCOMPARE(asked(), "nothing");

    Device::values().connection = Device::Connection::WiFi;
    stand->fail("GetNews", {Failure::Status}, 1);
    // The failure must not overwrite the stored page or its mark, which is why the next reading
    // asks for pictures once more. After that one succeeds, nothing is left to ask for.
    QCOMPARE(asked(), "needImage=1"); // fails: the stored page shows
    QCOMPARE(asked(), "needImage=1");
    QCOMPARE(asked(), "nothing");
}

// Measures where the comments begin below pages of known height, and counts how often an
// advertisement is asked for.
void TestArticleScreen::blocksFollowThePage()
{
    ArticleStand stand;
    int advertisements = 0;
    AdvertisingDoors::open().articleAdvertisement = [&](QObject *, const auto &answer) {
        ++advertisements;
        answer(new ViewController);
    };
    stand->fail("QueryRecommendByNewsId", {Failure::Body, 200, R"({"IsSuccess": true, "Data": [{}]})"});
    QVERIFY(stand.readText("<div style='height: 100px'></div>"));
    QCOMPARE(advertisements, 1); // a short page asks at once
    // The 100 is the page's own height, so the heading stands at 64 + 100 + 144 + 85 = 393.
    QCOMPARE(stand.phone.item("最新评论")->mapToScene({}).y(), 64 + 100 + 144 + 85);
    QVERIFY(stand.phone.sees("12"));
    QVERIFY(stand.leave());

    QVERIFY(stand.readText("<div style='height: 1000px'></div>"));
    // The count is still that of the page before: on a long page the advertisement waits until the
    // reader comes near it.
    QCOMPARE(advertisements, 1);
    stand.phone.turnWheel(6);
    // A step of the wheel moves the screen by 120, so six make 720.
    QTRY_COMPARE(stand.page.offset(), 720);
    QCOMPARE(advertisements, 2);
    // Scrolling up brings back the title bar, which scrolling down has taken away.
    stand.phone.turnWheel(-2);
    QVERIFY(stand.leave());

    // Without anybody to fill it, the advertisement's place is no hole.
    AdvertisingDoors::open().articleAdvertisement = {};
    QVERIFY(stand.readText("<div style='height: 110px'></div>"));
    // Here 14 stands where 144 stood with an advertisement, so the place has shrunk by 130 and the
    // heading is at 64 + 110 + 14 + 85 = 273.
    QCOMPARE(stand.phone.item("最新评论")->mapToScene({}).y(), 64 + 110 + 14 + 85);
    QVERIFY(stand.leave());

    // A page that calls itself as high as the screen is not cut off there.
    auto *article =
        stand.readText("<style>html, body { height: 100% }</style><div style='height: 900px'></div>");
    QVERIFY(article);
    QCOMPARE(article->page()->height(), 900);
}

// Follows recommended rows from one article to the next. The rows differ in what a tap leads to:
// one opens, one asks for the login, and one has been deleted.
void TestArticleScreen::recommendedRowsLeadOn()
{
    ArticleStand stand;
    const News free = stand.news(), priced = stand.news("存定期还是买国债");
    // A title of 501 lines, which must still be possible to tap.
    const QString shortPage = "<div style='height: 60px'></div>",
                  endless = "<b>长</b>" + QString("\n长").repeated(500);
    const QJsonArray rows{
        QJsonObject{{"NewsId", free.newsId}, {"Title", "free"}, {"CreatedDate", free.createdDate}},
        QJsonObject{{"NewsId", priced.newsId}, {"Title", "priced"}},
        QJsonObject{{"NewsId", "gone"}, {"Title", endless}, {"CreatedDate", free.createdDate}}};
    stand->fail(
        "QueryRecommendByNewsId",
        {Failure::Body, 200, QJsonDocument(QJsonObject{{"IsSuccess", true}, {"Data", rows}}).toJson()});
    auto *first = stand.readText(shortPage);
    QVERIFY(first && stand.phone.sees("推荐阅读"));
    stand.phone.picture("article-recommended");
    QVERIFY(stand.phone.tap("priced") && Phone::waitFor([&] { return stand.calls.contains("login"); }));
    QVERIFY(stand.phone.tap(endless) && stand.phone.sees("文章已删除") && stand.phone.tap("确定"));
    // Neither the login nor the deleted article has put a screen on top of the first one.
    QCOMPARE(stand.navigation->top(), first);

    // Only the article that follows the list's own is titled with the column.
    const auto next = [&] { return qobject_cast<ArticleStand::Article *>(stand.navigation->top()); };
    QVERIFY(stand.phone.tap("free") && stand.phone.holds("本地"));
    QCOMPARE(next()->currentNews().newsId, free.newsId);
    // The first article stays below with its web page in use, so the second one needs a page of
    // its own.
    QVERIFY(next()->page()->contentWebView() != first->page()->contentWebView());
    QVERIFY(Phone::waitFor([&] { return next()->recommended()->rows()->count() == 3; }));
    const NewsRow again = next()->recommended()->rows()->at(0);
    // The second article recommends itself, and there the row is already marked as read. The copy
    // held by the first article is not changed along with it.
    QVERIFY(again.read && !first->recommended()->rows()->at(0).read);
    const QPointer<ArticleStand::Article> second = next();
    // The same row is chosen twice before the next article can be in place. The four screens are
    // the list, the first article, the second and a single third.
    for (int click = 0; click < 2; ++click) second->tapRecommandRead(again);
    QCOMPARE(stand.navigation->screens().size(), 4);
    QVERIFY(stand.phone.losesSight("本地"));
    QCOMPARE(stand->requests("QueryNewsGold").size(), 3);

    stand.navigation->popToRoot(false);
    stand->heal();
    stand->fail("QueryRecommendByNewsId", {Failure::Html});
    // An answer that cannot be read leaves out the heading of the recommendations but not the
    // comments below them.
    QVERIFY(stand.readText(shortPage + ' ') && stand.phone.sees("最新评论") && !stand.phone.item("推荐阅读"));

    // Coins are bought from the article in front, not also from the one below it.
    auto *pushed =
        new NavigationController(new ArticleStand::Article({.news = free, .origin = Origin::OverWindow}));
    stand.phone.window()->lay(pushed);
    CoinDoors::open().recharge = [] { return elsewhere("recharge"); };
    // Two articles are open and the notice is meant for whichever hears it. The one in front gains
    // the recharge screen, while the stack below stays at the list and its article.
    NotificationCenter::instance().post(Notifications::articleRechargeWanted);
    QCOMPARE(pushed->screens().size(), 2);
    QCOMPARE(stand.navigation->screens().size(), 2);
}

// The picture's request is left open while the article is read, so its size becomes known long
// after the page was first measured.
void TestArticleScreen::slowPictureKeepsNobodyWaiting()
{
    ArticleStand stand;
    Peer host([](const QByteArray &) { return Peer::silence(); });
    // As a block the picture adds exactly its own height; within a line it would leave a gap below
    // it.
    const QString picture = u"<img style='display: block' src='%1'>"_s.arg(host.address("slow"));
    auto *article = stand.readText(picture + paragraphs(20));
    QVERIFY(article && !article->isLoading());
    const double height = article->page()->height();
    const auto place = [&] { return stand.page.ask("#p9", "offsetTop").toDouble(); };
    QVERIFY(stand.page.scrollTo(place()));

    // It arrives above the reader, who keeps the place.
    QVERIFY(Phone::waitFor([&] { return host.requestsFor("/slow") == 1; }));
    // The answer is written by hand into the connections that are still open: an image 200 pixels
    // high.
    for (QTcpSocket *socket : host.findChildren<QTcpSocket *>())
        socket->write(Peer::page("<svg xmlns='http://www.w3.org/2000/svg' width='300' height='200'/>",
                                 "Content-Type: image/svg+xml\r\n"));
    QVERIFY(Phone::waitFor([&] { return article->page()->height() == height + 200; }));
    QVERIFY(stand.page.hasFollowed());
    // Here p9 lies 200 lower than before, and the screen has moved by the same amount.
    QCOMPARE(stand.page.offset(), place());
    // The reading was recorded once; the later growth of the page has not recorded it again.
    QCOMPARE(stand.calls, QStringList("addComment"));
}

// The page jumps by itself, through a link or a script, and the scrolling screen around it has to
// take over the new position.
void TestArticleScreen::screenFollowsAJump()
{
    ArticleStand stand;
    auto *article =
        stand.readText("<p><a id=down href='#p9'>down</a>" + paragraphs(20) + "<div id=end>end</div>");
    QVERIFY(article);
    const double place = stand.page.ask("#p9", "offsetTop").toDouble();
    QVERIFY(stand.page.tap("#down"));
    QVERIFY(Phone::waitFor([&] { return stand.page.offset() == place; }));
    stand.phone.turnWheel(1);
    // The wheel goes on from the place of the jump, 120 further down, and not from where the
    // screen was before it.
    QVERIFY(Phone::waitFor([&] { return stand.page.offset() == place + 120; }));
    QVERIFY(stand.page.hasFollowed());

    // The last line is not left under the comment bar.
    stand.page.ask("end.scrollIntoView()");
    // At this offset the page ends 454 below the upper edge of the scrolled area.
    QVERIFY(Phone::waitFor([&] { return stand.page.offset() == article->page()->height() - 454; }));
    QVERIFY(stand.page.hasFollowed());
}

// The page changes its height by 700 while it is read. What matters is whether this happens below
// the reader's place or above it.
void TestArticleScreen::heightFollowsWhatOpensAndCloses()
{
    ArticleStand stand;
    const QString fold =
        "<details id=fold><summary>more</summary><div style='height: 700px'></div></details>";
    auto *article = stand.readText(paragraphs(5) + fold + paragraphs(20));
    QVERIFY(article);
    const double height = article->page()->height();
    QVERIFY(stand.page.scrollTo(2'000) && stand.page.tap("summary"));
    // The tap has scrolled the summary to 250 below the top, so the offset is noted after it and
    // not before. The fold opens further down and may not move the screen.
    const double offset = stand.page.offset();
    QVERIFY(Phone::waitFor([&] { return article->page()->height() == height + 700; }));
    QCOMPARE(stand.page.offset(), offset);

    // It closes above the reader, who keeps the place.
    QVERIFY(stand.page.scrollTo(2'500));
    stand.page.ask("fold.open = false");
    QVERIFY(Phone::waitFor([&] { return article->page()->height() == height; }));
    // The 700 pixels vanish above the place: 2500 - 700 = 1800.
    QCOMPARE(stand.page.offset(), 1'800);
}

// Offsets are first passed in by hand, where exact steps matter, and then the wheel does the same
// on the real screen.
void TestArticleScreen::titleBarMakesRoom()
{
    ArticleStand stand;
    auto *article = stand.readText(paragraphs(20));
    QVERIFY(article);
    // The screen keeps its state between the calls, so the sequences below build on one another
    // and their order matters.
    const auto awayAfter = [&](std::initializer_list<double> offsets) {
        for (const double offset : offsets) article->scrollViewDidScroll(offset, 3000, 454);
        return article->isFullScreen();
    };
    QVERIFY(!awayAfter({10, 20, 30}));
    // Past 41 the bar is away, and going back by 20 in small steps does not bring it back yet.
    QVERIFY(awayAfter({41, 31, 21}));
    QVERIFY(!awayAfter({12, 4}));
    // The end lies at 3000 - 454 = 2546. From 2600 the offset falls back to it, which looks like
    // scrolling up but is not.
    QVERIFY(awayAfter({2540, 2600, 2546})); // bouncing at the end is no way back
    QVERIFY(!awayAfter({0}));
    // With this setting at 0 the bar stays wherever the screen is. The value is put back for what
    // follows.
    UserDefaults::standard().set("ZV_CONTENTFULLSCREEN", "0");
    QVERIFY(!awayAfter({100, 300}));
    UserDefaults::standard().set("ZV_CONTENTFULLSCREEN", "1");

    stand.phone.turnWheel(3);
    QVERIFY(stand.phone.losesSight("back"));
    // The panel can still be reached while the title bar is away.
    QVERIFY(stand.phone.sees("more"));
    QTRY_COMPARE(stand.page.offset(), 360);
    QVERIFY(stand.page.hasFollowed());
    // Five steps up are 600, more than the 360 gone down, so the screen ends at the top.
    stand.phone.turnWheel(-5);
    QVERIFY(stand.phone.sees("back"));
}

// A new text size changes the height of all that lies above the reader. The paragraph at the top
// of the screen has to stay there, although its offset is a different one.
void TestArticleScreen::textSizeKeepsThePlace()
{
    ArticleStand stand;
    auto *article = stand.readText(paragraphs(20));
    QVERIFY(article);
    // The changed height tells that the new size has taken effect. Choosing the size already in
    // use would wait in vain.
    const auto choose = [&](const QString &size) {
        const double before = article->page()->height();
        return stand.phone.tap(size) && Phone::waitFor([&] { return article->page()->height() != before; }) &&
               stand.page.hasFollowed();
    };
    const auto fontSize = [&] { return stand.page.ask("getComputedStyle(p3).fontSize").toString(); };
    QVERIFY(stand.page.scrollTo(stand.page.ask("#p9", "offsetTop").toDouble()));
    QVERIFY(stand.phone.tap("more") && choose("大"));
    QCOMPARE(fontSize(), "24px");
    // The place of p9 is asked for anew, since the larger text has pushed it down.
    QCOMPARE(stand.page.offset(), stand.page.ask("#p9", "offsetTop").toDouble());

    // In the comments, the comments stay.
    QVERIFY(stand.page.scrollTo(article->page()->height() + 100));
    // The panel is still open from the first choice, so it is not opened again.
    QVERIFY(choose("小"));
    // The screen stood 100 below the end of the page. The distance to that end is kept here, not
    // the distance to a paragraph.
    QCOMPARE(stand.page.offset(), article->page()->height() + 100);
    QVERIFY(stand.leave());

    QVERIFY(stand.readText(paragraphs(5)));
    // The choice also holds for the next article.
    QTRY_COMPARE(fontSize(), "12px");
    QCOMPARE(stand.page.offset(), 0);
}

void TestArticleScreen::longAndPlainPagesAreReadToTheEnd()
{
    ArticleStand stand;
    const News diary = stand.news("守闸人四十年日记");
    auto *article = stand.read(diary);
    QVERIFY(article);
    QVERIFY(stored(diary).toUtf8().size() > 3'000'000);
    QVERIFY(stand.page.tap("#step"));
    // The page has more than three million bytes to lay out, so the usual five seconds of
    // QTRY_COMPARE are replaced by the longer patience.
    QTRY_COMPARE_WITH_TIMEOUT(stand.page.ask("#step", "className"), "given", PageReader::patience);
    stand.phone.picture("article-long");
    QVERIFY(stand.leave());

    article = stand.read(stand.news("一封来自南极的信"));
    QVERIFY(article);
    stand.phone.picture("article-plain");
    // Plain text has no markup to part its lines, so its line breaks have to survive as such.
    QVERIFY(stand.page.ask("document.body.innerText").toString().count(u'\n') > 4);
    // The page's own mark at its end must lie within the measured height, or the last lines would
    // be cut off.
    QVERIFY(article->page()->height() >= stand.page.ask("flgHeight.offsetTop").toInt());
}

// The direction of a movement decides what it does: mostly upward it scrolls, to the left it opens
// the comments, and to the right it leads back to the list.
void TestArticleScreen::swipesLeadBackAndToTheComments()
{
    ArticleStand stand;
    QVERIFY(stand.read(stand.news()));
    QVERIFY(stand.page.hasFollowed());
    // A drag that begins on a picture, a little askew, scrolls and does nothing else.
    const QPoint picture = stand.page.place("img");
    // The movement is 200 up and 30 to the side. It must not select text, open the picture or
    // count as a swipe.
    stand.phone.swipe(picture, picture + QPoint(-30, -200));
    QVERIFY(stand.page.hasFollowed());
    QVERIFY(stand.page.offset() > 150);
    QCOMPARE(stand.page.ask("String(getSelection())"), "");
    QVERIFY(!stand.phone.item("picture viewer"));

    stand.phone.swipe(-200, 5);
    QCOMPARE(stand.calls, QStringList({"addComment", "all comments"}));
    stand.phone.swipe(200, 5);
    QCOMPARE(stand.navigation->top(), stand.list);
    // The list is told of the return once.
    QCOMPARE(stand.list->told, 1);
}

// The list and its articles share one WebPage. It goes to the article that opens and comes back
// emptied when that one is left.
void TestArticleScreen::lentPageServesOneArticleAfterTheOther()
{
    ArticleStand stand;
    const News bridge = stand.news(), storm = stand.news("台风“海棠”");
    QVERIFY(stand.read(storm) && stand.leave());
    QCOMPARE(stand.list->page->html(), "");
    QCOMPARE(stand.list->page->parent(), stand.list);

    // Another width, however briefly, makes it lay out what it still shows: for seconds, when that is long.
    const QSignalSpy resized(stand.list->page->existingItem(), &QQuickItem::widthChanged);

    // The next one opens while the last still slides away, and the list goes while it is read.
    const QPointer<ListAndCardNewDetailViewController> first = stand.read(bridge);
    QVERIFY(first);
    // Starts the way back without waiting for it to end, so the next article asks for the page
    // while the last one still exists.
    first->leftButtonPress();
    QVERIFY(stand.read(storm));
    QTRY_VERIFY(!first);
    // Not one change of width has been noticed while the page passed from one article to the
    // other.
    QCOMPARE(resized.count(), 0);
    const QPointer<WebPage> lent = stand.list->page;
    // The article has to keep the borrowed page alive when its lender goes. Without a list to
    // return to, the page then ends together with the article.
    delete stand.list;
    QVERIFY(stand.page.ask("h1", "textContent").toString().contains("海棠"));
    delete stand.navigation->top();
    QVERIFY(!lent);
}

// The lent page is still being emptied, or still loads the last text, when the next one comes.
void TestArticleScreen::articleThatFollowsAtOnceStands()
{
    ArticleStand stand;
    const News bridge = stand.news(), storm = stand.news("台风“海棠”");
    // Both articles are read once beforehand, so that later openings find them stored.
    QVERIFY(stand.read(storm) && stand.leave() && stand.read(bridge) && stand.leave());
    // Tries twenty timings from 0 to 38. At 2, 6, 10 and so on the article is awaited until it
    // stands; at the others it is left after that many milliseconds, however far it has come.
    for (int milliseconds = 0; milliseconds < 40; milliseconds += 2) {
        auto *glanced = stand.open(storm);
        if (milliseconds % 4)
            Phone::waitFor([&] { return glanced->page()->stands(); });
        else
            QTest::qWait(milliseconds);
        delete glanced;
        QEventLoop pause;
        // The pause before the next article grows as well, from 0 to 19 milliseconds, to meet the
        // emptying of the page at different stages.
        QTimer::singleShot(milliseconds / 2, &pause, &QEventLoop::quit);
        pause.exec();
        auto *article = stand.read(bridge);
        QVERIFY(article);
        // The three pictures belong to the bridge article, so what the page reports is its own
        // content and not a remainder of the other one.
        QTRY_COMPARE(article->page()->imageArray().size(), 3);
        delete article;
    }
}

// The scripts run in different places: %1 becomes the address of a script and %2 that of a whole
// page for a frame. The last one gets busy only on being left, so its page stands at first.
void TestArticleScreen::busyScriptStopsNoFurtherArticle_data()
{
    QTest::addColumn<QString>("text");
    QTest::addColumn<bool>("isBusyAtOnce");
    QTest::newRow("the article's") << "<p>busy</p><script src='%1'></script>" << true;
    QTest::newRow("a stranger's in a frame") << "<p>busy</p><iframe src='%2'></iframe>" << true;
    QTest::newRow("when it is left") << "<script>onpagehide = () => { for (;;); }</script>" << false;
}

void TestArticleScreen::busyScriptStopsNoFurtherArticle()
{
    QFETCH(QString, text);
    QFETCH(bool, isBusyAtOnce);
    // Before it loops for good, the script sends a request that blocks it. Its arrival at the peer
    // is the sign that the script is running.
    const QByteArray endless = "const call = new XMLHttpRequest(); call.open('GET', '%1', false);"
                               "try { call.send() } catch {} for (;;);";
    // The peer's address goes into its own answers, which works because the function runs only
    // when a request comes in.
    Peer stranger([&](const QByteArray &request) {
        const QByteArray script = QByteArray(endless).replace("%1", stranger.address("busy").toUtf8());
        return Peer::page(request.contains("/frame") ? "<script>" + script + "</script>" : script);
    });
    ArticleStand stand;
    const News next = stand.news();
    text.replace("%1", stranger.address("script")).replace("%2", stranger.address("frame"));
    stand->fail("GetNews", {Failure::Body, 200, text.toUtf8()}, 1);
    stand.open(News());
    QVERIFY(isBusyAtOnce ? Phone::waitFor([&] { return stranger.requestsFor("/busy") == 1; })
                         : stand.page.stands());
    // Noted before the article is left, as the page may have another process afterwards.
    const QVariant process = stand.list->page->existingItem()->property("renderProcessPid");
    QVERIFY(stand.leave() && stand.read(next));
    // With a process number of 0 the check below would pass without proving anything.
    QVERIFY(process.toInt() > 0);
    // It is not enough that the next article can be read: the process with the endless script has
    // to be gone, too.
    QVERIFY(Phone::waitFor([&] { return !QFile::exists("/proc/" + process.toString()); }));
}

// It tells that it has arrived when the page is already being made free for the next.
void TestArticleScreen::busyArticleIsLeftAsItComes()
{
    ArticleStand stand;
    const News next = stand.news();
    QVERIFY(stand.read(next) && stand.leave());
    for (int times = 0; times < 3; ++times) {
        stand->fail("GetNews", {Failure::Body, 200, "<script>for (;;);</script>"}, 1);
        auto *busy = stand.open(News());
        // As soon as the text has been handed to the page the article is deleted, with no wait for
        // the script to start or for the page to stand.
        QVERIFY(Phone::waitFor([&] { return stand.list->page->html().contains("for"); }));
        delete busy;
        auto *article = stand.read(next);
        QVERIFY(article);
        delete article;
    }
}

void TestArticleScreen::waysBack()
{
    ArticleStand stand;
    // Lays an article in a navigation of its own over the window. Where its back button leads
    // depends on the origin passed in.
    const auto lay = [&](Origin origin) {
        auto *article = new ListAndCardNewDetailViewController({.news = stand.news(), .origin = origin});
        stand.phone.window()->lay(new NavigationController(article));
        return article;
    };
    // Before its page is there, an article can be commented on and left.
    stand->fail("GetNews", {Failure::Silence});
    // No page will ever arrive, yet the comment is sent on.
    lay(Origin::OverWindow)->sendMessageWithString("好");
    QCOMPARE(std::exchange(stand.calls, {}), QStringList("send 好"));
    QVERIFY(stand.phone.sees("正在加载..."));
    stand.phone.picture("article-loading");
    CoinDoors::open().recharge = [] { return elsewhere("recharge"); };
    NotificationCenter::instance().post(Notifications::articleRechargeWanted);
    // The screen for buying coins opens over the loading article and leads back to it.
    QVERIFY(stand.phone.holds("recharge") && stand.phone.tap("back") && stand.phone.losesSight("recharge"));
    QVERIFY(stand.phone.tap("back"));
    // Leaving an article laid over the window takes its whole navigation away.
    QVERIFY(stand.phone.window()->overlays().isEmpty());

    lay(Origin::WindowRoot);
    QVERIFY(stand.phone.tap("back") && stand.phone.tap("back"));
    // For an article at the root of the window the way back is a call for the home screen, and the
    // second tap does not repeat it.
    QCOMPARE(stand.calls, QStringList("home"));
}

NEWS_TEST(TestArticleScreen)
#include "tst_articlescreen.moc"
