/*
 * Drives the device services on a stopped clock, so that playback, location updates and banners
 * move by exact milliseconds instead of real waiting. A test connects lambdas or signal spies,
 * calls the service, advances the clock and compares the complete list of what was heard, which
 * catches surplus signals as well as missing ones. Steps that depend on the network or the event
 * loop use the QTRY macros, which do wait in real time. Many of the services are singletons or
 * keep static settings, so what a test changes there has to be put back for the tests after it.
 */
#include "Peer.h"
#include "Phone.h"
#include "TestMain.h"

#include <QSignalSpy>
#include <QWindow>
#include <kit/Clock.h>
#include <kit/device/AppState.h>
#include <kit/device/AudioPlayer.h>
#include <kit/device/Keyboard.h>
#include <kit/device/LocalNotifications.h>
#include <kit/device/Location.h>
#include <kit/device/PhotoAlbum.h>
#include <kit/device/RemoteNotifications.h>
#include <kit/device/SystemSounds.h>
#include <kit/dialogs/Banner.h>
#include <kit/storage/Files.h>
#include <malloc.h>

namespace {

// The moment at which beforeEach stops the clock. Times compared in the tests are counted from
// here.
const QDateTime noon = QDateTime::fromString(u"2014-05-06T12:00:00"_s, Qt::ISODate);

// Four seconds of silence.
QByteArray soundFile()
{
    // One byte per sample and one channel, so 8000 * 4 = 32000 bytes last 4 seconds. The playback
    // test relies on this length.
    constexpr int rate = 8000, size = rate * 4;
    // Writes the low byte first, as WAV demands: number(8000, 2) gives the bytes 40 1F.
    const auto number = [](int value, int bytes) {
        QByteArray text;
        for (int i = 0; i < bytes; ++i) text.append(char(value >> 8 * i));
        return text;
    };
    // The RIFF size counts everything after its own field: 36 bytes of remaining header plus the
    // samples. The rate appears twice because bytes per second equal samples per second at one
    // byte a sample. Unsigned 8-bit sound has its middle at 0x80, so zeros here would not be
    // silence.
    return "RIFF" + number(36 + size, 4) + "WAVEfmt " + number(16, 4) + number(1, 2) + number(1, 2) +
           number(rate, 4) + number(rate, 4) + number(1, 2) + number(8, 2) + "data" + number(size, 4) +
           QByteArray(size, '\x80');
}

} // namespace

// QtTest runs the slots in the order of their declaration, within one process. A singleton changed
// by one test is therefore seen by the next.
class TestServices : public NewsTest
{
    Q_OBJECT
    void beforeEach() override { Clock::stopAt(noon); }

private Q_SLOTS:
    // QtTest calls this after each test function, a failed one included, so a stopped clock does
    // not outlast its test.
    void cleanup() { Clock::stopAt({}); }
    void soundPlaysThroughItsStates();
    void soundThatCannotBeHadIsAnError();
    void laterSoundReplacesTheEarlier();
    void albumKeepsPicturesOnly();
    void placeIsFoundOnceOrNot();
    void positionNeedsThePermission();
    void appTellsWhenItComesAndGoes();
    void keyboardFollowsTheFocus();
    void systemSoundsArePlayed();
    void playedSoundsLeaveNoMemoryBehind();
    void localNotificationsComeBackToTheApp();
    void remoteNotificationsTellWhetherTheyWereTapped();
    void newestBannerWaitsForTheOneThatShows();
};

// Follows one sound from request to end. The clock stands still while the file loads, so progress
// counts just what Clock::advance adds.
void TestServices::soundPlaysThroughItsStates()
{
    using State = AudioPlayer::State;
    Peer peer([](const QByteArray &) { return Peer::page(soundFile(), "Content-Type: audio/wav\r\n"); });
    AudioPlayer player;
    QList<State> states;
    QList<AudioPlayer::InternalState> internal;
    connect(&player, &AudioPlayer::stateChanged, this, [&](State state) { states += state; });
    connect(&player, &AudioPlayer::internalStateChanged, this, [&](auto state) { internal += state; });
    QSignalSpy begun(&player, &AudioPlayer::startedPlaying), ended(&player, &AudioPlayer::finishedPlaying);
    player.play(peer.address("a.wav", "news.localhost"));
    // The length is known once the file has arrived; until then the duration reads 0.
    QCOMPARE(player.state(), State::Running);
    QCOMPARE(player.duration(), 0.0);
    QTRY_COMPARE(player.state(), State::Playing);
    QCOMPARE(player.duration(), 4.0);
    Clock::advance(1500);
    QCOMPARE(player.progress(), 1.5);
    player.pause();
    // A minute passes during the pause and must not count: progress stays at 1.5.
    Clock::advance(60'000);
    QCOMPARE(player.progress(), 1.5);
    player.resume();
    // From 3 seconds, 500 ms lead to 3.5 and another 500 ms to 4.0, the full length, where the
    // sound ends by itself.
    player.seekToTime(3);
    Clock::advance(500);
    QCOMPARE(player.progress(), 3.5);
    QVERIFY(ended.isEmpty());
    Clock::advance(500);
    QCOMPARE(ended.size(), 1);
    QCOMPARE(begun.size(), 1);
    // Seeking adds no state of its own, and resuming does not count as a second start.
    QCOMPARE(states,
             QList<State>({State::Running, State::Playing, State::Paused, State::Playing, State::Stopped}));
    using Internal = AudioPlayer::InternalState;
    // Compares the way up to the first playing moment; the internal states that follow are left
    // open.
    QCOMPARE(internal.mid(0, 3), QList<Internal>({Internal::WaitingForData, Internal::WaitingForQueueToStart,
                                                  Internal::Playing}));
}

void TestServices::soundThatCannotBeHadIsAnError()
{
    // Two ways to fail on the server's side: a page that arrives but holds no sound, and a 404.
    // The third address in the loop does not lead to this peer at all.
    Peer peer([](const QByteArray &request) {
        return request.contains("/page") ? Peer::page("<html>no sound</html>")
                                         : Peer::page("", "", "404 Not Found");
    });
    for (const QString &address : {peer.address("missing"), peer.address("page"), u"http://127.0.0.1:1/"_s}) {
        AudioPlayer player;
        QSignalSpy errors(&player, &AudioPlayer::encounteredError);
        // Has to come before play(). QtTest also fails the test if the expected warning does not
        // appear, so each failure must be logged as well as signalled.
        QTest::ignoreMessage(QtWarningMsg, QRegularExpression(u"cannot be played"_s));
        player.play(address);
        QTRY_COMPARE(player.state(), AudioPlayer::State::Error);
        QCOMPARE(errors.size(), 1);
        QCOMPARE(player.duration(), 0.0);
    }
}

// Covers calls that overtake each other: a second play() during the first, a pause() before the
// data is there, and a repeated stop().
void TestServices::laterSoundReplacesTheEarlier()
{
    Peer peer([](const QByteArray &request) {
        return request.contains("/slow") ? Peer::silence() : Peer::page(soundFile());
    });
    AudioPlayer player;
    QSignalSpy begun(&player, &AudioPlayer::startedPlaying);
    player.play(peer.address("slow"));
    player.play(peer.address("a"));
    player.pause(); // before there is anything to hear
    QSignalSpy(&player, &AudioPlayer::finishedBuffering).wait(5000);
    // Gives a player that wrongly starts after buffering the time to do so before the state is
    // checked.
    QTest::qWait(50);
    QCOMPARE(player.state(), AudioPlayer::State::Paused);
    player.resume();
    QTRY_COMPARE(player.state(), AudioPlayer::State::Playing);
    // The signal carries the address, which proves that the slow sound never started and that the
    // pause held back the other one until resume().
    QCOMPARE(begun, QList<QVariantList>{{peer.address("a")}});
    player.stop();
    player.stop();
    // Longer than the sound lasts, so a playback that went on in secret would show.
    Clock::advance(10'000);
    QCOMPARE(player.state(), AudioPlayer::State::Stopped);

    QSignalSpy routes(&AudioSession::instance(), &AudioSession::routeChanged);
    // Three calls but two signals: naming the current route again is no change.
    for (const char *route : {"Headphone", "Headphone", "Speaker"})
        AudioSession::instance().changeRoute(route);
    QCOMPARE(routes, QList<QVariantList>({{"Headphone"}, {"Speaker"}}));
}

// Checks what the album accepts, what it lists and that a withdrawn permission hides pictures
// without deleting them.
void TestServices::albumKeepsPicturesOnly()
{
    QImage image(4, 3, QImage::Format_RGB32);
    image.fill(Qt::blue);
    QVERIFY(PhotoAlbum::save(image));
    // The two pictures need different file names even though the clock has not moved; otherwise
    // the second would overwrite the first and the count below would be 1.
    QVERIFY(PhotoAlbum::save(image)); // within the same second
    QVERIFY(!PhotoAlbum::save(QByteArray("<html>")) && !PhotoAlbum::save(QImage()));
    // Put into the folder past PhotoAlbum, so the listing itself has to leave it out.
    Files::replace(Files::album() + u"/note.txt"_s, "no picture");
    const QStringList pictures = PhotoAlbum::pictures();
    QCOMPARE(pictures.size(), 2);
    QCOMPARE(QImage::fromData(Files::read(pictures.first())).size(), image.size());
    PhotoAlbum::setAccess(Access::Denied);
    QVERIFY(!PhotoAlbum::save(image) && PhotoAlbum::pictures().isEmpty());
    // The same two pictures are back, and later tests find the access open again.
    PhotoAlbum::setAccess(Access::Authorized);
    QCOMPARE(PhotoAlbum::pictures().size(), 2);
}

// A search that finds a place ends itself, one that finds nothing goes on, and a failure is
// reported once.
void TestServices::placeIsFoundOnceOrNot()
{
    Location location;
    QStringList places;
    connect(&location, &Location::found, this, [&](const Place &place) {
        places += place.state + u'|' + place.subLocality + u'|' + place.thoroughfare;
    });
    QSignalSpy updates(&location, &Location::updated), failures(&location, &Location::failed);
    location.start();
    QVERIFY(location.isRunning() && places.isEmpty());
    // Ten seconds would be enough for several updates; a single one shows that the search stopped
    // at the first place.
    Clock::advance(10'000);
    QCOMPARE(places, QStringList(u"江南省|临江区|梧桐路"_s));
    QCOMPARE(updates.size(), 1);
    QVERIFY(!location.isRunning());

    location.start();
    // Stopped before the clock moves, so this run must add no update.
    location.stop();
    Clock::advance(10'000);
    Location::setOutcome(Location::Outcome::Nothing);
    location.start();
    Clock::advance(6'000);
    // One update from the first run, none from the stopped one and six from these six seconds make
    // 7.
    QCOMPARE(updates.size(), 7);
    QVERIFY(location.isRunning());
    // Changed while the search is still running, which then fails once although ten more seconds
    // pass.
    Location::setOutcome(Location::Outcome::Failure);
    Clock::advance(10'000);
    QCOMPARE(failures.size(), 1);
    // The outcome is static and would otherwise make the next test's searches fail.
    Location::setOutcome(Location::Outcome::Found);
    QCOMPARE(places.size(), 1);
}

void TestServices::positionNeedsThePermission()
{
    using enum Location::Permission;
    // Refusals stand between permissions that work, so a position left over from the round before
    // would be noticed. The last value allows positions and stays in force after the test.
    for (const auto &[permission, comes] : {std::pair{NotDetermined, true},
                                            {Denied, false},
                                            {WhileInUse, true},
                                            {ServicesOff, false},
                                            {Always, true}}) {
        Location::setPermission(permission);
        Location location;
        location.start();
        Clock::advance(1'000);
        const GeoPosition last = Location::lastPosition();
        // A position bears the time of the stopped clock. After a refusal both time and
        // coordinates must be blank, not the last known ones.
        QCOMPARE(last.time, comes ? Clock::now() : QDateTime());
        QCOMPARE(QPointF(last.longitude, last.latitude), comes ? QPointF(117.4876, 30.6512) : QPointF());
    }
}

// Writes + for becoming active and - for resigning, so one string shows order and number of the
// calls.
void TestServices::appTellsWhenItComesAndGoes()
{
    using enum AppState::State;
    AppState::pretend(Active);
    QString heard;
    auto listener = std::make_unique<QObject>();
    AppState::whenBecameActive(listener.get(), [&] { heard += u'+'; });
    AppState::whenResignsActive(listener.get(), [&] { heard += u'-'; });
    QTRY_COMPARE(heard, u"+"_s); // the launch
    // The first Active repeats the present state and is silent. Inactive gives -, Background after
    // it nothing, Active + and the direct step to Background -, which makes +-+- with the launch.
    for (const AppState::State state : {Active, Inactive, Background, Active, Background})
        AppState::pretend(state);
    QCOMPARE(heard, u"+-+-"_s);
    // Quitting is told as resigning even though the app is already in the background.
    QMetaObject::invokeMethod(qGuiApp, "aboutToQuit");
    QCOMPARE(heard, u"+-+--"_s);

    // Ends the pretence, so that the activation of a real window decides from here on.
    AppState::pretend({});
    heard.clear();
    QWindow window;
    window.show();
    window.requestActivate();
    QTRY_COMPARE(heard, u"+"_s);
    // The listener goes before the window is hidden, so that hiding adds nothing to what was
    // heard.
    listener.reset();
    window.hide();
}

// Records each show and hide with its height. The list grows through the whole test, and the later
// checks look at its tail with mid().
void TestServices::keyboardFollowsTheFocus()
{
    Keyboard &keyboard = Keyboard::instance();
    keyboard.setOwnHeight(216);
    QStringList moments;
    connect(&keyboard, &Keyboard::willShow, this,
            [&](double height) { moments += u"show %1"_s.arg(height); });
    connect(&keyboard, &Keyboard::willHide, this,
            [&](double height) { moments += u"hide %1"_s.arg(height); });
    Phone phone(new ViewController);
    QQmlComponent component(phone.view()->engine());
    component.setData(R"(import QtQuick
        import News.Kit
        Column {
            property ViewController board
            TextInput { objectName: "a"; width: 100; height: 30 }
            TextEdit { objectName: "b"; width: 100; height: 30; InputView.screen: parent.board }
            PhoneServicesLayer { width: 320; height: 400 }
        })",
                      QUrl());
    // setParentItem gives a visual parent but no owner, so the form is held here. Declared after
    // the phone, it is destroyed before the phone's engine.
    const std::unique_ptr<QQuickItem> form(qobject_cast<QQuickItem *>(component.create()));
    form->setParentItem(phone.view()->contentItem());
    ViewController board;
    board.setFrame({0, 0, 320, 240});

    QVERIFY(phone.tap("a"));
    QCOMPARE(moments, QStringList("show 216"));
    // Moving the focus between two fields that use the same keys leaves the keyboard up: no second
    // "show" is recorded.
    QVERIFY(phone.tap("b"));
    keyboard.dismiss();
    QCOMPARE(moments, QStringList({"show 216", "hide 216"}));
    QVERIFY(!phone.item("b")->hasActiveFocus());

    // The binding in the second field hands this controller to the keyboard as input view; its
    // frame is 240 high, hence "show 240".
    form->setProperty("board", QVariant::fromValue(&board));
    QVERIFY(phone.tap("b"));
    QCOMPARE(moments.mid(2), QStringList("show 240"));
    QVERIFY(board.hasAppeared());
    // Changing the input view under a focused field shows the new height at once, without a "hide"
    // in between.
    form->setProperty("board", QVariant::fromValue<ViewController *>(nullptr)); // back to the keys
    QCOMPARE(moments.mid(3), QStringList("show 216"));
    QVERIFY(!board.hasAppeared());
    keyboard.dismiss();
    QVERIFY(!keyboard.isShown());

    keyboard.show(&board); // as a test without any window does it
    keyboard.dismiss();
    // Five entries came before: show and hide 216, show 240, show 216 and hide 216. The pair made
    // without a window starts at index 5.
    QCOMPARE(moments.mid(5), QStringList({"show 240", "hide 240"}));
    keyboard.setOwnHeight(0);
}

void TestServices::systemSoundsArePlayed()
{
    SystemSounds::play(SystemSounds::newItem);
    SystemSounds::play(SystemSounds::vibration);
    // An exact comparison, so it needs an empty record at the start; forget() leaves one for
    // others.
    QCOMPARE(SystemSounds::played(), QList<int>({1106, 4095}));
    SystemSounds::forget();
    QVERIFY(SystemSounds::played().isEmpty());
}

// Opens many sounds on one engine and compares the heap before and after.
void TestServices::playedSoundsLeaveNoMemoryBehind()
{
    constexpr int sounds = 100, kilobyte = 1024;
    const std::unique_ptr<AudioEngine> engine = AudioEngine::make();
    const QSignalSpy opened(engine.get(), &AudioEngine::opened);
    const auto openTimes = [&](int times) {
        for (int time = 0; time < times; ++time) engine->open(soundFile());
        // glibc's count of allocated bytes, taken right after the last open().
        return mallinfo2().uordblks;
    };
    // The first five sounds let one-time allocations happen before the baseline is read. The
    // declarators are initialised from left to right, so the order is certain.
    const size_t before = openTimes(5), after = openTimes(sounds);
    // Allows 100 * 5 * 1024 = 512000 bytes. A file has 32044 bytes, so keeping all hundred would
    // take about 3.2 million. The sum stands on the right because the unsigned difference would
    // wrap if the heap had shrunk.
    QVERIFY2(after < before + sounds * 5 * kilobyte, qPrintable(QString::number(after - before)));
    QTRY_COMPARE(opened.size(), 5 + sounds);
}

// A notification reaches the app at once when it is active; in the background it stays pending
// until tapped.
void TestServices::localNotificationsComeBackToTheApp()
{
    LocalNotifications &notifications = LocalNotifications::instance();
    QStringList told;
    connect(&notifications, &LocalNotifications::received, this, [&](const LocalNotification &notification) {
        // The state at the moment of delivery tells a tap from an arrival: during a tap the app
        // counts as inactive.
        told += notification.userInfo.value("messageid").toString() +
                (AppState::now() == AppState::State::Inactive ? " tapped" : "");
    });
    AppState::pretend(AppState::State::Active);
    const int first = notifications.schedule("红包消息", {{"messageid", "1"}});
    AppState::pretend(AppState::State::Background);
    const int second = notifications.schedule("红包消息", {{"messageid", "2"}});
    notifications.schedule("红包消息", {{"messageid", "3"}});
    QCOMPARE(told, QStringList("1"));
    notifications.cancel(first);
    // The first one was already delivered and is cancelled, so tapping it tells nothing. The
    // second answers to its first tap alone, which leaves the third pending.
    notifications.tap(first);
    notifications.tap(second);
    notifications.tap(second);
    QCOMPARE(told, QStringList({"1", "2 tapped"}));
    QCOMPARE(notifications.pending().size(), 1);
    notifications.cancelAll();
    QVERIFY(notifications.pending().isEmpty());
    // The inactive state lasts just as long as the tap.
    QCOMPARE(AppState::now(), AppState::State::Background);
    AppState::pretend({});
}

void TestServices::remoteNotificationsTellWhetherTheyWereTapped()
{
    RemoteNotifications &notifications = RemoteNotifications::instance();
    QByteArrayList tokens;
    connect(&notifications, &RemoteNotifications::registered, this,
            [&](const QByteArray &token) { tokens += token; });
    notifications.registerDevice();
    // The answer comes through the event loop and not inside the call, so callers may connect and
    // register in any order within one function.
    QVERIFY(tokens.isEmpty());
    notifications.registerDevice();
    QTRY_COMPARE(tokens.size(), 2);
    // Registering twice gives two answers with the same token.
    QVERIFY(tokens.first().size() == 32 && tokens.first() == tokens.last());
    QSignalSpy failures(&notifications, &RemoteNotifications::registrationFailed);
    notifications.setAvailable(false);
    notifications.registerDevice();
    QTRY_COMPARE(failures.size(), 1);
    notifications.setAvailable(true);

    QStringList told;
    connect(&notifications, &RemoteNotifications::received, this, [&](const QJsonObject &payload) {
        told += payload.value("type").toString() +
                (AppState::now() == AppState::State::Inactive ? " tapped" : "");
    });
    AppState::pretend(AppState::State::Active);
    notifications.deliver({{"type", "New"}}, false);
    // The flag marks a tap, seen by the receiver as the inactive state, just as with local
    // notifications.
    notifications.deliver({{"type", "New"}}, true);
    AppState::pretend({});
    QCOMPARE(told, QStringList({"New", "New tapped"}));
    QVERIFY(RemoteNotifications::payloadIn({}).isEmpty());
}

// While a banner shows, one place is kept for the next, and a newer message takes it from an older
// one.
void TestServices::newestBannerWaitsForTheOneThatShows()
{
    Banner &banner = Banner::instance();
    Phone phone(new ViewController);
    QQmlComponent component(phone.view()->engine());
    component.setData("import News.Kit\nPhoneServicesLayer { width: 320; height: 568 }", QUrl());
    const std::unique_ptr<QQuickItem> layer(qobject_cast<QQuickItem *>(component.create()));
    layer->setParentItem(phone.view()->contentItem());
    banner.show({"您有一条新评论", {}, "article", Qt::white});
    // None of these thirty may appear. Shown in turn for two seconds each, they would hold back
    // the last one for another minute.
    for (int missed = 0; missed < 30; ++missed) banner.show({"旧消息", {}, "article", Qt::white});
    banner.show({"临江区今天下雨", "请带好雨伞，注意路上的积水。", "article", Qt::white}, 3'000);
    QVERIFY(phone.sees("您有一条新评论"));
    Clock::advance(1'999);
    QCOMPARE(banner.text(), u"您有一条新评论"_s);
    // The 2000th millisecond: the first banner gives way and the newest follows directly.
    Clock::advance(1);
    QVERIFY(phone.sees("请带好雨伞，注意路上的积水。"));
    QVERIFY(phone.holds("banner"));
    phone.picture("banner");
    // The newest was given 3'000 ms of its own, counted from its appearance and not from the call.
    Clock::advance(3'000);
    QVERIFY(!banner.isShown());
    QVERIFY(phone.losesSight("临江区今天下雨"));
}

NEWS_TEST(TestServices)
#include "tst_services.moc"
