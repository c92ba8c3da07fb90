#include "Sample.h"
#include "TestMain.h"

#include <QClipboard>
#include <algorithm>
#include <kit/Clock.h>
#include <kit/device/Keyboard.h>
#include <kit/dialogs/Alert.h>
#include <kit/dialogs/Hud.h>

namespace {

QQuickItem *show(Phone &phone, const QByteArray &qml) { return showSample(phone, qml, {}, "News.Kit"); }

QQuickItem *tapCounter(Phone &phone)
{
    return show(phone, "Tappable { property int taps; anchors.fill: parent; onTapped: ++taps }");
}

QPoint middleOf(Phone &phone, const QString &name)
{
    if (!phone.holds(name)) return {};
    const QQuickItem *thing = phone.item(name);
    return thing->mapToScene({thing->width() / 2, thing->height() / 2}).toPoint();
}

// What the label hands to Qt, of all that it was given.
QString laidOut(const QQuickItem *label)
{
    const QMetaObject *type = label->metaObject();
    while (QByteArrayView(type->className()) != "QQuickText") type = type->superClass();
    return type->property(type->indexOfProperty("text")).read(label).toString();
}

} // namespace

// The shared items, and what a hasty hand does to alerts.
class TestLook : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void cleanup()
    {
        while (Alert::current()) Alert::current()->dismiss();
        Clock::stopAt({});
    }
    void hairlinesAreEquallyThickWhereverTheyStand();
    void hairlinesStayWhenTheirGroundIsPaintedAnew();
    void labelLaysOutWhatItCanShow();
    void fieldTakesNoEndlessPaste();
    void longPressIsNoTap();
    void sheetWithoutTitleHasNoLineOverItsCorners();
    void alertCanBeAnsweredWhateverItSays();
    void doubleClickOnAnAlertPressesNothingElse_data();
    void doubleClickOnAnAlertPressesNothingElse();
    void doubleClickDoesNotAnswerTheQuestionThatItOpens();
};

void TestLook::hairlinesAreEquallyThickWhereverTheyStand()
{
    Phone phone;
    show(phone, R"(Item {
        width: 320; height: 568
        Repeater { model: 8; Hairline { y: 10 + index * 10.5; width: 100; thickness: index < 4 ? 1 : 0.5; color: "black" } }
        Repeater { model: 8; Hairline { vertical: true; x: 110 + index * 10.5; color: "black" } }
    })");
    const QImage picture = phone.picture();
    QCOMPARE(picture.width(), 480);
    int across = 0, upright = 0;
    for (int step = 0; step < picture.width(); ++step) {
        across += 255 - qGray(picture.pixel(50, step));
        upright += 255 - qGray(picture.pixel(step, 400));
    }
    QCOMPARE(qRound(across / 255.0), 8);
    QCOMPARE(qRound(upright / 255.0), 8);
}

void TestLook::hairlinesStayWhenTheirGroundIsPaintedAnew()
{
    Phone phone;
    QQuickItem *page = show(phone, R"(Item {
        property alias ground: ground.color
        width: 320; height: 568
        Rectangle { id: ground; width: 320; height: 568 }
        Repeater { model: 8; Hairline { y: 10 + index * 10.5; width: 100; color: "black" } }
    })");
    const auto lines = [&phone] {
        const QImage picture = phone.picture();
        int count = 0;
        for (int y = 0; y < picture.height(); ++y) count += qGray(picture.pixel(50, y)) < 64;
        return count;
    };
    QCOMPARE(lines(), 8);
    page->setProperty("ground", QColor(Qt::yellow));
    QCOMPARE(lines(), 8);
}

void TestLook::labelLaysOutWhatItCanShow()
{
    Phone phone;
    constexpr qsizetype line = 110, screens = 3'010;
    const auto labelled = [&](const QByteArray &form, const QString &words) {
        QQuickItem *label = show(phone, "PlainText { width: 300; " + form + " }");
        label->setProperty("text", words);
        return label;
    };
    for (const QString piece : {"a", "好", "[微笑]", "😀", "e\u0301\u0302", "\n", "www.a.example ", "ئا "}) {
        const QString words = piece.repeated(1'000'000 / piece.size());
        QQuickItem *one = labelled("elide: Text.ElideRight", words);
        QCOMPARE(one->property("text").toString(), words);
        QVERIFY2(laidOut(one).size() <= line && laidOut(one).endsWith("..."), qPrintable(piece));
        const QQuickItem *two = labelled("wrapMode: Text.Wrap; maximumLineCount: 2", words);
        QVERIFY2(laidOut(two).size() <= 2 * line, qPrintable(piece));
        const QQuickItem *all = labelled("wrapMode: Text.Wrap", words);
        QVERIFY2(laidOut(all).size() <= screens && laidOut(all).isValidUtf16(), qPrintable(piece));
        if (piece != "\n") QVERIFY2(all->height() > 200, qPrintable(piece));
    }
    const QString own = QString("我们的协议").repeated(1'000);
    QCOMPARE(laidOut(labelled("wrapMode: Text.Wrap; whole: true", own)), own);
    const QString title = "望潮大桥今晨通车 两岸通勤缩短二十分钟 东堤路改为单行";
    QCOMPARE(laidOut(labelled("elide: Text.ElideRight", title)), title);
}

void TestLook::fieldTakesNoEndlessPaste()
{
    Phone phone;
    Keyboard::instance();                        // a screen with fields has it
    Clock::stopAt(QDateTime::currentDateTime()); // the sign stays, however long the field takes
    const QString essay = QString("字").repeated(3'000);
    for (const QByteArray type : {"TextInput", "TextEdit"}) {
        QQuickItem *field = show(phone, type + " { width: 300; focus: true; text: 'old' }");
        const auto holdsAfterPasting = [&](const QString &text) {
            QGuiApplication::clipboard()->setText(text);
            QTest::keyClick(phone.view(), Qt::Key_A, Qt::ControlModifier);
            QTest::keyClick(phone.view(), Qt::Key_V, Qt::ControlModifier);
            return field->property("text").toString();
        };
        field->forceActiveFocus();
        QCOMPARE(holdsAfterPasting(essay), essay);
        QVERIFY(Hud::texts().isEmpty());
        for (const QString piece : {"字", "😀"}) {
            const QString endless = piece.repeated(1'000'000), held = holdsAfterPasting(endless);
            QVERIFY(held.size() > 1'000 && held.size() <= 3'000 && endless.startsWith(held));
            QCOMPARE(Hud::texts(), QStringList{"文字太长，只保留了开头"});
            Hud::hideAll();
            QCOMPARE(QGuiApplication::clipboard()->text(), endless);
        }
    }
}

void TestLook::longPressIsNoTap()
{
    Phone phone;
    const QQuickItem *row = show(phone, R"(Tappable {
        property string log
        width: 320; height: 50; color: "white"; pressedColor: "red"; Accessible.name: "一行"
        onTapped: log += "tap "; onPressAndHold: log += "hold "
    })");
    QVERIFY(phone.tap("一行"));
    QTest::mousePress(phone.view(), Qt::LeftButton, {}, {20, 20});
    QCOMPARE(phone.picture().pixelColor(20, 20), QColor(Qt::red));
    QVERIFY(Phone::waitFor([&] { return row->property("log").toString().contains("hold"); }));
    phone.release({20, 20});
    QCOMPARE(row->property("log").toString(), "tap hold ");
}

void TestLook::sheetWithoutTitleHasNoLineOverItsCorners()
{
    Phone phone;
    Alert::showSheet({}, {"删除", "置顶", "取消"}, this, [](int) {});
    QVERIFY(phone.holds("删除"));
    const auto hasLine = [&](const QString &name) {
        const QQuickItem *button = phone.item(name);
        while (button->objectName() != name) button = button->parentItem();
        return std::ranges::any_of(button->childItems(), [](const QQuickItem *part) {
            return part->isVisible() && part->height() == 1;
        });
    };
    QVERIFY(hasLine("置顶"));
    QVERIFY(!hasLine("删除"));
}

void TestLook::alertCanBeAnsweredWhateverItSays()
{
    Phone phone;
    const QString words = QString("快讯\n").repeated(500);
    int answer = -1;
    Alert::show(words, words, {"忽略", "立即查看"}, this, [&](int button) { answer = button; });
    QVERIFY(phone.tap("立即查看"));
    QCOMPARE(answer, 1);
}

void TestLook::doubleClickOnAnAlertPressesNothingElse_data()
{
    QTest::addColumn<bool>("sheet");
    QTest::addColumn<int>("alerts");
    QTest::newRow("alert") << false << 1;
    QTest::newRow("sheet") << true << 1;
    QTest::newRow("alert over its twin") << false << 2;
}

void TestLook::doubleClickOnAnAlertPressesNothingElse()
{
    QFETCH(const bool, sheet);
    QFETCH(const int, alerts);
    Phone phone;
    const QQuickItem *below = tapCounter(phone);
    int answers = 0;
    const auto answered = [&](int) { ++answers; };
    for (int alert = 0; alert < alerts; ++alert)
        sheet ? Alert::showSheet({}, {"支付", "取消"}, this, answered)
              : Alert::show("提示", "5金币", {"取消", "支付"}, this, answered);

    const QPoint button = middleOf(phone, "支付");
    QTest::mouseDClick(phone.view(), Qt::LeftButton, {}, button);
    QCOMPARE(answers, 1);
    QCOMPARE(below->property("taps").toInt(), 0);

    QVERIFY(alerts == 1 || phone.holds("支付"));
    QTest::mouseClick(phone.view(), Qt::LeftButton, {}, button); // a click of its own counts
    QCOMPARE(answers + below->property("taps").toInt(), 2);
}

void TestLook::doubleClickDoesNotAnswerTheQuestionThatItOpens()
{
    Phone phone;
    const QQuickItem *below = tapCounter(phone);
    QTest::mouseDClick(phone.view(), Qt::LeftButton, {}, {20, 20});
    QCOMPARE(below->property("taps").toInt(), 2); // without an alert both halves count

    QTest::mouseClick(phone.view(), Qt::LeftButton, {}, {20, 20});
    const QPointer question = Alert::show("提示", "5金币", {"取消", "支付"});
    const QPoint button = middleOf(phone, "支付");
    QTest::lastMouseTimestamp -= QTest::mouseDoubleClickInterval; // the pause that tests leave after a click
    QTest::mouseClick(phone.view(), Qt::LeftButton, {}, button);
    QVERIFY(question && Alert::current() == question);
}

int main(int argc, char **argv)
{
    qputenv("QT_SCALE_FACTOR", "1.5"); // where a point is no whole number of pixels
    return runTest(argc, argv, [] { return std::make_unique<TestLook>(); });
}

#include "tst_look.moc"
