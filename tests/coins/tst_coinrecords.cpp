#include "Phone.h"
#include "TestMain.h"

#include <coins/records/TitleMenu.h>
#include <core/widgets/WayBack.h>

class TestCoinRecords : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void init() { QTest::failOnWarning(QRegularExpression("qrc:/")); }
    void menu();
};

void TestCoinRecords::menu()
{
    auto *screen = new ViewController;
    CustomNav *nav = barWithWayBack(u"x"_s, screen);
    TitleMenu *menu = nullptr;
    nav->makeTitleTappable([&] { menu->toggle(); });
    int chosen = -1;
    menu = new TitleMenu(TitleMenu::Records, 50, nav, screen, [&](TitleMenu::Place p) { chosen = p; });
    Phone phone(screen);
    nav->part(CustomNav::Title)->press();
    QVERIFY(phone.sees("我的金币"));
    phone.picture("title menu");
    QVERIFY(phone.tap("我的金币"));
    QCOMPARE(chosen, 0);
    QVERIFY(phone.tap("beside the title menu"));
    QVERIFY(phone.losesSight("我的金币"));
}

NEWS_TEST(TestCoinRecords)
#include "tst_coinrecords.moc"
