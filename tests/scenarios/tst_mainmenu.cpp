/*
 * Starts a simulated phone with its default or a supplied menu, taps entries and checks which
 * screen stands, which entry is marked and what AppContext tells the rest of the app. A supplied
 * menu is set before the phone starts, while door functions are replaced once the Story exists.
 * Entries of level 0 become the root of the window and keep the bar in sight; those of level 1 are
 * reached through the list behind 更多, lie over the window and need a way back. Doors and Bundle
 * values outlive a single phone, so the stories close or restore them.
 */
#include "Elsewhere.h"
#include "HomeStory.h"
#include "TestMain.h"

#include <core/doors/AccountDoors.h>
#include <core/doors/ChatDoors.h>
#include <core/doors/CoinDoors.h>
#include <core/doors/FrameDoors.h>
#include <core/doors/ProfileDoors.h>
#include <core/doors/SquareDoors.h>
#include <core/state/AppContext.h>
#include <core/state/Notifications.h>
#include <core/widgets/bar/WayBack.h>
#include <core/widgets/notices/Toasts.h>
#include <frame/menu/ZVMenuCommonViewController.h>
#include <frame/menu/ZVMenuCustormViewController.h>
#include <kit/device/OutsideApps.h>
#include <kit/network/Reachability.h>
#include <kit/storage/Bundle.h>
#include <kit/storage/Files.h>
#include <session/Endpoints.h>

using namespace HomeStory;

namespace {

// A supplied menu with entries of level 1 needs this one too, since the stories reach the list
// only by tapping 更多.
const QVariantMap moreEntry{{"type", 6}, {"title", "更多"}};

// Where the reader is, as the rest of the app is told.
QList<int> place()
{
    // The order matters to the comparisons below: chat opened from the bar gives {1, 1, 0} and
    // from the list {2, 0, 0}, while the square feed differs only in the last number, 11 in the
    // bar and 12 in the list.
    const AppContext &context = AppContext::shared();
    return {context.whereChat, context.position, context.currentPageLocation};
}

QString markedEntry()
{
    // Turns the bar's current index into a title, so a story can compare it without knowing where
    // the entry stands in its menu.
    MenuViewController *bar = ZVMenuConfiguration::sharedZVMenuConfiguration()->getMainMenuView();
    return bar->menu(bar->current()).title;
}

WebPage *shownPage(Story &phone)
{
    // Gives null when no page comes into sight or its controller is no WebPage, so callers verify
    // the pointer before they use it.
    return phone->sees("menu page") ? phone->item("menu page")->property("controller").value<WebPage *>()
                                    : nullptr;
}

// As a new entry of the menu opens one.
class MenuScreen : public ViewController
{
    Q_OBJECT
    Q_PROPERTY(CustomNav *nav MEMBER m_nav CONSTANT)
public:
    // The bar is built from the same menu entry that is later handed to show(): level 1 gives it a
    // back button, level 0 none.
    explicit MenuScreen(const ZVMenu &menu)
        : ViewController(u"BarView.qml"_s), m_nav(barWithWayBack(menu.title, this, menu.menuLevel()))
    {
    }

private:
    // Set once in the constructor and not changed afterwards, which is what lets the property be
    // CONSTANT for the QML side.
    CustomNav *m_nav;
};

} // namespace

// The entries of the main menu open their screens, and every one of these has a way back.
class TestMainMenu : public NewsTest
{
    Q_OBJECT
    void beforeEach() override
    {
        // A replaced door may hold a lambda that refers to local variables of its story, such as
        // the list of pages in withoutAMenuTheTabsShow, and must not be called once that story is
        // over.
        Doors::closeAll(); // each story wires them anew
    }

private Q_SLOTS:
    void everyTypeOpensInBarAndList();
    void barEntriesBecomeTheRoot();
    void listEntriesLieOverTheWindow();
    void newScreenLeadsBack();
    void chatReturnsOnlyToTheList();
    void contributionNeedsNetworkAndAccount();
    void lotteryOfTheBarWaitsForTheLogin();
    void coinHomeStandsInListBarAndTabs();
    void webPageGoesBackAndTriesAgain();
    void otherAppOpensOrItsPage();
    void withoutAMenuTheTabsShow();
    void searchTakesKeysAtOnceAndAfterATripThroughTheMenu();
    void modulesLeadBackThroughTheDoors();
};

// Puts nine types into one menu, each at both levels, and walks through them in a single run: bar
// entry, list, list entry, back to the list.
void TestMainMenu::everyTypeOpensInBarAndList()
{
    // Each row holds the type, the name of what must come into sight, and the value of the entry.
    // Names in braces stand for base addresses that are filled in when the page opens.
    const std::tuple<int, QString, QString> types[] = {
        {1, "menu page", "{portal}/guide"},    {2, "通讯录", {}},     {4, "coin home", {}},
        {7, "contribution page", {}},          {10, "game page", {}}, {11, "square feed", {}},
        {12, "shop page", "{api_host_wrc}/x"}, {13, "wall page", {}}, {22, "menu page", "{business}/x"}};
    // Titles carry type and level, so type 7 becomes "7 at 0" in the bar and "7 at 1" in the list,
    // and no two entries share a name to tap.
    QList<QVariantMap> menu{moreEntry};
    for (const auto &[type, shown, value] : types)
        for (const int level : {0, 1})
            menu << QVariantMap{{"type", type},
                                {"level", level},
                                {"title", u"%1 at %2"_s.arg(type).arg(level)},
                                {"value", value}};
    // The guard below runs even when a QVERIFY leaves the story early. It is declared before the
    // phone and so runs after the phone is gone.
    Bundle::setInfo("layoutType", 1); // the home on which the bar stands differs
    const auto shippedLayout = qScopeGuard([] { Bundle::setInfo("layoutType", {}); });
    Story phone;
    useMenu(menu);
    phone.start();
    QVERIFY(phone->sees("column:影像") && phone->losesSight("launch image"));
    // The login comes first because the contribution entry, and the type 10 entry of the bar,
    // would otherwise lead to the login screen instead of their own.
    AccountDoors::open().login(nullptr);
    QVERIFY(logsIn(phone));
    for (const auto &[type, shown, value] : types) {
        // Passed as the failure message of every check in the loop, so a failed run names the type
        // that broke.
        const QByteArray name = QByteArray::number(type);
        QVERIFY2(phone->tap(u"menu:%1 at 0"_s.arg(type)) && phone->sees(shown), name);
        QVERIFY2(phone->tap("menu:更多") && phone->tap(u"menu:%1 at 1"_s.arg(type)), name);
        QVERIFY2(phone->sees(shown) && phone->losesSight("menu:首页"), name);
        if (type == ZVMenu::Contribution) // its way back stands in the page
            FrameDoors::open().restoreMainMenu();
        else
            QVERIFY2(phone->tap("back"), name);
        // Leaving the screen has to end in the list with the bar back, or the next round could not
        // tap its bar entry.
        QVERIFY2(phone->sees(u"menu:%1 at 1"_s.arg(type)) && phone->sees("menu:首页"), name);
    }
    QVERIFY(phone->tap("menu:首页") && phone->sees("column:影像"));
}

void TestMainMenu::barEntriesBecomeTheRoot()
{
    Story phone;
    QVERIFY(startsAtHome(phone));
    ZVMenuConfiguration *menu = ZVMenuConfiguration::sharedZVMenuConfiguration();
    // The argument means hidden, so false makes the point appear. The last of the three calls
    // marks 我的 in this menu, as the loop expects.
    menu->showorHiddenChatYellowPoint(false);
    menu->showorHiddenSquareAlertPoint(false);
    menu->showorHiddenMoreAlertPoint(false);

    // Title of the entry, what its screen shows, and the expected place() once it stands.
    const std::tuple<QString, QString, QList<int>> visits[] = {
        {"聊天", "通讯录", {1, 1, 0}}, {"广场", "square feed", {0, 0, 11}}, {"我的", "未登陆", {0, 0, 5}}};
    // Each visit must do four things: replace the home page, take the point off the entry, move
    // the place and move the mark.
    for (const auto &[title, shown, expected] : visits) {
        QVERIFY(phone->sees("point:" + title));
        QVERIFY(phone->tap("menu:" + title));
        QVERIFY(phone->sees(shown));
        QVERIFY(!phone->item(homeHeadline) && !phone->item("point:" + title));
        QCOMPARE(place(), expected);
        QCOMPARE(markedEntry(), title);
    }
    phone->picture("menu-own-page");
    // Hiding and showing go through notifications. The bar has to be back before the next tap on
    // it.
    post(Notifications::hideMenu);
    QVERIFY(phone->losesSight("menu:首页"));
    post(Notifications::showMenu);

    // Going to the chat first leaves {1, 1, 0} behind, so the zeros checked at the end prove that
    // the home entry resets the place.
    QVERIFY(phone->tap("menu:聊天"));
    QVERIFY(phone->tap("menu:首页"));
    QVERIFY(phone->sees(homeHeadline) && phone->sees("menu:更多"));
    QCOMPARE(phone->window()->root(), phone.app()->drawerWerController());
    QCOMPARE(markedEntry(), "首页");
    QCOMPARE(place(), QList<int>({0, 0, 0}));
}

void TestMainMenu::listEntriesLieOverTheWindow()
{
    Story phone;
    QVERIFY(startsAtHome(phone));
    ZVMenuConfiguration *menu = ZVMenuConfiguration::sharedZVMenuConfiguration();
    // False shows the point here as well, this time on the entry inside the list.
    menu->ZVMCShowOrHiddenSubSquareAlertPoint(false);
    QVERIFY(phone->tap("menu:更多"));
    QVERIFY(phone->sees("point:社区广场"));
    phone->picture("menu-more");

    // Twice, as by an impatient finger.
    QVERIFY(phone->tap("menu:社区广场"));
    // The second choice goes straight to the list's controller, as the first may already have
    // covered the row. Were a second feed laid on top, the single back below would still leave one
    // in sight.
    menu->getMoreMenuView()->choose(menu->getMoreMenuView()->rowOf(ZVMenu::Square));
    QVERIFY(phone->losesSight("menu:首页"));
    QCOMPARE(place(), QList<int>({0, 0, 12}));
    QVERIFY(phone->tap("back"));
    QVERIFY(phone->losesSight("square feed"));
    QVERIFY(phone->sees("menu:天气"));
    // The visit clears the point of the entry and that of 更多 above it; a later square message has
    // to bring the former back.
    QVERIFY(!phone->item("point:社区广场") && !phone->item("point:更多"));
    post(Notifications::squareMessage);
    QVERIFY(phone->sees("point:社区广场"));

    QVERIFY(phone->tap("menu:首页"));
    QVERIFY(phone->sees(homeHeadline));
    // Leaving the list by the home entry must not leave a screen lying over the window.
    QVERIFY(phone->window()->overlays().isEmpty());
}

// Shows one self-made screen twice, first as a list entry that goes back to the list, then as a
// bar entry that is left only through the menu.
void TestMainMenu::newScreenLeadsBack()
{
    Story phone;
    QVERIFY(startsAtHome(phone));
    QVERIFY(phone->tap("menu:更多") && phone->sees("menu:天气"));
    // The list is open already, because a screen of level 1 returns to whatever lay beneath it.
    ZVMenu entry{.title = u"问候"_s, .level = u"1"_s};
    ZVMenuCommonViewController::show(new MenuScreen(entry), entry);
    QVERIFY(phone->sees("问候") && phone->losesSight("menu:首页"));
    QVERIFY(phone->tap("back") && phone->sees("menu:天气") && phone->sees("menu:首页"));
    QVERIFY(phone->losesSight("问候") && phone->tap("menu:首页") && phone->sees(homeHeadline));

    // Both the screen and show() read the level from this entry, so it is changed before either of
    // them gets it.
    entry.level = u"0"_s;
    ZVMenuCommonViewController::show(new MenuScreen(entry), entry);
    QVERIFY(phone->sees("问候") && !phone->item("back"));
    QVERIFY(phone->tap("menu:首页") && phone->sees(homeHeadline));
}

void TestMainMenu::chatReturnsOnlyToTheList()
{
    Story phone;
    // 聊天 has no level and stands in the bar; 消息 has the same type but level 1 and stands in the
    // list.
    useMenu({{{"type", 2}, {"title", "聊天"}}, moreEntry, {{"type", 2}, {"title", "消息"}, {"level", 1}}});
    QVERIFY(startsAtHome(phone));
    QVERIFY(phone->tap("menu:聊天"));
    // Chat from the bar is the root and has nothing to return to, so the notification must not lay
    // anything over the window. Sent again from the list's chat, it closes the screen.
    post(Notifications::viewControllerChange);
    QVERIFY(phone->window()->overlays().isEmpty());

    QVERIFY(phone->tap("menu:更多"));
    QVERIFY(phone->tap("menu:消息"));
    QVERIFY(phone->losesSight("menu:消息"));
    QCOMPARE(place(), QList<int>({2, 0, 0}));
    post(Notifications::viewControllerChange);
    QVERIFY(phone->sees("menu:消息") && phone->sees("menu:首页"));
}

void TestMainMenu::contributionNeedsNetworkAndAccount()
{
    Story phone;
    // The generic lambda takes whatever arguments the door passes and gives back a page that is
    // recognised by its text alone.
    ProfileDoors::open().contribute = [](auto...) { return elsewhere("the form"); };
    QVERIFY(startsAtHome(phone));
    QVERIFY(phone->tap("menu:更多"));
    QVERIFY(phone->tap("menu:我要投稿"));
    QVERIFY(logsIn(phone));
    // The login does not carry on to the form: the first tap only asked for an account, so the
    // entry is tapped again.
    QVERIFY(phone->tap("menu:我要投稿"));
    QVERIFY(phone->sees("the form"));
    QVERIFY(phone->losesSight("menu:首页"));
    FrameDoors::open().backToHome();
    QVERIFY(phone->sees(homeHeadline));

    phone.platform.close();
    // Reachability keeps its last answer, so it is asked anew and the story waits until it reports
    // the host as gone. Tapping earlier could still meet the old answer.
    Reachability::instance().renew(Endpoints::host("net"), this, [](bool) {});
    QTRY_VERIFY(!Reachability::instance().isReachable(Endpoints::host("net")));
    QVERIFY(phone->tap("menu:更多"));
    QVERIFY(phone->tap("menu:我要投稿"));
    QVERIFY(phone->sees("网络连接失败啦!请连接网络"));
    QVERIFY(!phone->item("the form"));
}

void TestMainMenu::lotteryOfTheBarWaitsForTheLogin()
{
    Story phone;
    CoinDoors::open().lottery = [](LotteryLevel, const auto &) { return elsewhere("the lottery"); };
    useMenu({{{"type", 10}, {"title", "抽奖"}}});
    QVERIFY(startsAtHome(phone));
    QVERIFY(phone->tap("menu:抽奖"));
    QVERIFY(phone->holds("login button"));
    QVERIFY(phone->tap("back"));
    QVERIFY(phone->losesSight("login button"));
    // Giving up the login must leave the mark where it was, not on the entry that was tapped.
    QCOMPARE(markedEntry(), "首页");

    QVERIFY(phone->tap("menu:抽奖"));
    // Unlike the contribution entry, this one continues by itself: a successful login brings up
    // the lottery without another tap, and only then does the mark move.
    QVERIFY(logsIn(phone));
    QVERIFY(phone->sees("the lottery"));
    QCOMPARE(markedEntry(), "抽奖");
    ZVMenuCommonViewController::leftReturnMethod();
    QVERIFY(phone->sees(homeHeadline));
}

void TestMainMenu::coinHomeStandsInListBarAndTabs()
{
    const QVariantMap coins{{"type", 4}, {"title", "金币"}};
    // The tabs are used when the menu is empty; this gives them a coin tab for the last round of
    // the loop below.
    Bundle::setInfo("TABBAR", QVariantList{QVariantMap{{"type", "coins"}, {"title", "金币"}}});
    const auto shippedTabs = qScopeGuard([] { Bundle::setInfo("TABBAR", {}); });
    {
        Story phone;
        QVariantMap handedOver;
        // The door's own function is copied into home before the assignment takes effect, so the
        // wrapper can note the parameters and still open the real screen. Calling the door from
        // inside would call the wrapper again.
        CoinDoors::open().coinHome = [&, home = CoinDoors::open().coinHome](const auto &parameters,
                                                                            const auto &...others) {
            handedOver = parameters;
            return home(parameters, others...);
        };
        QVERIFY(startsAtHome(phone));
        // The answer's Data, ["Wheel"], must travel two ways: it puts a point on the coin entry
        // and reaches the coin home as ZVGold-NewItems.
        phone.app()->gameCallback({.jsonResponse = QJsonObject{{"Code", 0}, {"Data", QJsonArray{"Wheel"}}}});
        QVERIFY(phone->tap("menu:更多") && phone->sees("point:我的金币") && phone->tap("menu:我的金币"));
        QVERIFY(phone->sees("coin home") && phone->losesSight("menu:首页"));
        QCOMPARE(handedOver["ZVGold-NewItems"], QStringList{"Wheel"});
        QVERIFY(phone->tap("back") && phone->losesSight("coin home") && phone->sees("menu:天气"));
    }
    // The first round has a coin entry in the bar, the second an empty menu and therefore the tab.
    for (const QList<QVariantMap> &menu : {QList<QVariantMap>{coins}, {}}) {
        // The wrapper from the block above refers to handedOver, which is gone by now, so the
        // doors are closed before another phone wires them.
        Doors::closeAll();
        Story phone;
        useMenu(menu);
        QVERIFY(startsAtHome(phone));
        post(Notifications::updateGold, QStringList{"Wheel"});
        QVERIFY(phone->sees("point:金币") && phone->tap("menu:金币"));
        // As a root the coin home has no back button, in contrast to the visit from the list.
        QVERIFY(phone->tap("赚金币") && phone->sees("task:刮刮乐") && !phone->item("back"));
        phone->picture(menu.isEmpty() ? "coins-tab" : "coins-bar");
        QVERIFY(phone->tap("menu:首页") && phone->sees(homeHeadline));
    }
}

void TestMainMenu::webPageGoesBackAndTriesAgain()
{
    Story phone;
    useMenu({{{"type", 1}, {"title", "指南"}, {"value", "{portal}/guide"}}});
    QVERIFY(startsAtHome(phone));
    phone.platform.fail("guide", {platform::Failure::NoAnswer});
    QVERIFY(phone->tap("menu:指南"));
    // The failure shows only after the page has waited for an answer, which may outlast the five
    // seconds QTRY_VERIFY grants by default.
    QTRY_VERIFY_WITH_TIMEOUT(phone->item("load failure"), 20'000);
    // The platform has to answer again before the tap, since tapping the failure is what loads the
    // page anew.
    phone.platform.heal();
    QVERIFY(phone->tap("load failure"));
    WebPage *page = shownPage(phone);
    QVERIFY(page && phone->losesSight("load failure"));
    QTRY_COMPARE(page->title(), "便民服务");
    // The bar belongs to the controller around the page. Its back button follows the page's
    // history: hidden on the first page, shown after a second one has loaded.
    const NavPart *back =
        qobject_cast<ZVMenuCustormViewController *>(page->parent())->nav()->part(CustomNav::Back);
    QVERIFY(back->isHidden());
    phone->picture("menu-web-page");

    page->load(Endpoints::base("portal") + "/weather");
    QTRY_VERIFY(!back->isHidden());
    // Goes back within the web page, from the weather to the guide. The screen itself stays, and
    // so does the bar of the menu.
    QVERIFY(phone->tap("back"));
    QTRY_VERIFY(back->isHidden());
    QCOMPARE(page->title(), "便民服务");
    QVERIFY(phone->sees("menu:首页"));
}

void TestMainMenu::otherAppOpensOrItsPage()
{
    const QTemporaryDir settings;
    // Which apps count as installed is looked up in mimeapps.list, so the lookup is pointed at a
    // folder where neighbour and tel have a handler and missing has none. The guard unsets the
    // variable before the folder is removed.
    qputenv("XDG_CONFIG_HOME", settings.path().toUtf8());
    const auto unset = qScopeGuard([] { qunsetenv("XDG_CONFIG_HOME"); });
    QVERIFY(Files::replace(settings.filePath("mimeapps.list"),
                           "x-scheme-handler/neighbour=a.desktop\nx-scheme-handler/tel=b.desktop\n"));
    Story phone;
    useMenu({{{"type", 21}, {"title", "邻居"}, {"appid", "neighbour"}, {"value", "{portal}/guide"}},
             {{"type", 21}, {"title", "没有"}, {"appid", "missing"}},
             moreEntry,
             {{"type", 21}, {"title", "电话"}, {"appid", "tel"}, {"value", "{portal}/guide"}, {"level", 1}}});
    // From here on apps are noted instead of started, and opened() can be compared at the end.
    OutsideApps::recordOnly();
    QVERIFY(startsAtHome(phone));
    QVERIFY(phone->tap("menu:邻居"));
    QVERIFY(phone->tap("menu:没有"));
    // With neither a handler nor a value there is nothing to open: the message joins 未安装 and the
    // title, and the home page stays marked.
    QVERIFY(phone->sees("未安装没有") && phone->sees(homeHeadline));
    QCOMPARE(markedEntry(), "首页");

    QVERIFY(phone->tap("menu:更多"));
    QVERIFY(phone->tap("menu:电话"));
    const WebPage *page = shownPage(phone);
    QVERIFY(page);
    // The list entry shows its page although tel has a handler, and {portal} has become the
    // portal's base address.
    QCOMPARE(page->address(), Endpoints::base("portal") + "/guide");
    QVERIFY(phone->tap("关闭"));
    QVERIFY(phone->losesSight("menu page"));
    QCOMPARE(OutsideApps::opened(), QStringList{"neighbour://ZenvorContact"});
}

void TestMainMenu::withoutAMenuTheTabsShow()
{
    struct CountingPage : MorePage
    {
        CountingPage() : MorePage({}) {}
        void CombinedData(int) override { ++rebuilds; }
        void showAlertPoint() override {}
        int rebuilds = 0;
    };
    Story phone;
    QList<CountingPage *> pages;
    // Counts the pages by keeping each one the door hands out, so a second visit that made a new
    // page would be noticed.
    ProfileDoors::open().morePage = [&] { return pages.emplace_back(new CountingPage); };
    useMenu({});
    QVERIFY(startsAtHome(phone));
    // With no coin entry in the tabs, the news about coins is marked on 更多 until earning is
    // reported as finished.
    post(Notifications::updateGold, QStringList{"Lottery"});
    QVERIFY(phone->sees("point:更多"));
    phone->picture("tabs");
    post(Notifications::earnGoldFinished);
    QVERIFY(phone->losesSight("point:更多"));

    for (const int visit : {1, 2}) {
        QVERIFY(phone->tap("menu:更多"));
        QVERIFY(phone->losesSight(homeHeadline));
        QCOMPARE(pages.size(), 1);
        // The one page is kept and rebuilt once per visit: 1 after the first, 2 after the second.
        QCOMPARE(pages.first()->rebuilds, visit);
        // Coins earned away from home raise no notice. The amounts 11 and 12 differ per visit, and
        // the 5 earned at home must show.
        Toasts::earnMoneyWithCount(10 + visit);
        QVERIFY(!phone->item(u"+ %1"_s.arg(10 + visit)));
        QVERIFY(phone->tap("menu:首页"));
        QVERIFY(phone->sees(homeHeadline));
    }
    Toasts::earnMoneyWithCount(5);
    QVERIFY(phone->sees("+ 5"));

    // Replaces the whole root, tabs included, so backToHome() has to put the tabs back and not
    // merely close a screen.
    phone->window()->setRoot(new NavigationController(elsewhere("from a notification")));
    QVERIFY(phone->sees("from a notification"));
    FrameDoors::open().backToHome();
    QVERIFY(phone->sees(homeHeadline) && phone->sees("menu:更多"));
}

void TestMainMenu::searchTakesKeysAtOnceAndAfterATripThroughTheMenu()
{
    Story phone;
    QVERIFY(startsAtHome(phone));
    // The second round differs in what came before it: the home page has been left through the
    // menu and entered again.
    for (int visit = 0; visit < 2; ++visit) {
        QVERIFY(phone->tap("search") && phone->sees("search field"));
        // A key goes to whatever has the focus, so the field must take it by itself before the key
        // is pressed; the story never taps the field.
        QTRY_VERIFY(phone->item("search field")->hasActiveFocus());
        phone->press(Qt::Key_7);
        QVERIFY(phone->sees("7"));
        QVERIFY(phone->tap("back") && phone->tap("menu:我的") && phone->tap("menu:首页"));
    }
}

void TestMainMenu::modulesLeadBackThroughTheDoors()
{
    Story phone;
    QVERIFY(startsAtHome(phone));
    ZVMenuConfiguration::sharedZVMenuConfiguration()->showorHiddenMoreAlertPoint(false);
    QVERIFY(phone->sees("point:我的"));
    FrameDoors::open().hideMorePoint();
    QVERIFY(phone->losesSight("point:我的"));

    int left = 0;
    // The callback belongs to giving up. It runs once for the back button, and a login that
    // succeeds later must leave the count at 1.
    AccountDoors::open().loginWithBack(nullptr, [&] { ++left; });
    QVERIFY(phone->holds("login button") && phone->tap("back") && phone->losesSight("login button"));
    QCOMPARE(left, 1);
    AccountDoors::open().login(nullptr);
    QVERIFY(phone->holds("login button") && phone->tap("back") && phone->losesSight("login button"));
    AccountDoors::open().loginWithBack(nullptr, [&] { ++left; });
    QVERIFY(logsIn(phone));
    QCOMPARE(left, 1);

    // Writes title and level into the page, so "我要投稿1" shows that the list passed level 1 to the
    // door.
    ProfileDoors::open().contribute = [](ContributionLevel level, const QString &title, const QString &) {
        return elsewhere(title + QString::number(int(level)));
    };
    QVERIFY(phone->tap("menu:更多") && phone->tap("menu:我要投稿"));
    QVERIFY(phone->sees("我要投稿1") && phone->losesSight("menu:首页"));
    // Returns to the list from which the form was opened, whereas backToHome() leads all the way
    // to the home page.
    FrameDoors::open().restoreMainMenu();
    QVERIFY(phone->sees("menu:我要投稿") && phone->tap("menu:首页"));
    QVERIFY(phone->sees(homeHeadline));
}

NEWS_TEST(TestMainMenu)
#include "tst_mainmenu.moc"
