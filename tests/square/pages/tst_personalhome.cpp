/*
 * Drives the personal page and the browser behind its rows against a local platform with scripted
 * replies. HomeStand pushes a page, sets raw replies, ends sessions and opens the wallet, while
 * the tests fill the door functions with recorders to see what a row or a web command leads to.
 * Replies and doors have to be in place before the page or command that uses them. A page asks for
 * its user when it opens and again when the reader returns to it, which is how it recovers from a
 * failure.
 */
#include "../../core/web/PlatformPageStand.h"
#include "Elsewhere.h"

#include <core/doors/AccountDoors.h>
#include <core/doors/AdvertisingDoors.h>
#include <core/doors/ChatDoors.h>
#include <core/doors/CoinDoors.h>
#include <core/state/Notifications.h>
#include <kit/dialogs/Hud.h>
#include <kit/storage/Bundle.h>
#include <platform/shop/Orders.h>
#include <square/data/HDUserDefault.h>
#include <square/pages/HPPersonalInfoViewController.h>
#include <square/pages/PersonalAddresses.h>
#include <square/pages/SquareBrowser.h>

namespace {

using Page = HPPersonalInfoViewController;
// Shown as the mood of a user who has no description.
const QString lazy = "这个家伙很懒，什么都没有留下";

struct HomeStand : PlatformPageStand
{
    HomeStand()
    {
        // Gives the coin row and the coin command a screen to open, so a test can wait for it and
        // go back.
        CoinDoors::open().coinHome = [](const auto &...) { return elsewhere("我的金币"); };
    }

    void open(Page *opened) { navigation->push(page = opened, false); }
    // "|" ends a section.
    QString rows() const
    {
        QString texts;
        // Drops the first two characters, the 我的 that the row texts share: 我的帐户 becomes 帐户,
        // followed by a bar if it ends its section and by a space if not.
        for (const PersonalRow &row : page->rows()->records())
            texts += row.text.mid(2) + (row.endsSection ? '|' : ' ');
        return texts;
    }
    bool logOut()
    {
        // The session ends before the notification goes out, so a page that reacts to it already
        // finds the visitor's session.
        const bool hasEnded = session()->endOfficialLogin(false);
        NotificationCenter::instance().post(Notifications::loginOut);
        return hasEnded;
    }
    void answer(const QString &function, const QString &body)
    {
        // Uses the failure path with status 200, which allows a body of any form, even one that is
        // not JSON. Healing the platform removes it again.
        platform.fail(function, {platform::Failure::Body, 200, body});
    }
    bool opensWallet(const QColor &color = Qt::darkGreen)
    {
        // The web view writes the apostrophe as an escape.
        show(new HPSquareBrowserViewController(PersonalAddresses::wallet("1", "2") + "&a='红 包'",
                                               "我的推广红包", color));
        return arrivesAt("WalletList");
    }

    // Turns null when the page is deleted; tests wait for that to see that a page has closed.
    QPointer<Page> page;
};

} // namespace

// The personal page, and the browser that it shares with the posts.
class TestPersonalHome : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void hostChoosesTheRows();
    void oddRepliesFallBack();
    void failuresAreSaidAndRowsStillAnswer();
    // Qt Test finds this by its name and runs the function below once for each row that it adds.
    void errorLeavesTheReaderWhatThePhoneKnows_data();
    void errorLeavesTheReaderWhatThePhoneKnows();
    void expiredSessionGoesUnnoticed();
    void rowsLeadOn();
    void informationIsForItsOwnUser();
    void pageFollowsTheSession();
    void otherTypesCloseAtLogout();
    void walletIsTheBrowsersHome();
    void envelopeCommandsAct();
    void strangerCallsNoServiceByTheWalletsHost();
    void coveredPageOpensNoLogin();
    void otherPagesAreLeftAtOnce();
    void failedLoadIsOfferedAgain();
};

// The default page has every row but the information one, and an invalid colour becomes red. The
// second page is set up before it is opened and swaps the account for the information and drops
// the orders.
void TestPersonalHome::hostChoosesTheRows()
{
    HomeStand stand;
    stand.open(new Page({}, 0));
    QCOMPARE(stand.rows(), "帐户 金币 消息|订单 推广红包 众销红包 众筹红包|");
    QCOMPARE(stand.page->getNavColor(), Qt::red);

    auto *page = new Page(Qt::white, Page::WithoutOrders);
    page->setIsShowMyAccount(false);
    page->setIsShowMyInformation(true);
    page->setMyInformationController(elsewhere("资料"));
    page->setTitleText("我");
    stand.open(page);
    QCOMPARE(stand.rows(), "信息 金币 消息|推广红包 众销红包 众筹红包|");
    QVERIFY(stand.phone.sees("Lv1"));
    stand.phone.picture("personal-white");
    // Tapping the text given to setTitleText closes the page.
    QVERIFY(stand.phone.tap("我") && Phone::waitFor([&] { return !stand.page; }));
}

void TestPersonalHome::oddRepliesFallBack()
{
    HomeStand stand;
    // Opens a page with the given two replies and returns its name, icon, mood and level once they
    // are dealt with. An empty list means that they never were.
    const auto shows = [&](const QString &information, const QString &level) {
        stand.answer("GetUserBasicInfoNew", information);
        stand.answer("GetUserKQLevelByUserID", level);
        stand.open(new Page("7", "旧名", "http://localhost:1/old.png", Qt::darkGreen, 0));
        int replies = 0;
        // Ends the connection when the lambda returns; the slot writes to a local that is gone by
        // then.
        QObject counting;
        connect(stand.page, &Page::userChanged, &counting, [&] { ++replies; });
        // A reply that starts with a brace changes the user once, and the level does so again,
        // which makes 2. For the HTML reply only the level counts, which makes 1.
        const bool isAnswered = Phone::waitFor([&] { return replies == information.startsWith('{') + 1; });
        return isAnswered ? QStringList{stand.page->userName(), stand.page->userIconUrl(),
                                        stand.page->userMood(), stand.page->userLevel()}
                          : QStringList();
    };
    // A blank name keeps the one given by the host, the word <null> empties the icon, and a level
    // sent as text falls back to 0.
    QCOMPARE(shows(R"({"Name":" ","HeadIcon":"<null>"})", R"({"Level":"9"})"),
             QStringList({"旧名", "", lazy, "0"}));
    // A reply that is no JSON leaves the host's name and icon alone. The level is a number here
    // and is taken, even at 256.
    QCOMPARE(shows("<html>", R"({"Level":256})"),
             QStringList({"旧名", "http://localhost:1/old.png", lazy, "256"}));
    QCOMPARE(stand.platform.requests("GetUserKQLevelByUserID").last().body.simplified().replace(' ', ""),
             R"({"userId":"7"})");

    // The doubled backslash leaves a backslash and an n in the text, which the JSON parser turns
    // into a line break. A real line break would make the JSON invalid.
    const QString wild = "<b>مرحبا</b>👨‍👩‍👧" + u"很长\\n"_s.repeated(500);
    QCOMPARE(shows(uR"({"Name":"%1","Description":"%1"})"_s.arg(wild), R"({"Level":255})").value(3), "255");
    // The last row must still be in sight under 500 lines of description.
    QVERIFY(stand.phone.sees("Lv255") && stand.phone.sees("我的众筹红包"));
    stand.phone.picture("personal-wild");
}

// Takes two kinds of trouble in turn, a platform that does not answer and a phone that is offline.
// Each has its own notice, and the rows must go on working under both.
void TestPersonalHome::failuresAreSaidAndRowsStillAnswer()
{
    HomeStand stand;
    stand.platform.fail("*", {platform::Failure::NoAnswer});
    stand.open(new Page(Qt::blue, 0));
    QVERIFY(stand.phone.sees("您的网络不太好哦！") && stand.phone.tap("back"));
    // The notice must not outlive the page that caused it.
    QVERIFY(Phone::waitFor([&] { return !stand.page; }) && Hud::texts().isEmpty() && stand.goesOffline());

    stand.open(new Page(Qt::blue, 0));
    QCOMPARE(Hud::texts(), {"网络链接出问题了，请您再试试"});
    QVERIFY(stand.phone.sees("佚名") && stand.phone.sees("Lv0") && stand.phone.sees(lazy));
    QVERIFY(stand.phone.tap("我的订单") && stand.phone.losesSight("我的金币"));
    stand.platform.heal();
    // Comes after the heal, which would otherwise remove this reply as well.
    stand.answer("GetUserBasicInfoNew", R"({"Name":"江予安"})");
    QVERIFY(stand.platform.listen(stand.platform.port()));
    // Drops what is remembered about being offline, so that the listening port is noticed.
    Reachability::instance().forget();
    // Coming back to the page is what makes it ask again.
    QVERIFY(stand.phone.tap("back") && stand.phone.sees("江予安"));
}

// Two rows carry status 200, so the status alone must not decide whether a reply is good.
void TestPersonalHome::errorLeavesTheReaderWhatThePhoneKnows_data()
{
    using enum platform::Failure::Kind;
    // The column name has to match the variable in QFETCH.
    QTest::addColumn<platform::Failure>("failure");
    QTest::newRow("status") << platform::Failure{Body, 500, R"({"Message":"no"})"};
    QTest::newRow("nobody") << platform::Failure{Body, 200, "{}"};
    QTest::newRow("words") << platform::Failure{Body, 200, R"({"Message":"An error has occurred."})"};
    QTest::newRow("page") << platform::Failure{Html};
}

void TestPersonalHome::errorLeavesTheReaderWhatThePhoneKnows()
{
    QFETCH(platform::Failure, failure);
    HomeStand stand;
    // Creates the shared object before the notification is posted, so that it is there to take in
    // what the notification says.
    HDUserDefault::shareInstance();
    QVERIFY(stand.logIn());
    // These are the values the phone knows. They differ from the platform's own, so the checks can
    // tell which of the two the page shows.
    NotificationCenter::instance().post(
        Notifications::refreshUserInformation, {},
        {{"Name", "予安"}, {"HeadIcon", "http://localhost:1/an.png"}, {"Description", "看江"}});
    for (const char *function : {"GetUserBasicInfoNew", "GetUserKQLevelByUserID"})
        stand.platform.fail(function, failure);
    stand.open(new Page(Qt::blue, 0));
    QVERIFY(stand.phone.sees("您的网络不太好哦！") && stand.phone.sees("予安") && stand.phone.sees("看江"));
    // The loading sign has to go after a failure too.
    QVERIFY(stand.phone.losesSight("加载中"));
    QCOMPARE(stand.page->userIconUrl(), "http://localhost:1/an.png");
    stand.platform.heal();
    // Leaves the page and returns to it, which loads the platform's name and level now that it
    // answers again.
    stand.page->choose("我的金币");
    QVERIFY(stand.phone.holds("我的金币") && stand.phone.tap("back"));
    QVERIFY(stand.phone.sees("江予安") && stand.phone.sees("Lv86"));
}

// The platform drops its sessions behind the phone's back. The page and the web pages must still
// show the user's own data, without asking for a login.
void TestPersonalHome::expiredSessionGoesUnnoticed()
{
    HomeStand stand;
    QVERIFY(stand.logIn());
    stand.platform.expireSessions();
    stand.open(new Page(Qt::blue, 0));
    QVERIFY(stand.phone.sees("江予安") && stand.phone.sees("Lv86"));
    const QStringList rows{"我的推广红包", "我的订单"}, words{"望潮书店", "待付款"};
    for (int row = 0; row < 2; ++row) {
        // Expires them again for each row, because the step before may have renewed the session.
        stand.platform.expireSessions();
        stand.page->choose(rows[row]);
        // Null if the row opened anything but a web page, which the check below reports with the
        // name of the row.
        stand.screen = qobject_cast<WebScreen *>(stand.navigation->top());
        QVERIFY2(stand.screen && stand.reads(words[row]), qPrintable(rows[row]));
        stand.navigation->popTo(stand.page, false);
    }
}

// The doors write down what each row hands over. The user id holds an ampersand, so an address
// that fails to encode it would break apart into two parameters.
void TestPersonalHome::rowsLeadOn()
{
    HomeStand stand;
    QStringList opened;
    AdvertisingDoors::open().landingPage = [&](const QString &address, const QString &title, const QColor &) {
        opened += title + ' ' + address;
    };
    AccountDoors::open().accountManage = [&](ViewController *) {
        opened += "account" + session()->faceStyleSuffix();
    };
    ChatDoors::open().chat = [&](const QString &title, const QColor &color, double, bool back) {
        opened += title + color.name() + (back ? " back" : "");
        return elsewhere(title);
    };
    CoinDoors::open().coinHome = [&](const QVariantMap &parameters, const QColor &, const auto &) {
        opened += "coins of " + parameters["UserName"].toString() + '.';
        return elsewhere("金币");
    };
    QVERIFY(stand.logIn());
    // The word null is an ordinary name here and must be shown, not taken for a missing one.
    stand.answer("GetUserBasicInfoNew", R"({"Name":"null"})");
    stand.open(new Page("a&b", {}, {}, Qt::white, 0));
    QVERIFY(stand.phone.sees("null"));
    const auto choose = [&](const QString &row) {
        stand.page->choose(row);
        // When a screen covers the page, the second choice must open nothing; otherwise the list
        // below would hold more than five entries.
        if (!stand.page->isOnTop()) stand.page->choose(row); // a double click
        stand.navigation->popTo(stand.page, false);
    };
    for (const char *row : {"我的帐户", "我的金币", "我的消息", "我的众销红包", "我的众筹红包"}) choose(row);
    const QString lists = stand.on("wrc", "/ShareRedEnvelope/"), app = Bundle::infoText(Bundle::appId),
                  user = session()->getUserID(), sessionId = session()->getSessionId();
    // The account entry holds the suffix that was in force when its door was called. Setting style
    // 1 here makes the expected text use the suffix of that style.
    session()->customFaceStyle(1);
    // The first red envelope list gets the id of the page's user, the crowd list that of the
    // session's user.
    QCOMPARE(opened, QStringList({"account" + session()->faceStyleSuffix(), "coins of .", "沟通#ff0000 back",
                                  "我的红包 " + lists + "ShareRedEnvelopesList?userId=a%26b&appId=" + app +
                                      "&os=ios&sessionId=" + sessionId,
                                  "我的众筹红包 " + lists + "CrowdRedEnvelopesList?appId=" + app +
                                      "&userId=" + user + "&sessionId=" + sessionId + "&os=ios"}));

    // Gives the query of the last request to the function, or nothing if no request came or it
    // lacked the credential.
    const auto queryOf = [&](const QString &row, const QString &function) {
        stand.navigation->popTo(stand.page, false);
        stand.page->choose(row);
        return Phone::waitFor([&] { return !stand.platform.requests(function).isEmpty(); }) &&
                       stand.wasSentTheCredential(function)
                   ? QString(stand.platform.requests(function).last().query)
                   : QString();
    };
    QCOMPARE(queryOf("我的订单", "MyOrderList"), u"user=%1&userId=%1&sessionId=%2"_s.arg(user, sessionId));
    // Without a stored identifier the wallet's address uses one fallback in msgId, curChangeOrg
    // and deviceId.
    UserDefaults::standard().remove("APP_INSTANCE_ID");
    // The encoded id stays outside the pattern, since arg() would count %26 as a place marker.
    QCOMPARE(
        queryOf("我的推广红包", "WalletList"),
        "userId=a%26b" +
            u"&appId=%1&isAnnon=false&os=ios&msgId=%2&curChangeOrg=%2&deviceId=%2&appName=ZenvorNews"_s.arg(
                app, "00000000-0000-0000-0000-000000000000"));
}

// For a visitor the information row asks for a login. Once somebody else than the page's user is
// logged in, it does nothing at all, neither a screen nor a second login.
void TestPersonalHome::informationIsForItsOwnUser()
{
    HomeStand stand;
    int logins = 0;
    AccountDoors::open().login = [&](ViewController *) { ++logins; };
    const auto open = [&](const QString &userId) {
        auto *page = new Page(userId, {}, {}, Qt::blue, 0);
        page->setIsShowMyInformation(true);
        page->setMyInformationController(elsewhere("资料"));
        stand.open(page);
    };
    open("somebody");
    stand.page->choose("我的信息");
    QVERIFY(logins == 1 && stand.logIn());
    stand.page->choose("我的信息");
    QVERIFY(logins == 1 && stand.page->isOnTop());

    // With an empty id the page belongs to whoever is logged in, so the row opens.
    open({});
    QVERIFY(stand.phone.sees("江予安"));
    for (const QString name : {"新名", "又一个"}) { // the host's screen serves again
        // Set before going back, because the return to the page loads the name again. The second
        // round needs the host's screen to have survived its first closing.
        stand.answer("GetUserBasicInfoNew", uR"({"Name":"%1"})"_s.arg(name));
        QVERIFY(stand.phone.tap("我的信息") && stand.phone.holds("资料") && stand.phone.tap("back") &&
                stand.phone.holds(name));
    }
}

// A page that stays at logout has to forget the user at once: name, icon, level and mood return to
// the visitor's values and its id becomes the session's. The next login fills it anew.
void TestPersonalHome::pageFollowsTheSession()
{
    HomeStand stand;
    QVERIFY(stand.logIn());
    stand.open(new Page({}, "江予安", "http://localhost:1/jiang.png", Qt::blue, Page::StaysAtLogout));
    QVERIFY(stand.phone.sees("Lv86") && stand.phone.sees("早起看江的人") && stand.logOut());
    QVERIFY(stand.page->userName() == "佚名" && stand.page->userIconUrl().isEmpty() &&
            stand.page->userLevel() == "0" && stand.page->userMood() == lazy);
    QCOMPARE(stand.page->userId(), session()->getUserID());
    QVERIFY(stand.logIn("ashu", "lanwan3") && stand.phone.sees("阿树") && stand.page->isOnTop());

    stand.open(new Page(Qt::blue, 0)); // its answers about 阿树 come after he has left
    QVERIFY(stand.logOut() && stand.phone.sees("Lv1") && stand.phone.losesSight("加载中"));
    // The name must still be the visitor's after the late answers have come in.
    QCOMPARE(stand.page->userName(), "佚名");
}

// Type 2 closes at a logout even while the account screen lies above it; both go, and only the
// root screen is left.
void TestPersonalHome::otherTypesCloseAtLogout()
{
    HomeStand stand;
    QVERIFY(stand.logIn());
    auto *page = new Page(Qt::blue, 2);
    page->setMyAccountController(elsewhere("帐户"));
    stand.open(page);
    QVERIFY(stand.phone.sees("江予安") && stand.phone.tap("我的帐户") && stand.phone.holds("帐户") &&
            stand.logOut());
    QVERIFY(Phone::waitFor([&] { return !stand.page; }) && stand.navigation->screens().size() == 1);
}

void TestPersonalHome::walletIsTheBrowsersHome()
{
    HomeStand stand;
    QVERIFY(stand.logIn() && stand.opensWallet() && stand.reads("江予安的红包"));
    // The bar keeps the title given by the host although the web page has a title of its own.
    QVERIFY(stand.screen->title() == "推广红包" && stand.phone.sees("我的推广红包"));
    stand.phone.picture("wallet");
    QVERIFY(stand.follows("envelope2", "Envelope") && stand.reads("三周年") &&
            stand.goesBackTo("WalletList"));
    // The rules are opened without the credential, unlike the pages that need to know the user.
    QVERIFY(stand.follows("rules", "ShowRuleDescription") &&
            !stand.wasSentTheCredential("ShowRuleDescription"));
    // On the wallet's own page, back closes the browser instead of walking further through the
    // history.
    QVERIFY(stand.goesBackTo("WalletList") && stand.phone.tap("back") && stand.isClosed());
    // One request from opening and one from each of the two returns: the wallet is loaded afresh
    // every time.
    QCOMPARE(stand.platform.requests("WalletList").size(), 3);
    QVERIFY(stand.opensWallet() && stand.logOut() && stand.isClosed()); // nobody else sees it
}

// Follows the links by which the envelope page gives commands to the phone: share, coins and
// login.
void TestPersonalHome::envelopeCommandsAct()
{
    HomeStand stand;
    QList<AppShareObject> sent;
    int logins = 0;
    SharingDoors::open().shareTo = [&](ShareType, const AppShareObject &record, auto *) { sent += record; };
    AccountDoors::open().login = [&](ViewController *) { ++logins; };
    QVERIFY(stand.opensWallet(Qt::white) && stand.follows("envelope1", "Envelope"));
    stand.phone.picture("wallet-envelope");
    stand.follow("share");
    QVERIFY(Phone::waitFor([&] { return stand.box && stand.box->shown; }));
    stand.choose(ShareTargets::WeChat);
    stand.choose(ShareTargets::QQ);
    // Each target gets its own record, and none is left waiting once both have been sent.
    QVERIFY(Phone::waitFor([&] { return sent.size() == 2; }) && stand.box->records.isEmpty());
    QCOMPARE(sent[0].shareContent, "#ZenvorNews#新茶到了，请你喝第一杯");
    // The record for QQ carries the address at the end of its text, after a space. The icon must
    // be real image data, as the PNG signature at its start shows.
    QVERIFY(sent[1].shareContent.endsWith(' ' + sent[0].shareGotoUrl) &&
            sent[1].shareIconData.startsWith("\x89PNG"));

    stand.follow("coins");
    QVERIFY(stand.phone.holds("我的金币") && stand.phone.tap("back") && stand.goesOffline());
    // No record is waiting any more, so a late choice must send nothing and say nothing.
    stand.choose(ShareTargets::WeChat);
    QVERIFY(sent.size() == 2 && Hud::texts().isEmpty());
    // The login command closes the browser and opens the form once.
    stand.follow("login");
    QVERIFY(stand.isClosed() && logins == 1);
}

// Whoever leads there, the browser adds the credential.
void TestPersonalHome::strangerCallsNoServiceByTheWalletsHost()
{
    HomeStand stand;
    QVERIFY(stand.logIn());
    platform::Orders &orders = stand.platform.world().the<platform::Orders>();
    // Belongs to the user who is logged in, so the request below names an order that really
    // exists.
    const QString order = orders.of(session()->getUserID()).first().id;
    stand.show(new HDSquareBrowserViewController(stand.on("partner", "/"), "书店"));
    QVERIFY(stand.arrivesAt("partner"));
    stand.valueOf(u"location = '%1?state=1&payment=1&orderId=%2&appId=%3'"_s.arg(
        stand.on("wqv", "/UpdateCommodityOrder"), order, platform::shopId()));
    // Waits until the service has been reached, so that the order is checked after the request and
    // not before it.
    QVERIFY(stand.arrivesAt("UpdateCommodityOrder"));
    QCOMPARE(orders.withId(order)->state, platform::ShopOrder::Unpaid);
}

// It runs on under the coins, from where it could put the login form up again as often as that is closed.
void TestPersonalHome::coveredPageOpensNoLogin()
{
    HomeStand stand;
    int logins = 0;
    AccountDoors::open().login = [&](ViewController *) { ++logins; };
    QVERIFY(stand.opensWallet());
    // Issues three commands in one run. The first puts the coins above the browser, so both login
    // commands come from a covered page and must be ignored.
    stand.valueOf("for (const command of ['checkgoldcoin', 'requestlogin', 'requestlogin'])"
                  "    location = 'zenvor://redbonus' + command");
    QVERIFY(stand.phone.holds("我的金币"));
    QCOMPARE(logins, 0);
    // The browser is still there, whereas a login command that was obeyed would have closed it.
    QVERIFY(stand.phone.tap("back") && stand.phone.holds("我的推广红包"));
}

void TestPersonalHome::otherPagesAreLeftAtOnce()
{
    HomeStand stand;
    stand.show(new HDSquareBrowserViewController(stand.on("wrc", "/SetMobile/Index"), "好物"));
    QVERIFY(stand.arrivesAt("Index") && stand.follows("goods1001", "CommodityDetail"));
    // Unlike the wallet, this browser has no home to return to: one step back closes it, even
    // after a link was followed.
    QVERIFY(stand.phone.tap("back") && stand.isClosed());
}

void TestPersonalHome::failedLoadIsOfferedAgain()
{
    const QString failure = "数据加载失败啦！点击页面刷新";
    HomeStand stand;
    // The first round leaves the failed page at once, the second loads it again before leaving;
    // back must close the browser in both.
    for (const bool triesAgain : {false, true}) {
        // Set anew in each round, because the heal below removes it.
        stand.platform.fail("WalletList", {platform::Failure::NoAnswer});
        stand.show(
            new HPSquareBrowserViewController(PersonalAddresses::wallet("1", "2"), "我的推广红包", {}));
        QVERIFY(stand.phone.sees(failure) && stand.phone.losesSight("加载中..."));
        stand.platform.heal();
        if (triesAgain) QVERIFY(stand.phone.tap(failure) && stand.reads("游客的红包"));
        QVERIFY(stand.phone.tap("back") && stand.isClosed());
    }

    QVERIFY(stand.opensWallet() && stand.goesOffline());
    stand.follow("envelope1");
    // A link that fails offline shows the same text over the wallet. Going back once the port
    // listens again must load the wallet and take the text away.
    QVERIFY(stand.phone.sees(failure) && stand.platform.listen(stand.platform.port()));
    QVERIFY(stand.goesBackTo("WalletList") && stand.reads("游客的红包") && stand.phone.losesSight(failure));
}

// As the class has Q_OBJECT in a source file, its moc output is included below it.
NEWS_TEST(TestPersonalHome)
#include "tst_personalhome.moc"
