/*
 * Plays through the feedback conversation as its reader meets it: by taps, typing and pulls on an
 * AboutStand, checked against what the screen shows and what the service was sent. The first three
 * tests need no phone and work directly on the dates, the bubble sizes and the list of entries.
 * The others prepare a failure or an answer on the platform, open the screen, and then wait, since
 * requests come back later than the tap that caused them. Each test makes its own phone, but the
 * clock, the text measurer and the keyboard are shared, so whoever changes one of them puts it
 * back.
 */
#include "AboutStand.h"
#include "TestMain.h"

#include <QAbstractItemModelTester>
#include <QJsonArray>
#include <QJsonDocument>
#include <QSignalSpy>
#include <about/feedback/ZVFeedback.h>
#include <about/feedback/ZVFeedbackViewController.h>
#include <core/doors/AccountDoors.h>
#include <kit/device/Keyboard.h>
#include <kit/storage/Files.h>
#include <session/ZVMessageEntity.h>

using platform::Failure;

namespace {

// Requests are looked up, answered and made to fail by these names, so they have to match what the
// engine sends letter by letter.
const QString listing = "GetFeedbackWithReplyInfo", submitting = "SubmitAppFeekback";
// The oldest and the newest text of the first page that the service gives. After opening only the
// newest is in view; the oldest has to be scrolled to.
const QString firstOfPage =
    "在地铁里没有信号的时候，看过的文章还能打开，这一点很好。要是图集也能这样就更好了。";
const QString lastOfPage = "图集的最后一张有时候加载不出来。";
const QString announcement = "您有一条新的反馈消息.....";

// Null while no screen is open, as value(0) of an empty list is null and the cast keeps it so.
// Tests use that to check that nothing was opened.
ZVFeedbackViewController *screenOf(AboutStand &phone)
{
    return qobject_cast<ZVFeedbackViewController *>(phone.root->childControllers().value(0));
}

// Moves no clock of its own, so it suits a notice that ends with its request. For one that ends by
// time there is signSays().
bool isQuiet()
{
    return Phone::waitFor([] { return Hud::texts().isEmpty(); });
}

// The bar is there before the first page is, so the wait for quiet is what makes sure that the
// rows have arrived when a test looks at them.
bool opensForThePresentReader(AboutStand &phone)
{
    return phone->tap("意见反馈") && phone->holds("feedback bar") && isQuiet();
}

// Logs in whoever is present, so it also changes back to this reader after phone.logIn() has
// brought in another one.
bool opens(AboutStand &phone) { return phone.logIn("ashu", "lanwan3") && opensForThePresentReader(phone); }

// Goes back, and waits until the screen is gone.
bool leaves(AboutStand &phone)
{
    // Empties itself when the screen is deleted, which happens only after the slide. The clock is
    // therefore moved on in each round of the wait.
    const QPointer<QObject> screen = screenOf(phone);
    return phone->tap("back") && Phone::waitFor([&] {
               Clock::advance(ScreenList::slideTime);
               return !screen;
           });
}

// The sign comes to these words, and goes a second later.
bool signSays(const QString &text)
{
    // The text has to be the only one: a notice of progress beside it keeps the first wait going.
    // Only then does time move, or the sign could be gone before it was seen.
    return Phone::waitFor([&] { return Hud::texts() == QStringList{text}; }) && Phone::waitFor([] {
               Clock::advance(1'000);
               return Hud::texts().isEmpty();
           });
}

QStringList wordsOf(const RecordList<ZVFBMessageFrame> *rows)
{
    QStringList words;
    for (const ZVFBMessageFrame &row : rows->records()) words << row.content.plain();
    return words;
}

// The notice travels as JSON text in an array of one, inside a message under the key "message".
// Code and xns together decide whether the feedback screen listens; the default xns is the one it
// answers to.
void pushNotice(const QJsonObject &notice, const QString &xns = "XNS_CLIENT_MSG")
{
    ZVMessageEntity message{.xns = xns};
    message.msgBodyArr = QJsonArray{QString(QJsonDocument(notice).toJson())};
    NotificationCenter::instance().post(Notifications::pushMessage, {},
                                        {{"message", QVariant::fromValue(message)}});
}

// Tells an open screen that feedback 7 has been answered, which makes it announce the news and
// load its list again.
void pushAnswer()
{
    pushNotice({{"Code", "User_Feedback"}, {"Id", "7"}, {"subDate", "2014/10/16 10:00:00"}});
}

// Both conditions are needed, in this order: before the pull has taken effect the refresh is not
// busy either, so isBusy() alone could end the wait before anything was asked.
bool pullsDown(AboutStand &phone, const std::function<bool()> &asked)
{
    phone->swipe({20, 100}, {20, 400});
    return Phone::waitFor([&] { return asked() && !screenOf(phone)->refresh()->isBusy(); });
}

// One bubble of the reader's own whose text is the id, so that wordsOf() reads as a list of ids.
FeedbackEntry entry(const QString &id) { return {id, {}, {{ZVFBMessage::Own, {}, id}}}; }

} // namespace

// The conversation with the app's operators.
class TestFeedback : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    // Qt Test runs these slots in the order of their declaration. One that ends in _data fills the
    // table for the test of that name, which then runs once for each row.
    void datesAreReadAndShifted();
    void bubblesFollowTheirText();
    void answersThatOvertakeEachOtherLoseNothing();
    void openingNeedsAUser();
    void olderOnesComeInAboveAndThePlaceStays();
    void failedFirstLoadLeavesAnEmptyList();
    void failedFirstLoadIsRepeated_data();
    void failedFirstLoadIsRepeated();
    void silentServiceHoldsNobody();
    void noMoreThanAskedForIsShown();
    void feedbackIsSentOnceAndAsWritten();
    void failedFeedbackStaysInTheBar_data();
    void failedFeedbackStaysInTheBar();
    void anExpiredSessionIsRenewed();
    void unsentWordsWaitForTheirWriter();
    void textOnItsWayNeedsNoWriter_data();
    void textOnItsWayNeedsNoWriter();
    void barGrowsAndFollowsTheKeyboard();
    void noticeReloadsAndLeavesTheWriterAlone();
    void strangeTextsAreShownLiterally();
    void closedScreenHearsNothing();
};

// 1413463878483 milliseconds are 12:51:18 UTC on that day, and the offset of eight hours makes it
// 20:51:18. A value that is absent counts as zero and gives 08:00 on the first day of 1970, while
// a text that cannot be read gives an empty one.
void TestFeedback::datesAreReadAndShifted()
{
    using namespace FeedbackDates;
    QCOMPARE(displayText("/Date(1413463878483+0800)/"), "2014-10-16 20:51:18");
    QCOMPARE(displayText(QJsonValue::Undefined), "1970-01-01 08:00:00");
    for (const char *unreadable : {"", "yesterday", "/Date(12+0800)/"}) QCOMPARE(displayText(unreadable), "");

    // The answer to a submission is split at its ampersands into a word, the id and the time. The
    // bubble keeps the time as written; the submit date lies eight hours earlier, so 10:00 is
    // displayed as 02:00.
    const FeedbackEntry whole = FeedbackEntry::sent("x", "thanks&7&2014/10/16 10:00:00");
    QCOMPARE(whole.feedbackId, "7");
    QCOMPARE(whole.bubbles[0].time, "2014-10-16 10:00:00");
    QCOMPARE(displayText(whole.submitDate), "2014-10-16 02:00:00");
    QCOMPARE(FeedbackEntry::sent("x", "thanks&7&soon").bubbles[0].time, "");

    // With two parts instead of three the id is not taken over, although a 7 is there, and the
    // bubble gets the present time. The clock runs again before the comparisons, since a failing
    // QCOMPARE leaves the function at once.
    Clock::stopAt(QDateTime({2020, 1, 2}, {3, 4, 5}));
    const FeedbackEntry brief = FeedbackEntry::sent("x", "thanks&7");
    Clock::stopAt({});
    QCOMPARE(brief.feedbackId, "");
    QCOMPARE(brief.bubbles[0].time, "2020-01-02 03:04:05");
}

void TestFeedback::bubblesFollowTheirText()
{
    // No two of these words fit a line, and none is broken.
    const QStringList words(4, QString(10, u'm'));
    const auto heightOf = [](const QString &text) {
        return ZVFBMessageFrame::of({.content = text}, {}, 320).cellHeight;
    };
    // Equal heights mean that the text wraps at its spaces into the same four lines that the line
    // breaks give.
    QCOMPARE(heightOf(words.join(' ')), heightOf(words.join('\n')));

    // Every character is a square of the font's size.
    TextMeasurer::replace([](const QString &text, const TextMeasurer::Style &style, double width) {
        // Only this one character has a width, so sizes can be worked out by hand: 30 of them at
        // 13 pixels are 390 long and, in the width of a reply, make three lines, 39 high.
        const double length = text.count(u'字') * style.pixelSize;
        return QSizeF(qMin(length, width), std::ceil(length / width) * style.pixelSize);
    });
    // Puts the real measurer back even when a comparison fails and returns early; later tests
    // would otherwise measure in squares.
    const auto restore = qScopeGuard([] { TextMeasurer::replace({}); });
    const auto frame = [](ZVFBMessage::Type type, int length) {
        return ZVFBMessageFrame::of({type, "字字字", QString(length, u'字')}, {}, 320);
    };
    const ZVFBMessageFrame own = frame(ZVFBMessage::Own, 1), reply = frame(ZVFBMessage::Reply, 30);
    // The bubble of one character ends at 142 + 174 = 316, four short of the width of 320. Its
    // height of 68 is one line of 13, the time's 10 and a fixed 45. The time, three characters of
    // 10, is 30 wide and is placed within the bubble, not within the row.
    QCOMPARE(own.contentF, QRectF(142, 2, 174, 13 + 10 + 45));
    QCOMPARE(own.timeF, QRectF(174 - 30 - 30, 68 - 10 - 15, 30, 10));
    QCOMPARE(reply.contentF, QRectF(4, 2, 220, 39 + 10 + 45));
    // Two above and two below the bubble: 94 + 4 = 98.
    QCOMPARE(reply.cellHeight, 39 + 10 + 49);
    QVERIFY(own.ifSpecialHandle && !reply.ifSpecialHandle && own.textPlace.x() == 15 &&
            reply.textPlace.x() == 25);
}

// Whoever asks the service takes now() first and hands it in with the answer, so the conversation
// can tell what has happened since the question. The three marks here are taken in one order and
// their answers come in another.
void TestFeedback::answersThatOvertakeEachOtherLoseNothing()
{
    FeedbackConversation talk(nullptr);
    const QAbstractItemModelTester tester(talk.rows());
    const auto firstLoad = talk.now(), olderPage = talk.now(), reload = talk.now();
    talk.append(entry("sent"));
    // "sent" was appended after this reload had been asked for, so the answer cannot know it and
    // it is kept at the end.
    talk.replace({entry("b"), entry("c")}, reload);
    // Both answers were asked for before the reload that has already been shown. The first would
    // bring back an old list, and the second would join a page to a first row that is gone, so
    // neither changes anything.
    talk.replace({entry("stale")}, firstLoad);
    talk.prepend({entry("gap")}, olderPage);
    QCOMPARE(wordsOf(talk.rows()), QStringList({"b", "c", "sent"}));

    // A page asked for after the reload does go in above.
    talk.prepend({entry("a")}, talk.now());
    QCOMPARE(talk.entries().first().feedbackId, "a");
    // Now the answer knows "sent" and "quick": neither may be doubled, whether the list or the
    // late confirmation brings it. What the new list lacks, "a" and "b", goes.
    talk.replace({entry("c"), entry("sent"), entry("quick")}, talk.now());
    talk.append(entry("quick"));
    QCOMPARE(wordsOf(talk.rows()), QStringList({"c", "sent", "quick"}));
}

void TestFeedback::openingNeedsAUser()
{
    AboutStand phone;
    int logins = 0;
    // Takes the place of the login page, so the tap is only counted and no screen may open behind
    // it.
    AccountDoors::open().login = [&](ViewController *) { ++logins; };
    QVERIFY(phone->sees("版本号:3.2") && phone->tap("意见反馈"));
    phone->picture("about");
    QVERIFY(logins == 1 && !screenOf(phone));

    ZVFeedback *library = ZVFeedback::sharedZVFeedback();
    // There is no credential here. The parameters below have one but no name or package, and are
    // accepted, so the credential is required.
    library->showZVFeedbackViewOnParentView(phone.root, {.appID = "app", .userID = "user"});
    QCOMPARE(phone.told(), "参数不正确，无法显示意见反馈界面");
    QVERIFY(!screenOf(phone));

    // Name and package may be missing, and a second opening takes the place of the first.
    library->setZVFBCustomColor({});
    const FeedbackParameters nameless{"app", "user", "", {}, "credential"};
    for (int times = 0; times < 2; ++times) library->showZVFeedbackViewOnParentView(phone.root, nameless);
    QCOMPARE(phone.root->childControllers().size(), 1);
    // With no custom colour set the bar falls back to red.
    QCOMPARE(screenOf(phone)->nav()->color(), Qt::red);
    // Sent without a screen, to see what becomes of the gaps: the missing name goes out as an
    // empty text, the missing package as the word null between two more characters.
    ZVFBNetEngine::submit(nameless, "x", &phone.context, [](const LibraryReply &) {});
    QVERIFY(Phone::waitFor([&] { return !phone.sent(submitting).isEmpty(); }));
    QVERIFY(phone.sent(submitting)[0].contains(QRegularExpression("'AppPackageId':'.null.'.*'UserName':''")));
    QCOMPARE(phone.platform.requests(submitting)[0].header("ApplicationContext"),
             UserControl::applicationContext());
}

void TestFeedback::olderOnesComeInAboveAndThePlaceStays()
{
    AboutStand phone;
    QVERIFY(opens(phone) && phone->sees(lastOfPage) && !phone->item(firstOfPage));
    phone->picture("feedback");
    // Brings the top into view, where a pull can begin.
    Q_EMIT screenOf(phone)->refresh()->topWanted(false);
    QVERIFY(phone->holds(firstOfPage));
    // The first load names no entry to start from, only the size of the page. The bodies are given
    // here with single quotes in place of double ones.
    QCOMPARE(phone.sent(listing), {"{'parasDto':{'AppId':'APP','UserId':'USER','Size':20}}"});
    const auto *rows = screenOf(phone)->rows();
    const QString firstId = rows->at(0).feedbackId;

    // The finger stays down, so that the hint to let go can be seen; nothing is loaded before the
    // release.
    phone->drag({20, 100}, {20, 400});
    QVERIFY(phone->sees("松开即可刷新..."));
    phone->release({20, 400});
    QVERIFY(Phone::waitFor([&] { return wordsOf(rows).first() == "刚装上，界面很清爽。"; }));
    // The older page went in above without moving the view: the former first text is still there
    // and the new first one is out of sight.
    QVERIFY(phone->holds(firstOfPage) && !phone->item("刚装上，界面很清爽。"));
    // Type 1 asks for what is older than the entry named. The id is captured to compare it with
    // the first row, and the single dots match the brackets and the plus sign of the date.
    const QRegularExpression olderThan(
        "'APP','FeedbackId':'(.*)','UserId':'USER','SubmitDate':'/Date.\\d{13}.0800./','Type':'1','Size':20}}");
    QCOMPARE(olderThan.match(phone.sent(listing).last()).captured(1), firstId);

    // The next pull asks for what is before the new first one, and there is nothing.
    const int count = rows->count();
    Q_EMIT screenOf(phone)->refresh()->topWanted(false);
    QVERIFY(phone->holds("刚装上，界面很清爽。") &&
            pullsDown(phone, [&] { return phone.sent(listing).size() == 3; }));
    // Three requests by now: the opening and two pulls. The last one starts from the row that the
    // first pull put on top, and its empty answer removes nothing.
    QCOMPARE(olderThan.match(phone.sent(listing).last()).captured(1), rows->at(0).feedbackId);
    QCOMPARE(rows->count(), count);
}

void TestFeedback::failedFirstLoadLeavesAnEmptyList()
{
    AboutStand phone;
    // The body holds a readable list, but the status is 201, and that already counts as a failure.
    phone.answer(listing, R"([{"FeedbackContent":"x"}])", 201);
    QVERIFY(phone.logIn("ashu", "lanwan3") && phone->tap("意见反馈") && signSays("初始化意见反馈信息失败"));
    QVERIFY(phone->holds("feedback bar") && screenOf(phone)->rows()->count() == 0);
    // As long as no first page has come, a pull repeats the first load, so its failure has the
    // same words as before.
    phone.answer(listing, R"({"IsSuccess":false})");
    QVERIFY(pullsDown(phone, [&] { return phone.sent(listing).size() == 2; }));
    QVERIFY(signSays("初始化意见反馈信息失败"));
    phone.platform.heal();
    QVERIFY(pullsDown(phone, [&] { return phone.sent(listing).size() == 3; }) && isQuiet());
    QVERIFY(phone->holds(lastOfPage));
}

void TestFeedback::failedFirstLoadIsRepeated_data()
{
    QTest::addColumn<bool>("byLogin");
    QTest::newRow("after a login") << true;
    QTest::newRow("by a tap") << false;
}

// The screen stays open after the failure. Either a new login makes it load again by itself, or
// the reader taps the words shown in place of the list.
void TestFeedback::failedFirstLoadIsRepeated()
{
    QFETCH(bool, byLogin);
    AboutStand phone;
    phone.platform.fail(listing, {Failure::Status});
    QVERIFY(phone.logIn("ashu", "lanwan3") && phone->tap("意见反馈") && signSays("初始化意见反馈信息失败"));
    phone.platform.heal();
    QVERIFY(byLogin ? phone.logIn("ashu", "lanwan3") : phone->tap("数据加载失败啦！点击页面刷新"));
    QVERIFY(phone->holds(lastOfPage) && isQuiet());
}

void TestFeedback::silentServiceHoldsNobody()
{
    AboutStand phone;
    // No answer ever comes, so the notice of progress stays. It must not keep the reader from
    // going back, and it has to go with the screen.
    phone.platform.fail(listing, {Failure::Silence});
    QVERIFY(phone.logIn("ashu", "lanwan3") && phone->tap("意见反馈") && phone->holds("feedback bar"));
    QVERIFY(Hud::texts() == QStringList{"请稍候，努力加载ing....."} && phone->tap("back"));
    QVERIFY(phone->losesSight("feedback") && Hud::texts().isEmpty());

    phone.platform.heal();
    QVERIFY(opens(phone));
    phone.platform.fail(listing, {Failure::Silence});
    // This time it is the reload after a notice that hangs. Writing and sending go on meanwhile,
    // and as the announcement may still be up, the thanks need only be among the texts.
    pushAnswer();
    QVERIFY(Hud::texts() == QStringList{announcement} && phone->type("feedback field", "写着呢"));
    QVERIFY(phone->tap("send") && Phone::waitFor([] { return Hud::texts().contains("感谢您的反馈"); }));
}

// 3000 entries come back for a request of 20. The newest are kept, numbers 2981 to 3000.
void TestFeedback::noMoreThanAskedForIsShown()
{
    AboutStand phone;
    QJsonArray flood;
    for (int number = 1; number <= 3'000; ++number)
        flood.append(QJsonObject{{"FeedbackId", QString::number(number)},
                                 {"FeedbackContent", u"第%1条"_s.arg(number)}});
    phone.answer(listing, QJsonDocument(flood).toJson());
    QVERIFY(opens(phone));
    const QStringList shown = wordsOf(screenOf(phone)->rows());
    QVERIFY(shown.size() == 20 && shown.last() == "第3000条");
}

void TestFeedback::feedbackIsSentOnceAndAsWritten()
{
    AboutStand phone;
    QVERIFY(opens(phone) && phone->tap("send") && signSays("请填写反馈内容"));
    // Quotes and a backslash that JSON must escape, markup that must not be rendered and a
    // placeholder that must not be filled in.
    const QString text = R"(他说"好",路径是 C:\新闻 & <b>%@</b>)";
    QVERIFY(phone->type("feedback field", text));
    phone->press(Qt::Key_Return);
    // A second send right after the first. The comparison with a list of one body below shows that
    // only one request went out.
    screenOf(phone)->messageInputView()->messageInputTextView()->send();
    QVERIFY(signSays("感谢您的反馈") && phone->holds(text) && phone->sees("发送新反馈"));
    QCOMPARE(
        phone.sent(submitting),
        {"{'feedbackDto':{'AppId':'APP','AppPackageId':'" + NetEngine::packageId() +
         R"(','ClientVersion':'7.0','Description':'他说\'好\',路径是 C:\\新闻 & <b>%@</b>','UserName':'ashu',)"
         "'PhoneModel':'Phone','PhoneOS':'Phone OS','ProcessState':'0','UserId':'USER','OpinionInfoType':0}}"});
    // Two spaces are a text here and are sent as they are; only the empty field is refused.
    QVERIFY(phone->type("feedback field", "  ") && phone->tap("send") && signSays("感谢您的反馈"));
    QCOMPARE(wordsOf(screenOf(phone)->rows()).last(2), QStringList({text, "  "}));
}

void TestFeedback::failedFeedbackStaysInTheBar_data()
{
    QTest::addColumn<Failure::Kind>("failure");
    QTest::newRow("status") << Failure::Status;
    QTest::newRow("refused") << Failure::Refusal;
    QTest::newRow("a page") << Failure::Html;
}

void TestFeedback::failedFeedbackStaysInTheBar()
{
    QFETCH(Failure::Kind, failure);
    AboutStand phone;
    // Fails once only, so the second tap on the same text gets through.
    phone.platform.fail(submitting, {failure}, 1);
    QVERIFY(opens(phone) && phone->type("feedback field", "图片打不开"));
    const int count = screenOf(phone)->rows()->count();
    QVERIFY(phone->tap("send") && signSays("提交意见反馈失败"));
    QCOMPARE(phone.textOf("feedback field"), "图片打不开");
    // The text is already in the stored preferences while it stands in the bar, so it does not
    // depend on the screen.
    QVERIFY(Files::read(Files::preferences() + "/UserDefaults.plist").contains("图片打不开"));
    QCOMPARE(screenOf(phone)->rows()->count(), count);
    QVERIFY(phone->tap("send") && signSays("感谢您的反馈"));
}

void TestFeedback::anExpiredSessionIsRenewed()
{
    AboutStand phone;
    QVERIFY(opens(phone) && phone->type("feedback field", "隔了一天才发"));
    phone.platform.expireSessions();
    // Forgets the login that opens() made, so that the counts below hold renewals only.
    phone.platform.forgetRequests();
    QVERIFY(phone->tap("send") && signSays("感谢您的反馈") && phone->holds("隔了一天才发"));

    // The new session does for the calls that still carry the old one, until it has expired as well.
    pushAnswer();
    QVERIFY(signSays(announcement));
    // One renewal so far: the reload met the expired session's successor and needed no login of
    // its own.
    QCOMPARE(phone.sent("login").size(), 1);
    phone.platform.expireSessions();
    pushAnswer();
    QVERIFY(signSays(announcement));
    QCOMPARE(phone.sent("login").size(), 2);

    // Nobody asks without end.
    phone.platform.fail(submitting, {Failure::Body, 401, "{}"});
    phone.platform.forgetRequests();
    QVERIFY(phone->type("feedback field", "又一条") && phone->tap("send") && signSays("提交意见反馈失败"));
    // One attempt, one repetition after the renewal, and then the failure is told.
    QCOMPARE(phone.sent(submitting).size(), 2);
}

void TestFeedback::unsentWordsWaitForTheirWriter()
{
    AboutStand phone;
    QVERIFY(opens(phone) && phone->type("feedback field", "写到一半") && leaves(phone));
    QVERIFY(opens(phone) && phone.textOf("feedback field") == "写到一半");

    // Somebody else does not get them, and what was sent does not come back.
    QVERIFY(phone.logIn() && phone->losesSight("feedback") && opensForThePresentReader(phone));
    QCOMPARE(phone.textOf("feedback field"), "");
    // Nothing is typed here. The send succeeds because the first writer's words are back in the
    // field; an empty one would be refused.
    QVERIFY(leaves(phone) && opens(phone) && phone->tap("send") && signSays("感谢您的反馈"));
    QVERIFY(leaves(phone) && opens(phone) && phone.textOf("feedback field") == "");
}

// The last column is what the field holds in the end. A text that failed comes back, and when
// something new was begun meanwhile it goes before that, on a line of its own.
void TestFeedback::textOnItsWayNeedsNoWriter_data()
{
    QTest::addColumn<bool>("arrives");
    QTest::addColumn<bool>("isBack");
    QTest::addColumn<QString>("meanwhile");
    QTest::addColumn<QString>("unsent");
    QTest::newRow("it arrives") << true << false << ""
                                << "";
    QTest::newRow("it arrives while another one is written") << true << true << "又一条"
                                                             << "又一条";
    QTest::newRow("it fails") << false << false << ""
                              << "写好了";
    QTest::newRow("it fails before its writer") << false << true << ""
                                                << "写好了";
    QTest::newRow("it fails while another one is written") << false << true << "又一条"
                                                           << "写好了\n又一条";
}

void TestFeedback::textOnItsWayNeedsNoWriter()
{
    QFETCH(bool, arrives);
    QFETCH(bool, isBack);
    QFETCH(QString, meanwhile);
    QFETCH(QString, unsent);
    AboutStand phone;
    const auto written = [&] { return phone.textOf("feedback field"); };
    // The service takes the request but holds its answer back, which leaves time to go away, come
    // back and write.
    phone.platform.fail(submitting, {Failure::Late}, 1);
    QVERIFY(opens(phone) && phone->type("feedback field", "写好了") && phone->tap("send"));
    QVERIFY(Phone::waitFor([&] { return phone.sent(submitting).size() == 1; }));
    QVERIFY(Hud::texts() == QStringList{"请稍候....."} && leaves(phone) && Hud::texts().isEmpty());
    // While the text is on its way the field is empty, so it cannot be sent twice by mistake.
    if (isBack) QVERIFY(opens(phone) && written() == "");
    if (!meanwhile.isEmpty()) QVERIFY(phone->type("feedback field", meanwhile));

    if (arrives) {
        phone.platform.sendLateAnswers();
        const QString file = Files::preferences() + "/UserDefaults.plist";
        QVERIFY(Phone::waitFor([&] { return !Files::read(file).contains("写好了"); }));
    } else {
        // Cutting the connection is what makes the waiting request fail. The service then listens
        // on the same port again, so that the app finds it.
        phone.platform.close();
        QVERIFY(phone.platform.listen(phone.platform.port()));
        // The first one may take a connection that has just been cut.
        QVERIFY(phone.logIn("ashu", "lanwan3") || phone.logIn("ashu", "lanwan3"));
        // An open, empty field gets the failed text back without being opened anew.
        if (isBack && meanwhile.isEmpty()) QVERIFY(Phone::waitFor([&] { return written() == unsent; }));
    }
    QVERIFY(Hud::texts().isEmpty());
    if (isBack) QVERIFY(leaves(phone));
    QVERIFY(opens(phone));
    QCOMPARE(written(), unsent);
    // The list has just been loaded again, so this row comes from the service. It is there once
    // even where only the answer was lost.
    QCOMPARE(wordsOf(screenOf(phone)->rows()).count("写好了"), 1);
}

void TestFeedback::barGrowsAndFollowsTheKeyboard()
{
    AboutStand phone;
    Keyboard::instance().setOwnHeight(216);
    const auto restore = qScopeGuard([] { Keyboard::instance().setOwnHeight(0); });
    phone.answer(listing, "[]");
    QVERIFY(opens(phone));
    const QQuickItem *bar = phone->item("feedback bar"), *list = phone->item("conversation");
    QVERIFY(bar->y() == 568 - 45 && list->y() == 64);
    QVERIFY(phone->type("feedback field", QString(100, u'长')));
    // The bar has grown by 36, from 45 to 81, and stands on the keyboard. The list keeps its size
    // and is moved up by the keyboard and the growth together, to -188.
    QVERIFY(bar->height() == 81 && bar->y() == 568 - 216 - 81 && list->y() == 64 - 216 - 36);
    // A tap on the conversation closes the keyboard, but the bar keeps the height that its text
    // needs.
    QTest::mouseClick(phone->view(), Qt::LeftButton, {}, {160, 150});
    QCOMPARE(bar->y(), 568 - 81);

    ZVMessageTextView field;
    // Forty characters are too many. The cut leaves no spaces before the dots, so 24 letters and
    // the three dots remain.
    field.setPlaceHolder(QString(24, u'x') + QString(16, u' '));
    QCOMPARE(field.placeholder(), QString(24, u'x') + "...");
    QCOMPARE(ZVMessageTextView::numberOfLinesForMessage(QString(66, u'x')), 3);
}

void TestFeedback::noticeReloadsAndLeavesTheWriterAlone()
{
    AboutStand phone;
    QVERIFY(opens(phone) && phone->type("feedback field", "写到"));
    Q_EMIT screenOf(phone)->refresh()->topWanted(false);
    const auto *rows = screenOf(phone)->rows();
    // Three messages that are none of its business: another code, another channel, and one without
    // any content.
    pushNotice({{"Code", "User_Reg"}});
    pushNotice({{"Code", "User_Feedback"}}, "XNS_CHAT_MSG");
    NotificationCenter::instance().post(Notifications::pushMessage);
    QVERIFY(Hud::texts().isEmpty());

    phone.platform.console("push feedback 已经修好了");
    // The id carries quotes that would add a second Size to the request if they were not escaped.
    // The typing goes on during the reload, which must take neither the text nor the focus.
    pushNotice({{"Code", "User_Feedback"}, {"Id", R"(7","Size":"1)"}, {"subDate", "2014/10/16 10:00:00"}});
    phone.keyIn("一半");
    QVERIFY(signSays(announcement));
    QCOMPARE(wordsOf(rows).last(), "已经修好了");
    QCOMPARE(phone.textOf("feedback field"), "写到一半");
    QVERIFY(phone->holds(firstOfPage));
    // Type 3 asks for the reload. The date is 18:00 UTC of the day before, which is 02:00 at
    // +0800, eight hours before the 10:00 of the notice.
    QCOMPARE(phone.sent(listing).last(),
             R"({'parasDto':{'AppId':'APP','FeedbackId':'7\',\'Size\':\'1','UserId':'USER',)"
             "'SubmitDate':'/Date(1413396000000+0800)/','Type':'3','Size':20}}");

    const QStringList before = wordsOf(rows);
    // An empty list in answer to a reload counts as a failure, and the rows stay as they were.
    phone.answer(listing, "[]");
    pushAnswer();
    QVERIFY(signSays("获取意见反馈信息失败"));
    QCOMPARE(wordsOf(rows), before);
}

void TestFeedback::strangeTextsAreShownLiterally()
{
    AboutStand phone;
    const QString marked = "<img src=x>[大笑] http://a.example 👨‍👩‍👧 مرحبا";
    // A reply 501 lines high with a time that cannot be read. Beside it the list holds an empty
    // object, a bare number and a number as content, and none of them may keep the others from
    // being shown.
    const QJsonArray answers{QJsonObject{{"Content", QString(500, u'\n') + "完"}, {"SubTime", "never"}}};
    const QJsonArray list{QJsonObject{{"FeedbackContent", marked}}, QJsonObject(), 5,
                          QJsonObject{{"FeedbackContent", 12}, {"ReplyInfoList", answers}}};
    phone.answer(listing, QJsonDocument(list).toJson());
    QVERIFY(opens(phone) && phone->item("conversation")->property("atYEnd").toBool());
    Q_EMIT screenOf(phone)->refresh()->topWanted(false);
    QVERIFY(phone->sees(marked) && phone->sees("12"));
    // The address in the text is not made into a link.
    QVERIFY(screenOf(phone)->rows()->at(0).content.links().isEmpty());
    phone->picture("feedback-strange");
    QVERIFY(phone->type("feedback field", "最后") && phone->tap("send") && signSays("感谢您的反馈"));
    QVERIFY(phone->holds("最后"));
}

void TestFeedback::closedScreenHearsNothing()
{
    AboutStand phone;
    QVERIFY(opens(phone));
    const QPointer<QObject> screen = screenOf(phone);
    QVERIFY(phone->tap("back"));
    // The screen still exists while it slides out, so this is the moment at which it could wrongly
    // answer the notice.
    pushAnswer();
    QVERIFY(Hud::texts().isEmpty());
    Clock::advance(ScreenList::slideTime);
    QVERIFY(Phone::waitFor([&] { return !screen; }));
    QCOMPARE(phone.sent(listing).size(), 1);

    // Nobody else gets to read or write in it.
    QVERIFY(phone->tap("意见反馈") && phone->holds(lastOfPage));
    QVERIFY(phone.logIn() && phone->losesSight("feedback"));

    // A login lets a failed list try again, but not that of a former reader.
    phone.platform.fail(listing, {Failure::Status}, 1);
    QVERIFY(phone->tap("意见反馈") && signSays("初始化意见反馈信息失败"));
    phone.platform.forgetRequests();
    QVERIFY(opens(phone));
    // The one request is that of the newly opened screen; the failed one of the former reader did
    // not join in.
    QCOMPARE(phone.sent(listing).size(), 1);
}

NEWS_TEST(TestFeedback)
#include "tst_feedback.moc"
