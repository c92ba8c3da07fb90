/*
 * Drives screens, drawers, alerts and signs through a simulated phone and checks which of them
 * hears its moments, gets a tap or receives the keys. `Diary` screens append to the shared
 * `lines`, which is emptied before each test, while `TapCounter`, `WayOut` and `WrittenField` put
 * items on a screen to observe or cause input. These helpers need the item of their screen, so
 * they are made only after the screen has been shown. Checks placed directly after a call test
 * what must hold at once, and those that wait allow for a slide.
 */
#include "Phone.h"
#include "TestMain.h"

#include <kit/dialogs/Alert.h>
#include <kit/dialogs/Hud.h>
#include <kit/screens/DrawerController.h>
#include <kit/screens/NavigationController.h>

namespace {

// Shared by all diaries, so the order of moments across several screens can be compared as one
// list.
QStringList lines;

// Writes down its moments.
class Diary : public ViewController
{
public:
    explicit Diary(const QString &name) : m_name(name) {}
    ~Diary() override { write("gone"); }

protected:
    void viewDidLoad() override { write("loaded"); }
    void viewWillAppear() override { write("comes"); }
    void viewDidAppear() override { write("is here"); }
    void viewWillDisappear() override { write("goes"); }
    void viewDidDisappear() override { write("is away"); }

private:
    void write(const char *moment) { lines.append(m_name + u' ' + QString::fromLatin1(moment)); }

    QString m_name;
};

// Takes every tap on a screen.
class TapCounter : public QQuickItem
{
public:
    // The screen must have its item by now, since the size is read from it. That size is taken
    // once and does not follow later changes. The item is also the parent, so the counter is
    // deleted with it, and `taps` must outlive both.
    TapCounter(ViewController *screen, int &taps) : QQuickItem(screen->existingItem()), m_taps(taps)
    {
        setSize(parentItem()->size());
        setAcceptedMouseButtons(Qt::LeftButton);
    }

protected:
    void mousePressEvent(QMouseEvent *) override { ++m_taps; }

private:
    int &m_taps;
};

// Any tap on the screen is one on its back button.
class WayOut : public QQuickItem
{
public:
    WayOut(ViewController *screen, std::function<void()> leave)
        : QQuickItem(screen->existingItem()), m_leave(std::move(leave))
    {
        setSize(parentItem()->size());
        setAcceptedMouseButtons(Qt::LeftButton);
    }

protected:
    // The base class ignores a press, and an ignored press brings no release. This empty override
    // leaves it accepted, so that `mouseReleaseEvent` is called.
    void mousePressEvent(QMouseEvent *) override {}
    void mouseReleaseEvent(QMouseEvent *) override { m_leave(); }

private:
    std::function<void()> m_leave;
};

// A text field on a screen, below its children, and with the keys.
class WrittenField
{
public:
    WrittenField(Phone &phone, ViewController *screen) : m_phone(phone)
    {
        QQmlComponent component(phone.view()->engine());
        component.setData("import QtQuick\nTextInput { y: 400; z: -1; width: 320; height: 30 }", {});
        m_item = qobject_cast<QQuickItem *>(component.create());
        // `create` hands the object to its caller. The first parent takes over its deletion, the
        // second one puts it into the scene.
        m_item->setParent(screen->existingItem());
        m_item->setParentItem(screen->existingItem());
        m_item->forceActiveFocus();
    }

    // What has arrived of a key, and of a word that an input method has composed.
    QString write() const
    {
        // Emptied first, so that each call reports only what it sent itself.
        m_item->setProperty("text", {});
        // The key goes to the window, which passes it on to whoever has the focus, while the
        // composed word goes straight to the focus object. The result is "a好" if both arrive here
        // and empty if both are held back, and one half alone would show that only one way is
        // closed.
        QTest::keyClick(m_phone.view(), 'a');
        QInputMethodEvent composed;
        composed.setCommitString(u"好"_s);
        QCoreApplication::sendEvent(m_phone.view()->focusObject(), &composed);
        return m_item->property("text").toString();
    }

private:
    Phone &m_phone;
    QQuickItem *m_item;
};

} // namespace

class TestScreens : public NewsTest
{
    Q_OBJECT
    void beforeEach() override
    {
        // Screens of the previous test may still wait for deletion and would write "gone" into the
        // next test's lines, so they go before the list is emptied.
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
        lines.clear();
    }

private Q_SLOTS:
    void momentsComeInOrderWithAndWithoutWindow_data();
    void momentsComeInOrderWithAndWithoutWindow();
    void keptScreenMovesBetweenCarriersAndSurvives();
    void childrenAreSeenOverAnyView();
    void alertIsAnsweredByATap();
    void tapsDuringASlideReachNothing();
    void doubleClickThatClosesAScreenPressesNothingBelow_data();
    void doubleClickThatClosesAScreenPressesNothingBelow();
    void nobodyWritesWhereHeDoesNotSeeIt();
};

void TestScreens::momentsComeInOrderWithAndWithoutWindow_data()
{
    QTest::addColumn<bool>("seen");
    QTest::newRow("no window") << false;
    QTest::newRow("window") << true;
}

void TestScreens::momentsComeInOrderWithAndWithoutWindow()
{
    QFETCH(bool, seen);
    auto *navigation = new NavigationController(new Diary(u"a"_s));
    std::unique_ptr<Phone> phone;
    PhoneWindow window;
    if (seen)
        phone = std::make_unique<Phone>(navigation);
    else
        window.setRoot(navigation), window.makeKeyAndVisible();
    QCOMPARE(lines, QStringList({"a loaded", "a comes", "a is here"}));

    lines.clear();
    navigation->push(new Diary(u"b"_s));
    // These three are there as soon as `push` returns. The other two may wait for the end of the
    // slide, hence the second comparison that retries.
    QCOMPARE(lines.mid(0, 3), QStringList({"a goes", "b loaded", "b comes"}));
    QTRY_COMPARE(lines.mid(3), QStringList({"a is away", "b is here"}));

    lines.clear();
    navigation->pop();
    // The popped screen is deleted only after both screens have had their last moment.
    QTRY_COMPARE(lines, QStringList({"b goes", "a comes", "b is away", "a is here", "b gone"}));
}

void TestScreens::keptScreenMovesBetweenCarriersAndSurvives()
{
    Diary kept(u"menu"_s);
    QObject keeper;
    // The screen has an owner of its own, so a carrier that lets go of it must not delete it.
    kept.setParent(&keeper);
    auto *first = new ViewController, *second = new ViewController;
    PhoneWindow window;
    window.setRoot(first);
    window.makeKeyAndVisible();
    first->addChild(&kept);
    // Adding it to a second carrier takes it from the first. As `second` is not in the window yet,
    // the screen has not appeared until `setRoot` shows its new carrier.
    second->addChild(&kept);
    QVERIFY(first->childControllers().isEmpty());
    QVERIFY(!kept.hasAppeared());
    window.setRoot(second);
    QVERIFY(kept.hasAppeared());
    window.lay(&kept);
    QCOMPARE(window.overlays(), QList<ViewController *>{&kept});
    window.remove(&kept);
    // A deletion that was merely postponed would happen here and write "menu gone".
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    QVERIFY(!lines.contains(u"menu gone"_s));
    // `keeper` is destroyed before `kept` and would delete its child, which lives on the stack.
    // The parent has to be cleared first.
    kept.setParent(nullptr);
}

void TestScreens::childrenAreSeenOverAnyView()
{
    auto *drawer = new DrawerController(new ViewController); // any view will do
    const QPointer<NavigationController> child = new NavigationController(new ViewController);
    Phone phone(drawer);
    drawer->addChild(child, ScreenList::Slide::FromRight);
    QTRY_VERIFY(child->existingItem());
    QTRY_COMPARE(child->existingItem()->mapToScene({0, 0}), QPointF(0, 0));
    QCOMPARE(child->existingItem()->size(), QSizeF(320, 568));
    drawer->removeChild(child, ScreenList::Slide::FromRight);
    // The child leaves the list at once, while its item stays for the slide and is deleted
    // afterwards, when the `QPointer` becomes null.
    QVERIFY(drawer->childControllers().isEmpty());
    QCOMPARE(child->existingItem()->mapToScene({0, 0}), QPointF(0, 0)); // it slides out, and does not jump
    QTRY_VERIFY(!child);
}

void TestScreens::alertIsAnsweredByATap()
{
    auto *below = new NavigationController(new ViewController);
    Phone phone(below);
    int pressed = -1, taps = 0;
    new TapCounter(below, taps);
    Alert::show(u"温馨提示"_s, u"您确定吗？"_s, {u"取消"_s, u"确定"_s}, this,
                [&](int button) { pressed = button; });
    // The alert has to hold back taps from the moment it is shown, not only once it has been
    // drawn.
    QTest::mouseClick(phone.view(), Qt::LeftButton, {}, {20, 44}); // before its first frame
    QCOMPARE(taps, 0);
    QVERIFY(phone.sees(u"温馨提示"_s));
    QTest::qWait(200);
    phone.picture(u"alert"_s);
    QVERIFY(phone.tap(u"确定"_s));
    // Buttons count from 0 in the order they were given, so the second one answers 1.
    QCOMPARE(pressed, 1);
    QVERIFY(phone.losesSight(u"温馨提示"_s));
}

// The second half of a double tap would meet whatever passes by, or what is still or already uncovered.
void TestScreens::tapsDuringASlideReachNothing()
{
    int taps = 0;
    auto *below = new NavigationController(new ViewController);
    auto *above = new NavigationController(new ViewController);
    Phone phone(below);
    const auto tap = [&] { QTest::mouseClick(phone.view(), Qt::LeftButton); };
    phone.window()->lay(above, ScreenList::Slide::FromRight);
    // Both counters add to the same number and fill their screens, so a tap in the middle counts
    // wherever it lands.
    new TapCounter(below, taps);
    new TapCounter(above, taps);
    tap();
    QCOMPARE(taps, 0);
    // Taps again and again until one counts. By then the upper screen must stand at its final
    // place, which the next check confirms.
    QVERIFY(Phone::waitFor([&] { return tap(), taps == 1; }));
    QCOMPARE(above->existingItem()->mapToScene({0, 0}), QPointF(0, 0));

    phone.window()->remove(above, ScreenList::Slide::FromRight);
    // While the upper screen slides away, neither it nor the screen being uncovered may count this
    // tap, so the number stays 1.
    tap();
    QCOMPARE(taps, 1);
    QVERIFY(Phone::waitFor([&] { return tap(), taps == 2; }));
}

void TestScreens::doubleClickThatClosesAScreenPressesNothingBelow_data()
{
    QTest::addColumn<bool>("pushed");
    QTest::newRow("pushed") << true;
    QTest::newRow("over the window") << false;
}

void TestScreens::doubleClickThatClosesAScreenPressesNothingBelow()
{
    QFETCH(const bool, pushed);
    int taps = 0;
    auto *below = new NavigationController(new ViewController);
    auto *navigation = new NavigationController(below);
    Phone phone(navigation);
    new TapCounter(below, taps);
    const auto cover = [&] {
        auto *above = new NavigationController(new ViewController);
        pushed ? navigation->push(above, false) : phone.window()->lay(above);
        // Made after the screen is shown, because it needs the screen's item. The first release
        // closes the screen, so the second half of a double click falls on what was below.
        new WayOut(above, [above] { above->leaveCarrier(); });
    };
    const QPoint back(20, 40), elsewhere(200, 300);
    cover();
    QTest::mouseDClick(phone.view(), Qt::LeftButton, {}, back);
    QCOMPARE(taps, 0);
    QTest::mouseClick(phone.view(), Qt::LeftButton, {}, back); // a click of its own counts
    QCOMPARE(taps, 1);

    cover();
    QTest::mouseClick(phone.view(), Qt::LeftButton, {}, back);
    // QTest moves its clock on after a click so that two clicks do not become a double click.
    // Taking the interval back makes the next click follow at once, and only its distance, 180 by
    // 260 pixels, sets it apart.
    QTest::lastMouseTimestamp -= QTest::mouseDoubleClickInterval; // the pause that tests leave after a click
    QTest::mouseClick(phone.view(), Qt::LeftButton, {}, elsewhere); // and so does a quick one elsewhere
    QCOMPARE(taps, 2);
}

void TestScreens::nobodyWritesWhereHeDoesNotSeeIt()
{
    auto *page = new NavigationController(new ViewController), *navigation = new NavigationController(page);
    auto *drawer = new DrawerController(navigation, new ViewController);
    Phone phone(drawer);
    const WrittenField field(phone, page);
    QCOMPARE(field.write(), u"a好"_s);

    // The field spans y 400 to 430. `list` reaches down to 519 and covers it, while `panelAbove`
    // ends at 64 + 300 = 364 and leaves it in sight.
    const QRectF wholeWindow, list(0, 0, 320, 519), panelAbove(0, 64, 320, 300);
    for (ViewController *carrier :
         {static_cast<ViewController *>(nullptr), static_cast<ViewController *>(page)})
        for (const QRectF &frame : {wholeWindow, list, panelAbove}) {
            auto *cover = new NavigationController(new ViewController);
            cover->setFrame(frame);
            // Without a carrier the cover lies over the window, otherwise it is a child of the
            // page itself. Both ways must hold back the keys alike.
            carrier ? carrier->addChild(cover) : phone.window()->lay(cover);
            QCOMPARE(field.write(), frame == panelAbove ? u"a好"_s : QString());
            // A hidden cover hides nothing, so the field must get its keys back while the cover is
            // still there.
            cover->setHidden(true);
            QCOMPARE(field.write(), u"a好"_s);
            cover->leaveCarrier();
        }

    drawer->openLeft();
    QCOMPARE(field.write(), QString());
    drawer->close();
    QCOMPARE(field.write(), u"a好"_s);

    Alert::show(u"支付密码"_s, {}, {u"确定"_s}, this, {}, {{}});
    QVERIFY(phone.sees(u"alertField0"_s));
    QCOMPARE(field.write(), QString());
    // The keys were not lost: they went into the alert's own field.
    QCOMPARE(Alert::current()->fieldText(0), u"a好"_s);
    // Moving the focus with Tab must not lead back to the covered field, whichever stop it
    // reaches.
    for (int stop = 0; stop < 3; ++stop) {
        phone.press(Qt::Key_Tab); // leads out of the alert
        QCOMPARE(field.write(), QString());
    }
    Alert::current()->dismiss();

    // A waiting sign holds back the keys of its own screen, and not of one that is opened meanwhile.
    Hud *sign = Hud::show({.waiting = true, .canBeLeft = true}, page);
    QCOMPARE(field.write(), QString());
    auto *form = new NavigationController(new ViewController);
    phone.window()->lay(form);
    // The temporary field takes the focus on the new screen, which the sign on `page` must not
    // block.
    QCOMPARE(WrittenField(phone, form).write(), u"a好"_s);
    form->leaveCarrier();
    sign->hide();

    navigation->push(new NavigationController(new ViewController), false);
    // The page is now under another one in the same navigation, so its field is out of sight once
    // more.
    QCOMPARE(field.write(), QString());
}

NEWS_TEST(TestScreens)
#include "tst_screens.moc"
