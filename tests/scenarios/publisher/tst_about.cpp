/*
 * Follows a reader to the publisher: the feedback conversation, the publisher's details, the pages
 * for creating an app, and the certification page. The tests tap through the app's own screens,
 * and the platform's recorded requests and planned failures show what the app asks for and how it
 * copes. For the web pages, showsPage() is the point of rest between steps: it waits for the title
 * and the end of loading before the next click.
 */
#include "../AccountStory.h"
#include "../HomeStory.h"
#include "TestMain.h"

#include <core/doors/ProfileDoors.h>
#include <frame/menu/CreatAppViewController.h>
#include <kit/device/Device.h>
#include <kit/device/OutsideApps.h>
#include <kit/dialogs/Hud.h>
#include <kit/screens/NavigationController.h>
#include <kit/text/Base64.h>
#include <platform/server/Services.h>
#include <profile/settings/settingViewController.h>
#include <session/Endpoints.h>

using namespace HomeStory;
using AccountStory::isQuiet;
using AccountStory::Reader;
using AccountStory::showsBriefly;
using platform::Failure;

namespace {

const QString startPath = "/phone/app-business.html?spreadflag=news";

bool showsPage(Reader &phone, const QString &title)
{
    // Held by a QPointer because the page may be destroyed during the wait, which then fails
    // instead of reading a dead object. A page created after this line is not picked up.
    const QPointer<WebPage> page = phone.page("menu page");
    return Phone::waitFor([&] { return page && page->title() == title && !page->isLoading(); });
}

bool isWhollyInSight(Reader &phone, const QString &words)
{
    if (!phone->holds(words)) return false;
    const QQuickItem *text = phone->item(words);
    // Compares the lower edge of the text with the upper edge of the input bar in scene
    // coordinates. Text that runs under the bar counts as hidden.
    return text->mapToScene({0, text->height()}).y() < phone->item("feedback bar")->y();
}

} // namespace

// The ways from the reader to the people behind the app.
class TestAbout : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void readerWritesAndIsAnswered();
    void readerLooksUpThePublisher();
    void createYourAppFromTheList();
    void createYourAppShowsTheBarOnItsStartPages();
    void createYourAppRepeatsOnlyWhatFailed();
    void certificationIsForAccounts();
};

void TestAbout::readerWritesAndIsAnswered()
{
    Reader phone;
    QVERIFY(startsAtHome(phone) && phone->tap("menu:我的") && phone->tap("关于") &&
            phone->sees("版本号:3.2"));
    // The first tap only leads to the login; the form is opened by the second.
    QVERIFY(phone->tap("意见反馈") && logsIn(phone) && isQuiet() && phone->tap("意见反馈"));
    QVERIFY(phone->holds("own bubble") && phone->sees("answer bubble") && isQuiet());
    phone->turnWheel(-100);
    QVERIFY(
        phone->holds("在地铁里没有信号的时候，看过的文章还能打开，这一点很好。要是图集也能这样就更好了。"));
    phone->swipe({20, 100}, {20, 400});
    // The first request came with the opening of the page, the second comes from pulling the list
    // down.
    QVERIFY(Phone::waitFor([&] { return phone.platform.requests("GetFeedbackWithReplyInfo").size() == 2; }));

    const QString words = "图集翻到最后一张，再往回翻，有时候会闪一下。";
    // Fails a single time, so the same words can be sent again by a second tap without healing the
    // platform.
    phone.platform.fail("SubmitAppFeekback", {Failure::Status}, 1);
    QVERIFY(phone->type("feedback field", words) && phone->tap("send") && showsBriefly("提交意见反馈失败"));
    // After a failure the words must still be in the field, or the reader would have to write them
    // anew.
    QVERIFY(isQuiet() && phone.textOf("feedback field") == words);
    phone->picture("feedback-written");
    QVERIFY(phone->tap("send") && showsBriefly("感谢您的反馈") && isQuiet() && isWhollyInSight(phone, words));

    QCOMPARE(phone.platform.console("push feedback 已经修好了"), "answered ashu");
    QVERIFY(showsBriefly("您有一条新的反馈消息.....") && isQuiet() && isWhollyInSight(phone, "已经修好了"));
    // The answer comes below the reader's own words and must not push them out of sight.
    QVERIFY(isWhollyInSight(phone, words));
    phone->picture("feedback-answered");
    QVERIFY(phone.leave("feedback") && phone.leave("about page") && phone->sees("menu:首页"));
}

void TestAbout::readerLooksUpThePublisher()
{
    Reader phone;
    // Calls are recorded and not handed to the system; opened() gives them back for the
    // comparison.
    OutsideApps::recordOnly();
    QVERIFY(startsAtHome(phone) && phone->tap("menu:我的") && phone->tap("关于") && phone->tap("发布者信息"));
    QVERIFY(phone->sees("澜湾日报社") && phone->tap("company phone") && phone->tap("呼叫"));
    QCOMPARE(OutsideApps::opened(), {"tel:05706021188"});
    QVERIFY(phone->tap("introduction") && phone->sees("详细信息") && phone.leave("publisher detail"));

    phone->window()->lay(ProfileDoors::open().publisherPage());
    QVERIFY(phone->sees("地址：澜湾市南屿区望潮路18号"));
}

void TestAbout::createYourAppFromTheList()
{
    Reader phone;
    QVERIFY(startsAtHome(phone) && phone->tap("menu:更多") && phone->tap("menu:创建APP"));
    QVERIFY(showsPage(phone, "创建你的APP"));
    phone->picture("create-app");
    QVERIFY(phone.clickOnPage("menu page", "templates") && showsPage(phone, "选择模板"));
    // The first "back" goes through the page's own history, and the screen is left only from its
    // first page.
    QVERIFY(phone->tap("back") && showsPage(phone, "创建你的APP") && phone.leave("menu page"));
    QVERIFY(phone->tap("menu:创建APP") && phone.clickOnPage("menu page", "steps") && phone->tap("关闭"));
    QVERIFY(phone->losesSight("menu page") && phone->sees("menu:首页"));

    Device::values().connection = Device::Connection::None;
    // QVERIFY returns from the function when it fails. The guard restores the connection even
    // then, so the tests that follow are not left offline.
    const auto online = qScopeGuard([] { Device::values().connection = Device::Connection::WiFi; });
    QVERIFY(phone->tap("menu:创建APP") && showsBriefly("网络连接失败啦!请连接网络") &&
            !phone->item("menu page"));
}

void TestAbout::createYourAppShowsTheBarOnItsStartPages()
{
    Reader phone;
    // This entry points at an address that answers with a redirect, so the bar has to be judged by
    // the page that is reached and not by the one in the menu.
    phone.platform.services().onOpen("business:/moved", [](const platform::Call &) {
        platform::Reply moved(302, {}, "text/html");
        moved.headers = {{"Location", "/phone/steps.html"}};
        return moved;
    });
    phone.platform.services().onOpen("business:/", [](const platform::Call &) {
        return platform::Reply::page("<title>官网首页</title>");
    });
    useMenu({{{"type", 22}, {"title", "创建"}, {"value", "{business}" + startPath}},
             {{"type", 22}, {"title", "搬家"}, {"value", "{business}/moved"}},
             {{"type", 22}, {"title", "官网"}, {"value", "{business}"}}});
    QVERIFY(startsAtHome(phone) && phone->tap("menu:创建") && showsPage(phone, "创建你的APP"));
    const auto *screen = qobject_cast<CreatAppViewController *>(phone.page("menu page")->parent());
    const NavPart *back = screen->nav()->part(CustomNav::Back);
    QVERIFY(back->isHidden() && !phone->item("关闭"));
    QVERIFY(phone.clickOnPage("menu page", "templates") && phone->losesSight("menu:首页") &&
            !back->isHidden());
    // Without the bar the page gets 568 - 64 = 504 units of height. On a start page the bar takes
    // another 49, which leaves 455.
    QCOMPARE(phone->item("menu page")->height(), 568 - 64);
    QVERIFY(phone->tap("back") && phone->sees("menu:首页") && back->isHidden());
    QVERIFY(phone.clickOnPage("menu page", "spread") && showsPage(phone, "推广管理") && back->isHidden());
    QCOMPARE(phone->item("menu page")->height(), 568 - 64 - 49);
    QVERIFY(screen->isStartPage(Endpoints::base("business") + "/SpreadManage/Index?Spread=1"));
    // The path alone does not make a start page: the same path under the portal's address is none.
    QVERIFY(!screen->isStartPage(Endpoints::base("portal") + startPath));

    QVERIFY(phone->tap("menu:搬家") && showsPage(phone, "三步上线") && phone->losesSight("menu:首页"));
    QVERIFY(phone->tap("back") && phone->sees("menu:首页"));
    // The web engine writes it with a slash behind the host.
    QVERIFY(phone->tap("menu:官网") && showsPage(phone, "官网首页") && phone->sees("menu:首页"));
}

void TestAbout::createYourAppRepeatsOnlyWhatFailed()
{
    Reader phone;
    QVERIFY(startsAtHome(phone) && phone->tap("menu:更多") && phone->tap("menu:创建APP"));
    QVERIFY(showsPage(phone, "创建你的APP"));
    WebPage *page = phone.page("menu page");
    int failures = 0;
    // failed() adds 0 or 1, so loads that end well leave the count as it is.
    connect(page, &WebPage::loadEnded, this, [&](const LoadEnd &end) { failures += end.failed(); });

    phone.platform.fail("templates.html", {Failure::Silence});
    QVERIFY(phone.clickOnPage("menu page", "templates"));
    // The request must have reached the platform before another load takes its place, otherwise
    // there would be nothing to interrupt.
    QVERIFY(Phone::waitFor([&] { return !phone.platform.requests("templates.html").isEmpty(); }));
    page->load(Endpoints::base("business") + "/phone/steps.html");
    QVERIFY(showsPage(phone, "三步上线"));
    // A load that was replaced is neither asked for again nor counted as a failure: the 5 below
    // come from the failing page alone.
    QCOMPARE(phone.platform.requests("templates.html").size(), 1);

    phone.platform.fail("index", {Failure::NoAnswer});
    page->load(Endpoints::base("business") + "/spreadmanage/index?spread=");
    QVERIFY(Phone::waitFor([&] { return failures >= 5 && !page->isLoading(); }));
    QVERIFY(phone->tap("关闭") && phone->losesSight("menu page"));
    // Compared after the screen has closed, so a sixth attempt made up to then would show.
    QCOMPARE(failures, 5);
}

void TestAbout::certificationIsForAccounts()
{
    Reader phone;
    QVERIFY(startsAtHome(phone) && phone->tap("menu:我的") && phone->tap("设置") && phone->holds("账号管理"));
    auto *navigation = qobject_cast<NavigationController *>(phone->window()->root());
    auto *settings = qobject_cast<settingViewController *>(navigation->top());
    settings->tapRealNameAuthLabelGesR();
    // Logging in does not lead on to the page by itself; it has to be asked for once more.
    QVERIFY(logsIn(phone) && isQuiet() && !phone->item("certification page"));

    settings->tapRealNameAuthLabelGesR();
    QVERIFY(phone.clickOnPage("certification page", "notes") && phone->sees("后退") && !phone->item("前进"));
    // The page receives the user's id as Base64 of its UTF-8 bytes.
    QCOMPARE(QString(phone.platform.requests("Wap_Start.htm")[0].query),
             "userId=" + BASE64::base64Encode(session()->getUserID().toUtf8()));
    phone->picture("certification");
    // "Forward" appears only once there is a page to go forward to, that is after going back.
    QVERIFY(phone->tap("后退") && phone->sees("前进") && phone->tap("完成") &&
            phone->losesSight("certification page"));
}

NEWS_TEST(TestAbout)
#include "tst_about.moc"
