/*
 * Shows toasts in a Phone window while the clock stands still, and checks which texts are up,
 * where they lie and when they go. beforeEach stops the clock, the tests move it with
 * Clock::advance, and Qt Test runs cleanup after each of them. Hud::texts lists what is on show
 * across all screens, so a sign that does not run out has to be hidden by the test.
 */
#include "Sample.h"
#include "TestMain.h"

#include <core/widgets/notices/Toasts.h>
#include <kit/Clock.h>

class TestToasts : public NewsTest
{
    Q_OBJECT
    void beforeEach() override { Clock::stopAt(QDateTime::currentDateTime()); }

private Q_SLOTS:
    void cleanup() { Clock::stopAt({}); }
    void eachTextStaysByItsLength();
    void waitingSignsAreHiddenByTheirHost();
    void coinsShowOnlyWhenAllowed();
    void fadingToastsLetTapsThroughAndGoByThemselves();
    void longLabelStaysInTheWindow();
    void boxStaysInTheWindow();
};

void TestToasts::eachTextStaysByItsLength()
{
    ViewController screen;
    Phone phone;
    const QString ten = "一二三四五六七八九十", eleven = ten + "！", low = eleven + "！";
    Toasts::displayHudError("");
    Toasts::displayHudError(ten);
    // Has twelve characters, but goes after one second like the ten above: the length rule checked
    // below does not hold for this call.
    Toasts::displayHudErrorWithYHeighten(low);
    QVERIFY(phone.holds(low));
    const QQuickItem *text = phone.item(low);
    // The middle of the text lies 170 below the middle of the 568 high window, at 454, give or
    // take one unit for rounding.
    QVERIFY(qAbs(text->mapToScene({0, text->height() / 2}).y() - (568 / 2 + 170)) <= 1);
    Clock::advance(999);
    QCOMPARE(Hud::texts(), QStringList({ten, low}));
    Clock::advance(1);
    QVERIFY(Hud::texts().isEmpty());

    // The newest can be read, whichever screen it belongs to.
    Toasts::showHUDText("a waiting sign stays");
    Toasts::displayHudError(ten);
    // Takes the place of the text shown just before, though that one has no screen, but not of the
    // waiting sign. With eleven characters it stays two seconds instead of one.
    Toasts::displayHudError(eleven, &screen);
    QCOMPARE(Hud::texts(), QStringList({"a waiting sign stays", eleven}));
    Clock::advance(1'999);
    QCOMPARE(Hud::texts().size(), 2);
    Clock::advance(1);
    QCOMPARE(Hud::texts().size(), 1);
    Toasts::hideHUD();
}

void TestToasts::waitingSignsAreHiddenByTheirHost()
{
    ViewController screen;
    Phone phone;
    Toasts::showHUDText("one");
    Toasts::showHUDText("two");
    Toasts::showHUDText("on the screen", &screen);
    Clock::advance(60'000);
    QCOMPARE(Hud::texts().size(), 3);
    // Hides both signs shown without a screen and leaves the one that has one.
    Toasts::hideHUD();
    QCOMPARE(Hud::texts(), QStringList{"on the screen"});
    QVERIFY(Toasts::hideHUDForCustomView(&screen));
    // Nothing is left on this screen, so the answer is now false.
    QVERIFY(!Toasts::hideHUDForCustomView(&screen));
}

void TestToasts::coinsShowOnlyWhenAllowed()
{
    Phone phone;
    Toasts::showGold(false);
    Toasts::earnMoneyWithCount(5);
    Toasts::showGold(true);
    // Allowed by now, but a count of zero shows nothing either.
    Toasts::earnMoneyWithCount(0);
    QVERIFY(Hud::texts().isEmpty());

    Toasts::earnMoneyWithCount(25);
    const QQuickItem *text = phone.item("+ 25");
    QVERIFY(text);
    const QQuickItem *box = text->parentItem();
    // Centred across the 320 wide window, 60 above its lower edge: 568 - 60 = 508.
    QCOMPARE(box->mapRectToScene(box->boundingRect()).center(), QPointF(160, 508));
    Clock::advance(1'500);
    QVERIFY(Hud::texts().isEmpty());
}

void TestToasts::fadingToastsLetTapsThroughAndGoByThemselves()
{
    auto *screen = new ViewController;
    Phone phone(screen);
    const QQuickItem *below =
        showSample(phone, "MouseArea { property int taps; anchors.fill: parent; onClicked: ++taps }");
    Toasts::showGold(false);
    // The count does not fit into 32 bits, and always shows it in spite of showGold(false).
    Toasts::earnMoneyWithCount(5'000'000'000, {.milliseconds = 3'500, .always = true});
    Toasts::showFadingLabel("复制成功", screen, {.height = 30});
    // An empty text shows no label, so two texts are counted below and not three.
    Toasts::showFadingLabel("", screen);

    const QQuickItem *label = phone.item("复制成功");
    QVERIFY(label && phone.item("+ 5000000000"));
    QCOMPARE(label->parentItem()->mapToScene({0, 0}).y(), 568 - 30);
    QCOMPARE(label->parentItem()->height(), 30);
    // 508 is the middle of the coins and 553 that of the label, which reaches from 538 to 568.
    // Both taps must arrive at the area below.
    for (const int y : {508, 553}) QTest::mouseClick(phone.view(), Qt::LeftButton, {}, {160, y});
    QCOMPARE(below->property("taps").toInt(), 2);
    phone.picture("fading-toasts");

    // Neither way of hiding touches fading toasts; they go by time alone, the coins after 3,500 ms
    // and the label by 5,000.
    Toasts::hideHUD();
    QVERIFY(!Toasts::hideHUDForCustomView(screen));
    Clock::advance(3'499);
    QCOMPARE(Hud::texts().size(), 2);
    Clock::advance(1);
    QCOMPARE(Hud::texts(), {"复制成功"});
    Clock::advance(1'500);
    QVERIFY(Hud::texts().isEmpty());
}

void TestToasts::longLabelStaysInTheWindow()
{
    Phone phone;
    const QString text = QString("<b>服务器的长篇解释</b>").repeated(5) + QString(500, '\n');
    Toasts::showFadingLabel(text, nullptr);
    const QQuickItem *label = phone.item(text);
    QVERIFY(label);
    // Despite 500 line ends the whole label must lie inside the window.
    QVERIFY(QRectF(0, 0, 320, 568).contains(label->mapRectToScene({0, 0, label->width(), label->height()})));
}

void TestToasts::boxStaysInTheWindow()
{
    Phone phone;
    const QString words = QString("行\n").repeated(500);
    Toasts::displayHudError(words);
    QVERIFY(phone.holds(words) && phone.item(words)->parentItem()->height() < 500);
}

NEWS_TEST(TestToasts)
#include "tst_toasts.moc"
