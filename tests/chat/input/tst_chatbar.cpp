/*
 * Drives the chat's input bar and its parts by taps, keys, swipes and direct calls, and checks the
 * text, the caret, the bar's place and the signals that come out. Tests of the whole bar build a
 * BarStand of their own; others use the growing field or hold-to-talk alone. Keyboard, Clock and
 * the mentions in SysPresenterData are shared by the whole process, so what one test leaves there
 * would reach the next.
 */
#include "BarStand.h"
#include "TestMain.h"

#include <QSignalSpy>
#include <kit/device/Keyboard.h>

namespace {

// "3-5 Li", one for each mention.
QStringList placesOf(const QList<SysPresenter> &mentions)
{
    // Both ends are inclusive: @Li at 3 covers 3, 4 and 5. They are dereferenced unchecked, so
    // each mention must already have its place in the text.
    QStringList places;
    for (const SysPresenter &one : mentions)
        places << u"%1-%2 %3"_s.arg(*one.start).arg(*one.end).arg(one.name);
    return places;
}

} // namespace

class TestChatBar : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    // Qt Test runs this after each test and each data row, also after a failed one, so the next
    // starts with no keyboard height and a running clock.
    void cleanup()
    {
        Keyboard::instance().setOwnHeight(0);
        Clock::stopAt({});
    }

    void textIsTypedWithEmoticonsAndStaysWhenSent()
    {
        BarStand stand;
        const QSignalSpy sent(&stand.bar, &NobSWEmoticonsKeyboard::sendWanted);
        QVERIFY(!stand.bar.activity() && stand.phone.type("message field", "abcd"));
        // Two steps left put the caret between b and c, so the emoticon makes ab[大笑]cd; delete
        // then takes the d at the end and leaves the emoticon.
        stand.phone.press(Qt::Key_Left);
        stand.phone.press(Qt::Key_Left);
        QVERIFY(stand.phone.tap("emoticons") && stand.phone.tap("express_2") && stand.phone.tap("delete"));
        QCOMPARE(stand.field->text(), "ab[大笑]c");
        stand.phone.picture("bar-with-emoticons");
        QVERIFY(stand.phone.tap("发送") && stand.phone.tap("emoticons"));
        // Sending has left the text in place. The first Backspace takes the c, the second the four
        // characters of [大笑] at once, which leaves ab for Return to send.
        stand.phone.press(Qt::Key_Backspace);
        stand.phone.press(Qt::Key_Backspace);
        stand.phone.press(Qt::Key_Return);
        QCOMPARE(sent, (QList<QVariantList>{{"ab[大笑]c"}, {"ab"}}));

        stand.bar.close();
        QVERIFY(stand.phone.tap("emoticons") && stand.phone.tap("express_1") && stand.phone.tap("express_2"));
        QCOMPARE(stand.field->text(), "[微笑][大笑]ab");
        stand.field->setText({});
        QVERIFY(!stand.bar.emoticonsPad()->isSendEnabled());
    }

    void barStandsOnWhatIsBelowIt_data()
    {
        // The expansion begins 160 high in both rows. Once a keyboard of 252 has been up it takes
        // that height; with a height of 0 it stays at 160.
        QTest::addColumn<int>("keyboard");
        QTest::addColumn<int>("expansion");
        QTest::newRow("keys of its own") << 0 << 160;
        QTest::newRow("keys on the screen") << 252 << 252;
    }
    void barStandsOnWhatIsBelowIt()
    {
        QFETCH(int, keyboard);
        QFETCH(int, expansion);
        Keyboard::instance().setOwnHeight(keyboard);
        BarStand stand;
        // The page is 568 high and the bar 50, so 518 is its top with nothing below it.
        double top = 518;
        connect(&stand.bar, &NobSWEmoticonsKeyboard::keyboardWillChangeFrame,
                [&](const QRectF &frame) { top = frame.y(); });
        const std::pair<const char *, int> steps[] = {
            {"expand", 160},    {"expand", keyboard}, {"emoticons", 216},          {"expand", expansion},
            {"voice", 0},       {"emoticons", 216},   {"message field", keyboard}, {"voice", 0},
            {"voice", keyboard}};
        for (const auto &[button, below] : steps) {
            QVERIFY2(stand.phone.tap(button), button);
            QCOMPARE(top, 518 - below);
        }
        QVERIFY(stand.field->isFirstResponder() && stand.bar.activity());
        stand.bar.close();
        QVERIFY(top == 518 && !stand.bar.activity() && !Keyboard::instance().isShown());
    }

    void growsToFiveLinesAndRecordsAtOne()
    {
        BarStand stand;
        QVERIFY(stand.phone.tap("message field"));
        // Four line breaks make five lines, the most the bar grows to: two hundred more leave its
        // height unchanged.
        stand.paste(u"一\n"_s.repeated(4) + u'五');
        const double five = stand.bar.barHeight();
        stand.paste(u"\n再来"_s.repeated(200));
        QVERIFY(five > 115 && stand.bar.barHeight() == five);
        QVERIFY(stand.phone.tap("expand") && stand.phone.sees("拍照"));
        stand.phone.picture("bar-with-expansion");
        QVERIFY(stand.phone.tap("voice") && stand.phone.sees("按住说话"));
        QCOMPARE(stand.bar.barFrame(), QRectF(0, 518, 320, 50));
        stand.bar.closeRecord();
        QCOMPARE(stand.bar.barHeight(), five);
    }

    void touchesAboveItPassAndDragsInItStay()
    {
        BarStand stand;
        const QSignalSpy album(&stand.bar, &NobSWEmoticonsKeyboard::selectPhoto);
        stand.field->setText("a long text to be selected");
        // The swipes run along the middle of the bar, 25 below its top, from three starting
        // points; the page must count none of them.
        for (const int x : {2, 20, 60}) stand.phone.swipe({x, 543}, {x + 150, 543});
        QCOMPARE(stand.page->property("swipes"), 0);
        QVERIFY(stand.phone.tap("expand") && stand.phone.tap("照片") && stand.phone.tap("table"));
        stand.phone.swipe({20, 100}, {200, 100});
        QVERIFY(album.size() == 1 && stand.page->property("taps") == 1 &&
                stand.page->property("swipes") == 1);
    }

    void advertisementHasAPromptAndNoVoice()
    {
        BarStand stand(true);
        const QString prompt = "店小二恭候您的咨询!";
        QVERIFY(stand.phone.sees(prompt) && stand.field->text().isEmpty());
        stand.phone.picture("bar-with-prompt");
        QVERIFY(stand.phone.tap("voice") && stand.phone.sees("此业务不支持此操作") &&
                stand.phone.tap("确认"));
        QVERIFY(!stand.bar.isInRecordMode());
        for (const char *way : {"message field", "emoticons"}) {
            QVERIFY(stand.phone.tap(way) && stand.phone.losesSight(prompt));
            stand.bar.close();
            QVERIFY(stand.phone.sees(prompt));
        }
    }

    void switchButtonRemovesTheTip()
    {
        BarStand stand;
        QVERIFY(stand.phone.tap("emoticons"));
        NobSWEmoticonsContainer second = stand.bar.emoticonsPad()->container(1);
        // With true the press writes a code, here the second one of this container; the press
        // between two emoticons adds nothing, so the text is that single code.
        second.onLongPress({74, 30}, true);
        second.onLongPress({52, 30}, true); // between two
        const QString chosen = second.emoticonsData().value(1).code;
        QVERIFY(second.emoticonsData().value(1).name == "express_22" && stand.field->text() == chosen);

        stand.bar.emoticonsPad()->container(0).onLongPress({30, 30}, false);
        QVERIFY(stand.phone.sees("emoticon tip"));
        stand.phone.picture("bar-with-tip");
        QVERIFY(stand.phone.tap("expand") && stand.phone.tap("expand") && stand.phone.tap("emoticons"));
        QVERIFY(stand.phone.holds("express_1") && !stand.phone.item("emoticon tip"));
        stand.field->append("ab");
        // The caret has stayed behind the emoticon, so taking its length in characters removes the
        // code and spares the ab.
        stand.bar.deleteEmotion(chosen.size());
        QCOMPARE(stand.shown(), "|ab");
    }

    void ownerMayRefuseToBeginChangeAndEnd()
    {
        BarStand stand;
        bool allows = false;
        const auto answer = [&](auto &&...) { return allows; };
        // The answers capture allows by reference, so setting it later changes what the same
        // delegate says.
        stand.field->setDelegate({answer, answer, answer});
        QVERIFY(stand.phone.tap("message field"));
        stand.field->becomeFirstResponder();
        QVERIFY(!stand.field->isFirstResponder());
        allows = true;
        QVERIFY(stand.phone.type("message field", "a"));
        allows = false;
        stand.phone.press(Qt::Key_B);
        stand.field->resignFirstResponder();
        QVERIFY(stand.field->isFirstResponder() && stand.shown() == "a|");

        FieldStyle breaksLines = stand.field->style();
        breaksLines.returnKey = FieldStyle::Return::BreaksLine;
        stand.field->setStyle(breaksLines);
        // This replaces the refusing delegate. Its true wins over the style: Return ends the
        // editing and no line break gets into the text.
        stand.field->setDelegate({.growingTextViewShouldReturn = [] { return true; }});
        stand.phone.press(Qt::Key_Return);
        QTRY_VERIFY(!stand.field->isFirstResponder());
        QCOMPARE(stand.field->text(), "a");
    }

    void limitsFollowTheFontAndHeightsAreToldAroundTheGrowing()
    {
        // The stopped clock holds the growing at its start, so the two signals can be told apart:
        // will comes at once with the final height, did after 100 milliseconds.
        Clock::stopAt(QDateTime::currentDateTime());
        NobHPGrowingTextView field;
        const QSignalSpy will(&field, &NobHPGrowingTextView::willChangeHeight),
            did(&field, &NobHPGrowingTextView::didChangeHeight);
        field.setText(u"字\n"_s.repeated(9));
        const double three = field.height();
        QVERIFY(will == QList<QVariantList>{{three}} && did.isEmpty());
        Clock::advance(100);
        QCOMPARE(did, will);
        field.setFont(28);
        QVERIFY(field.height() > 1.5 * three);
        // A fixed maximum outlives a change of font; the ten lines, the last one empty, still fill
        // 70 at the smaller size.
        field.setMaxHeight(70);
        field.setFont(14);
        QCOMPARE(field.height(), 70);
    }

    void holdTellsWhatTheFingerWants()
    {
        Clock::stopAt(QDateTime::currentDateTime());
        HoldToTalk hold;
        QString told;
        connect(&hold, &HoldToTalk::recordDidStart, [&] { told += "start "; });
        connect(&hold, &HoldToTalk::recordPrepareCancel, [&] { told += "warn "; });
        connect(&hold, &HoldToTalk::recordContinue, [&] { told += "go-on "; });
        connect(&hold, &HoldToTalk::recordDidCancel, [&] { told += "cancel"; });
        connect(&hold, &HoldToTalk::recordDidFinished, [&] { told += "finish"; });
        const auto held = [&](int rest, const QList<int> &moves, bool takenAway = false) {
            // Plays one touch from press to end and returns what was told, emptied for the next.
            // The second that passes afterwards would bring out a start that came too late.
            hold.press();
            Clock::advance(rest);
            for (const int dy : moves) hold.moveBy(0, dy);
            takenAway ? hold.takeAway() : hold.release();
            Clock::advance(1000);
            return std::exchange(told, {});
        };
        QCOMPARE(held(499, {3}), "");
        QCOMPARE(held(500, {}), "start finish");
        QCOMPARE(held(500, {-60}), "start go-on finish");
        // Sixty upwards is still inside, 61 is outside. Coming back tells go-on once, not for each
        // move.
        QCOMPARE(held(500, {-61}), "start warn cancel");
        QCOMPARE(held(500, {-61, 5, 30}), "start warn go-on finish");
        QCOMPARE(held(100, {-61}), "warn cancel");
        QCOMPARE(held(500, {}, true), "start cancel");
    }

    void nameGoesBehindTheAtSignThatWasTyped()
    {
        BarStand stand;
        stand.field->takeMentions();
        const QSignalSpy words(stand.field, &NobHPGrowingTextView::inputNewWord);
        stand.field->setText("hi  there@");
        stand.field->becomeFirstResponder();
        // The caret stands between the two spaces, so the typed sign is at 3 and the name must go
        // there, not to the sign at the end.
        stand.field->setCaret(3);
        QTest::keyClick(stand.phone.view(), '@');
        for (int click = 0; click < 2; ++click) stand.field->completeMention({.name = "Li"});
        QCOMPARE(stand.shown(), "hi @Li| there@");
        stand.phone.press(Qt::Key_Delete);
        QCOMPARE(words, QList<QVariantList>{{"@"}});

        stand.bar.onRecordSwitch();
        stand.bar.mentionAgain({.name = "林\r\n舟"});
        QVERIFY(!stand.bar.isInRecordMode() && stand.field->isFirstResponder());
        // Delete took the space behind Li, which leaves 12 characters, so the second mention
        // starts at 12. The line break of two characters has become one: sign, 林, break and 舟 are
        // 12 to 15.
        QCOMPARE(placesOf(stand.field->mentions()), (QStringList{"3-5 Li", "12-15 林\n舟"}));
        stand.field->setText({});
        QVERIFY(SysPresenterData::defaultSysPresenterData().dataArray.isEmpty());
    }

    void mentionsFollowEveryEditAndGoWhole()
    {
        BarStand stand;
        stand.field->takeMentions();
        stand.field->setText("abc");
        stand.bar.mentionAgain({.name = "Linda"});
        stand.bar.mentionAgain({.name = "阿树[微笑]"});
        // 5 lies inside @Linda, which covers 3 to 8, so the caret is moved to its start.
        stand.field->setCaret(5);
        QCOMPARE(stand.shown(), "abc|@Linda@阿树[微笑]");
        stand.phone.press(Qt::Key_Backspace);
        stand.field->insertAtCaret("[大笑]");
        // One character went and four came before them, so both mentions move by 3: 3-8 becomes
        // 6-11 and 9-15 becomes 12-18.
        QCOMPARE(placesOf(stand.field->mentions()), (QStringList{"6-11 Linda", "12-18 阿树[微笑]"}));
        stand.phone.press(Qt::Key_Right);
        stand.phone.press(Qt::Key_Backspace);
        QCOMPARE(stand.shown(), "ab[大笑]|@阿树[微笑]");
        stand.phone.press(Qt::Key_End);
        stand.phone.press(Qt::Key_Backspace);
        QCOMPARE(stand.shown(), "ab[大笑]|");

        stand.bar.mentionAgain({.name = "Linda"});
        // Left goes a single character back, into the mention. Text put there breaks it up: the
        // letters stay as plain text and the mention is dropped.
        stand.phone.press(Qt::Key_Left);
        stand.paste("x");
        QVERIFY(stand.shown() == "ab[大笑]@Lindx|a" && stand.field->mentions().isEmpty());
    }

    void mentionsBelongToTheirConversation()
    {
        const QList<SysPresenter> &pending = SysPresenterData::defaultSysPresenterData().dataArray;
        {
            NobHPGrowingTextView group;
            group.takeMentions();
            group.appendMention({.name = "Li"});
            // A field that has not taken the mentions must leave the list alone, and taking them
            // twice must not clear it.
            NobHPGrowingTextView().setText("a private word in between");
            group.takeMentions();
            QCOMPARE(placesOf(pending), {"0-2 Li"});
        }
        QVERIFY(pending.isEmpty());
    }
};

NEWS_TEST(TestChatBar)
#include "tst_chatbar.moc"
