/*
 * Has readers write, answer and page through comments, under an article and on the screen with all
 * comments, and checks that typed text survives. opensArticle starts the app, so calling it again
 * within a test stands for a restart. What the reader sees is collected from the item tree, from
 * the top down, and compared with what was sent. Order matters: a comment sent first becomes the
 * target of the answers that follow, and the count is noted before anything is written.
 */
#include "Story.h"
#include "TestMain.h"

#include <QClipboard>
#include <core/writing/text/RichTextView.h>
#include <kit/device/AppState.h>
#include <kit/storage/Files.h>

namespace {

const QString bridge = "望潮大桥今晨通车 两岸通勤缩短二十分钟";

// Turns the wheel until the thing stands well within the screen.
bool scrollsTo(Story &phone, const QString &name, double lowest = 400)
{
    constexpr int mostNotches = 400;
    const auto middle = [&] {
        const QQuickItem *thing = phone->item(name);
        // A thing that does not exist counts as infinitely far down, so both comparisons fail and
        // the wheel turns on.
        return thing ? thing->mapToScene({0, thing->height() / 2}).y() : qInf();
    };
    for (int notch = 0; notch < mostNotches; ++notch) {
        const bool inSight = middle() < phone->view()->height();
        // The middle is measured again after holds, because the page can move in the meantime.
        if (inSight && phone->holds(name) && middle() < lowest) return true;
        phone->turnWheel(1);
        QTest::qWait(60); // the pace of a finger on the wheel
    }
    return false;
}

// What the comments and replies in sight say, from the top down.
QStringList textsInSight(Story &phone)
{
    // Keyed by height on the screen, so values() comes out sorted from top to bottom; of two texts
    // at one height, just the later one would remain.
    QMap<double, QString> texts;
    for (QList<QQuickItem *> items{phone->view()->contentItem()}; !items.isEmpty();) {
        QQuickItem *item = items.takeLast();
        items += item->childItems();
        const auto *text = qobject_cast<RichTextView *>(item);
        // A text counts if the phone, asked for it by its words, finds this very item; others are
        // left out.
        if (text && phone->item(text->text()) == text) texts[text->mapToScene({}).y()] = text->text();
    }
    return texts.values();
}

QString count(Story &phone) { return phone->item("comment count")->property("title").toString(); }

bool opensArticle(Story &phone)
{
    phone.start();
    // Waits until the number of comments has arrived: count() needs the item to exist, and a later
    // comparison starts from its value.
    return phone->tap(bridge) &&
           Phone::waitFor([&] { return phone->item("comment count") && count(phone) != "0"; });
}

} // namespace

// Readers talk about an article.
class TestComments : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:

    void readerCommentsAndAnswersUnderTheArticle();
    void readerGoesThroughAllComments();
    void nothingTypedIsLost();
    void swipesInBarAndBoardLeaveNoScreen();
};

void TestComments::readerCommentsAndAnswersUnderTheArticle()
{
    Story phone;
    QVERIFY(opensArticle(phone));
    // 220 brings the heading into the upper part of the screen, with room for comments below it.
    QVERIFY(scrollsTo(phone, "最新评论", 220));
    phone->picture("comments-under-article");
    const int before = count(phone).toInt();

    QVERIFY(phone->type("comment field", "好文"));
    QVERIFY(phone->tap("emoticons"));
    QVERIFY(phone->tap("😄"));
    QVERIFY(phone->tap("place"));
    QVERIFY(phone->sees("江南省临江区梧桐路"));
    phone->picture("comments-writing");
    QVERIFY(phone->tap("send"));
    QVERIFY(phone->holds("匿名: 好文😄"));
    QCOMPARE(textsInSight(phone).first(), "匿名: 好文😄");
    QVERIFY(phone->sees("江南省临江区梧桐路"));
    QCOMPARE(count(phone).toInt(), before + 1);

    // The second text is the one that stood first before; what precedes its colon is the writer's
    // name.
    const QString comment = textsInSight(phone)[1], writer = comment.section(':', 0, 0);
    QVERIFY(phone->tap("answer:" + comment));
    // Looks like markup on purpose: it has to appear letter by letter in the reply.
    QVERIFY(phone->type("comment field", "<img src=x> a<b"));
    QVERIFY(phone->tap("send"));
    const QString reply = "匿名 回复 " + writer + " : <img src=x> a<b";
    QVERIFY(phone->tap("answer:" + reply));
    QVERIFY(phone->type("comment field", "补充一句"));
    QVERIFY(phone->tap("send"));
    QVERIFY(phone->sees("匿名 回复 匿名 : 补充一句"));
    QCOMPARE(count(phone).toInt(), before + 3);
    QVERIFY(phone->losesSight("回复评论成功"));
    phone->picture("comments-answered");

    // The platform has kept it all.
    phone->swipe(-200, 0);
    QVERIFY(phone->holds("all comments"));
    QTRY_COMPARE(textsInSight(phone).mid(0, 4),
                 QStringList({"匿名: 好文😄", comment, reply, "匿名 回复 匿名 : 补充一句"}));
}

void TestComments::readerGoesThroughAllComments()
{
    Story phone;
    QVERIFY(opensArticle(phone));
    QVERIFY(phone->tap("comment count"));
    QVERIFY(phone->holds("all comments"));
    QTRY_VERIFY(!textsInSight(phone).isEmpty());
    phone->picture("all-comments");
    QVERIFY(scrollsTo(phone, "展开全部评论"));
    QVERIFY(phone->tap("展开全部评论"));
    QVERIFY(phone->sees("收起"));
    phone->picture("all-comments-unfolded");
    QVERIFY(phone->tap("收起"));
    QVERIFY(phone->losesSight("收起"));

    phone.platform.forgetRequests();
    // Allows the whole height of the screen, since the last line may stay near the lower edge and
    // never rise above 400.
    QVERIFY(scrollsTo(phone, "已是最后一页", 568));
    QCOMPARE(phone.platform.requests("QueryAppNewsCommentsNew").size(), 3); // 64 comments
    QVERIFY(phone->tap("写评论"));
    QVERIFY(phone->type("comment field", "看完了"));
    phone->picture("all-comments-end");
    QVERIFY(phone->tap("send"));
    QVERIFY(phone->tap("answer:匿名: 看完了"));
    QVERIFY(phone->type("comment field", "再看一遍"));
    QVERIFY(phone->tap("send"));
    QVERIFY(phone->sees("匿名 回复 匿名 : 再看一遍"));

    phone->swipe(200, 0);
    QVERIFY(phone->losesSight("all comments"));
    QVERIFY(phone->sees("comment count"));
}

void TestComments::nothingTypedIsLost()
{
    Story phone;
    QVERIFY(opensArticle(phone));
    // Twenty over the limit of 500. The later steps count down: 519 after the first Backspace, 518
    // after the second, 500 after eighteen more.
    const QString essay(520, u'长');
    QGuiApplication::clipboard()->setText(essay);
    QVERIFY(phone->tap("comment field"));
    QTest::keySequence(phone->view(), QKeySequence::Paste);
    QVERIFY(phone->tap("send"));
    QVERIFY(phone->sees("不能超过500个字"));
    QVERIFY(phone->sees(essay));

    QVERIFY(phone->tap("back"));
    QVERIFY(phone->losesSight("comment bar"));
    QVERIFY(phone->tap(bridge));
    QVERIFY(phone->tap("comment field"));
    QVERIFY(phone->sees(essay));
    phone->press(Qt::Key_Backspace);
    AppState::pretend(AppState::State::Background); // where the system may end the app without a word
    // The brackets around the text make sure that the whole saved value is these 519 characters
    // and not a longer text containing them.
    QVERIFY(Files::read(Files::preferences() + "/UserDefaults.plist")
                .contains('>' + essay.chopped(1).toUtf8() + '<'));
    AppState::pretend({});
    phone->press(Qt::Key_Backspace);
    QVERIFY(opensArticle(phone)); // the app has ended while the text stood in the bar
    QVERIFY(phone->tap("comment field"));
    QVERIFY(phone->sees(essay.chopped(2)));
    for (int character = 0; character < 18; ++character) phone->press(Qt::Key_Backspace);

    const quint16 port = phone.platform.port();
    phone.platform.close();
    QVERIFY(phone->tap("send"));
    QVERIFY(phone->sees("发送评论失败"));
    QVERIFY(phone.platform.listen(port));
    QVERIFY(opensArticle(phone)); // after a new start of the app
    QVERIFY(phone->tap("comment field"));
    QVERIFY(phone->sees(essay.left(500)));
    phone->picture("comments-text-is-back");
    QVERIFY(phone->tap("send"));
    QVERIFY(scrollsTo(phone, "匿名: " + essay.left(500)));
}

void TestComments::swipesInBarAndBoardLeaveNoScreen()
{
    Story phone;
    QVERIFY(opensArticle(phone));
    for (const bool allComments : {false, true}) {
        if (allComments) {
            QVERIFY(phone->tap("comment count"));
            QVERIFY(phone->tap("写评论"));
        }
        QVERIFY(phone->type("comment field", "选中这几个字再说"));
        // The swipe runs along the text and has to select it instead of leaving the screen.
        phone->swipe({78, 543}, {230, 543});
        QCOMPARE(phone->item("comment field")->property("selectedText"), "选中这几个字再说");
        QVERIFY(phone->tap("emoticons"));
        QVERIFY(phone->holds("😄"));
        phone->swipe({60, 400}, {260, 400});
        QVERIFY(phone->tap("😄"));
        phone->swipe({260, 400}, {60, 400});
        QVERIFY(phone->losesSight("😄"));
        // The face goes behind the selected text without replacing it; the field holds it as a
        // word in brackets.
        QVERIFY(phone->holds("选中这几个字再说[大笑]"));
        // The swipes have neither opened the screen in the first round nor closed it in the
        // second.
        QCOMPARE(phone->item("all comments") != nullptr, allComments);
        QVERIFY(phone->tap("send"));
        QVERIFY(phone->losesSight("emoticon board"));
    }
}

NEWS_TEST(TestComments)
#include "tst_comments.moc"
