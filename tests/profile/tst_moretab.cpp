/*
 * Drives the tab with the user row, the settings behind it and the compact form of the same
 * screen, by tapping rows and looking at what appears. Screens that belong elsewhere are replaced
 * by named ones through the doors, so a row is judged by the door it uses and not by what lies
 * beyond. Stored settings, caches and marks are checked in the files or defaults as well as on the
 * screen. The platform supplies the failures for the version check and the answers about
 * publishing rights.
 */
#include "CornerStand.h"
#include "Elsewhere.h"
#include "TestMain.h"

#include <core/doors/AccountDoors.h>
#include <core/doors/FrameDoors.h>
#include <core/doors/ReadingDoors.h>
#include <core/doors/SharingDoors.h>
#include <core/doors/ShopDoors.h>
#include <core/state/AccountMarks.h>
#include <core/state/SystemConfiguration.h>
#include <core/web/AdsViewController.h>
#include <kit/device/OutsideApps.h>
#include <kit/device/RemoteNotifications.h>
#include <kit/look/ImageStore.h>
#include <kit/storage/Bundle.h>
#include <kit/storage/Files.h>
#include <kit/web/WebProfile.h>
#include <profile/more/MoreViewController.h>
#include <profile/settings/CacheClearing.h>

using platform::Failure;

namespace {

const QString versionService = "CheckIsUpdate";

// The generic parameters let one helper fit doors with different arguments, which it ignores.
auto screenCalled(const QString &title)
{
    return [title](auto...) { return elsewhere(title); };
}

// Taps the row, sees what it opens, and comes back.
bool leadsTo(CornerStand &phone, const QString &row, const QString &shown)
{
    // The row must really leave the tab before the way back is tried, and the tab must be there
    // again at the end, so that calls can be chained.
    return phone->tap(row) && phone->losesSight("更多") && phone.leave(shown) && phone->holds("更多");
}

bool storeFile(const QString &path, double megabytes)
{
    return QDir().mkpath(QFileInfo(path).path()) &&
           Files::replace(path, QByteArray(megabytes * 1024 * 1024, 'x'));
}

bool isOn(CornerStand &phone, const QString &title)
{
    // Looks for the switch first: item may give null, and its property is read only once the
    // switch has been seen.
    return phone->sees("switch:" + title) && phone->item("switch:" + title)->property("on").toBool();
}

} // namespace

// 我的 in both its forms, and the settings behind it.
class TestMoreTab : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void rowsLeadThroughTheirDoors();
    void userRowFollowsTheUser();
    void pointShowsUntilTheRowIsTapped();
    void cachesAreClearedOnceAndOnlyOnYes();
    void settingsAreKept();
    void versionCheckTellsWhatItKnows_data();
    void versionCheckTellsWhatItKnows();
    void newerVersionOpensItsPage();
    void rightsAreFoundOut();
    void compactScreenLeadsEverywhere();
};

void TestMoreTab::rowsLeadThroughTheirDoors()
{
    CornerStand phone;
    int logins = 0;
    // Counts only calls that pass no controller, so a login asked for over a particular screen
    // would leave the total short.
    AccountDoors::open().login = [&](ViewController *over) { logins += over == nullptr; };
    ProfileDoors::open().myComments = screenCalled("comments");
    ProfileDoors::open().about = screenCalled("about");
    ShopDoors::open().myOrders = screenCalled("orders");
    SharingDoors::open().shareAppPage = screenCalled("the sharing");
    ReadingDoors::open().search = screenCalled("the search");

    phone->picture("more-nobody");
    // With nobody logged in, the user row and the orders ask for a login and push nothing; the
    // interest row in the settings does the same, which makes three.
    QVERIFY(phone->tap("未登陆") && phone->tap("我的订单"));
    QCOMPARE(phone.navigation->screens().size(), 1);
    QVERIFY(phone->tap("设置") && phone->tap("兴趣设置") && phone.leave("兴趣设置"));
    QCOMPARE(logins, 3);
    QVERIFY(leadsTo(phone, "分享给好友", "the sharing") && leadsTo(phone, "搜索", "the search") &&
            leadsTo(phone, "关于", "about"));

    QVERIFY(phone.logIn());
    QVERIFY(leadsTo(phone, "user row", "comments") && leadsTo(phone, "我的订单", "orders"));
    // Logged in, the same rows go to their own screens, so the count has not moved.
    QCOMPARE(logins, 3);
}

void TestMoreTab::userRowFollowsTheUser()
{
    CornerStand phone;
    QVERIFY(phone.logIn() && phone->sees("叶清欢") && phone->sees("读书，种花，偶尔写信") &&
            phone->sees("sex:nv"));
    phone->picture("more");

    // The row must not show the name of the previous user while the stored profile lags behind the
    // login.
    QVERIFY(phone.logInOnly("ashu", "lanwan3")); // the stored profile is still hers
    QVERIFY(phone->losesSight("叶清欢") && !phone->item("未登陆") && phone->sees("sex:nan"));

    UserMessage odd = UserControl::profileOfCurrentUser();
    // Markup, right-to-left letters, joined emoji and line breaks, five hundred times over, to
    // show that the name can neither format the row nor stretch it.
    odd.userName = odd.persionalized = u"<b>مرحبا</b>👨‍👩‍👧\n"_s.repeated(500);
    UserControl::updateCurrentUserMessage(odd);
    UserControl::announceProfile(odd);
    QVERIFY(phone->holds("sex:nan"));
    // The sign stays at 285 however long the name is: 90, plus 190 for the text, plus a gap of 5.
    QCOMPARE(phone->item("sex:nan")->x(), 90 + 190 + 5);
    phone->picture("more-odd-name");

    phone.logOut();
    QVERIFY(phone->sees("未登陆") && !phone->item("sex:nan"));
}

void TestMoreTab::pointShowsUntilTheRowIsTapped()
{
    CornerStand phone;
    int hidden = 0;
    FrameDoors::open().hideMorePoint = [&] { ++hidden; };
    ProfileDoors::open().myComments = screenCalled("comments");
    QVERIFY(phone.logIn());
    UserDefaults::standard().set(UserControl::userId(), "1"); // by an earlier version
    QCOMPARE(AccountMarks::mark(UserControl::userId()), "1");
    // "1" shows the point, "0" hides it and "2" leaves it as it was. That is why "2" stands for
    // hidden in the first entry and for shown in the third: the order of the entries matters.
    const std::pair<QVariant, bool> marks[] = {
        {"2", false}, {"1", true}, {"2", true}, {"0", false}, {"1", true}};
    for (const auto &[mark, shown] : marks) {
        AccountMarks::setMark(UserControl::userId(), mark);
        phone.more->showAlertPoint();
        QCOMPARE(phone->item("point:reader") != nullptr, shown);
    }
    phone->picture("more-point");
    // The point is larger here, 12 wide at 80, than the 8 at 75 of a newly made controller.
    QCOMPARE(phone.more->userCell()->alertPoint(), QRectF(80, 5, 12, 12));
    QCOMPARE(NewMoreViewController().userCell()->alertPoint(), QRectF(75, 5, 8, 8));

    QVERIFY(leadsTo(phone, "user row", "comments") && !phone->item("point:reader"));
    // Written out and read again, so the mark is known to be gone from the stored defaults and not
    // just from memory.
    UserDefaults::standard().synchronize();
    UserDefaults::standard().reload();
    QVERIFY(!AccountMarks::mark(UserControl::userId()).isValid());
    // The point vanished twice, on the mark "0" and on the tap, but the frame was told only once.
    QCOMPARE(hidden, 1);
}

void TestMoreTab::cachesAreClearedOnceAndOnlyOnYes()
{
    // One decimal is kept, 12.34 giving 12.3, while a tenth of a megabyte already counts as
    // nothing.
    QCOMPARE(CacheClearing::sizeText(0.1f), "0M");
    QCOMPARE(CacheClearing::sizeText(12.34f), "12.3M");

    CornerStand phone;
    QVERIFY(phone.logIn());
    const QString picture = ImageStore::instance().path("http://somewhere/a.jpg");
    const QString video = Files::caches() + "/Video/a.mp4", upload = Files::caches() + "/waiting.jpg";
    const QString page = FileManagement::pageCacheDirectory() + "/page.dat";
    const QString byPages = WebProfile::storageFolder() + "/IndexedDB/a.log";
    // The picture, the web storage and the video make 1 + 1 + 0.5 = 2.5. The waiting upload is not
    // counted, or the row would say 3.5M, and the page's 0.01 is lost in the rounding.
    QVERIFY(storeFile(picture, 1) && storeFile(byPages, 1) && storeFile(video, 0.5) && storeFile(upload, 1) &&
            storeFile(page, 0.01));
    QVERIFY(phone->tap("设置") && phone->sees("2.5M"));
    phone->picture("settings");

    QVERIFY(phone->tap("清除缓存") && phone->sees("保留缓存可以节省手机流量，确认清除缓存吗？") &&
            phone->tap("取消"));
    // Cancelling deletes nothing, keeps the size and raises no toast.
    QVERIFY(phone->sees("2.5M") && QFile::exists(picture) && Hud::texts().isEmpty());
    QVERIFY(phone->tap("清除缓存") && phone->tap("确定") && phone->sees("0M"));
    QCOMPARE(phone.toast(), "清除缓存成功");
    for (const QString &gone : {picture, byPages, video, page}) QVERIFY(!QFile::exists(gone));
    // The video folder itself stays, and so does the waiting upload, which lies directly in the
    // caches folder.
    QVERIFY(QFileInfo(video).dir().exists() && QFile::exists(upload));
    // The user's profile outlives the clearing.
    QCOMPARE(UserControl::profileOfCurrentUser().userName, "叶清欢");
}

void TestMoreTab::settingsAreKept()
{
    CornerStand phone;
    UserDefaults &defaults = UserDefaults::standard();
    for (const char *key : {"ZV_PLAYSOUND", "ZV_SHAKE", "ZV_POPMESSAGE"}) defaults.set(key, "1");
    QVERIFY(phone->tap("设置") && !isOn(phone, "自动全屏") && phone->tap("switch:自动全屏"));
    QVERIFY(phone->tap("图片加载模式") && phone->sees("tick:加载") && phone->tap("不加载"));
    // The three modes exclude each other, so choosing one has to take the tick from the one
    // before.
    QVERIFY(phone->sees("tick:不加载") && !phone->item("tick:加载") && !phone->item("tick:仅wifi下加载"));
    phone->picture("picture-mode");
    QVERIFY(phone.leave("不加载") && phone->tap("新消息通知") && phone->sees("已开启") &&
            phone->tap("switch:振动"));
    phone->picture("message-settings");
    QVERIFY(phone.leave("振动") && phone.leave("自动全屏"));

    // Drops the values in memory and reads the stored ones, so the comparisons below would fail
    // for a switch that was never written.
    defaults.reload();
    QCOMPARE(defaults.value("ZV_CONTENTFULLSCREEN"), "1");
    QCOMPARE(defaults.value("ZV_SHAKE"), "0");
    QCOMPARE(SystemConfiguration().downloadPicWifiOnly(), SystemConfiguration::NoPictures);
    RemoteNotifications::instance().setAvailable(false);
    // The instance is shared by the tests; the guard switches notifications on again even if a
    // check returns early.
    const auto allow = qScopeGuard([] { RemoteNotifications::instance().setAvailable(true); });
    QVERIFY(phone->tap("设置") && isOn(phone, "自动全屏") && phone->tap("图片加载模式") &&
            phone.leave("tick:不加载"));
    QVERIFY(phone->tap("新消息通知") && phone->sees("已关闭"));
    // With notifications off for the whole app, the single switches still show the user's own
    // choices.
    QVERIFY(isOn(phone, "声音") && !isOn(phone, "振动") && isOn(phone, "弹窗消息"));
}

void TestMoreTab::versionCheckTellsWhatItKnows_data()
{
    QTest::addColumn<std::function<void(platform::Platform &)>>("cause");
    QTest::addColumn<QString>("told");
    using Cause = std::function<void(platform::Platform &)>;
    const auto failing = [](Failure failure) {
        // Copies the failure, because the cause is run by the test function long after this one
        // has returned.
        return Cause([=](platform::Platform &platform) { platform.fail(versionService, failure); });
    };
    const QString latest = "已是最新版本", unreadable = "获取数据失败";
    QTest::newRow("this very version")
        << Cause([](auto &platform) { platform.console("version 3.2"); }) << latest;
    // A refusal is a proper answer that names no newer version, so the user is told that this one
    // is the latest.
    QTest::newRow("refusal") << failing({Failure::Refusal}) << latest;
    QTest::newRow("page") << failing({Failure::Html}) << unreadable;
    // The body could be read as a refusal, but the status 500 comes first and makes it an error.
    QTest::newRow("error") << failing({Failure::Body, 500, R"({"IsSuccess":false})"}) << unreadable;
    QTest::newRow("no answer") << failing({Failure::NoAnswer}) << "数据加载失败啦！请检查您的网络";
    QTest::newRow("no network") << Cause(&platform::Platform::close) << "网络连接失败啦！请连接网络";
}

void TestMoreTab::versionCheckTellsWhatItKnows()
{
    CornerStand phone;
    QFETCH(std::function<void(platform::Platform &)>, cause);
    // Runs before the check, so the failure is in place when the call goes out.
    cause(phone.platform);
    phone.more->checkUpdates();
    QVERIFY(phone->sees("取消"));
    QTEST(Alert::current()->title(), "told");
}

void TestMoreTab::newerVersionOpensItsPage()
{
    CornerStand phone;
    phone.platform.fail(versionService, {Failure::Silence}, 1);
    phone.more->checkUpdates();
    // A second check while the first is unanswered is dropped: one request stays pending.
    phone.more->checkUpdates();
    QCOMPARE(NetEngine::sharedInstance()->pendingRequests(), 1);
    // Waits, since the request may be pending on the phone before the platform has received it.
    QTRY_COMPARE(phone.sent(versionService),
                 QStringList{"{'appId':'APP','currentVersion':'2','hostType':'2'}"});
    QVERIFY(leadsTo(phone, "设置", "自动全屏")); // leaving drops the check

    phone.platform.console("version 3.3");
    phone.more->checkUpdates();
    QVERIFY(phone->sees("更新到3.3版本") && phone->tap("更新") && phone->holds("完成"));
    // The page lies over the window and is not pushed onto the tab. Without an overlay, value(0)
    // gives null and the check below stops the test before it is used.
    const auto *download = qobject_cast<AdsViewController *>(phone->window()->overlays().value(0));
    QVERIFY(download);
    QCOMPARE(download->page()->address(), Endpoints::base("portal") + "/guide");
    QVERIFY(phone->tap("完成") && phone->holds("更多"));
}

void TestMoreTab::rightsAreFoundOut()
{
    CornerStand phone;
    // Hands the reply straight to the controller without a call. The right is first reset to
    // NotKnown, so a value left by an earlier round cannot pass for a result.
    const auto tellOwner = [&](const QByteArray &reply) {
        BSAPIResponse response;
        response.read(reply);
        phone.more->CombinedData(NewMoreViewController::NotKnown);
        phone.more->resultWithGetAppOwnerType(response);
    };
    const QByteArray organisation = R"({"OwnerType":1,"OwnerId":"org"})";
    const std::tuple<QString, QString, NewMoreViewController::Master> users[] = {
        {"ashu", "lanwan3", NewMoreViewController::MayNotPublish},
        {"13800000001", "lanwan1", NewMoreViewController::MayPublish}};
    for (const auto &[account, password, right] : users) {
        QVERIFY(phone.logIn(account, password));
        // Forgets the requests made by the login, so the list compared at the end of the round
        // belongs to this round alone.
        phone.platform.forgetRequests();
        // With an unreadable reply the right is settled at once and nothing is asked; the single
        // request found below comes from the organisation reply.
        tellOwner("<html>");
        QCOMPARE(phone.more->master(), right);
        tellOwner(organisation);
        // An organisation's right has to be asked for, so the sign shows until the answer sets the
        // master.
        QCOMPARE(Hud::texts(), QStringList{"加载中..."});
        QTRY_COMPARE(phone.more->master(), right);
        QVERIFY(Hud::texts().isEmpty());
        QCOMPARE(phone.sent("HasFeatureNew"),
                 QStringList{"{'AppId':'APP','UserId':'USER','OrgId':'org','FeatureCode':'PublishContent'}"});
    }

    tellOwner(organisation);
    phone.navigation->push(elsewhere("elsewhere"), false);
    QVERIFY(Hud::texts().isEmpty()); // its answer is dropped, and would never have hidden it
}

void TestMoreTab::compactScreenLeadsEverywhere()
{
    CornerStand phone;
    int logins = 0;
    // Both doors feed one counter, as the rows tapped without a user go through either of them.
    AccountDoors::open().login = AccountDoors::open().accountManage = [&](ViewController *) { ++logins; };
    SharingDoors::open().compactShareAppPage = screenCalled("the sharing");
    ProfileDoors::open().publisherPage = screenCalled("publisher");
    // Notes the addresses instead of starting other programs, which lets the test read them
    // afterwards.
    OutsideApps::recordOnly();
    // Stored before the screen is made, which shows the size at once: 2.26 becomes 2.3M.
    QVERIFY(storeFile(ImageStore::instance().path("http://somewhere/a.jpg"), 2.26));
    phone->window()->setRoot(new NavigationController(new MoreViewController));

    QVERIFY(phone->sees("2.3M"));
    phone->picture("more-compact");
    for (const char *row : {"个人信息", "我的收藏", "我的评论", "账号管理"}) QVERIFY(phone->tap(row));
    // One call for each of the four rows, none of which opened a screen of its own.
    QCOMPARE(logins, 4);
    // The login happens while the compact screen is up, so the same rows must now lead to the
    // user's own pages.
    QVERIFY(phone.logIn("ashu", "lanwan3"));
    QVERIFY(leadsTo(phone, "个人信息", "阿树") && leadsTo(phone, "我的收藏", "今天") &&
            leadsTo(phone, "我的评论", "注销"));
    QVERIFY(leadsTo(phone, "分享给好友", "the sharing") && leadsTo(phone, "图片加载模式", "不加载"));

    QVERIFY(phone->tap("清除缓存") && phone->tap("确定") && phone->sees("0M"));
    QCOMPARE(phone.toast(), "缓存清理完毕");
    QVERIFY(phone->tap("检查更新") && phone->sees("已是最新版本") && phone->tap("取消"));
    QVERIFY(leadsTo(phone, "发布者信息", "publisher") && phone->tap("内容管理"));
    QCOMPARE(OutsideApps::opened(), QStringList{Endpoints::base("news") + "/MApp/FromApp"});
    // The version line lies further down, so the list is pushed up before looking for it.
    phone->swipe(0, -200);
    QVERIFY(phone->sees("版本号:3.2"));
}

NEWS_TEST(TestMoreTab)
#include "tst_moretab.moc"
