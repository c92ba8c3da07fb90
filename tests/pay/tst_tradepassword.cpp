/*
 * Drives the trade-password forms, the security-question pages and the customer-service notice
 * through a simulated phone, against a simulated platform whose answers can be lost, delayed or
 * replaced. A test builds a stand, opens a form, types and taps as a reader would, and compares
 * what alerts and waiting signs say with the requests and passwords that the platform holds. The
 * stand stops the clock after logging in, so signs run out when a test advances it. Failures have
 * to be arranged before the tap whose request they are to hit.
 */
#include "../core/web/PlatformPageStand.h"
#include "Elsewhere.h"

#include <core/formats/Money.h>
#include <core/state/UserControl.h>
#include <kit/Clock.h>
#include <kit/device/Device.h>
#include <kit/dialogs/Alert.h>
#include <kit/dialogs/Hud.h>
#include <kit/storage/Bundle.h>
#include <pay/password/AccountTradePassword.h>
#include <pay/password/GPSetPassWordViewController.h>
#include <pay/password/GetBackPasswordWithUsViewController.h>
#include <pay/password/GetBackPayPasswordViewController.h>
#include <pay/password/SetPayPasswordQuestionViewController.h>
#include <platform/accounts/Accounts.h>
#include <platform/accounts/SecurityQuestions.h>

using platform::Failure;

namespace {

const QColor barColor("#39b359");
const QString change = "change-trade-password";
// The forms' fields are found by these placeholder texts, and textOf() takes them out of an empty
// field's text. They must match the forms to the letter, including the two leading blanks of the
// payer's pair below.
const QString current = "请输入当前交易密码", chosen = "6-16位字母或数字", repeated = "请再次输入交易密码";
const QString payersChoice = "  输入密码", payersRepetition = "  确认密码";

struct PasswordStand : PlatformPageStand
{
    // The order matters: requests are forgotten after the login, so that a test starts with an
    // empty record. qFatal ends the run, because a QVERIFY here would merely leave the constructor
    // and let the test go on without a user.
    explicit PasswordStand(const QString &account = "ashu", const QString &password = "lanwan3")
    {
        if (!logIn(account, password)) qFatal("nobody is logged in");
        Clock::stopAt(QDateTime::currentDateTime());
        platform.forgetRequests();
    }
    // Runs also when a QVERIFY leaves a test early. The alerts, the clock and the connection are
    // reached through static calls and would outlast the stand, so the next test would inherit
    // them.
    ~PasswordStand() override
    {
        while (Alert::current()) Alert::current()->dismiss();
        Clock::stopAt({});
        Device::values().connection = Device::Connection::WiFi;
    }

    ViewController *home() const { return navigation->root(); }
    // Replaces the field's text instead of adding to it, which lets a test correct a form that
    // stayed open. For an empty text the clearing is enough and nothing is typed.
    bool enter(const QString &field, const QString &text)
    {
        if (!phone.tap(field)) return false;
        QTest::keySequence(phone.view(), QKeySequence::SelectAll);
        phone.press(Qt::Key_Backspace);
        return text.isEmpty() || phone.type(field, text);
    }
    // An empty field shows its name.
    QString textOf(const QString &field)
    {
        return phone.item(field)->property("text").toString().remove(field);
    }
    // Puts the alert that comes up away, and tells what it said.
    QString told()
    {
        // Failures come back as text in brackets, so that a QCOMPARE prints what went wrong next
        // to what was expected.
        if (!Phone::waitFor([] { return Alert::current(); })) return "(no alert)";
        const Alert *alert = Alert::current();
        // The words are read before the key press puts the alert away. An alert without a title
        // yields a leading bar, as in "|恭喜，密码设置成功|确定".
        const QString all = alert->title() + '|' + alert->message() + '|' + alert->buttons().join('|');
        phone.press(Qt::Key_Return);
        return all;
    }
    QString answerTo(const QString &button) { return phone.tap(button) ? told() : "(no button)"; }
    // What the waiting sign says at last, and for exactly one second.
    QString signSays(const QString &waiting)
    {
        // Waits until a sign is up that is not the waiting one; no sign at all doesn't count as an
        // outcome.
        if (!Phone::waitFor([&] { return !Hud::texts().isEmpty() && Hud::texts() != QStringList{waiting}; }))
            return "(no outcome)";
        const QString outcome = Hud::texts().join('|');
        // At 999 ms the outcome must still be there, and one millisecond later it must be gone.
        // This relies on the clock that the constructor stopped.
        Clock::advance(999);
        if (Hud::texts().isEmpty()) return "(too short)";
        Clock::advance(1);
        return Hud::texts().isEmpty() ? outcome : "(too long)";
    }
    // Opens what "my account" shows for this purpose, and its page if it is one.
    void showUnderMyAccount(TradePassword purpose)
    {
        // The child that showOver() adds is the last one. If it is a navigation controller, its
        // root is taken as the stand's screen; otherwise the screen stays as it was. last() needs
        // at least one child, so the order of these two steps is fixed.
        AccountTradePassword::showOver(home(), purpose);
        if (auto *recovery = qobject_cast<NavigationController *>(home()->childControllers().last()))
            screen = qobject_cast<WebScreen *>(recovery->root());
    }
    // Fills the page's fields in and sends them.
    void answerPage(const QString &first, const QString &firstText, const QString &second,
                    const QString &secondText)
    {
        // The texts go into a script between single quotes, unescaped, so they must not contain a
        // quote or a backslash. The arg() with several arguments fills the places in one pass, so
        // a percent sign in an answer does no harm.
        valueOf(u"%1.value = '%2'; %3.value = '%4'"_s.arg(first, firstText, second, secondText));
        follow("send");
    }
    // The bodies of the password requests since the login, oldest first; tests rely on that order
    // when they ask for the first and the last.
    QStringList sent() const
    {
        QStringList bodies;
        for (const platform::Request &request : platform.requests(change)) bodies << request.body;
        return bodies;
    }
};

} // namespace

// The forms for the trade password, its questions' pages and the customer service's notice.
class TestTradePassword : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void isSetAndChangedUnderMyAccount();
    void payerSetsTheFirstOne();
    void outcomeIsTold_data();
    void outcomeIsTold();
    void lostAnswerDoesNotLockTheReaderOut();
    void nothingIsSentOffline();
    void nextUserIsLeftAlone();
    void questionsLeadToANewPassword();
    void whoCannotAnswerIsToldWhomToAsk();
    void questionsAreChosenOnce();
    void pagesKnowTheirReader();
    void failedPageIsOfferedAgain();
};

// Walks through a table in which a row changes one field and names the complaint that must follow.
// Since the form stays open between rows, a row builds on the texts entered before it.
void TestTradePassword::isSetAndChangedUnderMyAccount()
{
    PasswordStand stand;
    const auto usual = [](const QString &message) { return "温馨提示|" + message + "|知道了"; };
    const struct
    {
        TradePassword purpose;
        // Null words, written {}, mark a row whose input is complete and is sent. The limits are
        // tried from both sides: "abc12" has 5 characters and "new1234567890abcd" has 17. The long
        // current password with blanks and signs passes the form, so the next complaint is about
        // the new one.
        QString field, text, words;
    } steps[] = {{TradePassword::Set, chosen, "", "交易密码不能为空"},
                 {TradePassword::Set, chosen, "abc!23", "密码必须为6-16位数字或字母，并区分大小写"},
                 {TradePassword::Set, chosen, "abc123", "两次输入的新密码不一致，请重新输入"},
                 {TradePassword::Set, repeated, "abc123", {}},
                 {TradePassword::Change, current, "", "当前交易密码不能为空"},
                 {TradePassword::Change, current, "abc12", "当前交易密码不正确"},
                 {TradePassword::Change, current, "a b!密码 longer than sixteen", "新交易密码不能为空"},
                 {TradePassword::Change, chosen, "new1234567890abcd",
                  "新交易密码必须为6-16位数字或字母，并区分大小写"},
                 {TradePassword::Change, chosen, "new123", "两次输入的新密码不一致，请重新输入"},
                 {TradePassword::Change, repeated, "new123", {}}};
    std::optional<TradePassword> shown;
    for (const auto &[purpose, field, text, words] : steps) {
        // A form is opened when the purpose differs from the previous row's. The optional starts
        // out empty, so the first row opens one too.
        if (std::exchange(shown, purpose) != purpose) AccountTradePassword::showOver(stand.home(), purpose);
        QVERIFY(stand.enter(field, text));
        if (!words.isNull()) QCOMPARE(stand.answerTo("confirm button"), usual(words));
        if (!words.isNull()) continue;
        stand.phone.picture(purpose == TradePassword::Set ? "set" : "change");
        QVERIFY(stand.phone.tap("confirm button"));
        if (purpose == TradePassword::Set) {
            QCOMPARE(stand.signSays("请稍候....."), "设置交易密码成功");
            QVERIFY(stand.phone.losesSight("confirm button"));
        }
    }
    // Answers the table's last row: the form let the odd current password through, and it is the
    // platform that refuses it. The form stays open with the new password in place, so correcting
    // the current one is enough.
    QCOMPARE(stand.signSays("请稍候....."), "原交易密码错误");
    QVERIFY(stand.phone.sees("confirm button") && stand.enter(current, "abc123"));
    QVERIFY(stand.phone.tap("confirm button"));
    QCOMPARE(stand.signSays("请稍候....."), "修改交易密码成功");
    QVERIFY(stand.phone.losesSight("confirm button") && stand.home()->childControllers().isEmpty());
    // Passwords travel as MD5 digests. The first request sets "abc123" with an empty former
    // password; the last names that same digest as the former one.
    QCOMPARE(stand.sent().first(), R"({"oldPwd":"","newPwd":"e99a18c428cb38d5f260853678922e03"})");
    QCOMPARE(stand.sent().last(), R"({"oldPwd":"e99a18c428cb38d5f260853678922e03","newPwd":")" +
                                      Money::md5HexDigest("new123") + R"("})");
}

// The payer's form tells its outcomes in alerts and, once the password is set, calls the function
// it was given. It doesn't leave by itself here, hence the tap on "back" at the end.
void TestTradePassword::payerSetsTheFirstOne()
{
    PasswordStand stand;
    int goneOn = 0;
    stand.navigation->push(
        new GPSetPassWordViewController(UserControl::userId(), barColor, [&] { ++goneOn; }), false);
    const QString length = "|密码为6~16位字母和数字的组合区别大小写|确定";
    QCOMPARE(stand.answerTo("confirm button"), length);
    // The first entry is too short and the two differ. The complaint is about the difference, so
    // that is checked before the length.
    QVERIFY(stand.enter(payersChoice, "12345") && stand.enter(payersRepetition, "123456"));
    QCOMPARE(stand.answerTo("confirm button"), "|两次密码不同，请重新输入|确定");
    // After a mismatch the first field keeps its text and the repetition is emptied. After a wrong
    // length, below, both are emptied.
    QCOMPARE(stand.textOf(payersChoice) + '+' + stand.textOf(payersRepetition), "12345+");
    QVERIFY(stand.enter(payersRepetition, "12345"));
    QCOMPARE(stand.answerTo("confirm button"), length);
    QCOMPARE(stand.textOf(payersChoice) + '+' + stand.textOf(payersRepetition), "+");
    stand.phone.picture("payer");

    // These are six characters, counting the blank, and they are accepted although they are
    // neither letters nor digits.
    QVERIFY(stand.enter(payersChoice, "密码 !?#") && stand.enter(payersRepetition, "密码 !?#"));
    // The place is worked out before the first click, so the second click lands on the same spot
    // even with the waiting sign up. The single body expected below shows that the double click
    // sent one request.
    const QPoint button = stand.phone.item("confirm button")->mapToScene({9, 9}).toPoint();
    QTest::mouseClick(stand.phone.view(), Qt::LeftButton, {}, button);
    QTest::mouseClick(stand.phone.view(), Qt::LeftButton, {}, button);
    QCOMPARE(Hud::texts(), {"请稍候，添加中....."});
    QCOMPARE(stand.told(), "|恭喜，密码设置成功|确定");
    QCOMPARE(goneOn, 1);
    QCOMPARE(stand.sent(), {R"({"newPwd":")" + Money::md5HexDigest("密码 !?#") + R"(","userId":")" +
                            UserControl::userId() + R"(",})"});
    QVERIFY(Hud::texts().isEmpty() && stand.phone.tap("back") && stand.phone.sees("首页"));
}

// Qt Test calls this first and then runs outcomeIsTold() once per row. A row holds the platform's
// answer and status, the words of the account's form and of the payer's, and whether the password
// counts as set.
void TestTradePassword::outcomeIsTold_data()
{
    QTest::addColumn<QString>("answer");
    QTest::addColumn<int>("status");
    QTest::addColumn<QString>("words");
    QTest::addColumn<QString>("payersWords");
    QTest::addColumn<bool>("isSet");
    QTest::newRow("refused") << R"({"Code":3,"Message":"太频繁"})" << 200 << "太频繁"
                             << "太频繁" << false;
    const QString failure = "设置交易密码失败";
    QTest::newRow("without a word") << R"({"Code":"1"})" << 200 << failure << failure << false;
    // An answer without a Code is a failure even with status 200, and so is Code 0 with status 500
    // further down.
    QTest::newRow("another object") << R"({"IsSuccess":false})" << 200 << failure << failure << false;
    QTest::newRow("a gateway's page") << "<html>" << 200 << failure << failure << false;
    QTest::newRow("an error") << R"({"Code":0})" << 500 << failure << failure << false;
    // Here the two forms differ: with an error status the account's form keeps to its general
    // words, while the payer's passes the message on.
    QTest::newRow("an error with a reason")
        << R"({"Code":5,"Message":"维护中"})" << 500 << failure << "维护中" << false;
    QTest::newRow("set") << R"({"Code":0})" << 200 << "设置交易密码成功"
                         << "恭喜，密码设置成功" << true;
}

void TestTradePassword::outcomeIsTold()
{
    QFETCH(QString, answer);
    QFETCH(int, status);
    QFETCH(QString, words);
    QFETCH(QString, payersWords);
    QFETCH(bool, isSet);
    PasswordStand stand;
    // The answer is arranged twice, once for each of the two forms that this test sends.
    stand.platform.fail(change, {Failure::Body, status, answer}, 2);
    AccountTradePassword::showOver(stand.home(), TradePassword::Set);
    QVERIFY(stand.enter(chosen, "abc123") && stand.enter(repeated, "abc123"));
    QVERIFY(stand.phone.tap("confirm button"));
    QCOMPARE(stand.signSays("请稍候....."), words);
    QCOMPARE(stand.home()->childControllers().isEmpty(), isSet);

    stand.navigation->push(new SetPasswordController(barColor, barColor), false);
    QVERIFY(stand.enter(payersChoice, "abc123") && stand.enter(payersRepetition, "abc123"));
    QCOMPARE(stand.answerTo("confirm button"), '|' + payersWords + "|确定");
    // The payer's controller used here leaves by itself on success, and a failure keeps it on top.
    QCOMPARE(stand.navigation->top() == stand.home(), isSet);
}

void TestTradePassword::nothingIsSentOffline()
{
    PasswordStand stand;
    AccountTradePassword::showOver(stand.home(), TradePassword::Set);
    QVERIFY(stand.enter(chosen, "abc123") && stand.enter(repeated, "abc123"));
    // The connection goes after the fields are filled, so it is the sending that has to notice.
    // The stand's destructor brings it back.
    Device::values().connection = Device::Connection::None;
    QVERIFY(stand.phone.tap("confirm button"));
    QCOMPARE(Hud::texts(), {"网络连接异常，请检查网络"});
    Clock::advance(2'500);
    QVERIFY(Hud::texts().isEmpty());

    stand.navigation->push(new SetPasswordController(Qt::white, barColor), false);
    QVERIFY(stand.enter(payersChoice, "abc123") && stand.enter(payersRepetition, "abc123"));
    QVERIFY(stand.phone.tap("confirm button"));
    QCOMPARE(Hud::texts(), {"没有网络"});
    stand.phone.picture("cash-out");
    Clock::advance(3'000);
    // The empty record covers both forms, as nothing has been forgotten since the login.
    QVERIFY(Hud::texts().isEmpty() && stand.sent().isEmpty());
}

// What was sent stands already, so the next try is no longer about the password that was there before.
void TestTradePassword::lostAnswerDoesNotLockTheReaderOut()
{
    PasswordStand stand;
    // Failure::Lost lets the platform carry the request out and loses its answer. The form reports
    // a failure although "abc123" is now in force.
    stand.platform.fail(change, {Failure::Lost}, 1);
    stand.navigation->push(new GPSetPassWordViewController(UserControl::userId(), barColor, [] {}), false);
    QVERIFY(stand.enter(payersChoice, "abc123") && stand.enter(payersRepetition, "abc123"));
    QCOMPARE(stand.answerTo("confirm button"), "|设置交易密码失败|确定");
    // The button is tapped again with nothing retyped, so the fields have kept their texts. The
    // repeated password is accepted, while a different one, "guess1", is then refused.
    QCOMPARE(stand.answerTo("confirm button"), "|恭喜，密码设置成功|确定");
    // Whoever comes back from the desk to the form cannot replace the password.
    QVERIFY(stand.enter(payersChoice, "guess1") && stand.enter(payersRepetition, "guess1"));
    QCOMPARE(stand.answerTo("confirm button"), "|原交易密码错误|确定");
    QVERIFY(stand.phone.tap("back") && stand.phone.sees("首页"));

    AccountTradePassword::showOver(stand.home(), TradePassword::Change);
    // Fills in the whole form, sends it and returns the outcome. The form stays open after a
    // failure, so calls can follow one another until a change succeeds.
    const auto changes = [&](const QString &former, const QString &next) {
        const bool sent = stand.enter(current, former) && stand.enter(chosen, next) &&
                          stand.enter(repeated, next) && stand.phone.tap("confirm button");
        return sent ? stand.signSays("请稍候.....") : "(not sent)";
    };
    // Asks the platform's own accounts, because after a lost answer the form's words and the
    // password in force disagree.
    const auto stands = [&](const QString &password) {
        return stand.platform.world().the<platform::Accounts>().isPassword(
            UserControl::userId(), Money::md5HexDigest(password), "TradePassword");
    };
    const QString failed = "修改交易密码失败";
    stand.platform.fail(change, {Failure::Lost}, 1);
    QCOMPARE(changes("abc123", "new123"), failed);
    // A wrong former password is still refused, even though the form has just sent "new123"
    // itself. What was sent helps whoever names the password it was sent with.
    QCOMPARE(changes("guess1", "new124"), "原交易密码错误");
    QVERIFY(stands("new123"));

    // The next answer that is lost may be that of the second request, or a refusal.
    stand.platform.fail(change, {Failure::Late}, 1);
    // The new password "new124" is still in the fields. The reader names "abc123", which "new123"
    // has already replaced, so one tap needs a second request.
    QVERIFY(stand.enter(current, "abc123"));
    const qsizetype before = stand.sent().size();
    QVERIFY(stand.phone.tap("confirm button"));
    // The first request must have arrived before the next loss is arranged, or the loss would hit
    // that one. Releasing the late answer then brings about the second request, whose answer is
    // lost after "new124" has been set.
    QTRY_COMPARE(stand.sent().size(), before + 1);
    stand.platform.fail(change, {Failure::Lost}, 1);
    stand.platform.sendLateAnswers();
    QCOMPARE(stand.signSays("请稍候....."), failed);
    QVERIFY(stands("new124"));
    stand.platform.fail(change, {Failure::Lost}, 1);
    // This time the lost answer is the refusal of "abc123", so "new125" doesn't take effect and
    // "new124" remains.
    QCOMPARE(changes("abc123", "new125"), failed);
    QVERIFY(stands("new124"));

    // A service may lock whoever names too many wrong ones.
    stand.platform.fail(change, {Failure::NoAnswer}, 4);
    // Four unanswered tries leave four sent passwords that might each be in force.
    for (const char *next : {"new131", "new132", "new133", "new134"})
        QCOMPARE(changes("guess1", next), failed);
    const qsizetype asked = stand.sent().size();
    QCOMPARE(changes("guess1", "new135"), "原交易密码错误");
    // One tap may cost four requests and no more, although with "guess1" itself there would be
    // five candidates.
    QCOMPARE(stand.sent().size(), asked + 4);
    // The reader who names "abc123" still gets through although "new124" is in force: the tries
    // made with "guess1" haven't pushed that out.
    QCOMPARE(changes("abc123", "new126"), "修改交易密码成功");
    QVERIFY(stands("new126"));
}

// A push can log the next reader in while the answer is on its way.
void TestTradePassword::nextUserIsLeftAlone()
{
    PasswordStand stand;
    // No count is given, so the silence has to last for the requests of both passes.
    stand.platform.fail(change, {Failure::Silence});
    for (const bool isPayer : {true, false}) {
        if (isPayer)
            stand.navigation->push(new SetPasswordController(barColor, barColor), false);
        else
            AccountTradePassword::showOver(stand.home(), TradePassword::Set);
        QVERIFY(stand.enter(isPayer ? payersChoice : chosen, "abc123"));
        QVERIFY(stand.enter(isPayer ? payersRepetition : repeated, "abc123"));
        QVERIFY(stand.phone.tap("confirm button") && !Hud::texts().isEmpty());
        // The first pass ends with the second account logged in and the next pass switches back,
        // so the user really changes both times. The form, its sign and any alert must then go
        // without a word to the newcomer.
        QVERIFY(isPayer ? stand.logIn("ye@example.com", "lanwan2") : stand.logIn("ashu", "lanwan3"));
        QVERIFY(stand.phone.losesSight("confirm button"));
        QVERIFY(Hud::texts().isEmpty() && !Alert::current());
    }
}

void TestTradePassword::questionsLeadToANewPassword()
{
    PasswordStand stand("ye@example.com", "lanwan2");
    stand.showUnderMyAccount(TradePassword::Questions);
    QVERIFY(stand.reads("您小学毕业的年份是？"));
    stand.phone.picture("questions");
    stand.answerPage("answer0", "2004", "answer1", "18");
    QVERIFY(stand.reads("答案不正确"));
    // The leading blank is deliberate: "2003" is the right year, and the blank must not spoil it.
    // The same page then goes on to ask for the new password.
    stand.answerPage("answer0", " 2003", "answer1", "18");
    QVERIFY(stand.reads("新交易密码") && stand.phone.sees("设置交易密码"));
    stand.answerPage("password", "new123", "repeated", "new124");
    QVERIFY(stand.reads("两次输入的密码不一致"));
    stand.phone.picture("recovered");
    stand.answerPage("password", "new123", "repeated", "new123");
    // The recovery closes itself once the password is set, so the child's disappearance is what to
    // wait for before the account is checked.
    QVERIFY(Phone::waitFor([&] { return stand.home()->childControllers().isEmpty(); }));
    QVERIFY(stand.platform.world().the<platform::Accounts>().isPassword(
        UserControl::userId(), Money::md5HexDigest("new123"), "TradePassword"));
}

// Reaches the notice in four ways: directly under the account, pushed over a desk, from the page
// over that desk, and from the page under the account. Leaving must lead back to where the reader
// came from.
void TestTradePassword::whoCannotAnswerIsToldWhomToAsk()
{
    PasswordStand stand("ye@example.com", "lanwan2");
    const auto isHome = [&] { return stand.home()->childControllers().isEmpty(); };
    stand.showUnderMyAccount(TradePassword::CustomerService);
    QVERIFY(stand.phone.holds("返回"));
    stand.phone.picture("notice under my account");
    QVERIFY(stand.phone.tap("返回") && isHome());

    ViewController *desk = elsewhere("收银台");
    stand.navigation->push(desk, false);
    stand.navigation->push(new GetBackPasswordWithUsViewController(barColor), false);
    QVERIFY(stand.phone.holds("返回"));
    stand.phone.press(Qt::Key_Return);
    QVERIFY(stand.phone.sees("收银台") && stand.navigation->top() == desk);

    stand.show(new GetBackPayPasswordViewController(barColor));
    QVERIFY(stand.reads("忘记答案了？"));
    stand.follow("forgotten");
    QVERIFY(stand.phone.holds("返回"));
    stand.phone.picture("notice");
    // The notice's button closes the page beneath it as well and stops at the desk, not at the
    // root.
    QVERIFY(stand.phone.tap("返回") && stand.isClosed() && stand.navigation->top() == desk);

    stand.navigation->popToRoot(false);
    stand.showUnderMyAccount(TradePassword::Questions);
    QVERIFY(stand.reads("忘记答案了？"));
    stand.follow("forgotten");
    QVERIFY(stand.phone.holds("返回") && stand.phone.tap("back") && isHome());
}

void TestTradePassword::questionsAreChosenOnce()
{
    PasswordStand stand;
    int left = 0;
    // The page leaves its closing to this function, which pops it; the count shows that it is
    // called once per page.
    const auto leave = [&] {
        ++left;
        stand.navigation->pop(false);
    };
    stand.show(new SetPayPasswordQuestionViewController(barColor, leave));
    QVERIFY(stand.reads("您儿时家里的门牌号是？"));
    stand.phone.picture("choice");
    // A lone blank counts as no answer. The "a B" sent next has a blank and a capital inside, and
    // both must be stored as typed.
    stand.answerPage("answer0", "1999", "answer1", " ");
    QVERIFY(stand.reads("请回答所有的问题"));
    stand.answerPage("answer0", "1999", "answer1", "a B");
    QVERIFY(stand.isClosed());
    QCOMPARE(left, 1);

    stand.show(new SetPayPasswordQuestionViewController(barColor, leave));
    // On the second visit the page offers no new choice, and "back" goes through the same
    // function. The answers of the first visit are still the ones in force.
    QVERIFY(stand.reads("您已经设置过密保问题") && stand.phone.tap("back") && stand.isClosed());
    QCOMPARE(left, 2);
    QVERIFY(stand.platform.world().the<platform::SecurityQuestions>().areAnswered(UserControl::userId(),
                                                                                  {"1999", "a B"}));
}

void TestTradePassword::pagesKnowTheirReader()
{
    PasswordStand stand("ye@example.com", "lanwan2");
    stand.show(new GetBackPayPasswordViewController(barColor));
    QVERIFY(stand.reads("小学") && stand.wasSentTheCredential("GetPassQuestion"));
    // The query is compared as a whole, so the order of its parts counts too.
    QCOMPARE(stand.platform.requests("GetPassQuestion").first().query,
             "userId=" + UserControl::userId().toUtf8() + "&sessionId=" + session()->getSessionId().toUtf8() +
                 "&ChangeOrg=00000000-0000-0000-0000-000000000000&token=90563071");
    // The page belongs to the user it was opened for, so another login closes it.
    QVERIFY(stand.logIn("ashu", "lanwan3") && stand.isClosed());

    // With a different value under this key the page shows a request to log in and open it from
    // the app, instead of the questions. The stand's destructor doesn't reset the key, so the test
    // does.
    Bundle::setInfo("PasswordProtectToken", "1");
    stand.show(new GetBackPayPasswordViewController(barColor));
    QVERIFY(stand.reads("请登录后从应用打开这个页面") && stand.phone.tap("back") && stand.isClosed());
    Bundle::setInfo("PasswordProtectToken", {});
}

void TestTradePassword::failedPageIsOfferedAgain()
{
    PasswordStand stand("ye@example.com", "lanwan2");
    stand.platform.fail("GetPassQuestion", {Failure::NoAnswer}, 1);
    // Holding back the login's answer keeps the page waiting. The questions' own request fails
    // once, after the login is through.
    stand.platform.fail("login", {Failure::Late}, 1);
    session()->refreshAuthenticationInfo();
    stand.show(new GetBackPayPasswordViewController(barColor));
    QVERIFY(stand.screen->isWaiting()); // for the login
    // The login request must have reached the platform before late answers are released, or there
    // would be nothing to release.
    QVERIFY(Phone::waitFor([&] { return !stand.platform.requests("login").isEmpty(); }));
    stand.platform.sendLateAnswers();
    QVERIFY(stand.phone.sees("数据加载失败啦！点击页面刷新"));
    stand.phone.picture("failed");
    // The sessions expire before the second try, so the reload has to cope with a stale session as
    // well. The arranged failure is used up by then.
    stand.platform.expireSessions();
    QVERIFY(stand.phone.tap("数据加载失败啦！点击页面刷新") && stand.reads("小学"));
}

// The class with Q_OBJECT is declared in a source file, so moc's output has to be included after
// it.
NEWS_TEST(TestTradePassword)
#include "tst_tradepassword.moc"
