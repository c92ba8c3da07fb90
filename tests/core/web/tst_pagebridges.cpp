/*
 * Follows what the app tells the platform's pages about its reader, and checks that strangers'
 * pages get none of it. Shop puts the hand-over rules on a web screen behind a witness, and its
 * login door keeps the callbacks instead of showing a form. Cases ask for an address, wait until
 * the rules have had it, then look at where the page went, at localStorage or at the requests the
 * server got. Log in before comparing with identity(), which reads the session at the moment of
 * the call.
 */
#include "Elsewhere.h"
#include "WebStand.h"

#include <core/database/DatabaseOperation.h>
#include <core/doors/AccountDoors.h>
#include <core/doors/CoinDoors.h>
#include <core/files/FileManagement.h>
#include <core/state/UserControl.h>
#include <core/web/bridges/RedEnvelopeCommands.h>
#include <core/web/bridges/SessionHandOver.h>
#include <core/web/rules/OwnPages.h>
#include <platform/accounts/Accounts.h>
#include <platform/server/World.h>
#include <session/SilentLogin.h>

namespace {

// A screen with all the rules that hand over the reader.
struct Shop : WebStand
{
    explicit Shop(SessionHandOver::Gives gives = SessionHandOver::Gives::UserAndSession)
    {
        // The base constructor, which closes the doors, has run by now, so this one stays open.
        AccountDoors::open().loginWithBack = [this](ViewController *, const auto &back) { logins += back; };
        const QString host = Endpoints::host("api_host_wrc");
        // The witness goes first, to note addresses that a later rule decides. The reload adds
        // &mark and passes over addresses that have it; otherwise it would catch its own result
        // again.
        show({.rules = {witness(), handOver.loginCheck(),
                        handOver.reloadWithIdentity(
                            Address::beginsWith(host, "/orders") && !Address::contains("&mark"), "&mark"),
                        handOver.purchase(Address::contains("goumai"), SessionHandOver::AfterLogin::Stays,
                                          gives)}});
    }
    bool logIn()
    {
        SilentLogin::autoLogin(SilentLogin::Cause::Registration, "ashu", "lanwan3");
        return Phone::waitFor([] { return session()->isUserOfficialLogin(); });
    }
    QString check(const QString &callback) const
    {
        return own("Mobile/VCheckUserLogin?callback=" + callback.mid(7));
    }
    static QString identity()
    {
        return "&user=" + session()->getUserID() + "&sessionId=" + session()->getSessionId();
    }

    SessionHandOver handOver{screen};
    QList<std::function<void()>> logins;
};

} // namespace

// What the platform's pages may ask of the app, and that nobody else gets it.
class TestPageBridges : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void ownPageLearnsWhoReads();
    void orderPageLearnsTheUserAlone();
    void strangersLearnNothing();
    void visitorLogsInAndGoesOn();
    void visitorLogsInWithoutAWayBack();
    void refusedReaderLogsInAndGoesOn();
    void valuesInScriptsAreQuoted();
    void envelopeCommandsOpenTheirScreens();
    void coinsGetTheUsersNameWhereItIsWanted();
    void logoutDropsThePlatformsCookies();
};

void TestPageBridges::ownPageLearnsWhoReads()
{
    Shop shop;
    QVERIFY(shop.launch() && shop.logIn() && shop.opens(shop.own("a")));
    QVERIFY(shop.asksFor(shop.check(shop.own("b?c=1"))) &&
            shop.arrivesAt(shop.own("b?c=1" + Shop::identity())));
    QVERIFY(shop.asksFor(shop.own("orders?a")) &&
            shop.arrivesAt(shop.own("orders?a" + Shop::identity() + "&mark")));
    // The question mark after # belongs to the fragment, so the address has no query yet and gets
    // one ahead of the #.
    QCOMPARE(SessionHandOver::withIdentity(shop.own("b#c?d"), "&mark"),
             shop.own("b?" + Shop::identity() + "&mark#c?d"));
    // A purchase page is given the reader by script, not in its address, and is loaded without the
    // query it was asked with.
    QVERIFY(shop.asksFor(shop.own("create?type=goumai&id=1")) && shop.arrivesAt(shop.own("create")));
    QCOMPARE(shop.valueOf("`&user=${localStorage.user}&sessionId=${localStorage.session}`"),
             Shop::identity());

    // Whoever has gone on before the session was looked at is not taken back.
    shop.platform.fail("accounts", {platform::Failure::Late}, 1);
    QVERIFY(shop.opens(shop.own("a")) && shop.asksFor(shop.own("late?type=goumai")));
    // Requests are counted from launch on, so a further lookup in the steps above changes this
    // number. Moving on before the held one has come in would test nothing.
    QVERIFY(Phone::waitFor([&] { return shop.platform.requests("accounts").size() == 4; }));
    QVERIFY(shop.opens(shop.own("b")));
    shop.platform.sendLateAnswers();
    // One more address through the rules gives the late answer time to take effect before /late is
    // looked for.
    QVERIFY(shop.asksFor(shop.own("orders?last")) && shop.requestsWith("GET /late").isEmpty());
}

void TestPageBridges::orderPageLearnsTheUserAlone()
{
    Shop shop(SessionHandOver::Gives::UserAlone);
    QVERIFY(shop.launch() && shop.logIn() && shop.opens(shop.own("a")));
    QVERIFY(shop.asksFor(shop.own("create?type=goumai")) && shop.arrivesAt(shop.own("create")));
    // A single entry joins to "user", a comma and the id; a session handed over as well would
    // lengthen the text.
    QCOMPARE(shop.valueOf("Object.entries(localStorage).join()"), "user," + session()->getUserID());
}

void TestPageBridges::strangersLearnNothing()
{
    Shop shop;
    QVERIFY(shop.launch());
    const QString check = shop.check(shop.own("b?c")), purchase = shop.own("create?type=goumai");
    // Run as a visitor and as a logged-in reader. The visitor must not even be sent to the login,
    // as the empty logins at the end show.
    for (const bool official : {false, true}) {
        QVERIFY((!official || shop.logIn()) && shop.opens(shop.own("a")));
        // The second callback has the shop before an @, so its host is the partner; chopped(1)
        // removes the slash that would end the host early. The third is the platform's file
        // server, which is not the shop either.
        for (const QString &callback :
             {shop.foreign("b?c"), QString(shop.own().chopped(1) + "@" + shop.foreign("b?c").mid(7)),
              QString(Endpoints::base("file") + "/b?c")})
            QVERIFY2(shop.asksFor(shop.check(callback)), qPrintable(callback));
        QVERIFY(shop.asksFor(shop.foreign("create?type=goumai")));
        // An own address in a frame, then one reached through a foreign redirect: an own page
        // started both, yet neither may be given the reader.
        QVERIFY(shop.triggers("document.body.innerHTML = '<iframe src=\"" + check + "\"></iframe>'", check));
        QVERIFY(shop.triggers("location.assign('" + shop.foreign("go?" + shop.own("orders?a")) + "')",
                              shop.own("orders?a")));

        // From here a foreign page is the asker, and even a direct call() must leave its storage
        // empty.
        QVERIFY(shop.opens(shop.foreign("a")));
        QVERIFY(shop.asksFor(check) && shop.asksFor(shop.own("orders?a")) && shop.asksFor(purchase));
        shop.handOver.call({{"setUserId", "7"}});
        QCOMPARE(shop.valueOf("localStorage.length"), 0);
    }
    shop.screen->load({purchase}); // the app's own address, but a stranger's page stands there
    QVERIFY(shop.arrivesAt(shop.own("create")));
    QCOMPARE(shop.valueOf("localStorage.length"), 0);
    QVERIFY(shop.opens(shop.foreign("a")));
    QCOMPARE(shop.valueOf("localStorage.length"), 0);
    QVERIFY(shop.logins.isEmpty());
    QCOMPARE(shop.requestsWith("sessionId"), {});
    // The file server's callback would go to the platform, not to the site, so the platform's
    // requests are checked too.
    QVERIFY(shop.platform.requests("b").isEmpty());
}

void TestPageBridges::visitorLogsInAndGoesOn()
{
    Shop shop;
    int left = 0;
    connect(&shop.handOver, &SessionHandOver::loginLeft, [&] { ++left; });
    QVERIFY(shop.launch() && shop.opens(shop.own("a")) && shop.asksFor(shop.check(shop.own("b?c"))));
    QCOMPARE(shop.logins.size(), 1);
    // Runs the door's way back, as when the form is left without a login.
    shop.logins.first()();
    QCOMPARE(left, 1);
    NotificationCenter::instance().post(Notifications::loginIn); // an anonymous one
    QVERIFY(shop.asksFor(shop.own("create?type=goumai")));
    QCOMPARE(shop.logins.size(), 2);

    // The first callback outlived both the form that was left and the purchase, which stays where
    // it is: it is followed after the login, and just once.
    QVERIFY(shop.logIn() && shop.arrivesAt(shop.own("b?c" + Shop::identity())));
    QCOMPARE(shop.requestsWith("GET /b?").size(), 1);
}

void TestPageBridges::visitorLogsInWithoutAWayBack()
{
    Shop shop;
    QVERIFY(shop.launch() && shop.opens(shop.own("a")) && shop.asksFor(shop.check(shop.own("b"))));
    for (const QString &check : {shop.own("Mobile/VCheckUserLogin"), shop.check("http://")})
        QVERIFY(shop.asksFor(check));
    QCOMPARE(shop.logins.size(), 3);
    QVERIFY(shop.logIn() && shop.asksFor(shop.check("http://")) && shop.opens(shop.own("c")));
    QCOMPARE(shop.logins.size(), 3);
    // The later checks had no way back and took the place of the first, so the login does not lead
    // to b.
    QCOMPARE(shop.requestsWith("GET /b"), {});
}

// His password was changed elsewhere, so the expired session is not renewed. He is no guest, and needs the
// form all the same.
void TestPageBridges::refusedReaderLogsInAndGoesOn()
{
    Shop shop;
    QVERIFY(shop.launch() && shop.logIn());
    shop.platform.world().the<platform::Accounts>().setPassword(session()->getUserID(), "changed");
    shop.platform.expireSessions();
    QVERIFY(shop.opens(shop.own("a")) && shop.asksFor(shop.check(shop.own("b"))));
    // The first check still goes through with the identity at hand; the one after it brings the
    // form.
    QVERIFY(shop.arrivesAt(shop.own("b?" + Shop::identity())) && shop.logins.isEmpty());
    QVERIFY(shop.asksFor(shop.check(shop.own("c"))));
    QCOMPARE(shop.logins.size(), 1);
    SilentLogin::autoLogin(SilentLogin::Cause::Registration, "ashu", "changed");
    // identity() below is built from the session as it is then, so the new one must be in place
    // first.
    QVERIFY(Phone::waitFor([] { return !session()->isRefused(); }));
    QVERIFY(shop.arrivesAt(shop.own("c?" + Shop::identity())));
}

void TestPageBridges::valuesInScriptsAreQuoted()
{
    Shop shop;
    // Pasted in unquoted, this would end the string and set localStorage.broken, which the length
    // of 1 rules out. A bare backslash or newline would spoil the literal, and %2 is a place
    // marker to QString::arg().
    const QString value = "');localStorage.broken=('\");localStorage.broken=(\"\\\n%2";
    QVERIFY(shop.opens(shop.own("a")));
    shop.handOver.call({{"setUserId", value}});
    QCOMPARE(shop.valueOf("localStorage.user"), value);
    QCOMPARE(shop.valueOf("localStorage.length"), 1);
}

void TestPageBridges::envelopeCommandsOpenTheirScreens()
{
    WebStand web;
    QStringList opened;
    std::function<void()> leaveCoins;
    AccountDoors::open().login = [&](ViewController *) { opened += "login"; };
    CoinDoors::open().coinHome = [&](const QVariantMap &parameters, const QColor &color, const auto &back) {
        opened += parameters["FaceStyle"].toString() + color.name();
        leaveCoins = back;
        return elsewhere("金币");
    };
    const auto share = [&](const AppShareObject &envelope) { opened += envelope.shareContent; };
    web.show({.rules = QList{web.witness()} + RedEnvelopeCommands::rules(web.screen, {Qt::red, share})});
    QVERIFY(web.opens(web.foreign("a")));
    // The second share lacks its three values and opens nothing, so the list at the end holds a
    // single share.
    QVERIFY(web.asksFor("x://redbonusshownshare?shareIcon=&sharecont=hi&shareurl=") &&
            web.asksFor("x://redbonusshownshare?a"));
    QVERIFY(web.asksFor("http://redbonuscheckgoldcoin/") && web.asksFor("y://redbonuscheckgoldcoin") &&
            web.phone.holds("金币"));
    leaveCoins();
    QVERIFY(web.phone.holds("网页") && web.asksFor("x://redbonusrequestlogin"));
    QVERIFY(Phone::waitFor([&] { return !web.screen; }));
    QCOMPARE(opened, QStringList({"#ZenvorNews#hi", "green#ff0000", "login"}));
}

void TestPageBridges::coinsGetTheUsersNameWhereItIsWanted()
{
    SessionStand stand;
    QVERIFY(stand.launch());
    // The database is put into the caches and brought up to date before the user's name is stored.
    QVERIFY(FileManagement::copyResourceFileToCachesDirectory("ZenvorNews.db"));
    DatabaseOperation::executeSQLDBUpdate();
    UserMessage user;
    user.userId = session()->getUserID();
    user.userName = "阿树";
    UserControl::updateCurrentUserMessage(user);
    QCOMPARE(RedEnvelopeCommands::coinParameters(true)["UserName"], "阿树");
    // The name is known by now, yet stays blank for a caller that does not want it.
    QCOMPARE(RedEnvelopeCommands::coinParameters(false)["UserName"], "");
}

void TestPageBridges::logoutDropsThePlatformsCookies()
{
    WebStand web;
    web.show({});
    // Both names lead to one server, so the cookies are told apart by host. The script sets one
    // and reads it back in a single expression.
    for (const QString &address : {web.foreign("a"), web.own("a")})
        QVERIFY(web.opens(address) && web.valueOf("document.cookie = 'who=me', document.cookie") == "who=me");
    QVERIFY(web.opens(web.own("b")));
    OwnPages::forgetCookies();
    // The cookies may go a little later than the call, hence the polling; the foreign host's
    // cookie must outlive it.
    QVERIFY(Phone::waitFor([&] { return web.valueOf("document.cookie") == ""; }));
    QVERIFY(web.opens(web.foreign("a")));
    QCOMPARE(web.valueOf("document.cookie"), "who=me");
}

NEWS_TEST(TestPageBridges)
#include "tst_pagebridges.moc"
