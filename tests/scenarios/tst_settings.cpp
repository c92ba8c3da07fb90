/*
 * Follows a reader through the own page, the profile and the settings, and checks each change on
 * the screen as well as in the requests the platform has received. Most tests begin with a login
 * through the form and then use isTold() and getsPush() to wait until a message or a push is over.
 * Requests are forgotten before a step whose requests are to be counted. Tests that start the
 * phone a second time check what outlasts a restart.
 */
#include "../account/FormFilling.h"
#include "HomeStory.h"
#include "TestMain.h"

#include <QDir>
#include <core/service/NetEngine.h>
#include <core/state/AppContext.h>
#include <core/state/Notifications.h>
#include <core/state/UserControl.h>
#include <core/writing/CommentSender.h>
#include <kit/device/AppState.h>
#include <kit/look/ImageStore.h>
#include <kit/storage/Files.h>
#include <platform/painters/Album.h>
#include <session/LoginAndRegister.h>

using namespace HomeStory;

namespace {

using Person = FormFilling<Story>;

const QString school = u"中小学早到校时间下周起推迟"_s;

bool logsInAsAshu(Person &phone)
{
    return startsAtHome(phone) && phone->tap("menu:我的") && phone->tap("未登陆") && logsIn(phone) &&
           phone->sees("阿树");
}

// Waits for the text to appear and then for every brief message to go. Without the second wait, a
// message still standing could satisfy or disturb the next check.
bool isTold(const QString &text)
{
    return Phone::waitFor([&] { return Hud::texts().contains(text); }) &&
           Phone::waitFor([] { return Hud::texts().isEmpty(); });
}

// Until the phone has acknowledged it.
bool getsPush(Person &phone, const QString &kind)
{
    // A push sent before the phone has registered under the current user would reach nobody. The
    // ID is read on each try because it changes with the login.
    const auto isRegistered = [&] {
        return phone.platform.push().users().contains(UserControl::userId().toUtf8());
    };
    return Phone::waitFor(isRegistered) && phone.platform.console("push " + kind).startsWith("sent to") &&
           Phone::waitFor([&] { return phone.platform.push().waiting(UserControl::userId().toUtf8()) == 0; });
}

bool hasStoredPictures() { return !QDir(ImageStore::instance().folder()).entryList(QDir::Files).isEmpty(); }

} // namespace

// A reader looks after the own corner: 我的, the profile and the settings.
class TestSettings : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    // Ends the pretended state that one row of profileThatFailedIsAskedForAgain sets, so later
    // tests do not inherit it.
    void cleanup() { AppState::pretend({}); }
    void readerMakesTheProfileHisOwn();
    void lateProfileDoesNotBringTheOldNameBack();
    void profileThatFailedIsAskedForAgain_data();
    void profileThatFailedIsAskedForAgain();
    void accountAndInterestsLieBehindTheSettings();
    void switchesChangeWhatTheAppDoes();
    void listsFillAgainAfterAClearing();
    void tabOfAnAppWithoutAMenuDoesTheSame();
};

void TestSettings::readerMakesTheProfileHisOwn()
{
    Person phone;
    QVERIFY(platform::fillAlbum(Files::album()));
    QVERIFY(logsInAsAshu(phone) && getsPush(phone, "mine 有人回复了你"));
    QVERIFY(phone->sees("point:reader") && phone->sees("沿着江走，走到哪算哪"));
    phone->picture("corner-more");
    QVERIFY(phone->tap("user row") && phone->tap("edit profile"));

    // The session is gone when the nickname is saved, so the save has to get a new one and still
    // succeed without the reader noticing. The same is done before the photo is uploaded.
    phone.platform.expireSessions();
    QVERIFY(phone->tap("昵称") && phone.enter("nickname", "大树") && phone->tap("保存") &&
            isTold("昵称保存成功"));
    QVERIFY(phone->tap("signature box") && phone.enter("signature", "慢慢长") && phone->tap("保存") &&
            isTold("个性签名保存成功"));
    QVERIFY(phone->tap("性别") && phone->tap("女") && isTold("性别保存成功"));
    // The upload gives the photo a new address. Comparing with the former one shows that the
    // profile really points to another picture.
    const QString formerPhoto = UserControl::profileOfCurrentUser().userHeadUrl;
    phone.platform.expireSessions();
    QVERIFY(phone->tap("头像") && phone->tap("从相册选取") && phone->tap("照片2") && phone->holds("选取"));
    phone->picture("corner-cut");
    QVERIFY(phone->tap("选取") && isTold("头像上传成功"));
    phone->picture("corner-profile");
    const QString photo = UserControl::profileOfCurrentUser().userHeadUrl;
    QVERIFY(photo != formerPhoto);

    phone.platform.forgetRequests();
    QVERIFY(phone.leave("头像") && phone->sees("大树") && phone->sees("慢慢长"));
    // Coming back from the profile form asks for the reader's comments exactly once.
    QTRY_COMPARE(phone.platform.requests("QueryAppMyComments").size(), 1);
    QVERIFY(phone.leave("personal header") && phone->sees("大树") && phone->sees("sex:nv"));
    // The mark that the push brought has gone from the row and from the tab after the visit to the
    // personal page.
    QVERIFY(!phone->item("point:reader") && !phone->item("point:我的"));
    // Polled, because the picture is loaded and stored some time after its address is known.
    QTRY_COMPARE(ImageStore::instance().storedSize(photo), QSize(200, 200));
    phone->picture("corner-more-changed");

    QVERIFY(phone->tap("menu:首页") && phone->tap(school) && phone->type("comment field", "好事") &&
            phone->tap("send"));
    QTRY_COMPARE(phone.platform.requests("SendCommentNew").size(), 1);
    // The comment carries the new nickname, so the changed profile is used for sending and not
    // just for display.
    QVERIFY(phone.platform.requests("SendCommentNew").last().body.contains(R"("sendName":"大树")"));
}

// An answer to a question asked before the save still holds the old nickname. It arrives after the
// save and must not overwrite the new one.
void TestSettings::lateProfileDoesNotBringTheOldNameBack()
{
    Person phone;
    const QString question = u"QueryAppUserInfo"_s;
    QVERIFY(logsInAsAshu(phone));
    phone.platform.fail(question, {platform::Failure::Late}, 1);
    phone.platform.forgetRequests();
    QVERIFY(startsAtHome(phone) && phone->tap("menu:我的") && phone->tap("user row"));
    QVERIFY(phone->tap("edit profile") && phone->tap("昵称") && phone.enter("nickname", "大树"));
    QVERIFY(phone->tap("保存") && isTold("昵称保存成功"));
    phone.platform.sendLateAnswers(); // from before the save
    // Two questions since the restart: the one whose answer was held back and one more. Only when
    // nothing is pending can no answer change the name any longer, so the comparison waits for
    // that.
    QTRY_COMPARE(phone.platform.requests(question).size(), 2);
    QVERIFY(Phone::waitFor([] { return NetEngine::sharedInstance()->pendingRequests() == 0; }));
    QCOMPARE(UserControl::profileOfCurrentUser().userName, "大树");
}

void TestSettings::profileThatFailedIsAskedForAgain_data()
{
    using Occasion = std::function<bool(Person &)>;
    // Each row carries a function that brings about one occasion for asking again. QFETCH has to
    // name the very same type, std::function<bool(Person &)>.
    QTest::addColumn<Occasion>("comes");
    QTest::newRow("own page") << Occasion([](Person &phone) {
        return phone->tap("menu:首页") && phone->holds(school) && phone->tap("menu:我的") &&
               phone->holds("user row");
    });
    QTest::newRow("back in front") << Occasion([](Person &) {
        // Goes through the background first, so that becoming active is a real change of state.
        AppState::pretend(AppState::State::Background);
        AppState::pretend(AppState::State::Active);
        return true;
    });
    QTest::newRow("comment") << Occasion([](Person &phone) {
        // Sending a comment is an occasion too, without any page being opened. The result of the
        // sending is not looked at.
        CommentSender::instance().send(u"好事"_s, {}, {u"n1"_s}, {}, phone.app(), [](const auto &) {});
        return true;
    });
}

void TestSettings::profileThatFailedIsAskedForAgain()
{
    QFETCH(std::function<bool(Person &)>, comes);
    const QString question = u"QueryAppUserInfo"_s;
    const auto isSettled = [] {
        return Phone::waitFor([] { return NetEngine::sharedInstance()->pendingRequests() == 0; });
    };
    Person phone;
    // No count is given, so the failure lasts until heal(). The answer is valid JSON with status
    // 200 but holds no profile.
    phone.platform.fail(question, {platform::Failure::Body, 200, "{}"});
    QVERIFY(startsAtHome(phone) && phone->tap("menu:我的") && phone->tap("未登陆") && logsIn(phone));
    QTRY_VERIFY(!phone.platform.requests(question).isEmpty());
    QVERIFY(phone->holds("user row") && isSettled());

    phone.platform.forgetRequests();
    QVERIFY(comes(phone) && isSettled());
    // While the service is ill, one occasion leads to one question and not to a series of retries.
    QCOMPARE(phone.platform.requests(question).size(), 1); // no more while the service is ill
    phone.platform.heal();
    QVERIFY(comes(phone));
    QTRY_COMPARE(UserControl::profileOfCurrentUser().userName, "阿树");
    // The count goes 1 for the occasion during the failure, 2 for the one after heal(), and stays
    // at 2 for this third one, because a profile that has arrived is not asked for again.
    QVERIFY(isSettled() && comes(phone) && isSettled());
    QCOMPARE(phone.platform.requests(question).size(), 2);
    QVERIFY(phone->tap("menu:我的") && phone->sees("阿树"));
}

void TestSettings::accountAndInterestsLieBehindTheSettings()
{
    Person phone;
    QVERIFY(logsInAsAshu(phone) && phone->tap("设置") && phone->losesSight("menu:我的"));
    QVERIFY(phone->tap("账号管理") && phone->holds("logout button"));
    QVERIFY(Phone::waitFor([] { return Hud::texts().isEmpty(); }) && phone.leave("logout button"));

    // Two tags are chosen and refused, as three are the least. The third makes the same button
    // succeed.
    QVERIFY(phone->tap("兴趣设置") && phone->tap("tag:骑行") && phone->tap("tag:摄影"));
    QCOMPARE(phone.answerTo("完成"), "请至少选择三项");
    QVERIFY(phone->tap("tag:园艺") && phone->tap("完成") && isTold("保存成功"));

    // Started anew, so the chosen tags must come from what was saved and not from the page that
    // was open.
    QVERIFY(startsAtHome(phone) && phone->tap("menu:我的") && phone->tap("设置") && phone->tap("兴趣设置"));
    QVERIFY(phone->sees("chosen:骑行") && phone->sees("chosen:摄影") && phone->sees("chosen:园艺"));
    QVERIFY(phone.leave("interests") && phone.leave("账号管理") && phone->sees("menu:我的"));
}

void TestSettings::switchesChangeWhatTheAppDoes()
{
    Person phone;
    QVERIFY(startsAtHome(phone));
    AppContext::shared().isNewLogin = AppContext::AlertsAllowed;
    // With the settings as they are at first, a push does raise an alert. This is the counterpart
    // to the check below, where the same kind of push must raise none.
    QVERIFY(getsPush(phone, "news " + homeHeadline) && Alert::current());
    Alert::current()->dismiss();

    QVERIFY(phone->tap("menu:我的") && phone->tap("设置") && phone->tap("switch:自动全屏"));
    QVERIFY(phone->tap("图片加载模式") && phone->tap("不加载") && phone.leave("不加载"));
    QVERIFY(phone->tap("新消息通知") && phone->tap("switch:弹窗消息") && phone.leave("弹窗消息"));
    QVERIFY(phone.leave("账号管理") && phone->tap("menu:首页") && phone->holds(school));
    // getsPush() returns only after the phone has acknowledged the push, so the missing alert is
    // not just a late one.
    QVERIFY(getsPush(phone, "news " + school) && !Alert::current());

    QVERIFY(phone->tap(school) && phone->holds("article page"));
    QTRY_VERIFY(!phone.platform.requests("GetNews").isEmpty());
    // The choice 不加载 reaches the platform as needImage=0 in the article's query.
    QVERIFY(phone.platform.requests("GetNews").last().query.contains("needImage=0"));
    QVERIFY(phone.leave("article page") && phone->holds(school));
    // Tests the switch 自动全屏: the list scrolls until the headline is gone, and the search field
    // must still be there.
    phone->swipe(0, -300);
    QVERIFY(phone->losesSight(homeHeadline) && phone->item("search"));
}

void TestSettings::listsFillAgainAfterAClearing()
{
    Person phone;
    // Pictures must be stored before the clearing, otherwise the empty folder afterwards would
    // prove nothing.
    QVERIFY(logsInAsAshu(phone) && Phone::waitFor(hasStoredPictures));
    QVERIFY(phone->tap("设置") && phone->tap("清除缓存") && phone->tap("确定"));
    QVERIFY(phone->sees("0M") && isTold("清除缓存成功") && !hasStoredPictures());
    QVERIFY(phone.leave("账号管理") && phone->tap("menu:首页") && phone->sees(school));
    phone->picture("corner-home-after-clearing");

    // After a restart the lists load and pictures are stored again. The name on the own page shows
    // that the clearing has not logged the reader out.
    QVERIFY(startsAtHome(phone) && phone->sees(school) && Phone::waitFor(hasStoredPictures));
    QVERIFY(phone->tap("menu:我的") && phone->sees("阿树"));
}

void TestSettings::tabOfAnAppWithoutAMenuDoesTheSame()
{
    Person phone;
    // Has to come before the start, which then shows the tab 更多 in place of 我的.
    useMenu({});
    QVERIFY(startsAtHome(phone) && phone->tap("menu:更多") && phone->tap("未登陆") && logsIn(phone));
    QVERIFY(phone->sees("阿树") && getsPush(phone, "comments 1") && phone->sees("point:reader"));
    phone->picture("corner-tab");
    QVERIFY(phone->tap("设置") && phone->losesSight("menu:更多") && phone.leave("账号管理"));

    QVERIFY(phone->tap("user row") && phone->holds("personal header"));
    // The login is ended from outside while the personal page is open. The notification is posted
    // by hand, and the page has to close by itself and leave the tab in its logged-out form.
    session()->endOfficialLogin(false);
    post(Notifications::loginOut);
    QVERIFY(phone->losesSight("personal header") && phone->sees("未登陆") && phone->sees("menu:更多"));
}

NEWS_TEST(TestSettings)
#include "tst_settings.moc"
