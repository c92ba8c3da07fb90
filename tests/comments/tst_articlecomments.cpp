/*
 * Checks the comments under an article: how rows are measured and named, how a sent comment joins
 * the list, and what becomes of text that was not sent. The input bar passes its text to
 * CommentedScreen, which hands it to the comment block; the platform's answer then adds a row or
 * gives the text back. Unsent text is kept by user and target, on the disk too, and returns when
 * the bar gets the focus. Login state and kept texts outlast a screen, so the tests that use them
 * begin with a new stand.
 */
#include "CommentsStand.h"
#include "TestMain.h"

#include <QAbstractItemModelTester>
#include <comments/ArticleCommentsController.h>
#include <core/state/Notifications.h>
#include <kit/NotificationCenter.h>
#include <kit/storage/UserDefaults.h>

namespace {

// Stands for the article: a bar, and the comments at the top of the screen.
class CommentedScreen : public NavigationController, public InputTextDelegate
{
public:
    explicit CommentedScreen(CommentsStand &stand)
        : NavigationController(new ViewController), block(new ArticleCommentsController(stand.news, bar))
    {
        bar->showConnentBut(true);
        // Makes the screen the receiver of what is sent from the bar. Without it, pressing send
        // would not reach the block.
        bar->setInputTextDelegate(this);
        addChild(block);
        addChild(bar);
        new QAbstractItemModelTester(block->comments(), block);
        stand.navigation->push(this, false);
    }
    void sendMessageWithString(const QString &text) override { block->sendMessage(text); }

    // Waits for as many rows as were offered. An empty list would be fulfilled before the answer
    // has come, and more than 20 comments would not be reached, since the block keeps no more.
    bool load(CommentsStand &stand, const QJsonArray &comments)
    {
        stand.offer(comments);
        block->addComment();
        return QTest::qWaitFor([&] { return rows().size() == comments.size(); });
    }
    const QList<CommentRow> &rows() const { return block->comments()->records(); }
    QString count() const { return bar->commentBut()->title(); }

    // Must stay declared before the block: members are initialised in this order, and the block's
    // constructor is given the bar.
    InputBoxView *bar = new InputBoxView({0, 518, 320, 50});
    ArticleCommentsController *block;
};

} // namespace

class TestArticleComments : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    // Qt Test runs this after each test function and data row, also after a failed one, so the
    // fixed measures of heightsFollowTheirSetting() do not leak into other tests.
    void cleanup() { TextMeasurer::replace({}); }

    void heightsFollowTheirSetting_data();
    void heightsFollowTheirSetting();
    void commentsStandAndUnfold();
    void noMoreStandThanWereAskedFor();
    void senderIsNamed_data();
    void senderIsNamed();
    void newCommentStandsFirst();
    void commentSentBeforeTheListCameStays();
    void successWithoutAnEntryAddsNoRow();
    void eachAnswerKeepsItsTarget();
    void failedAnswerWaitsForItsTarget_data();
    void failedAnswerWaitsForItsTarget();
    void textOutlivesTheScreen();
    void wordsStayWithTheirWriter();
    void textOnItsWayOutlivesTheApp();
    void failedTextStaysOnTheDiskUntilSentOrEmptied();
    void lateAnswerLeavesTheNextPlaceAlone();
};

void TestArticleComments::heightsFollowTheirSetting_data()
{
    QTest::addColumn<QJsonObject>("comment");
    QTest::addColumn<bool>("unfolded");
    QTest::addColumn<double>("underArticle");
    QTest::addColumn<double>("allComments");
    // A line is as high as its letters: 15, a time 13. A reply then takes 40 or 43.
    QTest::newRow("alone") << entry("a") << false << 61. << 73.;
    QTest::newRow("place") << entry("a", {{"GeographicInformation", "江南省"}}) << false << 81. << 88.;
    // Three replies add 3 x 40 = 120 to the 61 of "alone", and 3 x 43 = 129 to the 73.
    QTest::newRow("three replies") << commentWith("a", 3) << false << 181. << 202.;
    // Folded, five replies show three and a line of 30 for unfolding: 181 + 30 = 211 and 202 + 30
    // = 232. Unfolded, the line stays and two replies join: 211 + 80 = 291 and 232 + 86 = 318.
    QTest::newRow("five, folded") << commentWith("a", 5) << false << 211. << 232.;
    QTest::newRow("five, unfolded") << commentWith("a", 5) << true << 291. << 318.;
}

void TestArticleComments::heightsFollowTheirSetting()
{
    QFETCH(QJsonObject, comment);
    QFETCH(bool, unfolded);
    // The measure depends on the pixel size alone, so the expected heights hold whatever fonts are
    // installed.
    TextMeasurer::replace([](const QString &, const TextMeasurer::Style &style, double) {
        return QSizeF(10, style.pixelSize);
    });
    Comment record(comment);
    record.status = unfolded;
    QTEST(CommentRow(record, CommentSetting::UnderArticle).height, "underArticle");
    QTEST(CommentRow(record, CommentSetting::AllComments).height, "allComments");
}

void TestArticleComments::commentsStandAndUnfold()
{
    CommentsStand stand;
    stand.logIn("阿树");
    auto *screen = new CommentedScreen(stand);
    // Two comments come without a name. That of a stranger is shown as 匿名, while the reader's own
    // takes the name from the profile.
    QVERIFY(screen->load(stand, {commentWith("a", 4), entry("b", {{"UserName", ""}}),
                                 entry("c", {{"UserName", ""}, {"UserId", "reader"}})}));
    QCOMPARE(stand.asked(query), QJsonObject({{"commentCount", 20}, {"replyCount", 20}, {"newold", 1}}));
    QCOMPARE(screen->count(), "12");
    for (const char *text : {"A3 回复 A : a3", "匿名: b", "阿树: c"}) QVERIFY2(stand.phone.sees(text), text);
    QVERIFY(!stand.phone.item("A4 回复 A : a4"));

    const double folded = screen->block->contentHeight();
    QVERIFY(stand.phone.tap("展开全部评论"));
    QVERIFY(stand.phone.sees("A4 回复 A : a4"));
    // Unfolding adds exactly the fourth reply, at index 3. The line that unfolds is still there
    // and now folds.
    QCOMPARE(screen->block->contentHeight(), folded + screen->rows()[0].replies[3].height);
    QVERIFY(stand.phone.tap("收起"));
    QCOMPARE(screen->block->contentHeight(), folded);

    // Ids that no longer stand in the list, for a comment or for a reply under a known comment,
    // must change nothing and must not open the keyboard.
    screen->block->fold("gone");
    screen->block->huiFuCLick("gone");
    screen->block->replyBtnClicked("a", "gone");
    QVERIFY(screen->block->contentHeight() == folded && !screen->bar->isFirstResponder());
}

void TestArticleComments::noMoreStandThanWereAskedFor()
{
    CommentsStand stand;
    auto *screen = new CommentedScreen(stand);
    QJsonArray many;
    for (int number = 0; number < 10'000; ++number) many << commentWith(QString::number(number), 1);
    stand.offer(many, 10'000);
    screen->block->addComment();
    QTRY_COMPARE(screen->rows().size(), 20);
    // The count is the one the platform tells, not the number of rows that were kept.
    QCOMPARE(screen->count(), "10000");
}

void TestArticleComments::senderIsNamed_data()
{
    QTest::addColumn<QString>("profileName");
    QTest::addColumn<QString>("sendName");
    QTest::addColumn<QString>("userId");
    QTest::newRow("guest") << QString() << "匿名"
                           << "guest";
    QTest::newRow("nameless") << ""
                              << "佚名"
                              << "reader";
    QTest::newRow("named") << "阿树"
                           << "阿树"
                           << "reader";
    // The profile at hand still belongs to "reader" while "next" is logged in. The comment must
    // not go out under the former user's name.
    QTest::newRow("next user, whose profile has not come") << "阿树"
                                                           << "佚名"
                                                           << "next";
}

void TestArticleComments::senderIsNamed()
{
    QFETCH(QString, profileName);
    QFETCH(QString, sendName);
    QFETCH(QString, userId);
    CommentsStand stand;
    if (userId != "guest") {
        stand.logIn(profileName);
        // Changes the login alone and leaves the profile as it is. For the rows with "reader" this
        // makes no difference.
        FileUtil::changeUserInfo({{"LOGINUSERID", userId}});
    }
    // Quotes, the leading space and the line break must arrive unchanged; the text is not trimmed.
    stand.send((new CommentedScreen(stand))->bar, " \"好\"\n");
    QCOMPARE(stand.asked(sending), QJsonObject({{"content", " \"好\"\n"},
                                                {"geographicInfo", ""},
                                                {"location", ""},
                                                {"toUserId", userId},
                                                {"sendName", sendName},
                                                {"userId", userId}}));
}

// A first try that fails keeps text, place and count. The second succeeds, puts the comment on top
// and clears text and place.
void TestArticleComments::newCommentStandsFirst()
{
    CommentsStand stand;
    auto *screen = new CommentedScreen(stand);
    const QString photo = "http://file.localhost:1/guest.png";
    QVERIFY(screen->load(stand, {entry("a"), entry("b", {{"UserId", "guest"}, {"UserPhoto", photo}})}));
    // A part of the place that reads "null" is left out, so the address becomes 江南省梧桐路, while
    // "location" holds the first part alone.
    screen->bar->setPlacemark(Place{"江南省", "null", "梧桐路"});
    stand.platform.fail(sending, {platform::Failure::Html}, 1);
    stand.send(screen->bar, "好文");
    QTRY_COMPARE(Hud::texts(), QStringList("发送评论失败"));
    QCOMPARE(screen->count(), "12");

    QVERIFY(stand.phone.tap("comment field"));
    QCOMPARE(screen->bar->text(), "好文");
    stand.accept(entry("new", {{"UserId", "guest"}, {"CommentCount", 13}}));
    QVERIFY(stand.phone.tap("send"));
    QTRY_COMPARE(screen->count(), "13");
    QCOMPARE(stand.asked(sending, 2)["geographicInfo"], "江南省梧桐路");
    QCOMPARE(stand.asked(sending, 2)["location"], "江南省");
    QCOMPARE(screen->rows()[0].text.plain(), "NEW: new");
    // The stored entry brings no photo. The row shows the one that came with comment "b", which
    // has the same writer.
    QCOMPARE(screen->rows()[0].photo, photo);
    QVERIFY(!screen->bar->placemark());
    screen->bar->becomeFirstResponder();
    QCOMPARE(screen->bar->text(), "");
}

void TestArticleComments::commentSentBeforeTheListCameStays()
{
    CommentsStand stand;
    auto *screen = new CommentedScreen(stand);
    for (const int count : {13, 14}) {
        stand.accept(entry(QString::number(count), {{"CommentCount", count}}));
        stand.send(screen->bar, "好");
        QTRY_COMPARE(screen->count(), QString::number(count));
    }
    // This list was made before "14" was stored. The block must keep "14" on top, must not show
    // "13" twice, and must not count back from 14 to 13: three rows in all.
    stand.offer({entry("13"), entry("a")}, 13);
    screen->block->addComment();
    QTRY_COMPARE(screen->rows().size(), 3);
    QCOMPARE(screen->rows()[0].text.plain(), "14: 14");
    QCOMPARE(screen->rows()[2].text.plain(), "A: a");
    QCOMPARE(screen->count(), "14");
}

void TestArticleComments::successWithoutAnEntryAddsNoRow()
{
    CommentsStand stand;
    auto *screen = new CommentedScreen(stand);
    QVERIFY(screen->load(stand, {entry("a")}));
    screen->bar->setPlacemark(Place{"江南省", "临江区", "梧桐路"});
    // Success without any data. The place is cleared all the same, and that is the sign the test
    // waits for.
    stand.answer(sending, {{"IsSuccess", true}});
    stand.send(screen->bar, "好文");
    QTRY_VERIFY(!screen->bar->placemark());

    screen->block->huiFuCLick("a");
    // This time the data is there but empty. The answer counts as sent, yet there is nothing to
    // make a row of.
    stand.accept({});
    stand.send(screen->bar, "同感");
    QTRY_COMPARE(Hud::texts(), QStringList("回复评论成功"));
    QCOMPARE(screen->count(), "12");
    QVERIFY(screen->rows().size() == 1 && screen->rows()[0].replies.isEmpty());
    screen->bar->becomeFirstResponder();
    QCOMPARE(screen->bar->text(), ""); // it was sent
}

void TestArticleComments::eachAnswerKeepsItsTarget()
{
    CommentsStand stand;
    auto *screen = new CommentedScreen(stand);
    QVERIFY(screen->load(stand, {commentWith("a", 5), entry("b")}));
    QVERIFY(stand.phone.tap("answer:A2 回复 A : a2"));
    QVERIFY(screen->bar->isFirstResponder() && screen->bar->locationBtn()->isHidden());
    QVERIFY(stand.phone.tap("B: b")); // the keyboard goes, the choice stays
    QVERIFY(!screen->bar->isFirstResponder());
    stand.accept(entry("x", {{"CommentCount", 13}}));
    stand.send(screen->bar, "x");
    QCOMPARE(Hud::texts(), QStringList("回复评论中..."));
    // The target is changed while "x" is on its way. The new reply must still go below "a", as the
    // answer to "a2" it was sent as.
    screen->block->huiFuCLick("b"); // before the platform has answered
    QTRY_COMPARE(screen->count(), "13");
    QCOMPARE(stand.toasts(), QStringList("回复评论成功"));
    const auto target = [&](int calls) {
        const QJsonObject body = stand.asked(sending, calls);
        return QStringList{body["commentId"].toString(), body["parentId"].toString(),
                           body["toUserId"].toString()};
    };
    QCOMPARE(target(1), QStringList({"a2", "a", "a2's"}));
    // The five replies that were loaded and the new one, which stands last.
    QCOMPARE(screen->rows()[0].replies.size(), 6);
    QCOMPARE(screen->rows()[0].replies.last().text.plain(), "X 回复 A2 : x");

    stand.accept(entry("y", {{"CommentCount", 14}}));
    stand.send(screen->bar, "y");
    // An answer to a comment itself names that comment both as the one answered and as the parent;
    // an answer to a reply has two different ids.
    QCOMPARE(target(2), QStringList({"b", "b", "b's"}));
    QVERIFY(stand.phone.sees("Y 回复 B : y"));
    // After the success no target is left, so the bar is ready for a new comment and offers the
    // place again.
    screen->bar->becomeFirstResponder();
    QVERIFY(!screen->bar->locationBtn()->isHidden());
}

void TestArticleComments::failedAnswerWaitsForItsTarget_data()
{
    QTest::addColumn<QJsonObject>("answer");
    QTest::addColumn<QStringList>("toasts");
    const auto refusal = [](const QString &why) {
        return QJsonObject{{"IsSuccess", false}, {"Data", QJsonObject{{"Error", why}}}};
    };
    QTest::newRow("with a reason") << refusal("该评论已删除") << QStringList("该评论已删除");
    // An empty reason shows nothing at all, not even the general text. That text is for an answer
    // without data, as in the next row.
    QTest::newRow("without a word") << refusal("") << QStringList();
    QTest::newRow("without data") << QJsonObject{{"IsSuccess", false}} << QStringList("回复评论失败");
}

void TestArticleComments::failedAnswerWaitsForItsTarget()
{
    QFETCH(QJsonObject, answer);
    QFETCH(QStringList, toasts);
    CommentsStand stand;
    auto *screen = new CommentedScreen(stand);
    QVERIFY(screen->load(stand, {entry("a"), entry("b")}));
    screen->block->huiFuCLick("a");
    stand.answer(sending, answer);
    stand.send(screen->bar, "同感");
    // The toast about the sending stands first, so the test waits until it has given way, in one
    // row to no toast.
    QTRY_COMPARE(Hud::texts(), toasts);

    screen->bar->becomeFirstResponder();
    QCOMPARE(screen->bar->text(), "");
    stand.send(screen->bar, "另一条");
    // The failure has released the target: this text goes out as a new comment, addressed to its
    // own writer.
    QCOMPARE(stand.asked(sending, 2)["toUserId"], "guest");
    screen->block->huiFuCLick("b");
    QCOMPARE(screen->bar->text(), "");
    screen->block->huiFuCLick("a");
    QCOMPARE(screen->bar->text(), "同感");
}

void TestArticleComments::textOutlivesTheScreen()
{
    CommentsStand stand;
    // The pointer turns null when the screen is deleted, which the test waits for further down.
    QPointer screen = new CommentedScreen(stand);
    // The failure arrives when the screen is gone. The text must be kept even though no bar is
    // left to take it back.
    stand.platform.fail(sending, {platform::Failure::Status}, 1);
    stand.send(screen->bar, "在路上");
    screen->bar->setText("写了一半");
    stand.navigation->pop(false);
    QTRY_VERIFY(!screen);
    QTRY_COMPARE(Hud::texts(), QStringList("发送评论失败"));

    screen = new CommentedScreen(stand);
    screen->bar->becomeFirstResponder();
    // The unfinished and the failed text come back together, one to a line. Their order is left
    // open, hence the sorting, which puts 写 before 在.
    QStringList lines = screen->bar->text().split(u'\n');
    lines.sort();
    QCOMPARE(lines, QStringList({"写了一半", "在路上"}));
}

void TestArticleComments::wordsStayWithTheirWriter()
{
    CommentsStand stand;
    auto *screen = new CommentedScreen(stand);
    // Switches the user and tells which text the bar then has. The "!" marks text that was still
    // standing in the bar; without it the text came back with the focus. Giving up the focus puts
    // the text away for this user before the next switch.
    const auto textFor = [&](const QString &user) {
        FileUtil::changeUserInfo({{"LOGINSTATUS", user == "guest" ? "NO" : "YES"}, {"LOGINUSERID", user}});
        NotificationCenter::instance().post(Notifications::loginIn);
        const QString stillThere = screen->bar->text();
        screen->bar->becomeFirstResponder();
        screen->bar->resignFirstResponder();
        return stillThere.isEmpty() ? screen->bar->text() : stillThere + u'!';
    };
    screen->bar->setText("写了一半");
    QCOMPARE(textFor("ashu"), "写了一半!"); // whoever logs in while writing goes on
    QCOMPARE(textFor("ye"), "");
    QCOMPARE(textFor("guest"), "");
    QCOMPARE(textFor("ashu"), "写了一半");
}

void TestArticleComments::textOnItsWayOutlivesTheApp()
{
    CommentsStand stand;
    auto *screen = new CommentedScreen(stand);
    stand.send(screen->bar, "在路上");
    screen->bar->becomeFirstResponder();
    QCOMPARE(screen->bar->text(), ""); // nobody is led to send it twice
    screen->bar->resignFirstResponder();

    // Only what is on the disk is left, and no answer comes.
    NetEngine::sharedInstance()->cancelRequestInDelegate(&CommentSender::instance());
    // Drops what the defaults hold in memory, so that what follows can come from nothing but the
    // disk.
    UserDefaults::standard().reload();
    // Carries out pending deleteLater() calls now, before the bar asks for its text.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    screen->bar->becomeFirstResponder();
    QCOMPARE(screen->bar->text(), "在路上");
}

void TestArticleComments::failedTextStaysOnTheDiskUntilSentOrEmptied()
{
    CommentsStand stand;
    auto *screen = new CommentedScreen(stand);
    // Reads the defaults from the disk anew, so a value that was merely set in memory does not
    // count.
    const auto onDisk = [&] {
        UserDefaults::standard().reload();
        return UserDefaults::standard().value("KeptComment" + stand.news.newsId + '/').toStringList();
    };
    const auto failsAndComesBack = [&](const QString &text) {
        stand.platform.fail(sending, {platform::Failure::Status}, 1);
        stand.send(screen->bar, text);
        if (!Phone::waitFor([&] { return stand.toasts().contains("发送评论失败"); })) return false;
        screen->bar->becomeFirstResponder();
        return screen->bar->text() == text;
    };
    QVERIFY(failsAndComesBack("好文"));
    QCOMPARE(onDisk(), QStringList("好文"));
    QVERIFY(failsAndComesBack("好文章"));
    // The new text has replaced the old one; it was not added to the list.
    QCOMPARE(onDisk(), QStringList("好文章"));
    // One key press for each of the three characters of 好文章. An emptied bar must remove the text
    // from the disk as well.
    for (int left = 3; left > 0; --left) stand.phone.press(Qt::Key_Backspace);
    QCOMPARE(onDisk(), QStringList());

    QVERIFY(failsAndComesBack("再写"));
    stand.accept(entry("x"));
    screen->bar->sendBtn()->press();
    // While the text is on its way the disk still holds it, in case no answer comes. The success
    // then removes it.
    QCOMPARE(onDisk(), QStringList("再写"));
    QTRY_COMPARE(onDisk(), QStringList());
}

void TestArticleComments::lateAnswerLeavesTheNextPlaceAlone()
{
    CommentsStand stand;
    auto *screen = new CommentedScreen(stand);
    stand.accept(entry("x", {{"CommentCount", 13}}));
    stand.send(screen->bar, "第一条");
    screen->bar->becomeFirstResponder();
    // The place is chosen for the second comment while the first is unanswered. The first one's
    // success must not clear it, although a success does clear the place its own comment was sent
    // with.
    screen->bar->locationBtn()->press();
    // The stand has stopped the clock, so the test itself has to move the time on.
    Clock::advance(1'000);
    QTRY_COMPARE(screen->count(), "13");
    stand.send(screen->bar, "第二条");
    QCOMPARE(stand.asked(sending, 2)["geographicInfo"], "江南省临江区梧桐路");
}

NEWS_TEST(TestArticleComments)
#include "tst_articlecomments.moc"
