#include "Phone.h"
#include "TestMain.h"

#include <core/widgets/Toasts.h>
#include <kit/Clock.h>

class TestToasts : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void init()
    {
        QTest::failOnWarning(QRegularExpression("qrc:/"));
        Clock::stopAt(QDateTime::currentDateTime());
    }
    void cleanup() { Clock::stopAt({}); }
    void eachTextStaysByItsLength();
    void waitingSignsAreHiddenByTheirHost();
    void coinsShowOnlyWhenAllowed();
};

void TestToasts::eachTextStaysByItsLength()
{
    ViewController screen;
    Phone phone;
    const QString ten = "一二三四五六七八九十", eleven = ten + "！", low = eleven + "！";
    Toasts::displayHudError("");
    Toasts::displayHudError(ten);
    Toasts::displayHudError(eleven);
    Toasts::displayHudError(eleven, &screen);
    Toasts::displayHudErrorWithYHeighten(low);
    QVERIFY(phone.holds(low));
    const QQuickItem *text = phone.item(low);
    QVERIFY(qAbs(text->mapToScene({0, text->height() / 2}).y() - (568 / 2 + 170)) <= 1);
    Clock::advance(999);
    QCOMPARE(Hud::texts(), QStringList({ten, eleven, eleven, low}));
    Clock::advance(1);
    QCOMPARE(Hud::texts(), QStringList({eleven, eleven}));
    Clock::advance(1'000);
    QVERIFY(Hud::texts().isEmpty());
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
    Toasts::hideHUD();
    QCOMPARE(Hud::texts(), QStringList{"on the screen"});
    QVERIFY(Toasts::hideHUDForCustomView(&screen));
    QVERIFY(!Toasts::hideHUDForCustomView(&screen));
}

void TestToasts::coinsShowOnlyWhenAllowed()
{
    Phone phone;
    Toasts::showGold(false);
    Toasts::earnMoneyWithCount(5);
    Toasts::showGold(true);
    Toasts::earnMoneyWithCount(0);
    QVERIFY(phone.window()->overlays().isEmpty());

    Toasts::earnMoneyWithCount(25);
    const QQuickItem *text = phone.item("+ 25");
    QVERIFY(text);
    const QQuickItem *box = text->parentItem();
    QCOMPARE(box->mapRectToScene(box->boundingRect()).center(), QPointF(160, 508));
    Clock::advance(1'500);
    QVERIFY(phone.window()->overlays().isEmpty());
}

NEWS_TEST(TestToasts)
#include "tst_toasts.moc"
