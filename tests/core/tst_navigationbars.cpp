/*
 * Shows navigation bars in a phone window, taps them and looks at their pixels. A CustomNav made
 * by one of its factories carries the parts and their actions, and CustomNavBar draws it. Actions
 * made by note() leave a letter in m_pressed, which the tests read after a tap. Changes made to a
 * part after its bar is shown must still reach the screen.
 */
#include "Sample.h"
#include "TestMain.h"

#include <core/state/UserControl.h>
#include <core/widgets/bar/CustomNav.h>

namespace {

// Shows bars one under the other, over something that counts the taps that reach it.
class Bars : public Phone
{
public:
    Bars()
    {
        // Shown first, so the bars come to lie over it and a tap that one of them lets through
        // raises its count.
        m_ground =
            showSample(*this, "MouseArea { property int taps; width: 320; height: 568; onClicked: ++taps }");
    }

    void show(CustomNav *nav)
    {
        // Bars stand 70 apart: the first at y 0, the second at 70, the third at 140. The pixel
        // checks count on this.
        showSample(*this, "CustomNavBar {}", {{"nav", QVariant::fromValue(nav)}, {"y", 70 * m_shown++}});
    }
    void tapAt(int x, int y) { QTest::mouseClick(view(), Qt::LeftButton, {}, {x, y}); }
    int tapsBelow() const { return m_ground->property("taps").toInt(); }

private:
    QQuickItem *m_ground;
    int m_shown = 0;
};

} // namespace

class TestNavigationBars : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void tapsFindTheirActions_data();
    void tapsFindTheirActions();
    void screensChangeTheirParts();
    void barsWearAnyColourAndAreDarkOnWhite();
    void disabledButtonTakesNoTap();

private:
    CustomNav::Action note(char action)
    {
        // The letter stays until another action runs, so a test that expects no action must first
        // set m_pressed back to '-'.
        return [this, action] { m_pressed = action; };
    }

    char m_pressed = '-';
};

// Each row tells what taps along the bar do: Left, Center, Right or nothing.
void TestNavigationBars::tapsFindTheirActions_data()
{
    QTest::addColumn<CustomNav *>("nav");
    QTest::addColumn<QString>("actions");
    const auto left = note('L'), center = note('C'), right = note('R');
    const auto row = [](const char *name, CustomNav *nav, const char *actions) {
        QTest::newRow(name) << nav << actions;
    };
    // The seven letters stand for taps at x 5, 40, 60, 160, 240, 255 and 290; LLL---- means that
    // the back button reaches at least to 60 and nothing beyond answers.
    row("title only", CustomNav::customNav("t", this), "-------");
    row("wide back", CustomNav::moreDetailCustomNav("t", this, "top-fanhuinew", left), "LLL----");
    row("praise", CustomNav::newsDetailCustomNav("t", this, left, right), "LL---RR");
    // With a chat action given, neither right-hand button answers until it is unhidden, unlike in
    // the row above.
    row("praise and chat begin hidden", CustomNav::newsDetailCustomNav("t", this, left, right, center),
        "LL-----");
    row("narrow text", CustomNav::defaultCustomNav("t", this, left, {right, "发送"}), "LL----R");
    row("hidden arrow still leads back", CustomNav::menuCommonCustomNav("t", this, {left, {}, true}, {}),
        "LL-----");
    row("three buttons", CustomNav::commonCustomNav("t", this, {left}, {center, "关闭"}, {right, "完成"}),
        "LLC-RRR");
    row("no back, hidden text", CustomNav::commonCustomNav("t", this, {}, {right, "完成", true}), "-------");
    row("picture", CustomNav::commonCustomNav("t", this, {left}, {right, "发布", false, "top-bianji"}),
        "LL----R");
    CustomNav *menu = CustomNav::commonCustomNav("t", this, {left}, {}),
              *page = CustomNav::commonCustomNav("t", this, {left}, {});
    // The tappable title fills the space from the arrow to x 255 but leaves the right end dead,
    // even with no button there.
    menu->makeTitleTappable(center);
    row("tappable title", menu, "LLCCCC-");
    // Here the title acts as part of the back button, so L runs on to 255.
    page->putTitleBesideBack();
    row("title beside the arrow", page, "LLLLLL-");
    // The close button takes the taps at 40 and 60, which leaves the arrow a narrower area than in
    // the other rows.
    row("close", CustomNav::commonCustomNavWithClose("t", this, {left}, {center}, false, false), "LCC----");
}

void TestNavigationBars::tapsFindTheirActions()
{
    QFETCH(CustomNav *, nav);
    Bars phone;
    phone.show(nav);
    // Two heights, so that a button answering in only part of the bar's height is noticed.
    for (const int y : {40, 60}) {
        QString actions;
        for (const int x : {5, 40, 60, 160, 240, 255, 290}) {
            m_pressed = '-';
            phone.tapAt(x, y);
            actions += QLatin1Char(m_pressed);
        }
        QTEST(actions, "actions");
    }
    // Dead stretches of a bar swallow their taps too; none may fall through to the screen below.
    QCOMPARE(phone.tapsBelow(), 0);
}

void TestNavigationBars::screensChangeTheirParts()
{
    CustomNav *article = CustomNav::newsDetailCustomNav("头条", this, note('L'), note('R'), note('C'));
    CustomNav *shop = CustomNav::commonCustomNavWithClose("商城", this, {note('L')}, {}, true, false);
    Bars phone;
    phone.show(article);
    phone.show(shop);
    phone.show(CustomNav::defaultCustomNav("一个长得放不下的标题也不会盖住按钮", this, note('L'),
                                           {note('R'), "下一步"}));

    // The tags must appear as typed, not turn the title bold.
    article->setTitle("<b>本地</b>");
    article->part(CustomNav::Right)->setHidden(false);
    article->part(CustomNav::Right)->setSelected(true);
    article->part(CustomNav::Chat)->setHidden(false);
    QVERIFY(phone.sees("<b>本地</b>") && phone.tap("chat"));
    QCOMPARE(m_pressed, 'C');

    // A part the bar was built without comes back as null, so callers have to know which factory
    // made it.
    QVERIFY(!shop->part(CustomNav::Close));
    shop->part(CustomNav::Fourth)->setText("分享");
    // The action is replaced while the bar is on screen, and the next tap must use the new one.
    shop->part(CustomNav::Fourth)->action = note('S');
    QVERIFY(phone.tap("分享"));
    QCOMPARE(m_pressed, 'S');
    phone.picture("navigation-bars");
}

void TestNavigationBars::barsWearAnyColourAndAreDarkOnWhite()
{
    const CustomNav::Button publish{.action = note('R'), .text = "发布", .picture = "top-bianji"};
    Bars phone;
    QList<CustomNav *> bars;
    for (const char *title : {"广场", "我的金币", "Ta的个人主页", "一个长得放不下的标题也留着箭头"})
        bars.append(CustomNav::commonCustomNav(title, this, {note('L')}, publish));
    for (const int bar : {0, 1, 3}) bars[bar]->makeTitleTappable(note('C'));
    bars[2]->putTitleBesideBack();
    for (CustomNav *bar : bars) phone.show(bar);

    bars[0]->setColor(Qt::white);
    bars[0]->part(CustomNav::Title)->setDetail("(37人在线)");
    bars[1]->setColor(QColor("#b10900"));
    bars[1]->part(CustomNav::Title)->setSelected(true);
    // An invalid colour brings back the theme colour, which the pixel in the third bar confirms.
    bars[2]->setColor({});
    QVERIFY(phone.sees("(37人在线)") && phone.sees("发布"));

    const QImage picture = phone.picture("navigation-bars-coloured");
    // With bars 70 apart, y 75 lies in the second bar and y 145 in the third, each 5 below its
    // top.
    QCOMPARE(picture.pixelColor(100, 75), QColor("#b10900"));
    QCOMPARE(picture.pixelColor(100, 145), UserControl::themeColor());
    const auto hasDark = [&](int from, int to) {
        // One pixel with a grey value under 80 is enough; the line at y 42 crosses the first bar,
        // which is white.
        for (int x = from; x < to; ++x)
            if (qGray(picture.pixel(x, 42)) < 80) return true;
        return false;
    };
    QVERIFY(hasDark(0, 44) && hasDark(60, 260) && hasDark(270, 320)); // arrow, title and picture on white
}

void TestNavigationBars::disabledButtonTakesNoTap()
{
    CustomNav *nav = CustomNav::defaultCustomNav("发布", this, note('L'),
                                                 {.action = note('R'), .text = "发送", .enabled = false});
    Bars phone;
    phone.show(nav);
    m_pressed = '-';
    // The tap itself succeeds because the button is found; only the unchanged letter shows that it
    // did nothing.
    QVERIFY(phone.tap("发送"));
    QCOMPARE(m_pressed, '-');
    nav->part(CustomNav::Right)->setEnabled(true);
    QVERIFY(phone.tap("发送"));
    QCOMPARE(m_pressed, 'R');
}

NEWS_TEST(TestNavigationBars)
#include "tst_navigationbars.moc"
