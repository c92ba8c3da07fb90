/*
 * Plays a reader who logs in with another service's account, binds one or unbinds it, on a test
 * phone against a test platform. The service's web page reports back by going to a thirdlogin
 * address; the page check refuses to load it, and the screen hands its name, password and code on
 * as a result. Some tests run scripts in the loaded page, others pass an address straight to that
 * check with navigate. Platform failures and canned answers are set before the tap that meets
 * them, and time moves through Clock, so messages, guards and slides can be checked to the
 * millisecond.
 */
#include "AccountPhone.h"
#include "TestMain.h"

#include <account/security/OtherServiceBindings.h>
#include <kit/network/WebAddress.h>
#include <platform/accounts/Accounts.h>
#include <platform/server/World.h>

namespace {

const QString weibo = "binding of 新浪微博", qq = "binding of 腾讯QQ";
// The platform's AccountType is not the number used in the portal's address: here 5 is 新浪微博 and 3
// is 腾讯QQ, while wbtype is 1 and 2 for them, and wbtype 3 is 腾讯微博. The first key holds a quotation
// mark, k"5, to prove that it is escaped again when it is sent back.
const QString twoBindings = R"([{"AccountType":5,"ThirdKey":"k\"5","Account":"five"},
                                {"AccountType":3,"ThirdKey":"k3","Account":"three"}])";

// The page of this address, the portal's when there is none, goes to another.
bool navigate(WebPage *page, const QString &address, const QString &from = {}, bool mainFrame = true)
{
    // Only a null string means the portal; an empty one that is not null would be taken as the
    // shown address.
    const QString shown = from.isNull() ? Endpoints::base("portal") + "/done" : from;
    const auto asker = mainFrame ? WebPage::Asker::Page : WebPage::Asker::Frame;
    return page->allows({address, WebPage::Kind::Other, mainFrame, shown, asker, WebAddress::origin(shown)});
}

// Both values go in as they are, without encoding, so a test can put %20 or an ampersand into
// them.
QString outcome(const QString &name, const QString &password, const QString &rest = "&suc=1")
{
    return "thirdlogin://result?username=" + name + "&password=" + password + rest;
}

} // namespace

// Logging in with another service's account, binding one and unbinding it.
class TestOtherServices : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void onlyThePlatformsOwnPageIsBelieved_data();
    void onlyThePlatformsOwnPageIsBelieved();
    void foreignPageCannotPassForThePortal();
    void markNeverTakesASettingOfTheApp();
    void loginThroughThePortalIsForgottenAtLogout();
    void portalThatIsIllCanBeTriedAgain();
    void bindingOutcomesAreTold();
    void expiredSessionIsRenewedForTheBinding();
    void unbindingOutcomesAreTold();
    void guardBelongsToItsOwnTap();
    void unbindingTheLoginLogsOut();
    void nextReaderHearsOfNoUnbinding();
};

void TestOtherServices::onlyThePlatformsOwnPageIsBelieved_data()
{
    QTest::addColumn<QString>("address");
    QTest::addColumn<QString>("from");
    QTest::addColumn<bool>("mainFrame");
    QTest::addColumn<QString>("handedOver");
    // The expected text is name, password, service and code. The name keeps its %20, the password
    // keeps its ampersand, 2 is the service the screen was opened for and 3 comes from msg; what
    // follows msg is dropped. The portal string stays null, which makes navigate use the portal's
    // address.
    const QString portal, whole = outcome("a%20b", "p&q", "&suc=1&msg=3&more");
    QTest::newRow("whole") << whole << portal << true << "a%20b p&q 2 3";
    // An empty password is still handed over, hence the two spaces, and a missing msg gives code
    // 0.
    QTest::newRow("no code") << outcome("a", "") << portal << true << "a  2 0";
    QTest::newRow("incomplete") << outcome("a", "p", "") << portal << true << "";
    QTest::newRow("frame") << whole << portal << false << "";
    // The foreign host begins with the portal's name, so comparing only the start of the address
    // would let it through.
    QTest::newRow("other host") << whole << "http://portal.localhost.example.com/" << true << "";
    QTest::newRow("text") << whole << "data:text/html,portal.localhost" << true << "";
}

void TestOtherServices::onlyThePlatformsOwnPageIsBelieved()
{
    QFETCH(QString, address);
    QFETCH(QString, from);
    QFETCH(bool, mainFrame);
    ViewController opener;
    auto *screen = new ThirdPartyViewController({"", ThirdPartyViewController::Binding, 2, "7"});
    opener.addChild(screen);
    QString told;
    connect(screen, &ThirdPartyViewController::loginWithName,
            [&](const ThirdPartyViewController::Result &result) {
                told += QString("%1 %2 ").arg(result.name, result.password) +
                        QString("%1 %2").arg(result.wbType).arg(result.code);
            });
    QVERIFY(navigate(screen->page(), "https://example.com/authorize"));
    // Strangers count for nothing, though the portal's page is shown: a frame that steers it, and a
    // redirection.
    const QString portal = Endpoints::base("portal"), forged = outcome("stranger", "p");
    // The results of these two calls are not looked at: had either been believed, "stranger" would
    // stand in the told text and every row would fail.
    screen->page()->allows({.address = forged, .page = portal, .asker = WebPage::Asker::Unknown});
    screen->page()->allows({.address = forged,
                            .page = portal,
                            .asker = WebPage::Asker::Page,
                            .origin = portal,
                            .redirectedBy = {"https://example.com/authorize"}});
    // An outcome address is refused as a navigation whether or not it is believed; the difference
    // shows in the told text and in whether the screen leaves its opener.
    QVERIFY(!navigate(screen->page(), address, from, mainFrame));
    QVERIFY(!navigate(screen->page(), address, from, mainFrame)); // a page that repeats itself counts once
    QTEST(told, "handedOver");
    QCOMPARE(opener.childControllers().isEmpty(), !told.isEmpty());
}

void TestOtherServices::foreignPageCannotPassForThePortal()
{
    AccountPhone phone;
    phone.openAccount();
    QVERIFY(phone->tap("使用新浪微博登录"));
    WebPage *page = phone.page("login page");
    QVERIFY(Phone::waitFor([&] { return page->title() == "新浪微博授权"; }));
    const auto goTo = [](const QString &address) { return "location.href = '" + address + "';"; };
    const QString portal = Endpoints::base("portal"), answering = "/phone/ThirdPartyDone";

    // The console would not count it as a request.
    page->runScript("fetch('/console/quit', {method: 'POST'})");
    QVERIFY(Phone::waitFor([&] { return phone.count("quit") == 1; }));

    // Sandboxed without allow-same-origin, the frame has an opaque origin although its text comes
    // from the portal's page. It asks for a new window instead of steering the main frame.
    page->runScript("const frame = document.createElement('iframe');"
                    "frame.sandbox = 'allow-scripts allow-popups';"
                    "frame.srcdoc = '<script>open(`" +
                    outcome("ashu", "lanwan3") +
                    "`)</script>';"
                    "document.body.append(frame);");
    QVERIFY(logs("outcome was ignored"));

    // The same platform answers here under a numeric host, so only the host tells this page from
    // the portal's.
    page->runScript(goTo("http://127.0.0.1:" + QString::number(phone.platform.port()) + answering));
    QVERIFY(logs("outcome was ignored"));

    // Silence keeps the navigation pending: the request is counted, but the page on show is still
    // the earlier one. Its outcome must not be credited to the portal it is heading for.
    phone.platform.fail("guide", {Failure::Silence}); // on its way to the portal, but not there
    page->runScript(goTo(portal + "/guide"));
    QTRY_COMPARE(phone.count("guide"), 1);
    page->runScript(goTo(outcome("ashu", "lanwan3")));
    QVERIFY(logs("outcome was ignored"));
    QCOMPARE(phone.count("login"), 0);

    // Back on the real portal the same screen must still work, so the ignored outcomes have not
    // used it up. The count is 2 because the tap at the start loaded this page once.
    page->runScript(goTo(portal + "/phone/ThirdPartyJump.html?wbtype=1"));
    QVERIFY(Phone::waitFor([&] { return phone.count("ThirdPartyJump.html") == 2 && !page->isLoading(); }));
    page->runScript("document.getElementById('xiaojiang').click()");
    QVERIFY(Phone::waitFor([&] { return session()->getUserAccount() == "third1_xiaojiang"; }));
}

void TestOtherServices::markNeverTakesASettingOfTheApp()
{
    UserDefaults &defaults = UserDefaults::standard();
    const QString userId = "1b9d6bcd-bbfd-4b2d-9b5d-ab8dfbbd4bed";
    // These names are also keys of settings, or look like them. Each setting holds 0 beforehand,
    // so a mark written under the bare name would change it and show up in the last comparison.
    for (const QString &name :
         {u"userId"_s, u"ThemeType"_s, u"KeyDetail7"_s, u"mark:"_s + userId, userId, u"QQ_WB"_s + userId}) {
        defaults.set(name, 0);
        OtherServices::markLogin(name);
        QVERIFY(OtherServices::isLoginMarked(name));
        QCOMPARE(defaults.value(name), QVariant(0));
    }
    QVERIFY(!OtherServices::isLoginMarked("smith"));
    defaults.set("smith", true); // by an earlier version
    QVERIFY(OtherServices::isLoginMarked("smith"));
}

void TestOtherServices::loginThroughThePortalIsForgottenAtLogout()
{
    AccountPhone phone;
    phone.openAccount();
    QVERIFY(phone->tap("使用腾讯微博登陆"));
    WebPage *page = phone.page("login page");
    QVERIFY(Phone::waitFor([&] { return phone.count("ThirdPartyJump.html") == 1 && !page->isLoading(); }));
    // With nobody logged in the user goes out as the text (null). A login has rbtype 0, a binding
    // 1.
    QCOMPARE(QUrl::fromPercentEncoding(phone.platform.requests("ThirdPartyJump.html").first().query),
             "aitype=2&wbtype=3&rbtype=0&userid=(null)");
    // The account is deliberately called like the setting "userId": marking this login must not
    // overwrite the user's ID, which is checked to be 7 further down.
    navigate(page, outcome("userId", ""));
    QCOMPARE(phone.told(), "登陆失败");
    navigate(page, outcome("userId", "p"));
    QCOMPARE(phone.told(), "账号不存在");
    QVERIFY(phone->item("login page"));

    phone.answerNext("login", R"({"IsSuccess":true,"ContextDTO":{"LoginUserID":"7"}})");
    navigate(page, outcome("userId", "p"));
    // The repeated outcome must not start a second login, so just one message may be up.
    navigate(page, outcome("userId", "p"));
    QCOMPARE(Hud::texts().size(), 1);
    QTRY_VERIFY(phone.witness.events.contains("closed"));
    QVERIFY(phone.witness.events.contains("ZVLoginIn") && !phone.witness.events.contains("logged in"));
    QCOMPARE(UserDefaults::standard().text("userId"), "7");
    navigate(page, outcome("userId", "p")); // while it slides out
    QVERIFY(Hud::texts().isEmpty());
    // Lets the closing slide finish before the account screen is opened anew.
    Clock::advance(ScreenList::slideTime);

    phone.openAccount();
    QTRY_VERIFY(Hud::texts().isEmpty());
    QVERIFY(phone->tap("logout button") && phone->holds("login button"));
    QCOMPARE(phone.stored("USERNAME") + phone.stored("PASSWORD") + phone.textOf("account"), "");
}

void TestOtherServices::portalThatIsIllCanBeTriedAgain()
{
    AccountPhone phone;
    phone.openAccount();
    phone.platform.fail("ThirdPartyJump.html", {Failure::NoAnswer});
    QVERIFY(phone->tap("使用腾讯QQ登陆") && phone->sees("load failure"));
    phone->picture("portal-failed");
    phone.platform.heal();
    QVERIFY(phone->tap("load failure") && phone->losesSight("load failure"));
    QVERIFY(Phone::waitFor([&] { return phone.page("login page")->title() == "腾讯QQ授权"; }));
    QVERIFY(phone->tap("back") && phone->losesSight("login page") && phone->holds("login button"));
}

void TestOtherServices::bindingOutcomesAreTold()
{
    AccountPhone phone;
    QVERIFY(phone.openMyAccount());
    // Success comes last because a tap on a bound row would unbind it instead of opening the page.
    const QString outcomes[][3] = {{outcome("a", "", "&suc=0&msg=4"), "账号已绑定其他账号", "点击绑定"},
                                   {outcome("a", ""), "绑定失败", "点击绑定"},
                                   {outcome("a", "p"), "绑定成功", "取消绑定"}};
    for (const auto &[address, words, button] : outcomes) {
        QVERIFY(phone->tap(qq));
        WebPage *page = phone.page("login page");
        const QString end = "wbtype=2&rbtype=1&userid=" + session()->getUserID();
        QVERIFY(Phone::waitFor([&] { return page->address().endsWith(end); }));
        navigate(page, address);
        QVERIFY(phone.showsFor(words, 2'000));
        QCOMPARE(phone.textOf(qq), button);
    }
    QVERIFY(UserDefaults::standard().flag("QQ" + session()->getUserID()));
    QCOMPARE(phone.textOf(weibo), "点击绑定");

    // The outcomes were passed to the page check directly, so nothing was bound at the platform.
    // Opening the screen again asks the platform, and its answer replaces the label.
    phone.openAccount(); // the platform knows of no binding
    QTRY_COMPARE(phone.textOf(qq), "点击绑定");
}

void TestOtherServices::expiredSessionIsRenewedForTheBinding()
{
    AccountPhone phone;
    QVERIFY(phone.openMyAccount());
    // Expiry comes after the account screen has opened, so it is the binding that has to cope with
    // it.
    phone.platform.expireSessions();
    QVERIFY(phone->tap(qq));
    WebPage *page = phone.page("login page");
    QVERIFY(Phone::waitFor([&] { return page->title() == "腾讯QQ授权" && !page->isLoading(); }));
    page->runScript("document.getElementById('xiaojiang').click()");
    QVERIFY(phone->sees("绑定成功"));
}

void TestOtherServices::unbindingOutcomesAreTold()
{
    AccountPhone phone;
    // Only the list is canned. The platform itself holds no such binding, so the first unbinding
    // is refused with its own words and the row stays bound.
    phone.platform.fail("GetThirdBind", {Failure::Body, 200, twoBindings});
    QVERIFY(phone.openMyAccount());
    QCOMPARE(phone.textOf("binding of 腾讯微博"), "点击绑定");
    QVERIFY(phone->tap(weibo) && phone.showsFor("解绑失败,没有这个绑定", 2'000));
    QCOMPARE(phone.lastBody("ThirdUnBind"),
             R"({"userID":")" + session()->getUserID() + R"(","bindKey":"k\"5"})");
    QCOMPARE(phone.textOf(weibo), "取消绑定");

    // An unbinding first asks for the bindings and then sends the key, and a failure of either
    // step is told in the same words. Each failure counts for one request, after which the canned
    // list answers again.
    for (const char *ill : {"GetThirdBind", "ThirdUnBind"}) {
        phone.platform.fail(ill, {Failure::NoAnswer}, 1);
        QVERIFY(phone->tap(weibo) && phone.showsFor("解绑失败,请稍后再试", 2'000));
    }
    phone.platform.fail("ThirdUnBind", {Failure::Silence}, 1);
    QVERIFY(phone->tap(weibo));
    // The third request: one was refused, one went unanswered in the loop, and the tap whose query
    // failed never got as far as sending one.
    QTRY_COMPARE(phone.count("ThirdUnBind"), 3);
    const int queries = phone.count("GetThirdBind");
    QVERIFY(phone->tap(weibo) && phone.showsFor("正在操作中...", 1'000));
    // The unanswered tap still holds the guard, which must run out before another tap counts.
    Clock::advance(2'000);

    phone.answerNext("ThirdUnBind", R"({"IsSuccess":1})");
    QVERIFY(phone->tap(weibo) && phone.showsFor("取消绑定成功", 2'000));
    // The tap turned away by the guard asked nothing; the one query more belongs to the tap that
    // succeeded. The canned list still names the binding, so the new label comes from the
    // unbinding itself.
    QCOMPARE(phone.count("GetThirdBind"), queries + 1);
    QCOMPARE(phone.textOf(weibo), "点击绑定");
    QCOMPARE(phone.textOf(qq), "取消绑定");
    QVERIFY(session()->isUserOfficialLogin());
}

void TestOtherServices::guardBelongsToItsOwnTap()
{
    AccountPhone phone;
    OtherServiceBindings bindings;
    // A failed query releases the guard at once, without any time passing.
    phone.platform.fail("GetThirdBind", {Failure::Status}, 1);
    bindings.unbind(*OtherServices::find(1));
    QTRY_COMPARE(bindings.isJBing(), 0);

    Clock::advance(2'000);
    phone.platform.fail("GetThirdBind", {Failure::Silence});
    bindings.unbind(*OtherServices::find(1));
    // Had the first tap's time limit survived, it would end 3000 ms after that tap, which is 1000
    // ms into the second. The guard still stands at 2999 and falls at 3000, so only the second
    // tap's own limit counts.
    Clock::advance(2'999);
    QCOMPARE(bindings.isJBing(), 1);
    Clock::advance(1);
    QCOMPARE(bindings.isJBing(), 0);
}

void TestOtherServices::unbindingTheLoginLogsOut()
{
    AccountPhone phone;
    // This binding's Account is the one logged in, so removing it must end the session too.
    phone.platform.fail("GetThirdBind",
                        {Failure::Body, 200, R"([{"AccountType":5,"ThirdKey":"k","Account":"ashu"}])"});
    phone.answerNext("ThirdUnBind", R"({"IsSuccess":true})");
    QVERIFY(phone.openMyAccount() && phone->tap(weibo));
    phone.over->childControllers().first()->leaveCarrier(); // the reader does not wait for the answer
    QTRY_VERIFY(phone.witness.events.contains("ZVLoginOut"));
    QVERIFY(Hud::texts().contains("取消绑定成功"));
    QVERIFY(phone.over->childControllers().isEmpty() && phone->window()->overlays().isEmpty());
}

void TestOtherServices::nextReaderHearsOfNoUnbinding()
{
    AccountPhone phone;
    auto &accounts = phone.platform.world().the<platform::Accounts>();
    // Bound in the platform's own data, so that the unbinding really succeeds there.
    accounts.bind(accounts.userOf("ashu"), "five", 5);
    phone.platform.fail("ThirdUnBind", {Failure::Late});
    QVERIFY(phone.openMyAccount() && phone->tap(weibo));
    // The key is built now because getUserID gives another user after the next login.
    const QString flag = OtherServices::find(1)->flagKey + session()->getUserID();
    QTRY_COMPARE(phone.count("ThirdUnBind"), 1);
    QVERIFY(phone.logIn("ye@example.com", "lanwan2") && UserDefaults::standard().flag(flag));
    // The earlier messages must be gone first, or the last check could not tell whether the late
    // answer added one.
    QTRY_VERIFY(Hud::texts().isEmpty());
    phone.platform.sendLateAnswers();
    // The late answer still clears the flag of the user who asked, though someone else is logged
    // in, and nothing is told.
    QTRY_VERIFY(!UserDefaults::standard().flag(flag));
    QVERIFY(Hud::texts().isEmpty());
}

NEWS_TEST(TestOtherServices)
#include "tst_otherservices.moc"
