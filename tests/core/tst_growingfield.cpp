/*
 * Types, pastes and taps into a text field that grows with its lines, and into the emoticon pad
 * that can take the keyboard's place. The field is set up by a style, and two styles with opposite
 * rules for length and backspace serve most of the tests. A stand puts the field into a window and
 * records what it reports, so that a test can compare the view, the field and the reported
 * changes. The last test looks at the pad's pages alone.
 */
#include "Phone.h"
#include "TestMain.h"

#include <QClipboard>
#include <QSignalSpy>
#include <core/writing/input/EmoticonPad.h>
#include <core/writing/input/GrowingField.h>
#include <kit/device/Keyboard.h>

namespace {

// A field as a conversation has it.
FieldStyle talking()
{
    // The limit is judged on the text before an edit: one of exactly 500 units still takes
    // another, and one of 501 takes none. A paste that starts below the limit may go far beyond
    // it.
    return {.pixelSize = 15,
            .lineWidth = 290,
            .heights = FieldHeights::ofLines(1, 5, 15, 16),
            .length = {LengthRule::RefuseOnceLonger, 500},
            .backspace = FieldStyle::Backspace::KnownCode,
            .emoticons = {EmoticonTable::faces()}};
}

// One that cuts at 14, and shows pasted codes as they are typed.
FieldStyle cutting()
{
    // The limit is judged on the result, which keeps its first 14 units: typing at the end of a
    // full text loses the new unit, and typing at its start pushes out the last one.
    return {.heights = {.least = 30, .most = 95, .padding = 16, .oneLineUpTo = 36},
            .length = {LengthRule::Cut, 14},
            .sendable = FieldStyle::Sendable::NotOnlySpaces,
            .backspace = FieldStyle::Backspace::BracketsAtEnd,
            .pasted = [](const QString &text) {
                return Emoticons::translated(text, EmoticonTable::storedFaces(), EmoticonTable::faces());
            }};
}

PadStyle padWithSendButton()
{
    // Seven keys stand in a row. The delete key's 273 is 15 + 6 × 43, the last place of the third
    // row, which leaves twenty places for emoticons on a page.
    return {.tables = {EmoticonTable::faces()},
            .firstKey = {15, 19, 32, 32},
            .step = {43, 44},
            .lastPage = PadStyle::LastPage::OnlyFull,
            .deleteKey = {273, 108, 32, 32},
            .dotsMiddle = 160,
            .sendButton = {250, 181, 70, 34},
            .tips = true};
}

// A window with one field, which stands on the keyboard and is as high as it asks to be.
class FieldStand
{
public:
    explicit FieldStand(const FieldStyle &style) : field(style)
    {
        m_host.setParentItem(phone.view()->rootObject());
        m_host.stackBefore(phone.view()->rootObject()->childItems().at(1));
        QQmlEngine::setContextForObject(&m_host, phone.view()->rootContext());
        m_host.setController(&field);
        // Runs once by hand and then on signals from the field and the keyboard, so that the
        // field's lower edge stays at 560 less the keyboard's height while both heights change.
        const auto place = [this] {
            m_host.setSize({300, field.height()});
            m_host.setPosition({10, 560 - Keyboard::instance().height() - field.height()});
        };
        place();
        QObject::connect(&field, &GrowingField::heightChanged, &m_host, place);
        QObject::connect(&Keyboard::instance(), &Keyboard::changed, &m_host, place);
        QObject::connect(&field, &GrowingField::sendWanted, [this](const QString &text) { sent << text; });
        QObject::connect(&field, &GrowingField::changed,
                         [this](const TextChange &change) { changes << change; });
        field.becomeFirstResponder();
    }

    // "a|b": the text with the caret in it.
    void hold(QString marked)
    {
        // The caret is read before the bar is removed. The changes are cleared last, because
        // setText is itself reported as a change.
        const int caret = int(marked.indexOf(u'|'));
        field.setText(marked.remove(u'|'));
        field.setCaret(caret);
        changes.clear();
    }
    // What the view shows, in the same form, if the field knows the same.
    QString shown() const
    {
        // The view and the field both hold a text and a caret. If they differ, the result matches
        // no expected value, so a comparison with shown() checks their agreement too.
        QString text = input()->property("text").toString();
        const int caret = input()->property("cursorPosition").toInt();
        return text == field.text() && caret == field.caret() ? text.insert(caret, u'|') : "out of step";
    }
    QQuickItem *input() const { return phone.item("text field"); }
    void paste(const QString &text)
    {
        QGuiApplication::clipboard()->setText(text);
        QTest::keySequence(phone.view(), QKeySequence::Paste);
    }

    Phone phone{new ViewController};
    QStringList sent;
    QList<TextChange> changes;
    // Declared after sent and changes, so that it is destroyed before the lists into which its
    // signals write.
    GrowingField field;

private:
    ViewHost m_host;
};

} // namespace

class TestGrowingField : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void rulesJudgeWhatIsTyped_data();
    void rulesJudgeWhatIsTyped();
    void selectionGoesAndNoMore();
    void caretIsKnownAfterAnUndo();
    void everyEditIsReportedWithItsRange();
    void ownerWidensAndRefusesEdits();
    void returnSendsButNotWhileComposing();
    void growsFromOneLineToFive();
    void takesAnotherStyleAndKeepsItsText();
    void padEditsTheFieldAndSends();
    void padTakesTheKeyboardsPlaceWithoutAWindow();
    void heldEmoticonShowsItsTip();
    void lastPageIsAValue();
};

void TestGrowingField::rulesJudgeWhatIsTyped_data()
{
    QTest::addColumn<bool>("cuts");
    QTest::addColumn<QString>("before");
    QTest::addColumn<QString>("typed"); // nothing: a backspace
    QTest::addColumn<QString>("after");
    QTest::addColumn<int>("tooLong");
    const auto row = [](const char *name, bool cuts, const QString &before, const QString &typed,
                        const QString &after, int tooLong = 0) {
        QTest::newRow(name) << cuts << before << typed << after << tooLong;
    };
    // Lengths are counted in UTF-16 units, of which 字 takes one and 😄 two.
    const QString full(500, u'字'), thirteen = "0123456789abc";
    row("a code in the middle", false, "hi[大笑]|!", "", "hi|!");
    row("brackets that are no code", false, "[没有]|", "", "[没有|");
    row("a character of several", false, "a👨‍👩‍👧|b", "", "a|b");
    row("a flag", false, "🇨🇳🇨🇳|", "", "🇨🇳|");
    row("the unit after the limit", false, full + '|', "a", full + "a|");
    row("and the next", false, "a|" + full, "b", "a|" + full, 1);
    // 502 units become 501, still over the limit: deletions pass, or such a text could not be
    // shortened.
    row("a long text is shortened", false, "ab|" + full, "", "a|" + full);
    row("a long paste", false, "|", full + full, full + full + '|');
    row("a pasted book", false, "a|b", QString(1'000'000, u'字'), 'a' + QString(3'000, u'字') + "|b");

    row("any brackets at the end", true, "a[没有]|", "", "a|");
    row("not in the middle", true, "[大笑]|a", "", "[大笑|a");
    row("dropped at the end", true, thirteen + "d|", "x", thirteen + "d|", 1);
    row("the last one drops out", true, '|' + thirteen + 'd', "x", "x|" + thirteen, 1);
    // 13 + 2 units make 15, and a cut at 14 would leave half of 😄, so both its units go.
    row("a cut splits no character", true, thirteen + '|', "😄", thirteen + '|', 1);
    row("pasted codes", true, "a|b", "[express_2]", "a[大笑]|b");
    row("too long already", true, thirteen + "|de", "x", thirteen + "|de", 1);
}

void TestGrowingField::rulesJudgeWhatIsTyped()
{
    QFETCH(bool, cuts);
    QFETCH(QString, before);
    QFETCH(QString, typed);
    FieldStand stand(cuts ? cutting() : talking());
    stand.hold(before);
    const QSignalSpy tooLong(&stand.field, &GrowingField::tooLong);
    typed.isEmpty() ? stand.phone.press(Qt::Key_Backspace) : stand.paste(typed);
    QTEST(stand.shown(), "after");
    QTEST(int(tooLong.size()), "tooLong");

    QString retold = before.remove(u'|');
    // The reports, applied in order to the text before, must lead to the text after. A missing
    // report or a wrong range shows here.
    for (const TextChange &change : std::as_const(stand.changes)) retold = change.appliedTo(retold);
    QCOMPARE(retold, stand.field.text());
}

void TestGrowingField::selectionGoesAndNoMore()
{
    FieldStand stand(talking());
    // With a selection, a backspace removes what is selected and no more: the a goes without the
    // code before it, and a selected ] goes without the rest of its code.
    for (const auto &[held, left] : {std::pair{"[大笑]a|", "[大笑]|"}, {"[大笑]|", "[大笑|"}}) {
        stand.hold(held);
        QTest::keyClick(stand.phone.view(), Qt::Key_Left, Qt::ShiftModifier);
        stand.phone.press(Qt::Key_Backspace);
        QCOMPARE(stand.shown(), left);
    }
}

void TestGrowingField::caretIsKnownAfterAnUndo()
{
    FieldStand stand(talking());
    stand.hold("[大笑]|abcd");
    QTest::keyClick(stand.phone.view(), Qt::Key_Home, Qt::ShiftModifier);
    stand.phone.press(Qt::Key_Backspace);
    // [大笑] is four units long, so the caret is at 4 after End and at 4 again after the undo. The
    // number does not tell that the text before it has changed, yet the next backspace must find
    // the code there.
    stand.phone.press(Qt::Key_End);
    QTest::keySequence(stand.phone.view(), QKeySequence::Undo);
    QTRY_COMPARE(stand.shown(), "[大笑]|abcd");
    stand.phone.press(Qt::Key_Backspace);
    QCOMPARE(stand.shown(), "|abcd");
}

void TestGrowingField::everyEditIsReportedWithItsRange()
{
    FieldStand stand(talking());
    stand.hold("a|aa😄");
    // Among equal letters the texts before and after do not tell where this one went in, so the
    // reported place has to come from the caret.
    QTest::keyClick(stand.phone.view(), 'a');
    stand.phone.press(Qt::Key_Delete);
    stand.phone.press(Qt::Key_Right);
    stand.field.insertAtCaret("1\r\n2");
    QCOMPARE(stand.shown(), "aaa1\n2|😄");
    QTest::keyClick(stand.phone.view(), Qt::Key_Right, Qt::ShiftModifier);
    stand.paste("😁");
    stand.field.replace({99, 5});
    stand.field.setText({});
    QCOMPARE(stand.changes, (QList<TextChange>{{1, 0, "a"}, {2, 1}, {3, 0, "1\n2"}, {6, 2, "😁"}, {0, 8}}));
}

// As whoever keeps a name whole does.
void TestGrowingField::ownerWidensAndRefusesEdits()
{
    FieldStand stand(talking());
    stand.hold("hi @阿树|!");
    connect(&stand.field, &GrowingField::caretChanged, [&] {
        if (stand.field.text().contains('@') && stand.field.caret() == 5) stand.field.setCaret(3);
    });
    stand.phone.press(Qt::Key_Left);
    QCOMPARE(stand.shown(), "hi |@阿树!");

    stand.field.setCaret(6);
    // A returned change takes the place of the edit, and nullopt refuses it. The backspace at 6
    // becomes {3, 3}, the whole of @阿树, and the x is dropped because it is no deletion.
    stand.field.setFilter([](const TextChange &change) {
        return change.isDeletion() ? std::optional(TextChange{3, 3}) : std::nullopt;
    });
    stand.phone.press(Qt::Key_Backspace);
    QTest::keyClick(stand.phone.view(), 'x');
    QCOMPARE(stand.shown(), "hi |!");
}

void TestGrowingField::returnSendsButNotWhileComposing()
{
    FieldStand stand(cutting());
    for (const char *nothing : {"|", "  |"}) {
        stand.hold(nothing);
        stand.phone.press(Qt::Key_Return);
        QCOMPARE(stand.shown(), nothing);
    }
    stand.hold("好|");
    QInputMethodEvent composing("wen", {});
    QCoreApplication::sendEvent(stand.input(), &composing);
    // While letters are being composed, Return sends nothing. The next key sends them as part of
    // the text, and the field keeps that text afterwards.
    stand.phone.press(Qt::Key_Return);
    QCOMPARE(stand.sent, QStringList());
    stand.phone.press(Qt::Key_Enter);
    QCOMPARE(stand.sent, QStringList("好wen"));
    QCOMPARE(stand.shown(), "好wen|");
}

void TestGrowingField::growsFromOneLineToFive()
{
    FieldStand stand(talking());
    QList<double> heights;
    for (int lines = 1; lines <= 5; ++lines) {
        stand.paste(lines == 1 ? "字" : "\n");
        heights << stand.field.height();
        QVERIFY(qAbs(stand.input()->property("contentHeight").toDouble() + 16 - heights.last()) <= lines);
    }
    // The height stops at five lines. From there the text scrolls, which moves the parent of the
    // input upwards.
    stand.paste(QString(400, u'\n'));
    QCOMPARE(stand.field.height(), heights.last());
    QTRY_VERIFY(stand.input()->parentItem()->y() < -1000);
    QTest::keyClick(stand.phone.view(), Qt::Key_Home, Qt::ControlModifier);
    QTRY_COMPARE(stand.input()->parentItem()->y(), 0); // with the room above the first line
    stand.field.setText({});
    QCOMPARE(stand.field.height(), heights.first());
}

void TestGrowingField::takesAnotherStyleAndKeepsItsText()
{
    FieldStand stand(talking());
    stand.hold("一|\n二\n三\n四");
    FieldStyle larger = talking();
    larger.pixelSize = 20;
    larger.heights = FieldHeights::ofLines(1, 2, 20, 16);
    larger.placeholderColor = Qt::red;
    const QSignalSpy grown(&stand.field, &GrowingField::heightChanged);
    stand.field.setStyle(larger);
    QCOMPARE(grown.size(), 1);
    QCOMPARE(stand.field.height(), larger.heights.most);
    QCOMPARE(stand.input()->property("font").value<QFont>().pixelSize(), 20);
    QCOMPARE(stand.shown(), "一|\n二\n三\n四");

    stand.field.setPlaceholder("说点什么");
    stand.field.setText({});
    QCOMPARE(stand.phone.item("placeholder")->property("color"), QColor(Qt::red));
}

void TestGrowingField::padEditsTheFieldAndSends()
{
    EmoticonPad pad(padWithSendButton());
    FieldStand stand(talking());
    pad.serve(&stand.field, EmoticonPad::Insertion::AtCaret);
    stand.field.setPlaceholder("说点什么");
    stand.field.setInputView(&pad);
    QVERIFY(stand.phone.sees("说点什么") && stand.phone.tap("发送"));
    QVERIFY(!pad.isSendEnabled() && !stand.phone.item("emoticon set 1"));

    const QString question = "周末有什么好去处？想带孩子去看看新通车的大桥，";
    stand.hold(question + "|再去喝茶👍🏽");
    QVERIFY(stand.phone.tap("😄") && stand.phone.tap("emoticon page 3") && stand.phone.tap("🧧"));
    QCOMPARE(stand.shown(), question + "[大笑][红包]|再去喝茶👍🏽");
    stand.phone.picture("field-with-pad");
    // Emoticons go in at the caret, but this key deletes from the end of the text: four characters
    // and 👍🏽 are five taps, and the sixth takes [红包] as a whole.
    for (int time = 0; time < 6; ++time) QVERIFY(stand.phone.tap("delete"));
    QVERIFY(stand.phone.tap("发送"));
    QCOMPARE(stand.sent, QStringList(question + "[大笑]"));
}

void TestGrowingField::padTakesTheKeyboardsPlaceWithoutAWindow()
{
    EmoticonPad pad(padWithSendButton());
    GrowingField field(talking());
    field.becomeFirstResponder();
    field.setInputView(&pad);
    // Even without a view the field sets the keyboard's height: the pad's while the pad is its
    // input view, and 0 once it is taken away.
    QCOMPARE(Keyboard::instance().height(), pad.style().height);
    field.setInputView(nullptr);
    QCOMPARE(Keyboard::instance().height(), 0);
}

void TestGrowingField::heldEmoticonShowsItsTip()
{
    EmoticonPad pad(padWithSendButton());
    FieldStand stand(talking());
    pad.serve(&stand.field, EmoticonPad::Insertion::AtEnd);
    stand.field.setInputView(&pad);
    const auto holdAndMoveTo = [&](const QPoint &point) {
        QTest::mousePress(stand.phone.view(), Qt::LeftButton, {}, {30, 386});
        if (!stand.phone.sees("emoticon tip")) return false;
        QTest::mouseMove(stand.phone.view(), point);
        return true;
    };
    // One key to the right and one row of seven down lead from number 1 to 1 + 1 + 7 = 9. The
    // release inserts the emoticon under it, not the one first pressed.
    QVERIFY(stand.phone.holds("🙂") && holdAndMoveTo({74, 430}));
    stand.phone.picture("pad-tip");
    QCOMPARE(stand.phone.item("emoticon tip")->childItems().last()->property("text"), "express_9");
    stand.phone.release({74, 430});
    QCOMPARE(stand.field.text(), "[眨眼]");

    // Keys are 32 wide and 43 apart: the first ends at 47 and the second begins at 58, so 52 hits
    // neither and nothing is inserted.
    QVERIFY(holdAndMoveTo({52, 386})); // between two
    stand.phone.release({52, 386});
    QVERIFY(!stand.phone.item("emoticon tip"));
    QCOMPARE(stand.field.text(), "[眨眼]");
}

void TestGrowingField::lastPageIsAValue()
{
    using enum PadStyle::LastPage;
    // A page takes twenty. Of 45, OnlyFull drops the last five and AsNeeded gives them a third
    // page. NeverFull wants room on its last page, so 40 need a third one and 0 still have one.
    const struct
    {
        PadStyle::LastPage rule;
        int emoticons, pages, shown;
    } cases[] = {{OnlyFull, 45, 2, 40}, {OnlyFull, 0, 0, 0},    {AsNeeded, 45, 3, 45},
                 {AsNeeded, 40, 2, 40}, {NeverFull, 40, 3, 40}, {NeverFull, 0, 1, 0}};
    for (const auto &one : cases) {
        const EmoticonTable table(EmoticonTable::faces().all().first(one.emoticons));
        const EmoticonPad pad({.tables = {table}, .lastPage = one.rule});
        QCOMPARE(pad.pageCount(), one.pages);
        QCOMPARE(pad.pictures().size(), one.shown);
    }
}

NEWS_TEST(TestGrowingField)
#include "tst_growingfield.moc"
