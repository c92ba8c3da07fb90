/*
 * Takes readers through the buying of an item, from the tap to the opened article, against a
 * platform run inside the test. Kiosk logs somebody in, starts the check and reports what the
 * reader meets next as one string: a recorded event, an alert or a toast. Its doors and observers
 * write to the same event list, so ways out of the check show up there too. Tests set up failures
 * by function name before the step that meets them, then look at the requests sent and the coins
 * spent.
 */
#include "Phone.h"
#include "TestMain.h"

#include <QCryptographicHash>
#include <QJsonDocument>
#include <QTemporaryDir>
#include <core/access/payAndAuthority.h>
#include <core/doors/AccountDoors.h>
#include <core/doors/CoinDoors.h>
#include <core/doors/ReadingDoors.h>
#include <core/lists/NewsRow.h>
#include <core/service/NetEngine.h>
#include <core/state/Notifications.h>
#include <kit/network/Reachability.h>
#include <kit/screens/DrawerController.h>
#include <kit/screens/NavigationController.h>
#include <kit/storage/UserDefaults.h>
#include <platform/Platform.h>
#include <platform/coins/Ledger.h>
#include <platform/news/Records.h>
#include <session/Endpoints.h>
#include <session/FileUtil.h>
#include <session/LoginAndRegister.h>

using platform::Failure;

namespace {

// These are beginnings of titles, which is how Kiosk::news() finds an item. The first costs 8
// coins and the second 5.
const QString bonds = "存定期", payslip = "读懂你的工资条", membersOnly = "行业观察",
              forNothing = "电费新方案";
const QString offline = "网络连接失败啦!请连接网络", noRight = "提示: 亲！你没有该文章的查看权限哦",
              deleted = "提醒: 文章已删除", odd = "提醒: 金币扣除异常", password = "请输入支付密码";

QString priceOf(int coins)
{
    // A coin is a thousandth of a yuan, so 8 coins read as 0.008. Putting the coins straight into
    // the decimals works for prices below 1000.
    return QString::asprintf("提示: 此文章为收费内容，将扣除您%d金币,折合0.%03d元人民币", coins, coins);
}

// An answer that does arrive, with this text as its body; the status lets a test pair a good body
// with an error.
Failure body(const QString &text, int status = 200) { return {Failure::Body, status, text}; }

// A screen that opens priced items, beside a platform of its own.
class Kiosk
{
    // Declared before the platform and so destroyed after it: the folder is there for as long as
    // the platform is.
    QTemporaryDir m_home;
    platform::Platform m_platform{QString()};

public:
    // ye@example.com has coins, and the trade password 123456.
    explicit Kiosk(const QString &account = "ye@example.com", const QString &secret = "lanwan2")
    {
        qputenv("ZENVORNEWS_HOME", m_home.path().toUtf8());
        if (!m_platform.listen()) qFatal("nothing to stand on");
        Endpoints::setLocalPorts(m_platform.port());
        // Reachability and the defaults are shared by the whole process, so what an earlier kiosk
        // left in them must go before this session starts.
        Reachability::instance().forget();
        UserDefaults::standard().reload();
        bool launched = false;
        session()->readyOnApplicationRun();
        session()->afterLaunchLogin(&m_platform, [&] { launched = true; });
        // An empty account skips the login and leaves a kiosk with nobody logged in.
        if (!Phone::waitFor([&] { return launched; }) || (!account.isEmpty() && !logIn(account, secret)))
            qFatal("nobody is logged in");
        fillDoors();
        window.setRoot(navigation);
        window.makeKeyAndVisible();
        navigation->push(screen, false);
        // Requests made by launching and logging in are forgotten, so a test counts only its own.
        m_platform.forgetRequests();
    }
    // The doors outlive the kiosk and their functions hold its address, so they are closed before
    // it goes.
    ~Kiosk() { Doors::closeAll(); }

    // With this, kiosk-> speaks to the platform and kiosk. to the reader's side.
    platform::Platform *operator->() { return &m_platform; }

    bool logIn(const QString &account, const QString &secret)
    {
        // The details are stored first because the refresh takes no account of its own. If it is
        // refused, done stays false and the wait runs out, so the result is false.
        FileUtil::changeUserInfo(
            {{"USERNAME", account},
             {"PASSWORD", secret},
             {"LOGINSTATUS", "YES"},
             {"LOGINUSERID", m_platform.world().the<platform::Accounts>().userOf(account)}});
        bool done = false;
        session()->refreshAuthenticationInfo(&m_platform, [&](bool ok) { done = ok; });
        return Phone::waitFor([&] { return done; });
    }
    // Gives an empty News when no title begins this way.
    News news(const QString &title)
    {
        for (const platform::Item *item : m_platform.world().the<platform::Content>().items())
            if (item->title().startsWith(title)) return News(newsRecord(m_platform.world(), *item));
        return {};
    }
    qint64 spent()
    {
        platform::World &world = m_platform.world();
        // Counts from the account's opening balance of 150000 coins, and for this one account
        // whoever is logged in.
        return 150'000 - world.the<platform::Ledger>().balance(
                             world.the<platform::Accounts>().userOf("ye@example.com"));
    }

    void begin(const News &item, const ReadingCaller &caller = ReadingCallers::search)
    {
        const auto open = [this](const News &opened, bool justPaid) {
            // Three characters of the title are enough to tell the items apart: "paid 存定期" was
            // bought just now, "open 存定期" needed no payment.
            events << (justPaid ? "paid " : "open ") + opened.newsTitle.left(3);
            // Noted at the moment of opening, to tell a success sign shown before it from one
            // shown after.
            signsAtOpening = Hud::texts();
        };
        payAndAuthority::check(item, caller, screen, open, "财经");
    }
    // Each waits for what the reader meets next: what happened, an alert, or a toast.
    QString tap(const News &item, const ReadingCaller &caller = ReadingCallers::search)
    {
        return begin(item, caller), next();
    }
    QString tap(const QString &title, const ReadingCaller &caller = ReadingCallers::search)
    {
        return tap(news(title), caller);
    }
    QString confirm(const QStringList &typed = {}) { return press("确定", typed), next(); }
    QString next()
    {
        // The order matters below: a loading sign still showing is reported first, then events,
        // then an alert, then a toast. Events and toasts are used up by being reported; an alert
        // stays for press().
        if (!Phone::waitFor([&] { return !events.isEmpty() || Alert::current() || toast(); }))
            return "(nothing)";
        if (Hud::texts().contains("加载中...")) return "(still waiting)";
        if (!events.isEmpty()) return std::exchange(events, {}).join(", ");
        if (const Alert *alert = Alert::current())
            return alert->message().isEmpty() ? alert->title() : alert->title() + ": " + alert->message();
        const QString text = toast()->text();
        Hud::hideAll();
        return text;
    }
    void press(const QString &button, const QStringList &typed = {})
    {
        Alert *alert = Alert::current();
        if (!alert) return;
        // Toasts from the step before are cleared, or next() would report them as the answer to
        // this button.
        Hud::hideAll();
        for (int field = 0; field < typed.size(); ++field) alert->setFieldText(field, typed[field]);
        alert->press(int(alert->buttons().indexOf(button)));
    }
    bool comesToPassword(const QString &title, const ReadingCaller &caller = ReadingCallers::search)
    {
        // Confirms only if a price was asked, so false can mean a free item, a refusal or a
        // missing password step.
        return tap(title, caller).contains("收费内容") && confirm() == password;
    }
    // Runs the action when the platform has the trade, before the app has its answer.
    void duringTrade(std::function<void()> action)
    {
        // The connection lasts as long as the window, so the action runs at later trades too. A
        // test that wants another action changes the function its lambda calls.
        QObject::connect(&m_platform, &platform::Platform::answered, &window,
                         [=](const platform::Request &request) {
                             if (request.function == "MultiPayeeTrade") action();
                         });
    }

    QStringList events, signsAtOpening;
    PhoneWindow window;
    NavigationController *navigation = new NavigationController(new ViewController);
    ViewController *screen = new ViewController;

private:
    const Hud *toast()
    {
        // The success sign is passed over because it goes with an opening and would hide what
        // comes next; tests read it from Hud::texts() or signsAtOpening.
        for (const Hud *hud : window.huds()->huds())
            if (!hud->isWaiting() && hud->text() != "扣除成功") return hud;
        return nullptr;
    }
    void fillDoors()
    {
        AccountDoors::open().login = [this](ViewController *) { events << "login"; };
        // The comma records the event and then returns the screen, which the test has to pop
        // again.
        CoinDoors::open().recharge = [this] { return events << "recharge", new ViewController; };
        const auto door = [this](const QString &kind) {
            return [this, kind](const Reading &reading) {
                // Only an opening over the window is recorded; when the check is given a callback,
                // ordinary openings are reported there.
                if (reading.origin == Origin::OverWindow)
                    events << kind + " over the window: " + reading.navTitle;
                return new ViewController;
            };
        };
        ReadingDoors::open().article = door("article");
        ReadingDoors::open().photoSet = door("set");
        for (const NotificationName name : {Notifications::loginWanted, Notifications::rechargeWanted,
                                            Notifications::articleRechargeWanted})
            NotificationCenter::instance().observe(
                name, &window, [this, name](const Notification &) { events << name.text; });
    }
};

} // namespace

class TestPaidReading : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void groupsDecide();
    void priceReplyIsBelievedOnlyWhenWhole();
    void somePeopleReadWithoutPaying();
    void callersGoTheirOwnWays();
    void firstPasswordIsSetAndTheItemBought();
    void refusedTradeOpensNothing();
    void errorPageIsNoAnswer();
    void lostAnswerCostsNothingMore();
    void expiredSessionAsksForASecondTapOnlyToPay();
    void whoeverGoesOnIsAskedNothing();
    void readerPaysForWhatWasConfirmed();
    void tradeUnderWayIsCarriedThrough();
    void nextReaderGetsNothingThatWasPaidFor();
    void priceIsNotAskedOverAnotherArticle();
    void withoutNetworkEveryButtonSaysSo();
};

void TestPaidReading::groupsDecide()
{
    // Two groups read free, one of them with an empty id; four have prices, one of them zero; the
    // last value is the writer's id.
    const ReadingTerms terms{
        {"Staff", ""}, {{"A", "300"}, {"b", "120"}, {"c", "1500"}, {"zero", "0"}}, "writer"};
    QCOMPARE(terms.rightOf({"a", "STAFF"}, false).kind, ReadingRight::Free);
    // An empty group id of the reader's must not match the empty one in the list.
    QCOMPARE(terms.rightOf({"other", ""}, true).kind, ReadingRight::None);
    // Of 300 and 120 the lower price wins. Both groups are still named, in lower case and with a
    // first although the reader's list begins with B.
    const ReadingRight two = terms.rightOf({"B", "a"}, true);
    QCOMPARE(two.priceText, "120");
    QCOMPARE(two.groupIds, QStringList({"a", "b"}));
    QCOMPARE(terms.rightOf({"c"}, true).price, 1500);
    // The flag decides what a zero price means: with true it makes the item free, with false it is
    // still a price to confirm.
    QCOMPARE(terms.rightOf({"a", "zero"}, true).kind, ReadingRight::Free);
    QCOMPARE(terms.rightOf({"a", "zero"}, false).kind, ReadingRight::Priced);

    // Unlike groups, user ids are compared with their case, and an empty id never makes somebody
    // the writer.
    QVERIFY(terms.belongsTo("writer", "owner") && terms.belongsTo("owner", "owner"));
    QVERIFY(!terms.belongsTo("Owner", "owner") && !ReadingTerms().belongsTo("", ""));
}

void TestPaidReading::priceReplyIsBelievedOnlyWhenWhole()
{
    Kiosk kiosk;
    const auto outcome = [&](const Failure &answer, const ReadingCaller &caller) {
        // The last argument limits the failure to one answer, so each case starts with a platform
        // that works again.
        kiosk->fail("QueryNewsGold", answer, 1);
        return kiosk.tap(bonds, caller);
    };
    // Replies that arrive but lack a usable part, such as a price given as a string or a group
    // without one, are taken to mean that the item is gone.
    for (const Failure &answer :
         {Failure{Failure::Refusal}, body("null"), body(R"({"Data": {}})"),
          body(R"({"IsSuccess": true, "Data": []})"), body(R"({"IsSuccess": true, "Data": {"Gold": "8"}})"),
          body(R"({"IsSuccess": true, "Data": {"AuthorityGroup": [{"GroupId": "a"}]}})")})
        QCOMPARE(outcome(answer, ReadingCallers::recommendedSets), deleted);
    // An error does not say that the item has gone.
    for (const Failure &error : {Failure{Failure::NoAnswer}, Failure{Failure::Html},
                                 body(R"({"IsSuccess": false, "Message": "An error"})", 500)})
        for (const ReadingCaller &caller :
             {ReadingCallers::recommendedReading, ReadingCallers::recommendedSets})
            QCOMPARE(outcome(error, caller), offline);
    // A Gold that is present but null makes the reply whole, even with IsSuccess 0, and the item
    // opens without a price.
    QCOMPARE(outcome(body(R"({"IsSuccess": 0, "Data": {"Gold": null}})"), ReadingCallers::recommendedSets),
             "open 存定期");
    News bare; // the record's own lists do not count
    bare.newsId = kiosk.news(bonds).newsId;
    QCOMPARE(kiosk.tap(bare, ReadingCallers::recommendedReading), priceOf(8));
}

void TestPaidReading::somePeopleReadWithoutPaying()
{
    Kiosk kiosk;
    QCOMPARE(kiosk.tap("望潮大桥"), "open 望潮大");
    ReadMarks::set(kiosk.news(payslip));
    QCOMPARE(kiosk.tap(payslip, ReadingCallers::recommendedReading), "open 读懂你");
    // Neither the first item nor the one with a read mark needed a single question to the
    // platform.
    QVERIFY(kiosk->requests().isEmpty());

    QCOMPARE(kiosk.tap(membersOnly), noRight);
    News own = kiosk.news(membersOnly);
    own.contributorId = session()->getUserID();
    QCOMPARE(kiosk.tap(own), "open 行业观");
    // The group comes back in capitals and still lets the reader in.
    kiosk->fail("GetExistTypesOfUser", body(R"({"Content": [{"Id": "MEMBER"}]})"), 1);
    QCOMPARE(kiosk.tap(membersOnly), "open 行业观");

    QVERIFY(kiosk.logIn("13800000001", "lanwan1"));
    kiosk->forgetRequests();
    QCOMPARE(kiosk.tap(bonds), "open 存定期");
    kiosk->fail("GetAppOwnerType", body(R"({"OwnerType": 0})"), 1); // then the app itself names its owner
    QCOMPARE(kiosk.tap(bonds), "open 存定期");
    // Two taps but one question about the organisation: the second tap got its owner from the
    // changed first answer. An owner is recognised before the app asks what was bought.
    QCOMPARE(kiosk->requests("GetOrgForeignInfoById").size(), 1);
    QVERIFY(kiosk->requests("QueryReadNews").isEmpty());
}

void TestPaidReading::callersGoTheirOwnWays()
{
    using namespace ReadingCallers;
    const QString pager = "LoginAndRegisterAction", free = "open 电费新";
    // Each caller has its own login route, its own treatment of a zero price, its own way to
    // recharge and its own words for code 2.
    const struct
    {
        ReadingCaller caller;
        QString login, atZero, recharge, codeTwo;
    } ways[] = {{listPage, pager, priceOf(0), "chongzhi", "提醒: 付款人无金币账户"},
                {cardPage, pager, free, "chongzhi", odd},
                {photoSetPage, pager, priceOf(0), "chongzhi", odd},
                {search, "login", priceOf(0), "recharge", odd},
                {authorPage, "login", free, "recharge", odd},
                {recommendedSets, "login", free, "recharge", odd},
                {recommendedReading, "login", free, "NewSDetailChonging", odd}};
    Kiosk kiosk("");
    for (const auto &way : ways) QCOMPARE(kiosk.tap(bonds, way.caller), way.login);
    QVERIFY(kiosk.logIn("ye@example.com", "lanwan2"));
    // Seven coins are one short of the price of 8, so each payment below runs into the recharge
    // question.
    kiosk->console("gold ye@example.com 7");
    for (const auto &way : ways) {
        // Callers that ask even at zero leave that alert standing; the next tap replaces it.
        QCOMPARE(kiosk.tap(forNothing, way.caller), way.atZero);
        QVERIFY(kiosk.comesToPassword(bonds, way.caller));
        QCOMPARE(kiosk.confirm({"123456"}), "提示: 金币不足，请充值");
        QCOMPARE(kiosk.confirm(), way.recharge);
        // The recharge door pushed a screen, and the next check needs this one on top again.
        kiosk.navigation->popTo(kiosk.screen, false);
        kiosk->fail("MultiPayeeTrade", body(R"({"Code": 2})"), 1);
        QVERIFY(kiosk.comesToPassword(bonds, way.caller));
        QCOMPARE(kiosk.confirm({"123456"}), way.codeTwo);
    }
    // No round above took any coins, so the 7 are still there and cover this item's 6.
    QVERIFY(kiosk.comesToPassword("窗台上的花", recommendedSets));
    QCOMPARE(kiosk.confirm({"123456"}), "paid 窗台上");
    // This caller shows the success sign before it opens the item; the list search opens first.
    QCOMPARE(kiosk.signsAtOpening, {"扣除成功"});
}

void TestPaidReading::firstPasswordIsSetAndTheItemBought()
{
    Kiosk kiosk("ashu", "lanwan3");
    kiosk->console("gold ashu 50");
    // Run again after a failed setting, because that ends the check and the reader must start from
    // the tap.
    const auto comesToSetting = [&] {
        return kiosk.tap(bonds) == priceOf(8) && kiosk.confirm() == "提示: 还没有支付密码，请设置支付密码" &&
               kiosk.confirm() == "设置密码";
    };
    QVERIFY(comesToSetting());
    QVERIFY(Alert::current()->isSecure(0) && Alert::current()->isSecure(1));
    // A bad entry leaves the setting alert in reach, so the next attempt can follow without a new
    // tap.
    QCOMPARE(kiosk.confirm({"secret", ""}), "密码有误，请重新输入");
    QCOMPARE(kiosk.confirm({"12345", "12345"}), "密码长度不能小于6位");
    QCOMPARE(kiosk.confirm({"secret", "Secret"}), "两次密码不一致");
    kiosk->fail("change-trade-password", body("{}"), 1);
    QCOMPARE(kiosk.confirm({"secret", "secret"}), "提醒: 设置失败");

    // The quotation mark and the Chinese character test how the password is escaped and encoded on
    // its way to the platform.
    const QString typed = "密\"码abc";
    QVERIFY(comesToSetting());
    // A password once set leads straight on to paying, where it has to be typed again.
    QCOMPARE(kiosk.confirm({typed, typed}), password);
    QCOMPARE(kiosk.confirm({typed}), "paid 存定期");
    QVERIFY(kiosk.signsAtOpening.isEmpty());
    QCOMPARE(Hud::texts(), {"扣除成功"});
    // The body is compared as text, so key order and the line breaks inside groupIds count. The
    // password goes out as the hex MD5 of its UTF-8 bytes.
    QCOMPARE(
        QString(kiosk->requests("MultiPayeeTrade").first().body),
        QString(R"({"newsId":"%1","payorId":"%2","payees":"%3","appId":"%4","goldPwd":"%5","groupIds":%6})")
            .arg(kiosk.news(bonds).newsId, session()->getUserID(), platform::publisherId(),
                 NetEngine::appId(),
                 QCryptographicHash::hash(typed.toUtf8(), QCryptographicHash::Md5).toHex(),
                 "[\n  \"reader\"\n]"));
    // 50 coins less the price of 8.
    QVERIFY(kiosk->console("gold ashu").startsWith("ashu has 42 coins"));
}

void TestPaidReading::refusedTradeOpensNothing()
{
    Kiosk kiosk;
    const auto pay = [&](const QString &typed = "123456") {
        return kiosk.comesToPassword(bonds) ? kiosk.confirm({typed}) : "(no password is asked)";
    };
    // Only a code of 0 in a good answer is a success: no code, null, an unlisted code, or 0 under
    // status 500 all end in the same message.
    for (const Failure &answer :
         {body("{}"), body(R"({"IsSuccess": true, "Code": null})"), body(R"({"Code": 5})"),
          body(R"({"Code": 0})", 500), Failure{Failure::Html}}) {
        kiosk->fail("MultiPayeeTrade", answer, 1);
        QCOMPARE(pay(), odd);
    }
    kiosk->forgetRequests();
    // The app's own record is needed before the trade, so without it no trade is sent.
    kiosk->fail("GetAppById", body("{}"), 1);
    QCOMPARE(pay(), odd);
    QVERIFY(kiosk->requests("MultiPayeeTrade").isEmpty());

    QCOMPARE(pay(""), "提醒: 密码错误，扣除失败");
    kiosk->console("freeze 13800000001");
    QCOMPARE(pay(), "提醒: 收款人金币账户被冻结");
    // The payee is still frozen here, which shows that the payer's state is reported ahead of it.
    kiosk->console("freeze ye@example.com");
    QCOMPARE(pay(), "提醒: 付款人金币账户被冻结");
    QVERIFY(kiosk.comesToPassword(bonds));
    // Withdrawn between the price and the payment; this is reported although both accounts are
    // frozen.
    kiosk->console("withdraw " + kiosk.news(bonds).newsTitle);
    QCOMPARE(kiosk.confirm({"123456"}), deleted);
    QCOMPARE(kiosk.spent(), 0);
}

void TestPaidReading::errorPageIsNoAnswer()
{
    Kiosk kiosk;
    for (const char *function : {"GetAppOwnerType", "GetOrgForeignInfoById", "QueryReadNews",
                                 "GetExistTypesOfUser", "has-trade-password", "GetAppById"})
        for (const Failure &answer : {Failure{Failure::Html}, body("{}", 500), Failure{Failure::NoAnswer}}) {
            kiosk->fail(function, answer, 1);
            QString met = kiosk.tap(bonds);
            while (met == priceOf(8) || met == password) met = kiosk.confirm({"123456"});
            QCOMPARE(met, offline);
        }
    // For these three an outright refusal is treated like a missing answer, as nobody's rights can
    // be worked out without them.
    for (const char *function : {"GetAppOwnerType", "GetOrgForeignInfoById", "GetExistTypesOfUser"}) {
        kiosk->fail(function, {Failure::Refusal}, 1);
        QCOMPARE(kiosk.tap(bonds), offline);
    }
    // Each of these questions comes before the trade, so a failure in any of them leaves the trade
    // unsent.
    QVERIFY(kiosk->requests("MultiPayeeTrade").isEmpty());
}

void TestPaidReading::expiredSessionAsksForASecondTapOnlyToPay()
{
    Kiosk kiosk;
    kiosk->console("expire");
    // Questions renew an expired session by themselves, and the reader notices nothing.
    QVERIFY(kiosk.comesToPassword(bonds, ReadingCallers::recommendedReading));
    bool expired = false;
    connect(kiosk.operator->(), &platform::Platform::answered, this, [&](const platform::Request &request) {
        // Expires the session once more, right after the last question before the trade, so that
        // the trade is what meets it. The exchange keeps this to a single time.
        if (request.function == "GetAppById" && !std::exchange(expired, true)) kiosk->console("expire");
    });
    QCOMPARE(kiosk.confirm({"123456"}), password + ": 登录已过期，请再试一次");
    // The trade is not repeated on its own; it takes the reader's second tap, and 8 coins are
    // spent once.
    QCOMPARE(kiosk->requests("MultiPayeeTrade").size(), 1);
    QCOMPARE(kiosk.confirm({"123456"}), "paid 存定期");
    QCOMPARE(kiosk->requests("MultiPayeeTrade").size(), 2);
    QCOMPARE(kiosk.spent(), 8);

    // Whose password was changed elsewhere is not sent round in circles.
    kiosk->fail("login", {Failure::RefusalWithMessage}, 1);
    kiosk->fail("MultiPayeeTrade", {Failure::Status, 401}, 1);
    QVERIFY(kiosk.comesToPassword(payslip));
    QCOMPARE(kiosk.confirm({"123456"}), password + ": 登录已过期，请重新登录");
    kiosk.press("取消");
    QCOMPARE(kiosk.tap(payslip), "login");
    QVERIFY(kiosk.logIn("ye@example.com", "lanwan2"));

    // Whoever has left meanwhile is told, but not asked for the password of another screen.
    kiosk->fail("MultiPayeeTrade", {Failure::Status, 401}, 1);
    // The reader leaves while the trade is out, so the news comes as a toast and no alert opens.
    kiosk.duringTrade([&] { kiosk.navigation->pop(false); });
    QVERIFY(kiosk.comesToPassword("窗台上的花"));
    QCOMPARE(kiosk.confirm({"123456"}), "登录已过期，请再试一次");
}

void TestPaidReading::whoeverGoesOnIsAskedNothing()
{
    Kiosk kiosk;
    // The window takes over the drawer, so the test keeps only a pointer that turns null when it
    // is deleted.
    const QPointer home = new DrawerController(kiosk.navigation, new ViewController, &kiosk.window);
    kiosk.window.setRoot(home);
    const std::function<void()> waysOn[]{[&] { home->toggle(); },
                                         [&] { kiosk.navigation->push(new ViewController, false); },
                                         [&] { kiosk.window.lay(new ViewController); }};
    for (const auto &goOn : waysOn) {
        QCOMPARE(kiosk.tap(bonds), priceOf(8));
        // The answer is held back until sendLateAnswers(), which leaves time to walk away in
        // between.
        kiosk->fail("has-trade-password", {Failure::Late}, 1);
        kiosk->forgetRequests();
        kiosk.press("确定");
        QVERIFY(Phone::waitFor([&] { return !kiosk->requests("has-trade-password").isEmpty(); }));
        // One sign is up and it does not hold the screen, so the reader is free to go on.
        QVERIFY(kiosk.window.huds()->huds().size() == 1 && !kiosk.window.huds()->huds()[0]->isHolding());
        goOn();
        // Going on takes the sign away at once, before any answer has come.
        QVERIFY(Hud::texts().isEmpty());
        kiosk->sendLateAnswers();
        // The drawer is closed and a pushed screen popped, so the old screen is back in front when
        // the late answer could still raise an alert.
        home->close();
        if (kiosk.navigation->top() != kiosk.screen) kiosk.navigation->pop(false);
        QVERIFY(Phone::waitFor([&] { return kiosk.screen->hasAppeared(); }) && !Alert::current());
    }
}

void TestPaidReading::lostAnswerCostsNothingMore()
{
    Kiosk kiosk;
    // Without a count the failure lasts until heal(). The trade goes through but its answer does
    // not arrive.
    kiosk->fail("MultiPayeeTrade", {Failure::Lost});
    QVERIFY(kiosk.comesToPassword(bonds));
    QCOMPARE(kiosk.confirm({"123456"}), offline);
    // The app cannot know that it paid, so it sets no mark; the next tap learns of the purchase
    // from the platform and opens without a second trade.
    QVERIFY(!ReadMarks::has(kiosk.news(bonds)));
    QCOMPARE(kiosk.tap(bonds), "open 存定期");
    QCOMPARE(kiosk->requests("MultiPayeeTrade").size(), 1);

    // A refusal cannot be told from "not bought": the reader is asked again, but not charged.
    kiosk->heal();
    kiosk->fail("QueryReadNews", {Failure::Refusal});
    QVERIFY(kiosk.comesToPassword(bonds));
    QCOMPARE(kiosk.confirm({"123456"}), "paid 存定期");
    // The second trade is accepted but not charged: 8 coins for two confirmations.
    QCOMPARE(kiosk.spent(), 8);
}

void TestPaidReading::readerPaysForWhatWasConfirmed()
{
    Kiosk kiosk;
    QCOMPARE(kiosk.tap(bonds), priceOf(8));
    // Starting a new check closes the price alert of the old one at once, and the tap after it
    // overtakes this one in turn.
    kiosk.begin(kiosk.news(membersOnly)); // overtaken before its answer
    QVERIFY(!Alert::current());
    QCOMPARE(kiosk.tap(payslip), priceOf(5));
    QCOMPARE(kiosk.confirm(), password);
    QCOMPARE(kiosk.confirm({"123456"}), "paid 读懂你");
    // An alert here would belong to one of the overtaken checks.
    QVERIFY(!Alert::current());

    // The same reader's login is confirmed whenever the network returns; another's ends the check.
    QVERIFY(kiosk.comesToPassword(bonds));
    NotificationCenter::instance().post(Notifications::loginIn);
    QVERIFY(Alert::current());
    QVERIFY(kiosk.logIn("ashu", "lanwan3"));
    NotificationCenter::instance().post(Notifications::loginIn);
    QVERIFY(!Alert::current());

    // Leaving the screen also closes the question that was asked on it.
    QCOMPARE(kiosk.tap(bonds), priceOf(8));
    kiosk.navigation->pop(false);
    QVERIFY(Phone::waitFor([] { return !Alert::current(); }));
    QCOMPARE(kiosk.spent(), 5);
}

void TestPaidReading::tradeUnderWayIsCarriedThrough()
{
    Kiosk kiosk;
    std::function<void()> meanwhile = [&] { kiosk.begin(kiosk.news(bonds)); };
    // Goes through the variable, so each part of the test can put another action in place for its
    // own trade.
    kiosk.duringTrade([&] { meanwhile(); });
    QVERIFY(kiosk.comesToPassword(bonds));
    QCOMPARE(kiosk.confirm({"123456"}), "paid 存定期");
    // The second tap came during the trade and started no check of its own, or there would be two
    // such questions.
    QCOMPARE(kiosk->requests("GetAppOwnerType").size(), 1);

    meanwhile = [&] { kiosk.navigation->pop(false); };
    QVERIFY(kiosk.comesToPassword("窗台上的花"));
    // The screen that asked is gone, so what was paid for opens over the window, under the section
    // title given to the check.
    QCOMPARE(kiosk.confirm({"123456"}), "set over the window: 财经");
    QVERIFY(ReadMarks::has(kiosk.news("窗台上的花")));
    QCOMPARE(kiosk.window.overlays().size(), 1);

    meanwhile = [] {};
    // This way in names no screen and no callback; the item opens through the doors instead.
    payAndAuthority::isCanRead(kiosk.news(payslip), "要闻");
    QCOMPARE(kiosk.next(), priceOf(5));
    QCOMPARE(kiosk.confirm(), password);
    QCOMPARE(kiosk.confirm({"123456"}), "article over the window: 要闻");
    // Three purchases at 8, 6 and 5 coins make 19.
    QCOMPARE(kiosk.spent(), 8 + 6 + 5);
}

void TestPaidReading::nextReaderGetsNothingThatWasPaidFor()
{
    Kiosk kiosk;
    const QString ferries = "造船厂";
    kiosk->fail("MultiPayeeTrade", {Failure::Late}, 1);
    QVERIFY(kiosk.comesToPassword(ferries, ReadingCallers::recommendedSets));
    kiosk->forgetRequests();
    kiosk.press("确定", {"123456"});
    // The trade must be on its way before the account changes, otherwise the change would simply
    // end the check.
    QVERIFY(Phone::waitFor([&] { return !kiosk->requests("MultiPayeeTrade").isEmpty(); }));
    QVERIFY(kiosk.logIn("ashu", "lanwan3"));
    kiosk->sendLateAnswers();
    QVERIFY(Phone::waitFor([] { return Hud::texts().isEmpty(); }));
    // Nothing opens and no read mark is set, since the reader now logged in did not pay.
    QVERIFY(kiosk.events.isEmpty() && !ReadMarks::has(kiosk.news(ferries)));
}

void TestPaidReading::priceIsNotAskedOverAnotherArticle()
{
    Kiosk kiosk;
    // A navigation controller laid over the window counts as another article, while the plain
    // screen laid below leaves the question standing.
    const auto followPush = [&] { kiosk.window.lay(new NavigationController(new ViewController)); };
    QCOMPARE(kiosk.tap(bonds), priceOf(8));
    kiosk.window.lay(new ViewController); // a bar, for one
    QVERIFY(Alert::current());
    followPush();
    QVERIFY(!Alert::current());

    // Nor does what was paid for open below it.
    kiosk.window.remove(kiosk.window.overlays().last());
    kiosk.duringTrade(followPush);
    QVERIFY(kiosk.comesToPassword(bonds));
    QCOMPARE(kiosk.confirm({"123456"}), "article over the window: 财经");
}

void TestPaidReading::withoutNetworkEveryButtonSaysSo()
{
    Kiosk kiosk;
    QCOMPARE(kiosk.tap(bonds), priceOf(8));
    // With a network, cancelling ends the check without a word.
    kiosk.press("取消");
    QVERIFY(!Alert::current() && Hud::texts().isEmpty());

    QCOMPARE(kiosk.tap(bonds), priceOf(8));
    kiosk->close();
    // Asks for the state afresh after the platform has closed; the test waits on isReachable(), so
    // the callback has nothing to do.
    Reachability::instance().renew(Endpoints::host("net"), &kiosk.window, [](bool) {});
    QVERIFY(Phone::waitFor([] { return !APIRequest::isReachable(); }));
    kiosk.press("取消");
    QCOMPARE(kiosk.next(), offline);
    kiosk.begin(kiosk.news(bonds));
    // Read without waiting: when the network is known to be gone, the check says so at once.
    QCOMPARE(Hud::texts(), {offline});
}

NEWS_TEST(TestPaidReading)
#include "tst_paidreading.moc"
