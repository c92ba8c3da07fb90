/*
 * Checks the two ways of writing in the square: a keyboard that opens over a screen and closes
 * itself, and a bar that stays on it. WritingStand builds a phone with a screen to write on and
 * collects what the keyboard sends or gives back unsent. The cases type, paste and tap as a user
 * would, then compare texts, frames and signals. Frames assume a screen 320 points wide and 568
 * high.
 */
#include "Phone.h"
#include "TestMain.h"

#include <QClipboard>
#include <QSignalSpy>
#include <kit/device/Keyboard.h>
#include <kit/screens/NavigationController.h>
#include <square/writing/HDEmoticonsKeyboard.h>
#include <square/writing/HDShareInputView.h>

namespace {

// A screen in a navigation, on which somebody writes.
struct WritingStand
{
    // May be called again once the earlier keyboard has gone. Both lists keep growing across
    // calls, so a case must skip or empty what it has already checked.
    void open(double footRoom = 0)
    {
        keyboard = new HDEmoticonsKeyboard([this](const QString &text) { sent << text; }, footRoom);
        QObject::connect(keyboard, &HDEmoticonsKeyboard::closed, screen,
                         [this](const QString &text) { unsent << text; });
        screen->addChild(keyboard);
    }
    void paste(const QString &text)
    {
        QGuiApplication::clipboard()->setText(text);
        QTest::keySequence(phone.view(), QKeySequence::Paste);
    }
    bool keyboardGoes()
    {
        // The QPointer turns null when the keyboard is destroyed, which may take a while. The
        // system keyboard is looked at once, after that.
        return Phone::waitFor([this] { return !keyboard; }) && !Keyboard::instance().isShown();
    }

    QStringList sent, unsent;
    QPointer<HDEmoticonsKeyboard> keyboard;
    // The order of these three matters: members are initialised as declared, and each one is built
    // from the one before.
    ViewController *screen = new NavigationController(new ViewController);
    NavigationController *navigation = new NavigationController(screen);
    Phone phone{navigation};
};

} // namespace

class TestSquareWriting : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:

    void commentIsTypedWithEmoticonsAndSentOnce()
    {
        WritingStand stand;
        stand.open();
        stand.phone.press(Qt::Key_Return);
        QVERIFY(stand.sent.isEmpty());
        stand.paste("x<y");
        // Puts the cursor before the y, which shows that the pad inserts at the cursor and not at
        // the end.
        stand.phone.press(Qt::Key_Left);
        QVERIFY(stand.phone.tap("emoticons") && stand.phone.tap("express_2"));
        // From the bottom: 216 points of pad, then the bar of 50, so its top is at 568 - 216 - 50
        // = 302.
        QCOMPARE(stand.keyboard->frame(), QRectF(0, 568 - 216 - 50, 320, 50));
        stand.phone.picture("keyboard-with-pad");
        QVERIFY(stand.phone.tap("express_1"));
        // One Backspace takes away the whole emoticon just added, not only its closing bracket.
        stand.phone.press(Qt::Key_Backspace);
        QVERIFY(stand.phone.tap("发送") && stand.keyboardGoes());
        QCOMPARE(stand.sent, {"x<[大笑]y"});
        // Closing is reported after sending too, with an empty text as nothing is left over.
        QCOMPARE(stand.unsent, {""});

        stand.open();
        // Blanks alone are sent here, unlike in the bar. The second Return must not send them
        // again.
        stand.paste("  ");
        stand.phone.press(Qt::Key_Return);
        stand.phone.press(Qt::Key_Return);
        QCOMPARE(stand.sent.mid(1), {"  "});
    }

    void longTextIsNotCutButOnlyShortened()
    {
        WritingStand stand;
        stand.open(49);
        stand.paste(QString(150, u'字'));
        stand.paste("a");
        stand.phone.press(Qt::Key_Backspace);
        // The 150 letters are taken whole, but the "a" after them is refused: had it gone in,
        // Backspace would have removed it and left 150.
        QCOMPARE(stand.keyboard->text(), QString(149, u'字'));
        const QRectF frame = stand.keyboard->frame();
        QVERIFY(frame.bottom() == 568 - 49 && frame.height() > 110 && frame.height() < 135);
        stand.phone.picture("keyboard-with-five-lines");
    }

    void everyWayOutTellsWhatWasNotSent()
    {
        WritingStand stand;
        // Pushing comes last because it covers the screen on which the next keyboard would open.
        const std::function<void()> ways[] = {
            [&] { stand.keyboard->hide(); }, [&] { stand.phone.press(Qt::Key_Escape); },
            [] { Keyboard::instance().dismiss(); }, [&] { stand.navigation->push(new ViewController); }};
        for (const auto &leave : ways) {
            stand.open();
            stand.paste("一半");
            leave();
            QVERIFY(stand.keyboardGoes());
            // The exchange empties the list for the next round and shows that each way reports the
            // text exactly once.
            QCOMPARE(std::exchange(stand.unsent, {}), {"一半"});
        }
        QVERIFY(stand.sent.isEmpty());
    }

    void barCutsConvertsAndSendsNoBlanks()
    {
        WritingStand stand;
        auto *bar = new HDShareInputView({0, 454, 320, 50});
        stand.screen->addChild(bar);
        const QSignalSpy sent(bar, &HDShareInputView::clickSendButton);
        const QSignalSpy heights(bar, &HDShareInputView::changeInputToolsHeight);
        QVERIFY(stand.phone.type("comment field", "  "));
        stand.phone.press(Qt::Key_Return);
        QVERIFY(sent.isEmpty());
        stand.paste("[express_2]");
        QCOMPARE(bar->inputText()->text(), "  [大笑]");
        stand.paste(QString(200, u'字'));
        // The bar grows upwards: its bottom stays at 504 while its top goes from 454 to 389. The
        // signal carries the shift of the top edge, so growing by 65 gives -65 and shrinking after
        // sending gives 65.
        QCOMPARE(bar->frame(), QRectF(0, 389, 320, 115));
        stand.phone.press(Qt::Key_Return);
        QCOMPARE(sent.at(0).at(0).toString().size(), 140);
        QCOMPARE(bar->frame(), QRectF(0, 454, 320, 50));
        QCOMPARE(heights, (QList<QVariantList>{{-65.0}, {65.0}}));
    }

    void barsPanelWritesAtTheEnd()
    {
        WritingStand stand;
        auto *bar = new HDShareInputView({0, 454, 320, 50});
        stand.screen->addChild(bar);
        const QSignalSpy sent(bar, &HDShareInputView::clickSendButton);
        const QSignalSpy opened(bar, &HDShareInputView::changeBiaoQingPanelHeight);
        const QSignalSpy closed(bar, &HDShareInputView::changeInputToolsHeight);
        QVERIFY(stand.phone.type("comment field", "a[b]"));
        // The cursor goes to the start, yet the panel's keys still work at the end: delete takes
        // [b] off as one piece, though it is no emoticon, and the new one follows the a.
        stand.phone.press(Qt::Key_Home);
        QVERIFY(stand.phone.tap("emoticons") && stand.phone.tap("delete") && stand.phone.tap("express_1"));
        stand.phone.picture("bar-with-panel");
        // The send button is in sight only while there is text. The panel itself stays open after
        // sending.
        QVERIFY(stand.phone.tap("发送") && stand.phone.losesSight("发送"));
        QCOMPARE(sent.at(0).at(0), "a[微笑]");
        static_cast<HDFaceViewController *>(bar->biaoQingPanel())->setPage(2);
        QVERIFY(stand.phone.tap("express_60") && stand.phone.sees("发送"));
        bar->textDelete();
        QVERIFY(stand.phone.losesSight("发送"));
        QVERIFY(stand.phone.tap("emoticons") && stand.phone.losesSight("emoticon board"));
        QVERIFY(bar->iskeyboardshow() && bar->frame().height() == 50);
        // Opening and closing the panel are told by different signals, once each, with opposite
        // signs.
        QCOMPARE(opened, QList<QVariantList>{{-200.0}});
        QCOMPARE(closed, QList<QVariantList>{{200.0}});
    }
};

NEWS_TEST(TestSquareWriting)
#include "tst_squarewriting.moc"
