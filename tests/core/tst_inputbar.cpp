/*
 * Uses the comment bar as a reader would: it rises with the keyboard, grows with its text, checks
 * a text before it is sent, opens a panel or an emoticon board, and looks for the reader's place.
 * A small owner keeps what the bar sends, and a stand shows both in a window for taps, keys and
 * input method events. Clock, keyboard height, place service and connection are shared by the
 * whole program, so they are set for a test and put back after it.
 */
#include "Phone.h"
#include "TestMain.h"

#include <QClipboard>
#include <QSignalSpy>
#include <core/writing/input/InputBoxView.h>
#include <kit/Clock.h>
#include <kit/device/Device.h>
#include <kit/device/Keyboard.h>
#include <kit/dialogs/Alert.h>
#include <kit/dialogs/Hud.h>
#include <kit/screens/NavigationController.h>
#include <kit/storage/Files.h>
#include <kit/storage/PropertyList.h>
#include <kit/text/TextMeasurer.h>
#include <platform/Platform.h>
#include <session/Endpoints.h>

namespace {

// The lowest strip of a screen 568 high. A keyboard of 216 moves it up to y = 302.
constexpr QRectF resting{0, 518, 320, 50};
const QString tooLong = "不能超过500个字";

// A screen with a comment bar at its bottom, that keeps what it is told to send.
class Writer : public NavigationController, public InputTextDelegate
{
public:
    Writer() : NavigationController(new ViewController)
    {
        bar->setInputTextDelegate(this);
        addChild(bar);
    }

    void sendMessageWithString(const QString &text) override
    {
        // A text that arrives while the bar still has the keyboard is recorded as other words, so
        // comparing sent with the text also checks that the bar ends the editing before it calls
        // its owner.
        sent.append(bar->isFirstResponder() ? "while editing" : text);
    }
    void resetCustomKeyBoardStyle() override { ++rests; }

    InputBoxView *bar = new InputBoxView(resting);
    QStringList sent;
    int rests = 0;
};

class BarStand
{
public:
    QQuickItem *field() const { return phone.item("comment field"); }
    QString shownText() const { return field()->property("text").toString(); }
    bool paste(const QString &text)
    {
        QGuiApplication::clipboard()->setText(text);
        // The field is tapped just when it is not being edited, since another tap could move the
        // caret and the text would land elsewhere.
        if (!bar->isFirstResponder() && !phone.tap("comment field")) return false;
        QTest::keySequence(phone.view(), QKeySequence::Paste);
        return true;
    }
    // What an input method does: it shows letters that are no text yet, and turns them into characters.
    static void compose(const QString &letters, const QString &committed = {})
    {
        // The event goes to whatever holds the focus, so a field must be in editing before this is
        // called.
        QInputMethodEvent event(letters, {});
        event.setCommitString(committed);
        QCoreApplication::sendEvent(QGuiApplication::focusObject(), &event);
    }

    Writer *writer = new Writer;
    InputBoxView *bar = writer->bar;
    Phone phone{writer};
};

} // namespace

class TestInputBar : public NewsTest
{
    Q_OBJECT
    void beforeEach() override;

private Q_SLOTS:
    void initTestCase();
    void cleanup();

    void controlsFollowTheEditing();
    void sendingChecksTheText_data();
    void sendingChecksTheText();
    void characterAfterTheLimitIsRefused();
    void inputMethodLosesNothing();
    void growsWithTheTextAndShrinks();
    void fieldShowsAllThatWasMeasured();
    void restingDraftShowsOneWholeLine();
    void transientBarLeavesWithTheKeyboard();
    void panelOpensAboveTheStrip();
    void keyboardServesOneBar();
    void boardTakesTurnsWithTheKeys();
    void boardTurnsPagesAndRemembers();
    void placeIsFoundKeptAndDropped();
    void placeIsNotFound_data();
    void placeIsNotFound();
    void placeIsNotSoughtWithoutLeaveOrNetwork();

private:
    platform::Platform m_platform{QString()}; // so that there is a network
};

void TestInputBar::initTestCase()
{
    // The platform has to listen before its port is handed on to the endpoints.
    QVERIFY(m_platform.listen());
    Endpoints::setLocalPorts(m_platform.port());
}

// Time stands still until Clock::advance moves it, so the tests of the place can ask for a single
// millisecond.
void TestInputBar::beforeEach() { Clock::stopAt(QDateTime::currentDateTime()); }

// These settings outlive a bar, and Qt Test calls cleanup after a failed test as well. The recent
// emoticons are kept in a file, which would otherwise decide what a later board shows.
void TestInputBar::cleanup()
{
    Keyboard::instance().setOwnHeight(0);
    TextMeasurer::replace({});
    Location::setAllowed(true);
    Location::setOutcome(Location::Outcome::Found);
    Device::values() = {};
    QFile::remove(Files::documents() + "/expressionLiShi.plist");
}

void TestInputBar::controlsFollowTheEditing()
{
    Keyboard::instance().setOwnHeight(216);
    BarStand stand;
    const auto seen = [&] {
        // The names come out in the order of this list, whatever their order on the screen.
        QStringList names{"comment count", "share", "more", "emoticons", "place", "send"};
        names.removeIf([&](const QString &name) { return !stand.phone.item(name); });
        return names.join(", ");
    };
    QCOMPARE(seen(), "share, more");
    stand.bar->showConnentBut(true);
    QCOMPARE(seen(), "comment count, share, more");
    QVERIFY(stand.phone.tap("share")); // this owner does not share
    stand.phone.picture("bar-resting");

    QVERIFY(stand.phone.type("comment field", "好文"));
    QCOMPARE(seen(), "emoticons, place, send");
    QCOMPARE(stand.bar->frame(), resting.translated(0, -216));
    stand.bar->setLocationBtnHidden(true);
    QCOMPARE(seen(), "emoticons, send");
    QCOMPARE(stand.bar->expressionBtn()->frame().center().x(), 31);

    stand.bar->resignFirstResponder();
    QCOMPARE(seen(), "comment count, share, more");
    QCOMPARE(stand.bar->frame(), resting);
    QCOMPARE(stand.shownText(), "好文");
    QCOMPARE(stand.writer->rests, 1);

    stand.bar->setLocationBtnHidden(false);
    stand.bar->setIsTextViewReplyClick(true);
    stand.bar->becomeFirstResponder();
    // In a reply the place button stays away, although it was made visible again just before.
    QCOMPARE(seen(), "emoticons, send");
}

void TestInputBar::sendingChecksTheText_data()
{
    QTest::addColumn<QString>("text");
    QTest::addColumn<bool>("isSent");
    QTest::addColumn<QStringList>("toasts");
    QTest::addColumn<bool>("stays");
    QTest::newRow("as typed") << " 好文\n" << true << QStringList() << false;
    // A blank text is thrown away, while the 501 characters below stay in the field to be
    // shortened.
    QTest::newRow("blank") << " \n " << false << QStringList("内容不能为空") << false;
    // 502 characters in all, but blanks at the ends do not count towards the limit. They are sent
    // all the same.
    QTest::newRow("500 between blanks") << " " + QString(500, u'字') + " " << true << QStringList() << false;
    QTest::newRow("a long paste") << QString(501, u'字') << false << QStringList(tooLong) << true;
}

void TestInputBar::sendingChecksTheText()
{
    QFETCH(QString, text);
    QFETCH(bool, isSent);
    QFETCH(bool, stays);
    BarStand stand;
    QVERIFY(stand.paste(text));
    QVERIFY(stand.phone.tap("send"));
    QCOMPARE(stand.writer->sent, isSent ? QStringList(text) : QStringList());
    QTEST(Hud::texts(), "toasts");
    QCOMPARE(stand.shownText(), stays ? text : QString());
    // Whether the text was sent or refused, the editing is over and the bar is back in its place.
    QCOMPARE(stand.bar->frame(), resting);
    QVERIFY(!Keyboard::instance().isShown());
}

void TestInputBar::characterAfterTheLimitIsRefused()
{
    BarStand stand;
    QVERIFY(stand.paste(QString(499, u'a')));
    // The first key makes 500 and is taken. The second is refused, shows the notice and ends the
    // editing.
    for (const char key : {'a', 'a'}) QTest::keyClick(stand.phone.view(), key);
    QCOMPARE(stand.shownText(), QString(500, u'a'));
    QCOMPARE(Hud::texts(), QStringList(tooLong));
    QVERIFY(!stand.bar->isFirstResponder());

    // A longer paste keeps its end, and can be shortened there.
    stand.bar->setText({});
    // 503 units are let in as one paste, and the b after them is refused. A refusal ends the
    // editing, so the bar takes the keyboard again before the backspace.
    const QString pasted = QString(499, u'a') + "😄结尾";
    QVERIFY(stand.paste(pasted));
    QTest::keyClick(stand.phone.view(), 'b');
    QCOMPARE(stand.shownText(), pasted);
    stand.bar->becomeFirstResponder();
    stand.phone.press(Qt::Key_Backspace);
    QCOMPARE(stand.bar->text(), pasted.chopped(1));

    // So is what an input method commits there, also when the send button asks it to.
    stand.bar->setText(QString(500, u'a'));
    // Letters in composition are not refused yet. The tap on send would turn them into text and
    // make 503 units, so they are dropped and nothing is sent.
    stand.compose("hao");
    QVERIFY(stand.bar->isFirstResponder());
    QVERIFY(stand.phone.tap("send"));
    QCOMPARE(stand.shownText(), QString(500, u'a'));
    QCOMPARE(stand.writer->sent, QStringList());
}

void TestInputBar::inputMethodLosesNothing()
{
    BarStand stand;
    QVERIFY(stand.phone.type("comment field", "x"));
    QTest::keySequence(stand.phone.view(), QKeySequence::SelectAll);
    // The letters replace the selected x before they are text themselves. An emptied field ends
    // the editing, so the bar has to tell this moment from a real emptying.
    stand.compose("hao"); // the text is empty for a moment
    QVERIFY(stand.bar->isFirstResponder());
    QVERIFY(!stand.phone.item("placeholder"));
    stand.compose({}, "好");
    QCOMPARE(stand.bar->text(), "好");

    // Letters that are not committed yet count for the height as well.
    stand.compose(QString(40, u'w'));
    QVERIFY(stand.bar->frame().height() > resting.height());
    stand.compose("wen");
    // Ending the editing takes the letters in as text instead of dropping them.
    stand.bar->resignFirstResponder();
    QCOMPARE(stand.bar->text(), "好wen");

    stand.bar->becomeFirstResponder();
    stand.compose("zhang");
    QVERIFY(stand.phone.tap("send"));
    QCOMPARE(stand.writer->sent, QStringList("好wenzhang"));
    QCOMPARE(stand.field()->property("preeditText"), "");
}

void TestInputBar::growsWithTheTextAndShrinks()
{
    // A fixed 16.8 for a line makes the heights below independent of the fonts at hand.
    TextMeasurer::replace([](const QString &text, const TextMeasurer::Style &, double width) {
        return QSizeF(width, 16.8 * (text.count(u'\n') + 1));
    });
    InputBoxView bar(resting);
    bar.becomeFirstResponder();
    // Two lines measure 33.6. The field is 8 higher, 41.6, when the last line has a character, and
    // 9.2 higher, 42.8, when the text ends in a line break; a grown bar adds 25.2 to that. Six and
    // seven lines would measure 100.8 and 117.6, but the field stops at 92 and 93.
    const struct
    {
        QString text;
        double bar, field;
    } steps[] = {{"a", 50, 30},
                 {"a\n", 68, 42.8},
                 {"a\nb", 66.8, 41.6},
                 {"a\nb\nc\nd\ne\n", 117.2, 92},
                 {"a\nb\nc\nd\ne\nf\ng", 118.2, 93},
                 {"a", 50, 30},
                 {"\n", 68, 42.8}};
    for (const auto &step : steps) {
        bar.field()->edited(step.text, int(step.text.size()));
        // The upper edge moves and the lower one stays: a bar of 68 begins at 500 and still ends
        // at 568.
        QCOMPARE(bar.frame(), resting.adjusted(0, 50 - step.bar, 0, 0));
        QCOMPARE(bar.inputTextBg()->frame().height(), step.field);
    }
    // Emptying the text ends the editing without a further call and brings back the resting
    // frames.
    bar.field()->edited({}, 0);
    QVERIFY(!bar.isFirstResponder());
    QCOMPARE(bar.frame(), resting);
    QCOMPARE(bar.inputTextBg()->frame(), QRectF(5, 10, 217, 30));
}

void TestInputBar::fieldShowsAllThatWasMeasured()
{
    BarStand stand;
    const auto caretIsSeen = [&] {
        const QRectF caret = stand.field()->property("cursorRectangle").toRectF();
        // This frame is relative to the bar, so the bar's corner is added before it is compared
        // with the caret in scene coordinates.
        const QRectF frame = stand.bar->inputTextBg()->frame().translated(stand.bar->frame().topLeft());
        return frame.contains(stand.field()->mapRectToScene(caret));
    };
    QVERIFY(stand.paste("周末带孩子去看看，mobile 的人都在桥上😄"));
    stand.phone.press(Qt::Key_Return);
    QTest::keyClick(stand.phone.view(), 'k');
    QCOMPARE(stand.field()->property("lineCount"), 3);
    QVERIFY(stand.field()->property("contentHeight").toDouble() < stand.bar->inputTextBg()->frame().height());
    QTRY_VERIFY(caretIsSeen());
    stand.phone.picture("bar-grown");

    // The field does not grow high enough for this text, so it has to scroll after the caret,
    // first to the end and then to the start.
    QVERIFY(stand.paste(QString(200, u'字')));
    QTRY_VERIFY(caretIsSeen());
    QTest::keySequence(stand.phone.view(), QKeySequence::MoveToStartOfDocument);
    QTRY_VERIFY(caretIsSeen());
}

void TestInputBar::restingDraftShowsOneWholeLine()
{
    BarStand stand;
    const QString draft = "\n甲\n乙\n丙\n丁\n戊\n己\n庚";
    // The characters of which anything is seen; a cut one stands in brackets.
    const auto seen = [&] {
        const QQuickItem *window = stand.field()->parentItem()->parentItem();
        QString characters;
        // Characters stand at the odd places and line breaks at the even ones. What counts is how
        // much of a character's line lies inside the window: up to one pixel is unseen, and a line
        // that lacks more than one pixel is cut.
        for (int place = 1; place < draft.size(); place += 2) {
            QRectF line;
            QMetaObject::invokeMethod(stand.field(), "positionToRectangle", Q_RETURN_ARG(QRectF, line),
                                      Q_ARG(int, place));
            const double part =
                (stand.field()->mapRectToItem(window, line) & window->boundingRect()).height();
            if (part > 1) characters += part < line.height() - 1 ? u"(%1)"_s.arg(draft[place]) : draft[place];
        }
        return characters;
    };
    QVERIFY(stand.paste(draft));
    QTRY_VERIFY(seen().endsWith("庚"));
    stand.bar->resignFirstResponder();
    stand.phone.picture("bar-draft");
    // At rest the first line that has a character is shown, not the empty one before it, and
    // nothing of 乙.
    QCOMPARE(seen(), "甲");
    stand.bar->becomeFirstResponder();
    QTRY_VERIFY(seen().endsWith("庚"));
}

void TestInputBar::transientBarLeavesWithTheKeyboard()
{
    Keyboard::instance().setOwnHeight(216);
    InputBoxView bar(resting);
    bar.setType(InputBoxView::transient);
    bar.setNewsType(InputBoxView::alwaysEditing);
    // Two rounds, because the bar has to come back from y = 568, below the screen, to the same
    // place above the keyboard.
    for (int time = 0; time < 2; ++time) {
        bar.becomeFirstResponder();
        QCOMPARE(bar.frame(), resting.translated(0, -216));
        bar.resignFirstResponder();
        QCOMPARE(bar.frame(), resting.translated(0, 50));
        QVERIFY(bar.shareBtn()->isHidden() && !bar.sendBtn()->isHidden());
    }
}

void TestInputBar::panelOpensAboveTheStrip()
{
    BarStand stand;
    int made = 0;
    stand.bar->setPanelMaker([&] { return ++made, new ViewController; });
    QVERIFY(stand.phone.holds("comment field"));
    const QPointF field = stand.field()->mapToScene({});
    QVERIFY(stand.phone.tap("more"));
    // The bar grows upwards by 159, to a height of 209, while the field keeps its place on the
    // screen.
    QCOMPARE(stand.bar->frame(), resting.adjusted(0, -159, 0, 0));
    QCOMPARE(stand.field()->mapToScene({}), field);
    QVERIFY(stand.phone.tap("more"));
    QCOMPARE(stand.bar->frame(), resting);

    QVERIFY(stand.phone.tap("more"));
    QCOMPARE(made, 2);
    // The pointer turns null when the panel is deleted, so the wait below shows that a tap in the
    // field destroys the panel and does not merely hide it.
    const QPointer<ViewController> panel = stand.bar->settingView();
    QVERIFY(stand.phone.tap("comment field"));
    QTRY_VERIFY(!panel);
    QCOMPARE(stand.bar->frame(), resting);
}

void TestInputBar::keyboardServesOneBar()
{
    BarStand stand;
    auto *other = new InputBoxView(resting.translated(0, -400));
    stand.writer->addChild(other);
    stand.bar->becomeFirstResponder();
    QVERIFY(stand.bar->isFirstResponder() && !other->isFirstResponder());
    other->becomeFirstResponder();
    QVERIFY(!stand.bar->isFirstResponder() && other->isFirstResponder());

    // The reader looks something up in another program and comes back.
    QWindow program;
    program.show();
    program.requestActivate();
    QTRY_COMPARE(QGuiApplication::focusWindow(), &program);
    stand.phone.view()->requestActivate();
    QTRY_COMPARE(QGuiApplication::focusWindow(), stand.phone.view());
    QVERIFY(other->isFirstResponder());

    other->expressionBtn()->press();
    QVERIFY(stand.phone.sees("emoticon board"));
    // Removing the bar that is being edited has to take its board and the keyboard away with it.
    stand.writer->removeChild(other);
    QVERIFY(stand.phone.losesSight("emoticon board"));
    QVERIFY(!Keyboard::instance().isShown());
}

void TestInputBar::boardTakesTurnsWithTheKeys()
{
    BarStand stand;
    QVERIFY(stand.phone.type("comment field", "好文"));
    // The caret now stands between 好 and 文, yet the emoticon is added at the end, and the !
    // follows it there.
    stand.phone.press(Qt::Key_Left);
    QVERIFY(stand.phone.tap("emoticons"));
    QCOMPARE(stand.bar->frame(), resting.translated(0, -240));
    QVERIFY(stand.phone.tap("😄"));
    QTest::keyClick(stand.phone.view(), '!');
    QCOMPARE(stand.shownText(), "好文[大笑]!");
    stand.phone.picture("bar-board");

    QVERIFY(stand.phone.tap("emoticons"));
    QVERIFY(stand.bar->isFirstResponder());
    QCOMPARE(stand.phone.item("comment bar")->mapToScene({}), resting.topLeft()); // at once
    QVERIFY(stand.phone.losesSight("emoticon board"));

    QVERIFY(stand.phone.tap("emoticons"));
    // The first delete takes the four units of [大笑] at once. The last one empties the text, which
    // also closes the board.
    for (const char *left : {"好文[大笑]", "好文", "好", ""}) {
        QVERIFY(stand.phone.tap("delete"));
        QCOMPARE(stand.shownText(), left);
    }
    QVERIFY(stand.phone.losesSight("emoticon board"));
    QVERIFY(stand.phone.tap("comment field"));
    QVERIFY(stand.phone.tap("😄")); // the board again, until a send
    QVERIFY(stand.phone.tap("send"));
    QVERIFY(stand.phone.losesSight("emoticon board"));
    QVERIFY(stand.phone.tap("comment field"));
    QCOMPARE(stand.bar->frame(), resting);
}

void TestInputBar::boardTurnsPagesAndRemembers()
{
    BarStand stand;
    const EmoticonTable &first = EmoticonTable::forComments().first();
    const QString onSecondPage = first.picture(first.code("029"));
    stand.bar->setText(QString(500, u'字')); // an emoticon is never refused
    stand.bar->expressionBtn()->press();
    QVERIFY(stand.phone.tap("😄"));
    stand.phone.swipe({260, 400}, {60, 400});
    QVERIFY(stand.phone.holds(onSecondPage));
    QCOMPARE(stand.phone.item(onSecondPage)->mapToScene({}), QPointF(6, 336));
    QVERIFY(stand.phone.tap("emoticon page 1"));
    QVERIFY(stand.phone.sees("😄"));
    QVERIFY(stand.phone.tap("emoticon page 3"));
    QVERIFY(stand.phone.tap("emoticon set 2")); // begins at its first page
    QVERIFY(stand.phone.tap("👏"));
    stand.phone.picture("bar-board-second");
    QVERIFY(stand.phone.tap("emoticon set 1"));
    QVERIFY(stand.phone.tap("😄"));
    QCOMPARE(stand.bar->text().mid(500), "[大笑][鼓掌][大笑]");
    // The latest comes first and nothing is repeated: 😄 was tapped before and after 👏, and stands
    // once, in front.
    QCOMPARE(PropertyList::read(Files::documents() + "/expressionLiShi.plist").toStringList(),
             QStringList({"Expression_3@2x.png", "002"}));

    FaceBoard later(EmoticonTable::forComments());
    later.emjButAction(FaceBoard::recentSet);
    QCOMPARE(later.pictures(), QStringList({"😄", "👏"}));
    QSignalSpy inserted(&later, &FaceBoard::inserted);
    // Place 1 is 👏. The first tap makes it the latest, which would move it to place 0, but the
    // second tap must still find it at place 1.
    later.faceButton(1);
    later.faceButton(1); // the page stays as it is shown
    QCOMPARE(inserted, (QList<QVariantList>{{"[鼓掌]"}, {"[鼓掌]"}}));
}

void TestInputBar::placeIsFoundKeptAndDropped()
{
    BarStand stand;
    QVERIFY(stand.phone.type("comment field", "好"));
    QVERIFY(stand.phone.tap("place"));
    QVERIFY(stand.phone.sees("定位中..."));
    Clock::advance(20'000);
    QVERIFY(stand.phone.sees("江南省临江区梧桐路"));
    QCOMPARE(Hud::texts(), QStringList());
    stand.phone.picture("bar-place");
    // The place is no longer shown once the editing ends, but placemark() still has it.
    stand.bar->resignFirstResponder();
    QVERIFY(stand.phone.losesSight("江南省临江区梧桐路"));
    QCOMPARE(stand.bar->placemark().value().state, "江南省");

    stand.bar->becomeFirstResponder();
    QVERIFY(stand.phone.tap("place"));
    Clock::advance(1'000);
    QVERIFY(stand.phone.tap("place"));
    QVERIFY(!stand.bar->placemark());

    // What was still sought when the keyboard went is never found.
    QVERIFY(stand.phone.tap("place"));
    stand.bar->resignFirstResponder();
    // Longer than the 15 seconds after which a search without a position gives up.
    Clock::advance(20'000);
    QVERIFY(!stand.bar->placemark());
}

void TestInputBar::placeIsNotFound_data()
{
    QTest::addColumn<Location::Outcome>("outcome");
    QTest::addColumn<int>("milliseconds");
    QTest::newRow("failure") << Location::Outcome::Failure << 1'000;
    QTest::newRow("six positions without a name") << Location::Outcome::Nothing << 6'000;
    QTest::newRow("no position") << Location::Outcome::Silence << 15'000;
}

void TestInputBar::placeIsNotFound()
{
    QFETCH(Location::Outcome, outcome);
    QFETCH(int, milliseconds);
    BarStand stand;
    Location::setOutcome(outcome);
    stand.bar->locationBtn()->press();
    // The limit is met to the millisecond: a search of 15,000 is still shown at 14,999 and has
    // failed one later.
    Clock::advance(milliseconds - 1);
    QVERIFY(stand.bar->locationView()->isShown());
    Clock::advance(1);
    QCOMPARE(Hud::texts(), QStringList("定位失败"));
    // From here on a place could be found, so a search that was still running would give itself
    // away in the next twenty seconds.
    Location::setOutcome(Location::Outcome::Found);
    Clock::advance(20'000);
    QVERIFY(!stand.bar->locationView()->isShown() && !stand.bar->placemark());
}

void TestInputBar::placeIsNotSoughtWithoutLeaveOrNetwork()
{
    BarStand stand;
    Location::setAllowed(false);
    stand.bar->locationBtn()->press();
    QVERIFY(stand.phone.sees("请在【设置】→【隐私】→【定位服务】中打开定位"));
    QVERIFY(stand.phone.tap("确定"));

    Location::setAllowed(true);
    Device::values().connection = Device::Connection::None;
    stand.bar->locationBtn()->press();
    QCOMPARE(Hud::texts(), QStringList("网络连接失败啦！请连接网络"));
    // Time enough for a search to find a place, had one of the two presses begun it.
    Clock::advance(20'000);
    QVERIFY(!stand.bar->locationView()->isShown() && !stand.bar->placemark());
}

NEWS_TEST(TestInputBar)
#include "tst_inputbar.moc"
