/*
 * Checks how raw menu entries become the bar and the longer list behind 更多, and how marks, hiding,
 * opening of other apps and the shared audio bar behave. ZVMenu::listFrom() reads the entries,
 * configure() spreads them over two views, and titles() reads the result back in order. Marks and
 * visibility live in the configuration and its views, so steps within a test build on each other.
 */
#include "Phone.h"
#include "TestMain.h"

#include <QAbstractItemModelTester>
#include <QTemporaryDir>
#include <core/widgets/outside/OtherApp.h>
#include <frame/launch/CGlodalManager.h>
#include <frame/menu/CreatAppViewController.h>
#include <frame/menu/ZVMenuConfiguration.h>
#include <frame/menu/ZVMenuCustormViewController.h>
#include <kit/device/OutsideApps.h>
#include <kit/screens/NavigationController.h>
#include <kit/storage/Files.h>
#include <platform/Platform.h>
#include <session/Endpoints.h>

namespace {

// With onlyPointed set, only the titles that carry a mark are returned, still in the order of the
// view.
QStringList titles(MenuViewController *view, bool onlyPointed = false)
{
    QStringList found;
    for (int row = 0; row < view->count(); ++row)
        if (!onlyPointed || view->menu(row).pointed) found.append(view->menu(row).title);
    return found;
}

ZVMenuConfiguration *configured(const QVariant &entries)
{
    return ZVMenuConfiguration::configure(ZVMenu::listFrom(entries));
}

} // namespace

// What the menu makes of its list, and the state that it and the shared audio bar keep.
class TestMenuEntries : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    // Qt Test calls this after each test function and each data row, so that no marks or entries
    // reach the next one.
    void cleanup() { delete ZVMenuConfiguration::sharedZVMenuConfiguration(); }
    void listIsReadWithoutHarm_data();
    void listIsReadWithoutHarm();
    void shippedListHasEveryType();
    void shopsStandOutsideTheEnvironment();
    void pointBehindMoreShowsOnTheBar();
    void barHidesOnlyWhenToldAndInSight();
    void pageThatFailsOffersAnotherTry();
    void onlyOtherAppsAreOpened_data();
    void onlyOtherAppsAreOpened();
    void audioBarIsSharedUntilReleased();
};

void TestMenuEntries::listIsReadWithoutHarm_data()
{
    QTest::addColumn<QVariant>("entry");
    QTest::addColumn<QStringList>("bar");
    QTest::addColumn<QStringList>("list");
    // The test passes in only 更多 and the entry under trial; 首页 is put in front by the
    // configuration itself. An entry that is dropped thus leaves "plain", and one that is taken
    // into the bar comes last.
    const QStringList plain{"首页", "更多"}, inBar{"首页", "更多", "x"};
    const auto row = [](const char *name, const QVariantMap &entry, const QStringList &bar,
                        const QStringList &list = {}) {
        QTest::newRow(name) << QVariant(entry) << bar << list;
    };
    row("no level: the bar", {{"type", 2}, {"title", "x"}}, inBar);
    // Level 1 sends an entry to the list behind 更多, and the type may come as the text "11" as well
    // as a number.
    row("numbers as texts and texts as numbers", {{"type", "11"}, {"title", "x"}, {"level", 1}}, plain,
        {"x"});
    row("unknown type", {{"type", 99}, {"title", "x"}}, plain);
    // The same unknown type that was dropped above is kept once it has a page to open.
    row("unknown type with a page", {{"type", 99}, {"title", "x"}, {"value", "{portal}/guide"}}, inBar);
    row("no type is not the home", {{"title", "x"}}, plain);
    row("no title", {{"type", 2}}, plain);
    row("unknown level", {{"type", 7}, {"title", "x"}, {"level", "2"}}, plain);
    row("a file is no page", {{"type", 1}, {"title", "x"}, {"value", "file:///etc/passwd"}}, plain);
    // Level 1 would mean the list, but type 3 goes into the bar all the same.
    row("own page needs the bar", {{"type", 3}, {"title", "x"}, {"level", "1"}}, inBar);
    // An entry of the wrong kind is skipped alone; the rest of the list stands.
    QTest::newRow("no dictionary") << QVariant("x") << plain << QStringList();
}

void TestMenuEntries::listIsReadWithoutHarm()
{
    QFETCH(QVariant, entry);
    // titles() needs a view to read, and a list without 更多 may have no second one, so that entry
    // always goes in first.
    ZVMenuConfiguration *menu = configured(QVariantList{QVariantMap{{"type", 6}, {"title", "更多"}}, entry});
    QTEST(titles(menu->getMainMenuView()), "bar");
    QTEST(titles(menu->getMoreMenuView()), "list");
}

void TestMenuEntries::shippedListHasEveryType()
{
    ZVMenuConfiguration *menu = ZVMenuConfiguration::sharedZVMenuConfiguration();
    // It is enough that a type stands in one of the two views, hence the larger of both rows; a
    // negative row means not found.
    for (const int type : {0, 1, 2, 3, 4, 6, 7, 10, 11, 21, 22})
        QVERIFY2(qMax(menu->getMainMenuView()->rowOf(type), menu->getMoreMenuView()->rowOf(type)) >= 0,
                 qPrintable(QString::number(type)));
    QVERIFY(!configured(QVariantList{QVariantMap{{"type", 2}, {"title", "x"}}})->getMoreMenuView());
    QVERIFY(!configured("no list")->hasMainMenu());
}

void TestMenuEntries::shopsStandOutsideTheEnvironment()
{
    QVariantMap hosts = Endpoints::propertyList("ipFile.plist");
    hosts["api_environment"] = "test-";
    Endpoints::replaceList("ipFile.plist", hosts);
    const auto address = [](int type) {
        const QVariantMap entry{{"type", type}, {"title", "x"}, {"value", "{api_host_wrc}/a"}};
        return ZVMenu::listFrom(QVariantList{entry}).value(0).value;
    };
    const QString host = Endpoints::bareHost("api_host_wrc");
    QCOMPARE(address(ZVMenu::Shop), "http://" + host + "/a");
    QCOMPARE(address(ZVMenu::WebPage), "http://test-" + host + "/a");
    Endpoints::setLocalPorts(8088);
}

void TestMenuEntries::pointBehindMoreShowsOnTheBar()
{
    ZVMenuConfiguration *menu = ZVMenuConfiguration::sharedZVMenuConfiguration();
    MenuViewController *bar = menu->getMainMenuView(), *list = menu->getMoreMenuView();
    // Watches the bar's model for as long as the test runs and checks its signals and indexes
    // while the marks change.
    const QAbstractItemModelTester tester(bar->menus());
    // The argument says whether to hide: false shows a point and true takes it away.
    menu->showorHiddenChatYellowPoint(false);
    menu->showorHiddenMoreAlertPoint(false);
    menu->showorHiddenSquareAlertPoint(false);
    QCOMPARE(titles(bar, true), QStringList({"聊天", "广场", "我的"}));
    QCOMPARE(titles(list, true), QStringList());

    menu->ZVMCShowOrHiddenSubSquareAlertPoint(false);
    menu->showorHiddenGoldPoint(false);
    menu->ZVMCShowOrHiddenSubSquareAlertPoint(true);
    QCOMPARE(titles(list, true), QStringList{"我的金币"});
    // The gold point sits in the list, where nobody sees it from outside, so 更多 carries a mark on
    // its behalf.
    QCOMPARE(titles(bar, true), QStringList({"聊天", "广场", "我的", "更多"}));
    menu->showorHiddenGoldPoint(true);
    menu->showorHiddenChatYellowPoint(true);
    // With the gold point gone nothing behind 更多 is marked, and its own mark goes too.
    QCOMPARE(titles(bar, true), QStringList({"广场", "我的"}));

    const QVariantMap lottery{{"type", 10}, {"title", "抽奖"}}, coins{{"type", 4}, {"title", "金币"}};
    // The gold point belongs to the coins entry and falls to the lottery only when there are no
    // coins. With both present the lottery stays unmarked.
    for (const auto &[entries, marked] :
         {std::pair{QVariantList{lottery}, "抽奖"}, {{lottery, coins}, "金币"}}) {
        menu = configured(entries);
        menu->showorHiddenGoldPoint(false);
        QCOMPARE(titles(menu->getMainMenuView(), true), QStringList{marked});
    }
}

void TestMenuEntries::barHidesOnlyWhenToldAndInSight()
{
    ZVMenuConfiguration *menu = ZVMenuConfiguration::sharedZVMenuConfiguration();
    MenuViewController *bar = menu->getMainMenuView();
    auto *host = new ViewController;
    auto *navigation = new NavigationController(host);
    PhoneWindow window;
    window.setRoot(navigation);
    window.makeKeyAndVisible();
    host->addChild(bar);
    // The order of the pairs matters: 2 is no order and leaves the bar shown, 1 hides it, -1
    // leaves it hidden, and 0 shows it again.
    for (const auto &[told, hidden] : {std::pair{2, false}, {1, true}, {-1, true}, {0, false}}) {
        menu->showOrHiddenMenuView(told);
        QCOMPARE(bar->isHidden(), hidden);
    }

    // Nobody would show it again when a screen that lies over the window is taken away.
    auto *laid = new NavigationController(new ViewController);
    window.lay(laid);
    menu->showOrHiddenMenuView(1);
    window.remove(laid);
    QVERIFY(!bar->isHidden());

    navigation->push(new ViewController);
    // The bar still belongs to the screen below the new one, so it is out of sight and the order
    // to hide is ignored.
    menu->showOrHiddenMenuView(1);
    QVERIFY(!bar->isHidden());
    // Once the bar is a child of the topmost screen, the same order works again.
    navigation->top()->addChild(bar);
    menu->showOrHiddenMenuView(1);
    QVERIFY(bar->isHidden());

    // An article that was slow to come opens below the list behind 更多, whose only way out is the bar.
    window.lay(menu->getMoreMenuView());
    window.lay(bar);
    // The bar is still hidden from the step above and must be shown first, or the check could not
    // tell a refused order from an obeyed one.
    menu->showOrHiddenMenuView(0);
    menu->showOrHiddenMenuView(1);
    QVERIFY(!bar->isHidden());
}

void TestMenuEntries::pageThatFailsOffersAnotherTry()
{
    platform::Platform platform{QString()};
    QVERIFY(platform.listen());
    Endpoints::setLocalPorts(platform.port());
    const QVariantMap entry{{"type", 1}, {"title", "指南"}, {"level", 1}, {"value", "{portal}/guide"}};
    const ZVMenu menu = ZVMenu::listFrom(QVariantList{entry}).first();
    // Both ways to open a page take the same entry, so one loop holds them to the same behaviour,
    // each on a new phone.
    for (const auto open : {&CreatAppViewController::open, &ZVMenuCustormViewController::showCustomWebView}) {
        Phone phone(new ViewController);
        platform.fail("guide", {platform::Failure::NoAnswer});
        open(menu);
        QVERIFY(phone.sees("数据加载失败啦！点击页面刷新"));
        // Healed before the tap, so that the retry finds an answer; the next round makes the
        // service fail anew.
        platform.heal();
        QVERIFY(phone.tap("load failure") && phone.losesSight("load failure"));
    }
}

void TestMenuEntries::onlyOtherAppsAreOpened_data()
{
    QTest::addColumn<QString>("scheme");
    QTest::addColumn<QStringList>("opened");
    QTest::newRow("installed") << "neighbour" << QStringList{"neighbour://ZenvorContact"};
    // The names cover a scheme with no program, a mere beginning of a known one, none at all,
    // schemes of the system in either case, a text that would turn into another address, and one
    // that starts with a digit, which no URL scheme may.
    for (const char *scheme : {"missing", "neighbou", "", "http", "FILE", "tel", "sms", "a://evil/?", "1up"})
        QTest::addRow("refused: %s", scheme) << scheme << QStringList();
}

void TestMenuEntries::onlyOtherAppsAreOpened()
{
    QFETCH(QString, scheme);
    const QTemporaryDir settings;
    qputenv("XDG_CONFIG_HOME", settings.path().toUtf8());
    QByteArray programs = "[Default Applications]\n";
    // The refused schemes get a program as well, except "missing" and "neighbou". Their refusal
    // thus cannot be put down to a missing program.
    for (const QByteArray name : {"neighbour", "", "http", "file", "tel", "sms", "a://evil/?", "1up"})
        programs += "x-scheme-handler/" + name + "=some.desktop\n";
    QVERIFY(Files::replace(settings.filePath("mimeapps.list"), programs));
    OutsideApps::recordOnly();
    OtherApp::open(scheme);
    QTEST(OutsideApps::opened(), "opened");
    // A program for the scheme is registered, yet canOpen() must still say no. That an app is
    // installed does not open it to any address.
    QVERIFY(!OutsideApps::canOpen("neighbour://from-a-page"));
}

void TestMenuEntries::audioBarIsSharedUntilReleased()
{
    // Takes ownership of the shared object, so that it is gone at the end of the test.
    const std::unique_ptr<CGlodalManager> manager(CGlodalManager::SharedObj());
    manager->releaseAudioPlayerView(); // nothing yet
    manager->InitDlg();
    // A QPointer turns null when its object is deleted, which lets the test ask after the release
    // without touching freed memory.
    const QPointer<AudioPlayerView> bar = manager->createAudioPlayerView();
    QCOMPARE(CGlodalManager::SharedObj()->createAudioPlayerView(), bar);
    QVERIFY(!manager->createFalseAudioPlayerView()->audioPlayer());

    const QPointer<AudioPlayer> player = bar->audioPlayer();
    QVERIFY(player);
    // The cast picks the constructor that takes a window; a bare nullptr would not say which one
    // is meant.
    Phone phone(static_cast<PhoneWindow *>(nullptr));
    phone.window()->lay(bar);
    manager->releaseAudioPlayerView();
    // Bar and player must be gone as soon as the call returns, since no event loop runs in between
    // that could delete them later.
    QVERIFY(!bar && !player);
    QVERIFY(phone.window()->overlays().isEmpty());
    // After a release the next call must build a new bar with a player of its own, not hand out
    // the deleted one.
    QVERIFY(manager->createAudioPlayerView()->audioPlayer());
}

NEWS_TEST(TestMenuEntries)
#include "tst_menuentries.moc"
