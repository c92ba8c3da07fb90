/*
 * Follows accounts through binding, login, changed passwords and logout, and checks them from
 * outside as well, by visiting addresses, reading the last mail or text message and searching the
 * log. Most stories prove a change by using it: a bound account is entered through the other
 * service, and a new password serves for the next login. The order of the steps matters, since
 * later logins depend on what was bound or changed before.
 */
#include "AccountStory.h"
#include "TestMain.h"

#include <frame/menu/ZVMenuConfiguration.h>

using namespace AccountStory;

// People find their account, and look after it.
class TestAccounts : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    // Qt Test runs this once before the first story, so the search through the log at the end of
    // that story covers it from its start.
    void initTestCase() { keepTheLog(); }
    void anotherServicesAccountIsBoundUsedAndUnbound();
    void readerLooksAfterTheAccount();
    void twoModulesAskOneAfterTheOther();
    void withoutAMenuTheHomesBarLeadsToTheAccount();
};

// The first story of this program: the web engine keeps its files in the home of the first that uses it.
void TestAccounts::anotherServicesAccountIsBoundUsedAndUnbound()
{
    Reader phone;
    const QString qq = "binding of 腾讯QQ";
    QVERIFY(start(phone) && logIn(phone, "ye@example.com", "lanwan2") && openMyAccount(phone));
    QVERIFY(phone->tap(qq) && phone.clickOnPage("login page", "dashan") && showsBriefly("绑定成功") &&
            isQuiet());
    // The same button binds and unbinds, and its caption tells which comes next.
    QCOMPARE(phone.textOf(qq), "取消绑定");
    phone->picture("account-bound");

    QVERIFY(phone->tap("logout button") && phone->tap("使用腾讯QQ登陆") && phone->holds("login page"));
    QVERIFY(Phone::waitFor([&] { return phone.page("login page")->title() == "腾讯QQ授权"; }));
    phone->picture("account-portal");
    // Entering through the other service must lead to the account it was bound to, recognised by
    // its mail address.
    QVERIFY(phone.clickOnPage("login page", "dashan") && openMyAccount(phone) &&
            phone->sees("ye@example.com"));

    // Unbinding here also ends the login, because this login came through the service that is
    // being unbound. The account must then be empty.
    QVERIFY(phone->tap(qq) && showsBriefly("取消绑定成功") && phone->holds("login button"));
    QCOMPARE(phone.textOf("account"), "");

    QVERIFY(phone->tap("使用腾讯QQ登陆") && phone.clickOnPage("login page", "dashan") &&
            openMyAccount(phone));
    QVERIFY(!phone->item("ye@example.com")); // now it is an account of its own, which nobody else can bind
    QVERIFY(phone->tap("logout button") && logIn(phone, "ashu", "lanwan3") && openMyAccount(phone));
    // The other service's account now stands for itself, so binding it to a second account must be
    // refused.
    QVERIFY(phone->tap(qq) && phone.clickOnPage("login page", "dashan") &&
            showsBriefly("账号已绑定其他账号"));
    // The first search proves that the log was kept and has these steps in it. Without it, the
    // missing password below would prove nothing.
    QVERIFY(everythingWritten().contains("ThirdPartyJump"));
    QVERIFY(!everythingWritten().contains("&password="));
}

void TestAccounts::readerLooksAfterTheAccount()
{
    Reader phone;
    QVERIFY(start(phone) && logIn(phone, "ashu", "lanwan3") && openMyAccount(phone));
    QVERIFY(phone->tap("邮箱帐号") && phone.enter("email", "ashu@example.com"));
    QCOMPARE(phone.answerTo("send button"), "请到您的邮箱完成绑定");
    // The binding is completed outside the app, by visiting the address from the mail. Only then
    // does the reader leave the page.
    QVERIFY(visit(phone.lastSent("mail")).contains("邮箱绑定成功") && phone.leave("email"));

    QVERIFY(phone->tap("手机帐号") && phone.enter("phone", "13912345678"));
    QCOMPARE(phone.answerTo("code button"), "验证码已发送，请注意查收");
    phone->picture("account-bind-phone");
    // Types the code from the text message without naming a field, so the focus must already be
    // where the code belongs.
    phone.keyIn(phone.lastSent("sms"));
    QVERIFY(phone->tap("bind button") && phone->losesSight("bind button"));
    QVERIFY(phone->sees("13912345678") && phone->sees("ashu@example.com") && isQuiet());

    QVERIFY(phone->tap("修改登录密码") && phone->holds("confirm button"));
    phone->picture("account-change-password");
    // The new password is typed twice, and the last step of this story logs in with it.
    QVERIFY(phone.enter("请输入当前登录密码", "lanwan3") && phone.enter("请输入新密码", "zhulin88") &&
            phone.enter("请再次输入新密码", "zhulin88"));
    QCOMPARE(phone.answerTo("confirm button"), "密码修改成功");
    QVERIFY(phone->losesSight("confirm button") && phone->tap("修改交易密码"));
    // The seven characters of "jiang88" keep to the rule that the field states, 6 to 16 letters or
    // digits.
    QVERIFY(phone.enter("6-16位字母或数字", "jiang88") && phone.enter("请再次输入交易密码", "jiang88"));
    QVERIFY(phone->tap("confirm button") && showsBriefly("设置交易密码成功"));
    QVERIFY(phone->losesSight("confirm button") && phone->tap("找回交易密码") && phone->tap("返回") &&
            phone->losesSight("返回"));

    // On its first page the browser has nothing to go back or forward to. After a link was
    // followed and the reader has gone back, forward must appear.
    QVERIFY(phone->tap("实名认证") && phone->holds("完成") && !phone->item("后退") && !phone->item("前进"));
    QVERIFY(phone.clickOnPage("certification page", "notes") && phone->tap("后退") && phone->sees("前进"));
    phone->picture("account-real-name");
    QVERIFY(phone.clickOnPage("certification page", "name"));
    phone.keyIn("ashu");
    // Tab moves to the second field of the form and Return sends it. That the form was accepted
    // shows in the address of the page that follows.
    phone->press(Qt::Key_Tab);
    phone.keyIn("330102");
    phone->press(Qt::Key_Return);
    QVERIFY(
        Phone::waitFor([&] { return phone.page("certification page")->address().endsWith("Wap_Done.htm"); }));
    QVERIFY(phone->tap("完成") && phone->losesSight("完成"));

    // Logging in with the phone number and the new password proves that the platform has taken
    // over both changes.
    QVERIFY(phone->tap("logout button") && logIn(phone, "13912345678", "zhulin88") && openMyAccount(phone));
}

void TestAccounts::twoModulesAskOneAfterTheOther()
{
    Reader phone;
    const QString headline = "中小学早到校时间下周起推迟";
    QVERIFY(start(phone) && phone.leave("login button") && phone->tap("menu:首页") && phone->tap(headline));
    // Reporting an article needs a login, so the article gives way to the login page.
    QVERIFY(phone->tap("more") && phone->tap("举报") && phone->losesSight("article page"));
    QVERIFY(logIn(phone, "ashu", "lanwan3") && phone->losesSight("login button"));
    // No second login is asked for here, because the one made for the report also serves the
    // account page.
    QVERIFY(phone.leave("article page") && phone->tap("menu:我的") && openMyAccount(phone));
    QVERIFY(phone.leave("logout button") && phone.leave("账号管理") && phone->sees("menu:首页"));
}

void TestAccounts::withoutAMenuTheHomesBarLeadsToTheAccount()
{
    Reader phone;
    // Configured before the start, so that the app comes up without the menu. The account is then
    // reached through the bar of the home.
    ZVMenuConfiguration::configure({});
    phone.start();
    QVERIFY(phone->sees("中小学早到校时间下周起推迟") && !phone->item("menu:我的"));
    QVERIFY(phone->tap("menu:更多") && phone->tap("user row") && phone->losesSight("menu:更多"));
    QVERIFY(logIn(phone, "ashu", "lanwan3") && openMyAccount(phone) && phone.leave("logout button"));
    // The row of the user must follow the login, and after the logout below it must change back.
    QVERIFY(phone.leave("账号管理") && phone->sees("阿树") && !phone->item("未登陆"));
    QVERIFY(openMyAccount(phone) && phone->tap("logout button") && phone.leave("login button"));
    QVERIFY(phone.leave("账号管理") && phone->sees("未登陆") && phone->sees("menu:首页"));
}

NEWS_TEST(TestAccounts)
#include "tst_accounts.moc"
