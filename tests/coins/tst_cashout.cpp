/*
 * Walks the cash-out screens from the account list through amount and summary to the trade
 * password, against a platform whose answers a test can replace, delay or lose. CashOutStand
 * carries what the tests share: it logs in, pushes screens on the empty root and reads alerts and
 * passing notices. The pick of an account is kept in a file, so it outlasts the screen that made
 * it. Money is checked in the platform's ledger, and requests by the text that was sent.
 */
#include "CoinStand.h"
#include "Elsewhere.h"
#include "TestMain.h"

#include <coins/cashout/AddCarNumberController.h>
#include <coins/cashout/EntePasswordViewController.h>
#include <coins/cashout/SelectBankViewController.h>
#include <coins/cashout/WDInformationController.h>
#include <core/doors/PaymentDoors.h>
#include <kit/storage/Files.h>
#include <platform/withdrawals/BankAccounts.h>

namespace {

struct CashOutStand : CoinStand
{
    CashOutStand()
    {
        // A user without a trade password is led out through this door. A plain screen stands
        // there, which the test can recognise and leave again.
        PaymentDoors::open().firstTradePassword = [](const QColor &, const QColor &) {
            return elsewhere("设置密码");
        };
        if (!logIn("13800000001", "lanwan1")) qFatal("nobody is there");
    }
    void push(ViewController *screen) { navigation->push(screen, false); }
    bool opensAccounts()
    {
        push(new SelectBankViewController(parameters));
        // A bank name shows that the list has arrived; waiting for the notices to go as well keeps
        // one from loading out of later checks.
        return (*this)->holds("澜湾银行") && isQuiet();
    }
    void setsTradePassword(const QString &password)
    {
        // Stored as the MD5 in hex, the form in which the password screen sends it; the plain text
        // would never match.
        platform.world().the<platform::Accounts>().setPassword(user(), Money::md5HexDigest(password),
                                                               "TradePassword");
    }
    // "title|message", and the alert is gone.
    static QString alert()
    {
        // Without an alert the result is empty, so a comparison fails with readable words instead
        // of a null pointer being followed. An alert without a title gives "|交易密码错误".
        if (!Phone::waitFor([] { return Alert::current(); })) return {};
        const QString words = Alert::current()->title() + "|" + Alert::current()->message();
        Alert::current()->press(0);
        return words;
    }
    QString alertAfter(const QString &button) { return (*this)->tap(button) ? alert() : "(no button)"; }
    static bool says(const QString &text)
    {
        // The notice has to be seen before the clock moves on ten seconds, and has to be gone
        // afterwards. One that stays makes this false too.
        const bool isSaid = Phone::waitFor([&] { return Hud::texts().contains(text); });
        Clock::advance(10'000);
        return isSaid && isQuiet();
    }
    static bool isQuiet()
    {
        return Phone::waitFor([] { return Hud::texts().isEmpty(); });
    }
    static bool hasPick() { return QFile::exists(Files::documents() + "/bankSelectTure.plist"); }
    bool isHome()
    {
        // The root is on top of the stack before it has appeared, so both are waited for;
        // otherwise the next push could come in the middle of the way back.
        return Phone::waitFor([&] { return navigation->top() == root && root->hasAppeared(); });
    }
    qint64 balance() { return ledger().balance(user()); }

    const GMInitParameters parameters{QVariantMap{{"ZVGold-BtnImageName", "32044-custom"}}};
};

} // namespace

class TestCashOut : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void coinsAreCashedOut();
    void accountIsPickedAndDeleted();
    void listThatFailsKeepsThePick();
    void cardIsBound();
    void lostAnswerIsNoForeignCard();
    void amountIsChecked();
    void balanceIsWrittenInGroups();
    void everyEndOfAWithdrawalIsTold();
    void otherUserClosesAll();
};

// One withdrawal from the list to the success screen, with the detour for a user who has no trade
// password yet.
void TestCashOut::coinsAreCashedOut()
{
    CashOutStand phone;
    const int &menus = phone.countOf(Notifications::showMenu);
    QVERIFY(phone.opensAccounts());
    phone->picture("cash-out accounts");
    QVERIFY(phone->tap("松岭农村商业银行股份有限公司尾号0607") && phone->sees("picked 尾号0607"));
    // The field counts in thousands: 120 becomes 120000 coins in the summary, just as 320.000 元
    // stands for a balance of 320000.
    QVERIFY(phone->tap("next button") && phone->sees("320.000 元") && phone.enter("提现金币数", "120") &&
            phone.enter("提款方名称", "江\"予安") && phone.enter("联系电话", "138 0001"));
    phone->picture("cash-out amount");
    QVERIFY(phone->tap("next button") && phone->sees("120000") && phone->sees("松岭农村商业银行股份有限..."));
    phone->picture("cash-out summary");
    QVERIFY(phone->tap("next button") && phone.leave("设置密码"));

    // The same button on the same summary now leads to the password screen, so whether a password
    // exists is found out at the tap and not when the screen is made.
    phone.setsTradePassword("river 7");
    QVERIFY(phone->tap("next button") && phone->holds("请输入交易密码"));
    QCOMPARE(phone.alertAfter("next button"), "|请输入交易密码");
    QVERIFY(phone.enter("请输入交易密码", "river 8"));
    QCOMPARE(phone.alertAfter("next button"), "|交易密码错误");
    // A refused password must not have booked anything.
    QCOMPARE(phone.balance(), 320'000);
    phone->picture("cash-out password");
    QVERIFY(phone.enter("请输入交易密码", "river 7") && phone->tap("next button") && phone->sees("提现成功"));
    phone->picture("cash-out success");
    // 320000 less 120000 leaves 200000. The 120000 are not gone but lie in the user's waiting
    // account.
    QCOMPARE(phone.balance(), 200'000);
    QCOMPARE(phone.ledger().balance(platform::Ledger::waiting(phone.user())), 120'000);
    const QString sent = phone.sent("ApplyWithdraw").last();
    QVERIFY(sent.startsWith("{'acntId':'") && sent.endsWith("','userId':'USER','appId':'APP','type':0}"));
    // Double quotes read as single ones in this text. The quote typed into the name arrives behind
    // a backslash, so it cannot end the value early.
    QVERIFY(sent.contains(u"','gold':'120000','drawer':'江\\'予安','phone':'138 0001','password':'%1"_s.arg(
        Money::md5HexDigest("river 7"))));

    // menus is a reference that goes on counting, hence the copy. One step back from the success
    // screen skips all the others and announces the menu once.
    const int before = menus;
    QVERIFY(phone->tap("back") && phone.isHome() && menus == before + 1);
}

void TestCashOut::accountIsPickedAndDeleted()
{
    CashOutStand phone;
    // Nothing has been tapped yet: without a stored pick, 尾号8862 is the one picked.
    QVERIFY(phone.opensAccounts() && !phone->item("支付宝") && phone->sees("picked 尾号8862"));
    QVERIFY(phone->tap("松岭农村商业银行股份有限公司尾号0607") && phone->sees("picked 尾号0607"));

    // Tells only that both taps were possible. Whether the account is gone is for the caller to
    // check.
    const auto wantsToDelete = [&](const QString &number) {
        return phone->tap("选中" + number) && phone->tap("删除");
    };
    // While accounts are chosen for deletion, the sign of the pick is hidden; it is back once the
    // deletion is done.
    QVERIFY(phone->tap("删除账户") && phone->losesSight("picked 尾号0607"));
    phone.setOnline(false);
    QVERIFY(wantsToDelete("尾号8862") && phone.says("没有网络"));
    phone.setOnline(true);
    phone->picture("cash-out deletion");
    // A prepared answer serves one request. The account stays marked after each failure, which is
    // why the next attempts tap 删除 alone, and the last one reaches the platform itself.
    phone.answer("DeleteWithdrawAccount", R"({"Code":1,"Message":"有提现在办理"})");
    QVERIFY(phone->tap("删除") && phone.says("有提现在办理"));
    phone.answer("DeleteWithdrawAccount", "<html>");
    QVERIFY(phone->tap("删除") && phone.says("数据加载失败"));
    QVERIFY(phone->tap("删除") && phone->losesSight("尾号8862") && phone->sees("picked 尾号0607"));

    // Deleting the picked account has to take the stored pick along. It was also the last one, so
    // the button for deleting goes, and there is nothing left to go on with.
    QVERIFY(phone.hasPick() && phone->tap("删除账户") && wantsToDelete("尾号0607") &&
            phone->losesSight("尾号0607"));
    QVERIFY(phone.isQuiet() && !phone.hasPick() && !phone->item("删除账户"));
    QCOMPARE(phone.alertAfter("next button"), "|请添加银行卡");
}

void TestCashOut::listThatFailsKeepsThePick()
{
    CashOutStand phone;
    // No account of this user has that identifier. A list that failed cannot prove the pick wrong,
    // so it is kept; the first list that does arrive drops it and falls back to 尾号8862.
    PickedAccount::save("another");
    for (const char *reply : {"<html>", R"({"Code":403,"Message":""})", R"({"IsSuccess":false})"}) {
        phone.answer("GetWithdrawAccounts", reply);
        phone.push(new SelectBankViewController(phone.parameters));
        QVERIFY(phone.says("数据加载失败") && phone.hasPick() && !phone->item("删除账户") &&
                phone.leave("添加银行卡") && phone.isHome());
    }
    QVERIFY(phone.opensAccounts() && !phone.hasPick() && phone->sees("picked 尾号8862"));

    // One that never ends is shown as far as anybody reads.
    phone.answer("GetWithdrawAccounts",
                 endlessReply(R"({"m_Item1":"7","m_Item2":"江南银行尾号1","m_Item4":0})"));
    auto *endless = new SelectBankViewController(phone.parameters);
    phone.push(endless);
    QVERIFY(phone->sees("picked 尾号1"));
    // Of 10000 records sent, 100 become rows.
    QCOMPARE(endless->accounts()->rowCount(), 100);
}

void TestCashOut::cardIsBound()
{
    CashOutStand phone;
    QVERIFY(phone.opensAccounts() && phone->tap("松岭农村商业银行股份有限公司尾号0607"));
    QVERIFY(phone.hasPick() && phone->tap("添加银行卡") && phone->holds("开户银行"));
    // Drops the title before the bar, since the complaints of the form have none.
    const auto complaint = [&] { return phone.alertAfter("next button").section('|', 1); };
    QCOMPARE(complaint(), "请输入完整的信息");
    QVERIFY(phone.enter("开户名称", "江\",\"type\":\"9") && phone.enter("开户银行", "江南信用社"));
    QCOMPARE(complaint(), "请输入有效的银行名称");
    // Letters and blanks are dropped and the digits set in fours: eleven remain, one short of the
    // twelve needed.
    QVERIFY(phone.enter("开户银行", "江南银行") && phone.enter("账 号", "62178x80200 1"));
    QCOMPARE(phone.textOf("账 号"), "6217 8802 001");
    QCOMPARE(complaint(), "请输入12~19位数字账号");
    // Twenty digits are cut to nineteen, so the number ends with 6789 and the card is later listed
    // as 尾号6789.
    QVERIFY(phone->tap("对公账户") && phone.enter("账 号", "62178802001234567890"));
    QCOMPARE(phone.textOf("账 号"), "6217 8802 0012 3456 789");
    phone->picture("cash-out card");

    phone.answer("BindChargeAccount", "<html>");
    QCOMPARE(phone.alertAfter("next button"), "警告|网络连接失败，请稍后再试");
    // Without a message in the refusal, the general words for a failed connection stand in; a
    // message that is there is shown as it came.
    phone.answer("BindChargeAccount", R"({"Code":1,"Message":null})");
    QCOMPARE(phone.alertAfter("next button"), "警告|网络连接失败，请稍后再试");
    phone.answer("BindChargeAccount", R"({"Code":1,"Message":"该账号已被绑定"})");
    QCOMPARE(phone.alertAfter("next button"), "警告|该账号已被绑定");
    // A refusal leaves the form filled in, so the next tap can succeed without typing.
    QCOMPARE(phone.textOf("开户银行"), "江南银行");
    QCOMPARE(phone.alertAfter("next button"), "|添加成功");
    // Binding a card also drops the pick of 尾号0607 made above, and the list starts again from its
    // first choice.
    QVERIFY(phone->sees("尾号6789") && phone->sees("picked 尾号8862") && !phone.hasPick());
    // The quotes typed into the name stay inside acntName and add no second type. The real type is
    // 3 because 对公账户 was tapped.
    QCOMPARE(phone.sent("BindChargeAccount").last(),
             "{'bank':'江南银行','acntName':'江\\',\\'type\\':\\'9','acntNumber':'6217880200123456789',"
             "'ownerId':'USER','type':'3'}");
}

// Only the last digits of a bound card are known, and a former card may end with the same ones.
void TestCashOut::lostAnswerIsNoForeignCard()
{
    CashOutStand phone;
    const auto binds = [&](const QString &number) {
        return phone.enter("账 号", number) ? phone.alertAfter("next button") : "(no field)";
    };
    const QString lost = "警告|网络连接失败，请稍后再试", taken = "警告|该账号已被绑定";
    QVERIFY(phone.opensAccounts() && phone->tap("添加银行卡") && phone.enter("开户名称", "江予安") &&
            phone.enter("开户银行", "江南银行"));
    // Both numbers belong to somebody else. The first ends like a card this user has, the second
    // like none of his.
    platform::BankAccounts &accounts = phone.platform.world().the<platform::BankAccounts>();
    for (const char *number : {"6217880200128862", "6217880200126789"})
        accounts.bind("somebody", {.number = number});
    // After an attempt without an answer, a refusal as taken might mean that the first attempt had
    // worked. For 8862 the list even shows the same ending, but the card was there before, so the
    // refusal has to be passed on.
    for (const QString number : {"6217880200128862", "6217880200126789"}) {
        phone.platform.fail("BindChargeAccount", {platform::Failure::NoAnswer}, 1);
        QCOMPARE(binds(number), lost);
        QCOMPARE(binds(number), taken);
    }
    // The lost attempt was for 3456. It must not turn the refusal of another number into a
    // success.
    phone.platform.fail("BindChargeAccount", {platform::Failure::Lost}, 1);
    QCOMPARE(binds("6217880200123456"), lost);
    QCOMPARE(binds("6217880200126789"), taken);
    // The account list is needed to settle the lost attempt: while it fails, the outcome stays
    // open, and once it answers, the same number counts as added.
    phone.platform.fail("GetWithdrawAccounts", {platform::Failure::NoAnswer}, 1);
    QCOMPARE(binds("6217880200123456"), lost);
    QCOMPARE(binds("6217880200123456"), "|添加成功");
    QVERIFY(phone->sees("尾号3456"));
}

void TestCashOut::amountIsChecked()
{
    CashOutStand phone;
    phone.setBalance(150'000);
    // The first form never learns the balance, so even the smallest amount is refused, and already
    // while typing.
    phone.platform.fail("GetBalanceAndRate", {platform::Failure::Silence}, 1);
    const auto opensForm = [&] {
        phone.push(new WDInformationController(phone.parameters, {}));
        return phone->holds("提现金币数");
    };
    QVERIFY(opensForm() && phone.enter("提现金币数", "1"));
    QCOMPARE(phone.alert(), "|您的余额不足"); // not known yet
    QVERIFY(phone.leave("提现金币数") && phone.isHome());
    // An answer without a balance is treated as a failure: the form shows dashes, not a zero. The
    // third form asks afresh and gets 150.000.
    phone.answer("GetBalanceAndRate", R"({"Code":0,"Data":{}})");
    QVERIFY(opensForm() && phone.says("数据加载失败") && phone->sees("-- 元") && phone.leave("提现金币数"));
    QVERIFY(phone.isHome() && opensForm() && phone->sees("150.000 元"));

    // 99 stands for 99000 coins, just under the least amount. 150 is the whole balance, which is
    // allowed, so the complaint moves on to the name.
    QVERIFY(phone.enter("提现金币数", "99"));
    QCOMPARE(phone.alertAfter("next button"), "|至少100000金币起提");
    QVERIFY(phone.enter("提现金币数", "15x0"));
    QCOMPARE(phone.textOf("提现金币数"), "150");
    QCOMPARE(phone.alertAfter("next button"), "|提款方名称不能为空");
    phone.keyIn("叶"); // where the keyboard is now
    QCOMPARE(phone.textOf("提款方名称"), "叶");
    QVERIFY(phone.enter("联系电话", "138000"));
    QCOMPARE(phone.alertAfter("next button"), "|请输入至少7位数字电话号码");
    // After a complaint the keyboard is in the field at fault, so this digit makes the six of the
    // telephone number seven.
    phone.keyIn("1");
    QVERIFY(phone->tap("提现金币数"));
    // The key puts the cursor behind 150, and the zero makes it 1500, or 1500000 coins against
    // 150000. The alert comes without the button.
    phone->press(Qt::Key_End);
    phone.keyIn("0");
    QCOMPARE(phone.alert(), "|您的余额不足");
    QVERIFY(phone->losesSight(",000"));
    QVERIFY(phone.enter("提现金币数", "100") && phone->tap("next button") && phone->sees("100000"));
}

void TestCashOut::balanceIsWrittenInGroups()
{
    // The first text groups only the last six digits and leaves the front whole, as in
    // 12345,678,901. The second divides by a thousand, keeps three decimals and groups the front
    // throughout: 12,345,678.901.
    const QHash<Coins, QStringList> shown{{0, {"0", "0.000"}},
                                          {999, {"999", "0.999"}},
                                          {1'000, {"1,000", "1.000"}},
                                          {1'234'567, {"1,234,567", "1,234.567"}},
                                          {12'345'678'901, {"12345,678,901", "12,345,678.901"}}};
    for (const Coins coins : shown.keys())
        QCOMPARE((QStringList{WDInformationController::coinText(QString::number(coins)),
                              WDInformationController::rmbText(coins)}),
                 shown[coins]);
}

// Sorts the ends by what is known: refused, certainly not done, or open. Only an open one warns
// against trying again.
void TestCashOut::everyEndOfAWithdrawalIsTold()
{
    CashOutStand phone;
    // The platform has no account 7, so a request that gets through is refused there.
    const Withdrawal withdrawal{{.id = "7"}, 100'000, "叶", "1380000"};
    const auto confirms = [&] {
        phone.push(new EntePasswordViewController(phone.parameters, withdrawal));
        return phone.enter("请输入交易密码", "123456") && phone->tap("next button");
    };
    phone.setsTradePassword("123456");
    QVERIFY(confirms() && phone->sees("提现失败") && phone->sees("没有这个提现账户"));
    phone->picture("cash-out failure");
    QVERIFY(phone.leave("没有这个提现账户") && phone.isHome());

    // That nothing has happened is certain here.
    phone.platform.expireSessions();
    // The count starts afresh, so that the single request below proves that nothing was repeated
    // behind the user's back. The second tap is his own, and by then it gets through.
    phone.platform.forgetRequests();
    QVERIFY(confirms());
    QCOMPARE(phone.alert(), "|登录已过期，请再试一次");
    QCOMPARE(phone.sent("ApplyWithdraw").size(), 1);
    QVERIFY(phone->tap("next button") && phone.leave("没有这个提现账户") && phone.isHome());
    phone.platform.expireSessions();
    // Here the new login fails as well, so the words ask for a login instead of another attempt.
    phone.platform.fail("login", {platform::Failure::RefusalWithMessage}, 1);
    QVERIFY(confirms());
    QCOMPARE(phone.alert(), "|登录已过期，请重新登录");
    QVERIFY(phone->tap("back") && phone.isHome());

    phone.answer("ApplyWithdraw", R"({"Code":1})");
    QVERIFY(confirms());
    QCOMPARE(phone.alert(), "|提现失败");
    QVERIFY(phone->tap("back") && phone.isHome());

    // The withdrawal may have been booked. The screen must not call it failed, or the user would
    // send it twice.
    phone.platform.fail("ApplyWithdraw", {platform::Failure::Lost}, 1);
    QVERIFY(confirms() && phone->sees("未收到结果") && !phone->item("提现失败"));
    phone->picture("cash-out without an answer");
    QVERIFY(phone.leave("请先查看收支记录，勿重复提现") && phone.isHome());

    // Until the answer is there, nothing can be tapped, and nothing is sent again.
    phone.platform.forgetRequests();
    phone.platform.fail("ApplyWithdraw", {platform::Failure::Silence}, 1);
    QVERIFY(confirms() && Phone::waitFor([&] { return phone.sent("ApplyWithdraw").size() == 1; }));
    auto *screen = qobject_cast<EntePasswordViewController *>(phone.navigation->top());
    QVERIFY(screen && screen->isCovered());
    QVERIFY(phone->tapInVain("next button") && phone->tapInVain("back"));
    // The return key and the direct call do not go through a tap, so the cover alone would not
    // stop them; they must not send a second request either.
    phone->press(Qt::Key_Return);
    screen->GoToWithDraws();
    QVERIFY(phone.navigation->top() == screen && phone.sent("ApplyWithdraw").size() == 1);
    // Ends the open request without an answer, which is again an open outcome and not a failure.
    phone.platform.close();
    QVERIFY(phone->sees("请先查看收支记录，勿重复提现"));
}

void TestCashOut::otherUserClosesAll()
{
    CashOutStand phone;
    QVERIFY(phone.opensAccounts() && phone->tap("next button") && phone->sees("320.000 元"));
    phone.logOut();
    QVERIFY(phone.isHome());

    // What a withdrawal answers by then is nobody's business.
    QObject keeper;
    // The same user comes back, but the withdrawal below still belongs to the session that ends
    // before its answer.
    QVERIFY(phone.logIn("13800000001", "lanwan1"));
    auto *last = new EntePasswordViewController(phone.parameters, {{.id = "7"}, 100'000, "叶", "1380000"});
    // The keeper owns the screen, so it lives on after it has left the stack and the late answer
    // finds it.
    last->setParent(&keeper);
    phone.push(last);
    phone.platform.fail("ApplyWithdraw", {platform::Failure::Late});
    QVERIFY(phone.enter("请输入交易密码", "123456") && phone->tap("next button"));
    QVERIFY(Phone::waitFor([&] { return phone.sent("ApplyWithdraw").size() == 1; }));
    phone.logOut();
    QVERIFY(phone.isHome() && last->isCovered());
    phone.platform.sendLateAnswers();
    // The answer lifts the cover, which shows that it was received, yet it opens no screen and
    // raises no alert.
    QVERIFY(Phone::waitFor([&] { return !last->isCovered(); }) && phone.isHome() && !Alert::current());
}

NEWS_TEST(TestCashOut)
#include "tst_cashout.moc"
