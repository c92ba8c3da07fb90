#include "Phone.h"
#include "TestMain.h"

#include <kit/screens/DrawerController.h>

namespace {

QStringList lines;

// Tells when it is seen.
class Side : public ViewController
{
public:
    explicit Side(const QString &name, QObject *parent = nullptr) : ViewController({}, parent), m_name(name)
    {
    }

protected:
    void viewWillAppear() override { lines.append(m_name + u" comes"_s); }
    void viewDidAppear() override { lines.append(m_name + u" is here"_s); }
    void viewWillDisappear() override { lines.append(m_name + u" goes"_s); }
    void viewDidDisappear() override { lines.append(m_name + u" is away"_s); }

private:
    QString m_name;
};

} // namespace

class TestDrawer : public NewsTest
{
    Q_OBJECT
    void beforeEach() override { lines.clear(); }

private Q_SLOTS:
    void screensAppearWithTheDrawer();
    void opensOnRequestAndClosesByHand();
    void withoutALeftScreenThereIsNoDrawer();
    void keptScreensSurviveIt();
};

void TestDrawer::screensAppearWithTheDrawer()
{
    PhoneWindow window;
    auto *drawer = new DrawerController(new Side(u"center"_s), new Side(u"left"_s));
    window.setRoot(drawer);
    QVERIFY(lines.isEmpty());
    window.makeKeyAndVisible();
    QCOMPARE(lines, QStringList({"center comes", "center is here"}));
    drawer->openLeft();
    drawer->openLeft();
    QCOMPARE(lines.mid(2), QStringList({"left comes", "left is here"}));
    window.setRoot(new ViewController);
    QCOMPARE(lines.mid(4), QStringList({"center goes", "left goes", "center is away", "left is away"}));
}

void TestDrawer::opensOnRequestAndClosesByHand()
{
    auto *drawer = new DrawerController(new Side(u"center"_s), new Side(u"left"_s));
    Phone phone(drawer);
    phone.swipe(200, 0);
    QVERIFY(!drawer->isOpen());
    drawer->openLeft();
    const auto opened = [&] {
        const QQuickItem *center = phone.item(u"closeDrawer"_s);
        return center && center->mapToScene({0, 0}).x() == drawer->leftWidth();
    };
    QTRY_VERIFY(opened());
    QTest::mouseClick(phone.view(), Qt::LeftButton, {}, QPoint(280, 300)); // on what is left of the centre
    QVERIFY(!drawer->isOpen());
    QVERIFY(phone.losesSight(u"closeDrawer"_s));
    QCOMPARE(lines.mid(2), QStringList({"left comes", "left is here", "left goes", "left is away"}));
    drawer->toggle();
    QTRY_VERIFY(opened());
    phone.swipe(QPoint(290, 300), QPoint(240, 300)); // let go too early: it stays open
    QVERIFY(drawer->isOpen());
    QTRY_VERIFY(opened());
    phone.swipe(QPoint(290, 300), QPoint(60, 300));
    QVERIFY(!drawer->isOpen());
    drawer->openLeft(); // the hand's movement leaves nothing behind
    QTRY_VERIFY(opened());
}

void TestDrawer::withoutALeftScreenThereIsNoDrawer()
{
    auto *drawer = new DrawerController(new Side(u"center"_s));
    Phone phone(drawer);
    drawer->openLeft();
    drawer->toggle();
    QVERIFY(!drawer->isOpen());
    QVERIFY(!phone.item(u"closeDrawer"_s));
}

void TestDrawer::keptScreensSurviveIt()
{
    QObject keeper;
    auto *kept = new Side(u"kept"_s, &keeper);
    auto *left = new Side(u"left"_s, &keeper);
    Phone phone(new DrawerController(kept, left));
    phone.window()->setRoot(kept); // out of the drawer into the window
    QVERIFY(kept->hasAppeared());
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    QCOMPARE(keeper.children().size(), 2);
    QVERIFY(!left->carrier());
}

NEWS_TEST(TestDrawer)
#include "tst_drawer.moc"
