/*
 * Plays an audio item through the shared bar on a simulated phone and checks when the bar plays,
 * pauses, hides, moves and goes away. AudioPhone starts a local platform that serves the sound,
 * puts a StandingSound in place of the real engine and offers its own bar as the shared one. A
 * test calls plays(), then changes the engine, the audio session, the keyboard or the screens and
 * looks at the bar. The clock is stopped, so timed steps wait for Clock::advance().
 */
#include "Elsewhere.h"
#include "Phone.h"
#include "TestMain.h"

#include <core/doors/FrameDoors.h>
#include <core/pictures/pager/PictureViewer.h>
#include <core/reading/AudioNews.h>
#include <core/records/News.h>
#include <core/state/Notifications.h>
#include <core/writing/input/InputBoxView.h>
#include <kit/NotificationCenter.h>
#include <kit/device/Device.h>
#include <kit/device/Keyboard.h>
#include <kit/screens/DrawerController.h>
#include <platform/Platform.h>
#include <session/Endpoints.h>

namespace {

// Ten minutes of sound that stand wherever they are put.
class StandingSound : public AudioEngine
{
public:
    // Reports success at once, whatever the bytes are. As play() and pause() do nothing, the
    // position changes through seek() alone and the tests can count on exact times.
    void open(const QByteArray &) override { Q_EMIT opened(); }
    void play() override {}
    void pause() override {}
    void seek(double seconds) override { m_position = seconds; }
    double duration() const override { return 600; }
    double position() const override { return m_position; }

private:
    double m_position = 0;
};

// A phone with the shared bar and whoever keeps it.
class AudioPhone : public AudioPlayerViewDelegate
{
public:
    AudioPhone()
    {
        if (!platform.listen()) qFatal("the platform does not start");
        Endpoints::setLocalPorts(platform.port());
        // Ownership leaves with the unique_ptr. The plain pointer in sound follows the newest
        // engine and must not be used once that engine is gone.
        AudioEngine::replace([this] { return std::unique_ptr<AudioEngine>(sound = new StandingSound); });
        bar.setDelegate(this);
        bar.setAudioPlayer(&player);
        FrameDoors::open().audioBar = [this] { return &bar; };
        news.newsUrl = u"http://file.localhost:%1/sound/tide.wav"_s.arg(platform.port());
    }
    void audioPlayerViewPlayFromHTTPSelected(AudioPlayerView *) override
    {
        NotificationCenter::instance().post(Notifications::audioTrackChosen);
    }
    bool plays()
    {
        AudioNews::shared().play(news);
        // The button is named after what it would do, so "pause audio" on screen means that the
        // sound plays.
        return phone.sees("pause audio");
    }

    // Members are destroyed from the last to the first, so the phone goes before the bar and the
    // player, and the platform outlives them all.
    platform::Platform platform{QString()};
    AudioEngine *sound = nullptr;
    AudioPlayer player;
    AudioPlayerView bar{&player};
    News news;
    Phone phone{elsewhere("听闻")};
};

const QString offline = u"网络连接失败啦！请连接网络"_s;

} // namespace

// The bar with which audio items are played.
class TestAudioBar : public NewsTest
{
    Q_OBJECT
    void beforeEach() override
    {
        Device::values() = {};
        Clock::stopAt(Clock::now());
    }

private Q_SLOTS:
    // Qt Test calls this after each test function, failed ones included, so a stopped clock is not
    // left behind.
    void cleanup() { Clock::stopAt({}); }
    void playsSeeksAndEnds();
    void interruptionsPauseOnlyWhatPlays();
    void failuresAreToldOnce();
    void makesRoom();
    void sitsOnWhatIsSeenAtTheBottom();
    void staysOutOfDrawerAndViewer();
    void pausedBarIsSwipedAway();
};

void TestAudioBar::playsSeeksAndEnds()
{
    AudioPhone audio;
    QVERIFY(audio.plays());
    // The label cuts the fraction off: 65.4 seconds read 01:05, and the 600 seconds of the whole
    // read 10:00.
    audio.sound->seek(65.4);
    Clock::advance(250);
    QVERIFY(audio.phone.sees("01:05") && audio.phone.sees("10:00"));

    // The refresh leaves a held slider alone; its right end lies a second before the end.
    audio.phone.drag({100, 530}, {319, 530});
    QCOMPARE(audio.player.progress(), 599);
    audio.sound->seek(10);
    Clock::advance(250);
    QCOMPARE(audio.phone.item("audio position")->property("value"), 600);
    audio.phone.release({319, 530});

    QVERIFY(audio.phone.tap("pause audio") && audio.phone.sees("play audio"));
    QVERIFY(!AudioNews::shared().isPlaying(audio.news.newsUrl));
    QVERIFY(audio.plays()); // from its row: it goes on
    // Pausing and playing again needs one request in all, since the loaded sound is kept.
    QCOMPARE(audio.platform.requests().size(), 1);

    int told = 0;
    NotificationCenter::instance().observe(Notifications::audioStateChanged, &audio.bar,
                                           [&](const Notification &) { ++told; });
    Q_EMIT audio.sound->ended();
    Clock::advance(1'000);
    QCOMPARE(told, 1);
    QCOMPARE(audio.bar.progessLabel(), "00:00");
    QVERIFY(audio.phone.losesSight("audio bar"));
    QVERIFY(audio.plays());
}

void TestAudioBar::interruptionsPauseOnlyWhatPlays()
{
    AudioPhone audio;
    AudioSession &session = AudioSession::instance();
    QVERIFY(audio.plays());
    session.interrupt(true);
    QVERIFY(!audio.bar.isPlaying());
    session.interrupt(false);
    session.changeRoute("Headphone");
    QVERIFY(audio.bar.isPlaying());

    const QObject voice, recording;
    session.claim(&voice, true);
    session.claim(&recording, true);
    // Two objects claimed the session, and giving up one claim is not enough: the bar plays again
    // when the last claim is gone.
    session.claim(&voice, false);
    QVERIFY(!audio.bar.isPlaying());
    session.claim(&recording, false);
    QVERIFY(audio.bar.isPlaying());

    // The change to the speaker pauses the bar. An interruption that comes afterwards did not
    // cause that pause, so its end must not start the sound.
    session.changeRoute("Speaker");
    for (const bool begins : {true, false}) {
        session.interrupt(begins);
        QVERIFY(!audio.bar.isPlaying());
    }
}

void TestAudioBar::failuresAreToldOnce()
{
    AudioPhone audio;
    // One request fails and later ones pass, which is why plays() succeeds further down.
    audio.platform.fail("*", {platform::Failure::Status, 404}, 1);
    QTest::ignoreMessage(QtWarningMsg, QRegularExpression("cannot be played"));
    AudioNews::shared().play(audio.news);
    QVERIFY(audio.bar.isLoading());
    QTRY_COMPARE(Hud::texts(), QStringList(offline));
    QVERIFY(!audio.bar.isLoading() && audio.phone.losesSight("audio bar"));
    // Gives the first notice time to go, so that the same text seen below has to be a new one.
    Clock::advance(3'000);

    QVERIFY(audio.plays());
    Device::values().connection = Device::Connection::None;
    QVERIFY(audio.phone.tap("pause audio") && audio.phone.sees(offline));
    QVERIFY(audio.bar.isPlaying());
}

void TestAudioBar::makesRoom()
{
    AudioPhone audio;
    QVERIFY(audio.plays());
    auto *panel = new ViewController;
    // The panel is announced before it is added; the bar returns when the panel leaves its
    // carrier.
    AudioNews::shared().makeRoomFor(panel);
    audio.phone.window()->root()->addChild(panel);
    QVERIFY(audio.phone.losesSight("audio bar"));
    panel->leaveCarrier();
    QVERIFY(audio.phone.sees("audio bar"));
    Keyboard::instance().show();
    QVERIFY(audio.phone.losesSight("audio bar") && audio.bar.isPlaying());
    Keyboard::instance().hide();
    QVERIFY(audio.phone.sees("audio bar"));
}

void TestAudioBar::sitsOnWhatIsSeenAtTheBottom()
{
    AudioPhone audio;
    ViewController *root = audio.phone.window()->root();
    QVERIFY(audio.plays());
    // The bottom lies at 508 + 54 = 562, which is 6 above the screen's end at 568. A box at 518
    // lifts it to 512 and one at 468 to 462, with the same gap of 6. The cover hides both boxes,
    // so 562 holds until it leaves.
    QCOMPARE(audio.bar.frame(), QRectF(10, 508, 300, 54));
    root->addChild(new InputBoxView({0, 518, 320, 50}));
    QTRY_COMPARE(audio.bar.frame().bottom(), 512);
    root->addChild(new InputBoxView({0, 468, 320, 50}));
    QTRY_COMPARE(audio.bar.frame().bottom(), 462);

    ViewController *cover = elsewhere("盖住");
    root->addChild(cover);
    QTRY_COMPARE(audio.bar.frame().bottom(), 562);
    cover->leaveCarrier();
    QTRY_COMPARE(audio.bar.frame().bottom(), 462);
}

void TestAudioBar::staysOutOfDrawerAndViewer()
{
    AudioPhone audio;
    auto *drawer = new DrawerController(elsewhere("中"), elsewhere("左"));
    audio.phone.window()->setRoot(drawer);
    QVERIFY(audio.plays());
    drawer->openLeft();
    QVERIFY(audio.phone.losesSight("audio bar"));
    drawer->close();
    QVERIFY(audio.phone.sees("audio bar"));

    auto *viewer = new PictureViewer({}, 0);
    drawer->addChild(viewer);
    QVERIFY(audio.phone.losesSight("audio bar") && audio.bar.isPlaying());
    viewer->leaveCarrier();
    QVERIFY(audio.phone.sees("audio bar"));
}

void TestAudioBar::pausedBarIsSwipedAway()
{
    AudioPhone audio;
    const auto restsInPlace = [&] {
        return audio.phone.holds("audio bar") && audio.phone.item("audio bar")->x() == 0;
    };
    QVERIFY(audio.plays());
    audio.sound->seek(65);
    // While the sound plays, even a swipe of 180 leaves the bar in place. Once paused, 40 is too
    // short and the bar returns to x = 0, whereas 162 takes it away.
    audio.phone.swipe({100, 552}, {280, 552});
    QVERIFY(restsInPlace() && audio.bar.isPlaying());
    QVERIFY(audio.phone.tap("pause audio"));
    audio.phone.swipe({100, 552}, {140, 552});
    QVERIFY(restsInPlace() && audio.bar.isPaused());

    audio.phone.swipe({38, 535}, {200, 535}); // from its button
    QTRY_VERIFY(!audio.bar.carrier());
    QVERIFY(!audio.player.isBusy());
    QVERIFY(audio.plays() && restsInPlace());
    // Swiping the bar away drops the loaded sound, so playing again makes a second request, unlike
    // a mere pause.
    QCOMPARE(audio.platform.requests().size(), 2); // from the beginning
}

NEWS_TEST(TestAudioBar)
#include "tst_audiobar.moc"
