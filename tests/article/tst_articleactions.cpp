/*
 * Drives a real article page the way a reader would and checks what comes out at the far end. A
 * test builds its own ArticleStand, opens an article on it, taps through stand.page or
 * stand.phone, and then compares the requests the service has received, the calls recorded in
 * stand.calls and the rows in the local database. Answers that are to go wrong are set up with
 * stand->fail before the action that triggers them, mostly for a limited number of requests, so
 * the following attempt meets the usual answer. What lives outside the stand, such as the clock,
 * the clipboard and the opened links, carries over from one test to the next.
 */
#include "../kit/Peer.h"
#include "ArticleStand.h"
#include "Elsewhere.h"
#include "TestMain.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QJsonDocument>
#include <core/doors/ReadingDoors.h>
#include <core/state/UserControl.h>
#include <kit/Clock.h>
#include <kit/NotificationCenter.h>
#include <kit/device/Keyboard.h>
#include <kit/device/OutsideApps.h>
#include <session/SessionNames.h>

using platform::Failure;

// What a reader does with an article: in its page, and through the settings panel.
class TestArticleActions : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    // Qt Test runs this after each test, also when a failed check has returned early, so the clock
    // that reportIsSent stops does not stay stopped for the tests behind it.
    void cleanup() { Clock::stopAt({}); }
    void verdictIsGivenOnceAndRemembered();
    void linksLeaveTheArticleAsItIs();
    void numbersAreDialledAfterAsking();
    void scriptsNeitherWriteMailNorStackQuestions();
    void foreignFramesDoNotSpeakForTheArticle();
    void panelAsksForTheLoginFirst();
    void favouriteIsAddedOnceAndRemoved();
    void favouriteFollowsTheReader();
    void reportIsSent();
    void whoHasGoneOnHearsOfNoLateAnswer();

private:
    // Looks past the screen into the database. Without a row for the article the answer is false,
    // and the user id is fixed, so it fits the reader that logIn sets up.
    static bool isCollected(const News &news)
    {
        const auto marks = DatabaseOperation::getPraisedAndFavoritesStatus(news.newsId, "reader");
        return marks && marks->isFavorites;
    }
};

// A refused verdict must leave no trace, so the article can still be praised afterwards. The
// praise that succeeds is then found again when the article is opened a second time.
void TestArticleActions::verdictIsGivenOnceAndRemembered()
{
    ArticleStand stand;
    const News news = stand.news();
    QVERIFY(stand.read(news));
    // The page's own error function is replaced, which makes the refusal visible in the title. The
    // closing 0 gives the script a plain result instead of the function just assigned.
    stand.page.ask("PraisesAndStepError = () => document.title = 'refused'; 0");
    stand->fail("NewsPraisesAndStep", {Failure::Body, 200, "false"}, 1);
    QVERIFY(stand.page.tap("#step"));
    QTRY_COMPARE(stand.page.ask("document.title"), "refused");

    QVERIFY(stand.page.tap("#praise"));
    QTRY_COMPARE(stand.page.ask("#praise", "className"), "given");
    QVERIFY(!stand.phone.item("等待..."));
    QVERIFY(stand->requests("NewsPraisesAndStep").last().body.contains(UserControl::userId().toUtf8()));

    // The mark has to come from what was remembered: the count below shows that this second
    // reading sends no verdict.
    QVERIFY(stand.leave() && stand.read(news));
    QCOMPARE(stand.page.ask("#praise", "className"), "given");
    QVERIFY(stand.page.tap("#step"));
    QVERIFY(stand.phone.sees("您已赞过"));
    // The refused step and the praise make two. The last tap is answered on the phone and adds
    // none.
    QCOMPARE(stand->requests("NewsPraisesAndStep").size(), 2);
}

// Follows each kind of link in turn: a frame loads in place, mail goes to an outside app, a shop
// address opens the shop's own screen, and another web address opens a browser over the article.
void TestArticleActions::linksLeaveTheArticleAsItIs()
{
    ArticleStand stand;
    const QString port = QString::number(stand->port());
    QVERIFY(stand.readText(
        u"<p><a id=web href='http://portal.localhost:%1/guide'>web</a><p><a id=mail href='mailto:a@b.cn'>mail</a>"
        "<p><a id=shop href='http://wrc.localhost:%1/mobile/commodityview?commodityids=7'>shop</a>"_s.arg(
            port)));
    stand.page.ask(
        "document.body.append(Object.assign(document.createElement('iframe'), {src: '/weather'})); 0");
    // The frame's request is awaited first, otherwise the check for overlays could pass before the
    // frame has begun to load.
    QTRY_COMPARE(stand->requests("weather").size(), 1);
    QVERIFY(stand.phone.window()->overlays().isEmpty());

    QVERIFY(stand.page.tap("#mail"));
    QTRY_VERIFY(OutsideApps::opened().contains("mailto:a@b.cn"));

    QVERIFY(stand.page.tap("#shop") && stand.phone.holds("shop 7"));
    QVERIFY(stand.phone.tap("back") && stand.phone.losesSight("shop 7"));

    // A page that keeps asking gets one browser.
    stand.page.ask("web.click(); setTimeout(() => web.click(), 50); 0");
    // The first click comes at once and the second 50 milliseconds later, when the browser is
    // already on its way.
    QVERIFY(stand.phone.holds("关闭"));
    QCOMPARE(stand.phone.window()->overlays().size(), 1);
    QVERIFY(stand.phone.tap("关闭") && stand.phone.losesSight("关闭"));
    // The article's own page still holds its text, so none of the links has replaced it.
    QCOMPARE(stand.page.ask("#web", "textContent"), "web");
}

// The plain number shows the question and is turned down; the other one is confirmed and dialled.
// Both are cleaned before use: the %20 in the first disappears.
void TestArticleActions::numbersAreDialledAfterAsking()
{
    ArticleStand stand;
    QVERIFY(stand.readText(
        "<p><a id=own href='zvphone://Q*_*0570-602;x=1'>own</a><p><a id=plain href='tel:+86%20139'>plain</a>"));
    // The list of opened links goes on growing through all tests, so the length is noted and just
    // what comes after it is compared.
    const qsizetype before = OutsideApps::opened().size();
    QVERIFY(stand.page.tap("#plain") && stand.phone.sees("+86139") && stand.phone.tap("取消"));
    QVERIFY(stand.phone.losesSight("取消"));
    QVERIFY(stand.page.tap("#own") && stand.phone.tap("呼叫"));
    // Only the digits are left: 0570-602;x=1 becomes 0570, 602 and 1, hence 05706021. The number
    // that was cancelled is not in the list.
    QCOMPARE(OutsideApps::opened().mid(before), QStringList("tel:05706021"));
}

// The page acts here without any tap of the reader. Twenty rounds of mail and phone addresses may
// open nothing and may leave one question at most.
void TestArticleActions::scriptsNeitherWriteMailNorStackQuestions()
{
    ArticleStand stand;
    QVERIFY(stand.readText("<p><a id=mail href='mailto:a@b.cn'>mail</a>"));
    const QStringList before = OutsideApps::opened();
    stand.page.ask(
        "for (let n = 1; n <= 20; ++n) {"
        "    mail.click(); location = 'mailto:' + n; location = 'zvphone://Q*_*' + n; location = 'tel:' + n;"
        "} location = 'wvjbschemePraisesAndStep://Q*_*1'; 0");
    // The verdict is the script's last step, so its request tells that the addresses before it
    // have had their turn.
    QVERIFY(Phone::waitFor([&] { return !stand->requests("NewsPraisesAndStep").isEmpty(); }));
    QCOMPARE(OutsideApps::opened(), before);
    // The question on show is that of the first round, n = 1. Once it is answered, none of the
    // later ones comes up from behind it.
    QCOMPARE(Alert::current()->message(), "1");
    Alert::current()->press(0);
    QVERIFY(!Alert::current());
}

// A stranger's page is shown in two frames, one of them sandboxed. When told to, both try to give
// the verdict 2 and to dial 110, and then report back to the article.
void TestArticleActions::foreignFramesDoNotSpeakForTheArticle()
{
    ArticleStand stand;
    Peer stranger([](const QByteArray &) {
        return Peer::page("<script>onmessage = () => { location = 'wvjbschemePraisesAndStep://Q*_*2';"
                          "document.createElement('iframe').src = 'zvphone://Q*_*110';"
                          "parent.postMessage(0, '*') }</script>");
    });
    QVERIFY(stand.readText(u"<script>var done = 0; onmessage = () => ++done</script>"
                           "<iframe src='%1'></iframe><iframe sandbox=allow-scripts src='%1'></iframe>"_s.arg(
                               stranger.address("frame"))));
    // The frames set their message handlers while they load. A message sent earlier would be lost
    // and the count would never reach 2.
    QVERIFY(Phone::waitFor([&] { return stand.page.ask("document.readyState") == "complete"; }));
    stand.page.ask("frames[0].postMessage(0, '*'); frames[1].postMessage(0, '*')");
    QVERIFY(Phone::waitFor([&] { return stand.page.ask("done") == 2; }));

    // The article's own frames do.
    stand.page.ask("document.createElement('iframe').src = 'wvjbschemePraisesAndStep://Q*_*1'");
    // The article's verdict is 1 and the strangers' is 2, so a first request of type 1 shows that
    // theirs did not get through before it.
    QVERIFY(Phone::waitFor([&] { return !stand->requests("NewsPraisesAndStep").isEmpty(); }));
    const QJsonDocument sent = QJsonDocument::fromJson(stand->requests("NewsPraisesAndStep").first().body);
    QCOMPARE(sent["type"].toVariant().toInt(), 1);
    QVERIFY(!Alert::current());
}

void TestArticleActions::panelAsksForTheLoginFirst()
{
    ArticleStand stand;
    const News news = stand.news();
    // Stands in for the author's screen and names it by whether an id was passed, so
    // holds("author") below also proves that the id arrived.
    ReadingDoors::open().author = [](const QString &id) {
        return elsewhere(id.isEmpty() ? "nobody" : "author");
    };
    QVERIFY(stand.read(news));
    // Reading the article has already recorded calls of its own.
    stand.calls.clear();
    // The two refusals keep the author's button out of both rounds of the loop. When the panel is
    // opened later, the button is there.
    stand->fail("GetAuthorsByNewsId", {Failure::Refusal}, 2);
    for (const char *button : {"收藏文章", "举报"}) {
        QVERIFY(stand.phone.tap("more") && stand.phone.holds(button));
        QVERIFY(!stand.phone.item("查看作者"));
        QVERIFY(stand.phone.tap(button) && stand.phone.losesSight("article settings"));
        // Taking the list out empties it, so the second round is compared with its own call alone.
        QCOMPARE(std::exchange(stand.calls, {}), QStringList("login"));
    }
    QVERIFY(stand->requests("AddAppFavorite").isEmpty());

    QVERIFY(stand.phone.tap("more") && stand.phone.sees("查看作者") && stand.phone.tap("复制链接"));
    QVERIFY(stand.phone.sees("复制成功"));
    QCOMPARE(QGuiApplication::clipboard()->text(), Endpoints::base("news") + "/view/Index?id=" + news.newsId);
    QVERIFY(stand.phone.tap("share") && stand.phone.losesSight("article settings"));
    QCOMPARE(stand.calls, QStringList("share " + news.newsId));

    // The page's Pause is replaced by one that leaves a mark. Finding the mark after coming back
    // proves two things: the page was told to pause, and it was not loaded anew in between.
    stand.page.ask("Pause = () => window.paused = true; 0");
    QVERIFY(stand.phone.tap("more") && stand.phone.tap("查看作者") && stand.phone.holds("author"));
    QVERIFY(stand.phone.tap("back") && stand.page.stands());
    QCOMPARE(stand.page.ask("window.paused"), true);
}

// The database follows the service's answer when a favourite is added: the refusal leaves it
// untouched and the success sets it.
void TestArticleActions::favouriteIsAddedOnceAndRemoved()
{
    ArticleStand stand;
    QVERIFY(stand.logIn());
    const News news = stand.news();
    QVERIFY(stand.read(news));
    stand->fail("AddAppFavorite", {Failure::RefusalWithMessage, 200, "收藏已满"}, 1);
    QVERIFY(stand.phone.tap("more") && stand.phone.sees("查看作者"));
    QVERIFY(stand.phone.tap("收藏文章") && stand.phone.sees("收藏已满"));
    QVERIFY(!isCollected(news));
    QVERIFY(stand.phone.tap("收藏文章") && stand.phone.sees("收藏成功"));
    QVERIFY(isCollected(news));
    stand.phone.picture("article-panel");

    // The lock outlasts the panel.
    stand->fail("RemoveAppFavorite", {Failure::Silence});
    // No answer comes to the first removal. Closing and reopening the panel must not make a second
    // request possible, so two rounds still add up to one.
    for (int round = 0; round < 2; ++round)
        QVERIFY(stand.phone.tap("收藏文章") && stand.phone.tap("more") && stand.phone.tap("more") &&
                stand.phone.sees("查看作者"));
    QCOMPARE(stand->requests("RemoveAppFavorite").size(), 1);

    // The reader does not wait for the answer.
    stand->heal();
    // The object is gone at the end of this statement, before the answer can arrive. The message
    // and the database still have to follow.
    Favorite(news.newsId, Favorite::Memory::Kept).toggle();
    QVERIFY(stand.phone.sees("取消收藏"));
    QVERIFY(!isCollected(news));
}

// Two objects stand for the same article. One keeps its state in the database, the other does not
// and serves to change the service behind the first one's back.
void TestArticleActions::favouriteFollowsTheReader()
{
    ArticleStand stand;
    const News news = stand.news();
    Favorite open(news.newsId, Favorite::Memory::Kept);
    QVERIFY(stand.logIn());
    Favorite elsewhere(news.newsId, Favorite::Memory::None);
    elsewhere.toggle();
    QTRY_VERIFY(elsewhere.isSet());
    QVERIFY(!isCollected(news));

    // The login notice makes the open object ask the service again, which is how it learns of the
    // change.
    NotificationCenter::instance().post(Notifications::loginIn);
    QTRY_VERIFY(open.isSet());
    QVERIFY(isCollected(news));
    // The same reader logs in once more after his session was refused.
    elsewhere.toggle();
    QTRY_VERIFY(!elsewhere.isSet());
    NotificationCenter::instance().post(Notifications::loginIn);
    QTRY_VERIFY(!open.isSet());
    elsewhere.toggle();
    QTRY_VERIFY(elsewhere.isSet());
    NotificationCenter::instance().post(Notifications::loginIn);
    QTRY_VERIFY(open.isSet());

    stand->fail("QueryFavorite", {Failure::Html, 200});
    open.fqQueryFavorite();
    // With no request pending the odd answer has been dealt with, so the next check cannot pass
    // too early. An answer that cannot be read leaves the state as it was.
    QTRY_COMPARE(NetEngine::sharedInstance()->pendingRequests(), 0);
    QVERIFY(open.isSet());

    // The stored login state is changed before the notice goes out. The favourite is cleared at
    // once, with no wait for an answer.
    FileUtil::changeUserInfo({{"LOGINSTATUS", "NO"}});
    NotificationCenter::instance().post(Notifications::loginOut);
    QVERIFY(!open.isSet());
}

void TestArticleActions::reportIsSent()
{
    ArticleStand stand;
    QVERIFY(stand.logIn());
    const News news = stand.news();
    auto *article = stand.read(news);
    QVERIFY(stand.phone.tap("more") && stand.phone.sees("查看作者") && stand.phone.tap("举报"));
    QVERIFY(stand.phone.sees("请输入举报内容..."));
    const auto sent = [&] {
        return QJsonDocument::fromJson(stand->requests("SubmitAppFeekback").last().body)["feedbackDto"];
    };
    stand->fail("SubmitAppFeekback", {Failure::Refusal}, 1);
    QVERIFY(stand.phone.tap("发送") && stand.phone.sees("发送失败,请重新发送"));
    // An empty report is sent too. The comparison asks for an empty string, which a missing field
    // would not satisfy.
    QCOMPARE(sent()["Description"], QJsonValue(""));
    QVERIFY(stand.phone.type("report text", "有误"));
    stand.phone.picture("article-report");
    stand->fail("SubmitAppFeekback", {Failure::Status}, 1);
    stand.phone.press(Qt::Key_Return);
    // After a failure the text stays in its field and can be sent again.
    QVERIFY(stand.phone.sees("发送失败,请重新发送") && stand.phone.sees("有误"));

    // The limit falls into the middle of the flag.
    QGuiApplication::clipboard()->setText("\n" + QString(495, u'字') + "🇨🇳" + QString(100, u'多'));
    QVERIFY(stand.phone.tap("report text"));
    QTest::keyClick(stand.phone.view(), Qt::Key_V, Qt::ControlModifier);
    QVERIFY(stand.phone.sees("不能超过500个字"));
    QVERIFY(!Keyboard::instance().isShown());

    // From here time moves by hand, so the way back that follows the success cannot run before the
    // reader's own tap.
    Clock::stopAt(Clock::now());
    QVERIFY(stand.phone.tap("发送") && stand.phone.sees("举报成功"));
    // The text typed, the line break and the 495 signs make 2 + 1 + 495 = 498. The flag takes 4
    // UTF-16 units and would end at 502, beyond 500, so it is dropped whole. The line break
    // arrives as a blank.
    QCOMPARE(sent()["Description"].toString(), "有误 " + QString(495, u'字'));
    QCOMPARE(sent()["NewsId"].toString(), news.newsId);
    // Back within the second goes back once.
    QVERIFY(stand.phone.tap("back"));
    Clock::advance(1'000);
    // A second step back would have ended on the list.
    QCOMPARE(stand.navigation->top(), article);
}

// Answers are held back until the reader is on another screen. They must neither open anything
// there nor show a message.
void TestArticleActions::whoHasGoneOnHearsOfNoLateAnswer()
{
    ArticleStand stand;
    QVERIFY(stand.logIn());
    auto *article = stand.read(stand.news());
    QVERIFY(article && article->recommended()->rows()->count() > 0);
    stand->fail("QueryNewsGold", {Failure::Late});
    article->tapRecommandRead(article->recommended()->rows()->at(0));
    QTRY_COMPARE(stand->requests("QueryNewsGold").size(), 1);
    stand.navigation->push(elsewhere("further on"), false);
    stand->sendLateAnswers();
    QVERIFY(!stand.news("台风“海棠”").newsId.isEmpty()); // it answers in turn
    // The late answer has opened no article on top of this screen.
    QVERIFY(stand.phone.holds("further on") && stand.phone.tap("back"));

    // Nobody has to wait for a silent service.
    stand->fail("NewsPraisesAndStep", {Failure::Silence});
    stand->fail("SubmitAppFeekback", {Failure::Late});
    QVERIFY(stand.phone.tap("more") && stand.phone.tap("举报") && stand.phone.tap("发送"));
    QVERIFY(stand.phone.sees("发送中...") && stand.phone.tap("back") && stand.phone.losesSight("发送中..."));
    stand->sendLateAnswers();
    QVERIFY(stand.page.tap("#praise") && stand.phone.sees("等待..."));
    // The verdict's own message is the only one: the late answer to the report has added nothing.
    QCOMPARE(Hud::texts(), QStringList("等待..."));
    QVERIFY(stand.phone.tap("back") && stand.phone.losesSight("等待..."));
    QCOMPARE(stand.navigation->top(), stand.list);
}

// The moc output is included below because a class with Q_OBJECT is declared in this .cpp file.
NEWS_TEST(TestArticleActions)
#include "tst_articleactions.moc"
