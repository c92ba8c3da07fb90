/*
 * Checks what the platform records about device, logins, app and places, by reading its behaviour
 * console. The tests pretend that the app goes to the background and comes back, since returning
 * is what yields a place. What is not delivered at once waits in the app and goes out with a later
 * login or a share.
 */
#include "HomeStory.h"
#include "TestMain.h"

#include <behaviour/SMCoreDataUtil.h>
#include <kit/device/AppState.h>
#include <session/SilentLogin.h>

// What the platform learns while somebody uses the app, who sees nothing of it.
class TestBehaviour : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void installationLoginsAndPlaceArrive();
    void shareSendsThePlacesThatWait();
};

void TestBehaviour::installationLoginsAndPlaceArrive()
{
    Story phone;
    const auto count = [&](const QString &pattern) {
        return phone.platform.console("behaviour").split('\n').filter(QRegularExpression(pattern)).size();
    };
    // Compares for equality, not for at least: two matching lines do not satisfy the default of
    // one.
    const auto learns = [&](const QString &pattern, int times = 1) {
        return Phone::waitFor([&] { return count(pattern) == times; });
    };
    const auto logIn = [] { SilentLogin::autoLogin(SilentLogin::Cause::Registration, "ashu", "lanwan3"); };
    AppState::pretend(AppState::State::Background);
    phone.start();
    QVERIFY(phone->sees("中小学早到校时间下周起推迟"));
    QVERIFY(learns("^device .*640X1136") && learns("^login .*guest-.*type 1, WiFi"));

    phone.start();
    AppState::pretend(AppState::State::Active);
    QVERIFY(learns("^app .*guest-.*version 3.2.0") && learns("^place .*guest-"));
    // Two starts, but one device record.
    QCOMPARE(count("^device"), 1);

    phone.platform.forgetRequests();
    phone.platform.fail("RecordUserLogin", {platform::Failure::Status}, 1);
    logIn();
    QVERIFY(Phone::waitFor([&] { return phone.platform.requests("RecordUserLogin").size() == 1; }));
    QVERIFY(count("ashu") == 0 && !Alert::current());
    logIn();
    // Two lines after one successful sending: the record that failed above has been kept and goes
    // along with this one.
    QVERIFY(learns("^login .*ashu .*type 0, WiFi", 2));
}

void TestBehaviour::shareSendsThePlacesThatWait()
{
    Story phone;
    const auto waiting = [] { return behaviourStore().fetch({CDEnLocation}).size(); };
    const auto arrived = [&] { return phone.platform.console("behaviour").count("place "); };
    const auto comeBack = [] {
        AppState::pretend(AppState::State::Background);
        AppState::pretend(AppState::State::Active);
    };
    AppState::pretend(AppState::State::Background);
    QVERIFY(HomeStory::startsAtHome(phone));
    comeBack();
    QVERIFY(Phone::waitFor([&] { return arrived() == 1 && waiting() == 0; }));
    // The second return leaves its place in the store instead of sending it, which gives the share
    // something to send.
    comeBack();
    QVERIFY(Phone::waitFor([&] { return waiting() == 1; }));

    QVERIFY(phone->tap("news:" + HomeStory::homeHeadline) && phone->tap("share"));
    // Opening the choice of ways to share sends nothing yet; picking one does.
    QCOMPARE(arrived(), 1);
    QVERIFY(phone->tap("share:微信"));
    QVERIFY(Phone::waitFor([&] { return arrived() == 2 && waiting() == 0; }));
}

NEWS_TEST(TestBehaviour)
#include "tst_behaviour.moc"
