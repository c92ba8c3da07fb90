/*
 * Plays a reader's visits to articles: reading, logging in, calling a number, reading without the
 * platform, listening to sound. Each test starts a Story of its own and then builds a PageReader
 * on it; the phone taps what the app itself draws, while the page taps and questions elements
 * inside the article. Steps chained with && run from left to right, so a step builds on the state
 * reached by the one before it, and the first failure ends the test.
 */
#include "../article/PageReader.h"
#include "Story.h"
#include "TestMain.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QThreadPool>
#include <kit/device/OutsideApps.h>
#include <kit/device/PhotoAlbum.h>

// A reader opens an article and does what people do with articles.
class TestArticle : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void articleIsRead();
    void readerLogsInToCollectAndReport();
    void numberIsDialledAndLinkFollowed();
    void articleIsReadAgainWithoutThePlatform();
    void soundGoesOnWhileAnArticleIsRead();
    void nothingStaysUnderTheAudioBar();

private:
    const QString bridge = u"望潮大桥今晨通车 两岸通勤缩短二十分钟"_s;
};

void TestArticle::articleIsRead()
{
    Story phone;
    phone.start();
    const PageReader page(phone.operator->());
    QVERIFY(phone->tap("news:" + bridge) && page.stands());
    QVERIFY(phone->sees("头条") && phone->sees("back") && phone->losesSight("menu:首页"));
    phone->picture("article-top");

    phone->swipe(0, -250);
    QVERIFY(phone->losesSight("back") && phone->sees("comment field") && page.hasFollowed());
    phone->picture("article-scrolled");
    phone->turnWheel(-2);
    QVERIFY(phone->sees("back"));

    QVERIFY(page.tap("figure:nth-of-type(2) img") && phone->sees("2/3"));
    QTRY_VERIFY(phone->item("current picture") &&
                phone->item("current picture")->property("loaded").toBool());
    phone->picture("article-picture");
    QVERIFY(phone->tap("保存图片") && phone->sees("已保存至图库"));
    QCOMPARE(PhotoAlbum::pictures().size(), 1);
    QVERIFY(phone->tap("关闭图片") && phone->losesSight("2/3"));

    // The height is taken before the size changes. The new layout takes a while, hence the
    // retries: a page of 2000 would have to grow past 2600.
    const double height = page.ask("document.body.offsetHeight").toDouble();
    QVERIFY(phone->tap("more") && phone->tap("大"));
    QTRY_VERIFY(page.ask("document.body.offsetHeight").toDouble() > height * 1.3);
    phone->picture("article-big");
    QVERIFY(phone->tap("more"));

    QVERIFY(page.tap("#praise"));
    QTRY_COMPARE(page.ask("#praise", "className"), "given");
    QVERIFY(phone->sees("推荐阅读"));
    QVERIFY(page.tap("#praise") && phone->sees("您已赞过"));

    QVERIFY(page.tap(".tags span") && phone->holds("澜江"));
    phone->picture("article-tag");
}

void TestArticle::readerLogsInToCollectAndReport()
{
    Story phone;
    phone.start();
    const PageReader page(phone.operator->());
    // The offset of 300 is a mark: the login and the report form both come between the reader and
    // the article, and the same place has to be there after each.
    QVERIFY(phone->tap("news:" + bridge) && page.stands() && page.scrollTo(300));
    QVERIFY(phone->tap("more") && phone->sees("查看作者") && phone->tap("举报"));
    QVERIFY(phone->type("account", "ashu") && phone->type("password", "lanwan3") &&
            phone->tap("login button"));
    QVERIFY(phone->losesSight("login button") && page.stands());
    QCOMPARE(page.offset(), 300);

    QVERIFY(phone->tap("more") && phone->sees("查看作者") && phone->tap("收藏文章") &&
            phone->sees("收藏成功"));
    QVERIFY(phone->tap("复制链接"));
    QVERIFY(QGuiApplication::clipboard()->text().contains("/view/Index?id="));
    QVERIFY(phone->tap("举报") && phone->type("report text", "桥长写错了") && phone->tap("发送"));
    QVERIFY(phone->sees("举报成功") && phone->losesSight("report text") && page.stands());
    QCOMPARE(page.offset(), 300);
}

void TestArticle::numberIsDialledAndLinkFollowed()
{
    Story phone;
    phone.start();
    const PageReader page(phone.operator->());
    QVERIFY(phone->tap("news:市政务大厅推出“一张表”办事 材料少交一半"));
    QVERIFY(page.tap("a[onclick^=phone]") && phone->tap("呼叫"));
    QCOMPARE(OutsideApps::opened().last(), "tel:05706021188");
    QVERIFY(phone->losesSight("呼叫") && page.tap("a[href$=guide]") && phone->holds("关闭"));
    QTRY_COMPARE(phone.platform.requests("guide").size(), 1);
    QVERIFY(phone->tap("back") && phone->losesSight("关闭") && page.stands());
}

void TestArticle::articleIsReadAgainWithoutThePlatform()
{
    Story phone;
    phone.start();
    const PageReader page(phone.operator->());
    QVERIFY(phone->sees(bridge));
    // Kept while the row is still unread, since the test names no colour by value and can tell
    // only that it has changed.
    const QVariant unread = phone->item(bridge)->property("color");
    QVERIFY(phone->tap("news:" + bridge) && page.stands() && phone->tap("back"));
    QVERIFY(phone->losesSight("article") && phone->sees("menu:首页"));
    QVERIFY(phone->item("news:" + bridge));
    QTRY_VERIFY(phone->item(bridge)->property("color") != unread);

    // Work still running in the thread pool has to finish before the platform goes away, because
    // the article is then opened from what the app has kept.
    QThreadPool::globalInstance()->waitForDone();
    phone.platform.close();
    QVERIFY(phone->tap("news:" + bridge) && page.stands());
    QCOMPARE(page.ask("h1", "textContent"), bridge);
    // A browser gives a naturalWidth of 0 for an image that failed to load, so 640 shows that the
    // picture itself came through and not merely its frame.
    QCOMPARE(page.ask("img", "naturalWidth"), 640);
}

void TestArticle::soundGoesOnWhileAnArticleIsRead()
{
    Story phone;
    phone.start();
    const PageReader page(phone.operator->());
    QVERIFY(phone->tap("menu") && phone->tap("生活") && phone->tap("segment:听闻"));
    QVERIFY(phone->tap("play:听潮：云汀岛的十五秒") && phone->sees("pause audio") && phone->sees("00:15"));
    // Paused, so the time shown stands still for the tap on the position: half of fifteen seconds
    // is 7.5, shown as 00:07.
    QVERIFY(phone->tap("pause audio") && phone->sees("play audio"));
    phone->picture("audio-list");
    QVERIFY(phone->tap("audio position") && phone->sees("00:07"));

    QVERIFY(phone->tap("news:听钟：老灯塔重新报时") && page.stands());
    QVERIFY(phone->tap("play audio") && phone->sees("pause audio"));
    phone->picture("audio-article");
    QVERIFY(phone->losesSight("audio bar"));

    // A sound in an article is a page of the browser.
    QVERIFY(page.tap("a[onclick^=listen]") && phone->holds("关闭"));
    auto *browser = phone->item("browser page")->property("controller").value<WebPage *>();
    QTRY_VERIFY_WITH_TIMEOUT(browser->progress() == 100 && !browser->isLoading(), PageReader::patience);
    phone->picture("audio-link");
    // Asked after loading has ended, since before that a missing failure would prove nothing.
    QVERIFY(!phone->item("load failure"));
}

void TestArticle::nothingStaysUnderTheAudioBar()
{
    Story phone;
    phone.start();
    const PageReader page(phone.operator->());
    // Tells whether the bar's lower edge comes to rest 6 above the given floor: with 519 it has to
    // stand at 513. The bar is looked up on each try, as it may not be there yet.
    const auto sitsOn = [&](double floor) {
        return Phone::waitFor([&] {
            const QQuickItem *bar = phone->item("audio bar");
            return bar && bar->mapToScene({0, bar->height()}).y() == floor - 6;
        });
    };
    QVERIFY(phone->tap("menu") && phone->tap("生活") && phone->tap("segment:听闻"));
    QVERIFY(phone->tap("play:听潮：云汀岛的十五秒") && phone->tap("pause audio") && sitsOn(519));
    // Climbs from the row to the list view around it, whose margin is wanted; this relies on the
    // row being inside such a list.
    const QQuickItem *list = phone->item("news:听钟：老灯塔重新报时");
    while (!list->inherits("QQuickListView")) list = list->parentItem();
    const double marginWithBar = list->property("bottomMargin").toDouble();

    QVERIFY(phone->tap("news:听钟：老灯塔重新报时") && page.stands() && sitsOn(518));
    QCOMPARE(phone->item("article page")->childItems().first()->size(), phone->item("article page")->size());
    QVERIFY(Phone::waitFor([&] {
        page.scrollTo(1e6);
        const QQuickItem *content = phone->item("article")->property("contentItem").value<QQuickItem *>();
        const auto endsAboveTheBar = [](const QQuickItem *block) {
            return block->mapToScene({0, block->height()}).y() <= 458;
        };
        return std::ranges::all_of(content->childItems(), endsAboveTheBar);
    }));
    phone->picture("audio-article-end");

    QVERIFY(phone->tap("back") && phone->tap("menu") && phone->losesSight("audio bar"));
    QVERIFY(phone->tap("column:便民") && sitsOn(568));
    const QQuickItem *web = phone->item("column page")->childItems().first();
    // The web page ends 66 above the screen's lower edge, 568 - 66 = 502, the same 66 that the
    // list gives back at the end of this test.
    QCOMPARE(web->mapToScene({0, web->height()}).y(), 502);
    phone->picture("audio-page");

    QVERIFY(phone->tap("menu") && phone->tap("生活") && phone->tap("segment:听闻") && sitsOn(519));
    list = phone->item("news:听钟：老灯塔重新报时");
    while (!list->inherits("QQuickListView")) list = list->parentItem();
    // At 503 the finger is on the bar, whose lower edge stands at 513, so the swipe takes the bar
    // away instead of turning the column.
    phone->swipe({100, 503}, {280, 503});
    QVERIFY(phone->losesSight("audio bar"));
    QTRY_COMPARE(list->property("bottomMargin").toDouble(), marginWithBar - 66);
}

NEWS_TEST(TestArticle)
#include "tst_article.moc"
