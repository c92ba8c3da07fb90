/*
 * Exercises chat voices from microphone to loudspeaker: converting sound to speech samples,
 * packing it as AMR, recording while the bar is held, and playing stored or fetched voices. A 400
 * Hz tone serves as the sound throughout, so a result can be recognised by pitch and loudness
 * after lossy coding. Recording tests drive a RecordingStand with mouse events and a stopped clock
 * they advance themselves, while conversion and loading may finish on other threads and are waited
 * for. The player is a shared instance, so it is stopped after each test.
 */
#include "../input/BarStand.h"
#include "TestMain.h"

#include <QDir>
#include <QSignalSpy>
#include <QThreadPool>
#include <chat/voice/AVPlay.h>
#include <chat/voice/Amr.h>
#include <chat/voice/ChatVoiceRecorderVC.h>
#include <chat/voice/ViewInfo.h>
#include <kit/device/AudioPlayer.h>
#include <kit/storage/Files.h>
#include <numbers>
#include <platform/Platform.h>
#include <platform/server/Services.h>

namespace {

using Outcome = RecordedVoice::Outcome;

// Of 400 Hz, at -18 dB.
Speech::Samples tone(double seconds, int rate = Speech::rate)
{
    Speech::Samples samples;
    // A peak of 5800 out of 32768 has an RMS of about 4101, or 0.125 of full scale, which is -18
    // dB. One second at the default rate gives 8000 samples.
    for (int i = 0; i < seconds * rate; ++i)
        samples << qint16(5800 * std::sin(2 * std::numbers::pi * 400 * i / rate));
    return samples;
}

bool isTheTone(const Speech::Samples &samples)
{
    int rises = 0;
    // Each upward crossing of zero marks one period, so 400 crossings in 8000 samples give 400 Hz.
    // The margins of 40 Hz and 3 dB leave room for coding loss. With no samples the pitch is not a
    // number, and the comparison fails as it should.
    for (qsizetype i = 1; i < samples.size(); ++i) rises += samples[i - 1] < 0 && samples[i] >= 0;
    const double pitch = double(rises) * Speech::rate / double(samples.size());
    return qAbs(pitch - 400) < 40 && qAbs(Speech::averagePower(samples) + 18) < 3;
}

QByteArray voiceOf(double seconds) { return Amr::fromWave(Speech::toWave(tone(seconds))); }

void finishBackgroundWork()
{
    // The order matters: once the pool is idle, the events its tasks have posted to this thread
    // are waiting, and processEvents delivers them.
    QThreadPool::globalInstance()->waitForDone();
    QCoreApplication::processEvents();
}

// The bar in record mode, with a recorder.
struct RecordingStand : BarStand
{
    RecordingStand()
    {
        const QString file = Files::home() + "/tone.wav";
        // QVERIFY would merely return from the constructor and let the test go on without sound,
        // so a failure ends the program.
        if (!Files::replace(file, Speech::toWave(tone(1))) || !Microphone::playFile(file)) qFatal("no tone");
        recorder.serve(bar.recordBar());
        QObject::connect(&recorder, &ChatVoiceRecorderVC::recordFinish,
                         [this](const RecordedVoice &voice) { voices << voice; });
        bar.onRecordSwitch();
    }
    void hold(int milliseconds)
    {
        QTest::mousePress(phone.view(), Qt::LeftButton, {}, onBar);
        // A press counts as a hold after 500 ms, so the argument is the time held beyond that. A
        // negative one stays below it: -300 leaves 200 ms, and no recording starts.
        Clock::advance(500 + milliseconds);
    }
    // Of the holds since it was last asked, when their overlays have gone.
    QList<Outcome> outcomes()
    {
        // Voices are reported after their overlay has gone, so time must pass first, and then the
        // background work must be delivered. The told index remembers what was already returned,
        // which makes a second call show only new reports.
        Clock::advance(1300);
        finishBackgroundWork();
        QList<Outcome> outcomes;
        for (; told < voices.size(); ++told) outcomes << voices[told].outcome;
        return outcomes;
    }

    const QPoint onBar{150, 543};
    ChatVoiceRecorderVC recorder;
    QList<RecordedVoice> voices;
    qsizetype told = 0;
};

} // namespace

class TestVoices : public NewsTest
{
    Q_OBJECT
    void beforeEach() override { Clock::stopAt(QDateTime({2026, 5, 4}, {12, 0})); }

    AVPlay *m_player = AVPlay::sharedInstance();

    bool plays(const QString &id)
    {
        // Starting may take a while, so the id is polled. An empty id waits for the end of
        // playing.
        return Phone::waitFor([&] { return m_player->playingId() == id; });
    }
    bool staysSilent()
    {
        // Outstanding work is finished first, so that a voice still being prepared cannot start
        // after the check. No engine may be left under the player either.
        finishBackgroundWork();
        return m_player->playingId().isEmpty() && m_player->findChildren<AudioEngine *>().isEmpty();
    }

private Q_SLOTS:
    // The player outlives each test, and a voice still playing would carry over into the next one.
    void cleanup() { m_player->stopPlay(); }

    void anyInputBecomesSpeech()
    {
        QByteArray stereo, bytes;
        for (const qint16 sample : tone(1, 44100)) {
            const float both[] = {float(sample) / 32768, float(sample) / 32768};
            stereo.append(reinterpret_cast<const char *>(both), sizeof both);
        }
        Speech::Converter converter({44100, 2, 4, true});
        Speech::Samples speech;
        // A stereo float frame has 8 bytes, so 1001 bytes are 125 frames and one byte over. The
        // converter must carry the torn frame into the next call; otherwise the samples would
        // shift and the tone be lost.
        for (qsizetype place = 0; place < stereo.size(); place += 1001)
            speech += converter.convert(stereo.mid(place, 1001));
        QVERIFY(speech.size() == 8000 && isTheTone(speech));

        // Eight-bit wave samples are unsigned with silence at 128, so 5800 becomes 22 + 128 = 150.
        // From 4000 Hz the number of samples must double.
        for (const qint16 sample : tone(1, 4000)) bytes.append(char(sample / 256 + 128));
        speech = Speech::Converter({4000, 1, 1}).convert(bytes);
        QVERIFY(speech.size() == 8000 && isTheTone(speech));

        const QByteArray wave = Speech::toWave(tone(1));
        QCOMPARE(Speech::fromWave(wave), tone(1));
        // Each is unusable in its own way: a header cut short, a channel count of zero, a format
        // chunk claiming almost 4 GB, and no wave at all. The answer is an empty list.
        for (const QByteArray &bad :
             {wave.left(30), QByteArray(wave).replace(22, 2, QByteArray(2, 0)),
              QByteArray(wave).replace(16, 4, "\xff\xff\xff\xff"), QByteArray("<html>")})
            QVERIFY(Speech::fromWave(bad).isEmpty());
    }

    void amrKeepsTheSoundAndDistrustsPeers()
    {
        const QByteArray amr = voiceOf(2);
        // Two seconds make 100 frames of 20 ms, each 32 bytes here, after the 6-byte header.
        // Cutting one byte spoils the last frame only, leaving 99 frames of 160 samples.
        QVERIFY(amr.startsWith("#!AMR\n") && amr.size() == 6 + 100 * 32);
        QVERIFY(isTheTone(Speech::fromWave(Amr::toWave(amr))));
        QCOMPARE(Speech::fromWave(Amr::toWave(amr.chopped(1))).size(), 99 * 160);
        // However many frames follow, the length stops at 120 seconds. At the other end, 0.3
        // seconds is still told as 1.
        QCOMPARE(Amr::seconds("#!AMR\n" + QByteArray(1'000'000, '\x7c')), 120);
        QCOMPARE(RecordedVoice::soundTime(voiceOf(0.3)), 1);
        // In turn: a broken header, a header without frames, and a first frame that is incomplete.
        for (const QByteArray &bad : {amr.mid(1), amr.left(6), amr.left(20)})
            QVERIFY(Amr::toWave(bad).isEmpty());
        // Tries every value a frame can begin with. Whatever the decoder makes of it, the samples
        // produced must match the length announced, at 8000 a second.
        for (int first = 0; first < 256; ++first) {
            const QByteArray noise = "#!AMR\n" + QByteArray(100, char(first));
            QCOMPARE(Speech::fromWave(Amr::toWave(noise)).size(), qRound(Amr::seconds(noise) * 8000));
        }
    }

    void levelsFollowTheTable()
    {
        ChatRecorderView view;
        for (const auto &[decibels, level] :
             {std::pair{-160., 0}, {-50, 0}, {-45, 1}, {-35, 3}, {-32, 4}, {-25, 4}, {-10, 7}, {-9.9, 8}}) {
            // The steps are uneven, and an upper bound belongs to the lower level: -10 still gives
            // 7, and -9.9 gives 8.
            view.updateMetersByAvgPower(decibels);
            QCOMPARE(view.level(), level);
        }
    }

    void heldVoiceIsReportedWhenItsOverlayHasGone()
    {
        RecordingStand stand;
        stand.hold(100);
        QCOMPARE(stand.recorder.recorderView()->countDownLabel(), "录音剩下:61秒");
        // With the 100 ms before, this makes 3.5 seconds of recording, reported below as 3 whole
        // seconds. The tone's -18 dB shows as level 6.
        Clock::advance(3400);
        QVERIFY(stand.phone.sees("录音剩下:57秒") && stand.recorder.recorderView()->level() == 6);
        stand.phone.picture("recording");
        QTest::mouseMove(stand.phone.view(), {150, 400});
        QVERIFY(stand.phone.sees("松开手指，取消发送"));
        stand.phone.picture("recording-to-be-cancelled");
        // Sliding back down takes the cancellation back, even though 500 is still above the point
        // first pressed, so the voice counts as spoken.
        QTest::mouseMove(stand.phone.view(), {150, 500});
        stand.phone.release({150, 500});
        finishBackgroundWork();
        // The hold has ended and the background work is done, yet nothing is reported until the
        // overlay has left, for which outcomes() advances the clock.
        QVERIFY(stand.voices.isEmpty() && !stand.recorder.isHolding());
        QCOMPARE(stand.outcomes(), {Outcome::Spoken});
        QCOMPARE(stand.voices[0].seconds, 3);
        QVERIFY(isTheTone(Speech::fromWave(Amr::toWave(stand.voices[0].amr))));
        // The file is named after the recording's start: the clock stood at 12:00:00 and the hold
        // began half a second later.
        QCOMPARE(Files::read(Files::caches() + "/Voice/20260504120000.amr"), stand.voices[0].amr);
        QVERIFY(stand.phone.window()->overlays().isEmpty());
    }

    void everyHoldHasOneOutcome()
    {
        RecordingStand stand;
        const auto letGo = [&] { stand.phone.release(stand.onBar); };
        const auto slideUp = [&] {
            QTest::mouseMove(stand.phone.view(), {150, 400});
            stand.phone.release({150, 400});
        };
        const auto call = [] { AudioSession::instance().interrupt(true); };
        const auto loseGrab = [&] { stand.phone.view()->mouseGrabberItem()->ungrabMouse(); };
        // One second separates too short from spoken. A press that never became a hold reports
        // nothing. A call or a lost grab cancels without a release, and the last entry ends by
        // itself at the time limit. It must stay last, since the length of the last voice is
        // checked after the loop.
        const std::tuple<int, std::function<void()>, QList<Outcome>> holds[] = {
            {900, letGo, {Outcome::TooShort}},  {2000, slideUp, {Outcome::Cancelled}},
            {1000, letGo, {Outcome::Spoken}},   {-300, slideUp, {}},
            {2000, call, {Outcome::Cancelled}}, {2000, loseGrab, {Outcome::Cancelled}},
            {61'000, [] {}, {Outcome::Spoken}}};
        for (const auto &[milliseconds, end, outcomes] : holds) {
            stand.hold(milliseconds);
            QCOMPARE(stand.recorder.isHolding(), !outcomes.isEmpty());
            end();
            Clock::advance(100);
            QCOMPARE(stand.outcomes(), outcomes);
            // After a call, a lost grab or the time limit the finger is still down. Its late
            // release must not bring a second outcome or leave the recorder in sight.
            letGo();
            QVERIFY(stand.outcomes().isEmpty() && stand.phone.losesSight("recorder"));
        }
        QCOMPARE(stand.voices.last().seconds, 60);
    }

    void withoutMicrophoneOrDiskNothingIsSent()
    {
        RecordingStand stand;
        stand.hold(2000);
        QFile::remove(stand.recorder.recordFilePath());
        // A directory in the file's place makes the write fail. It is removed afterwards so that
        // the next hold does not meet it.
        QVERIFY(QDir().mkpath(stand.recorder.recordFilePath()));
        QTest::ignoreMessage(QtWarningMsg, QRegularExpression("could not write"));
        stand.phone.release(stand.onBar);
        Clock::advance(300);
        QVERIFY(stand.phone.sees("保存失败"));
        QCOMPARE(stand.outcomes(), {Outcome::NotKept});
        QDir().rmdir(stand.recorder.recordFilePath());

        Clock::advance(5000);
        // Without a file the microphone delivers no sound. Five seconds of holding are then still
        // too short, because the sound recorded counts and not the time held.
        Microphone::playFile({});
        stand.hold(5000);
        stand.phone.release(stand.onBar);
        QVERIFY(stand.phone.sees("说话时间太短"));
        QCOMPARE(stand.outcomes(), {Outcome::TooShort});
    }

    void presentedViewsLeaveFromTheTop()
    {
        Phone phone(new ViewController);
        // Hiding with nothing shown must be harmless.
        ViewAnimation::hideView();
        QString told;
        // QPointer becomes null when the view is deleted, which lets the test see the end of a
        // view it does not own.
        const QPointer lower = ViewAnimation::showView(new ChatRecorderView, ViewInfo::TV, {0, 0, 160, 160},
                                                       [&] { told += "shown "; });
        QCOMPARE(lower->viewScale(), QSizeF(1, 0.007));
        Clock::advance(500);
        const QPointer upper =
            ViewAnimation::showView(new ChatRecorderView, ViewInfo::Popping, {0, 0, 160, 160});
        // Concerns the top view alone: the tap on its mask changes nothing, while the lower view's
        // mask, tapped later, still closes that view.
        ViewAnimation::setTopMaskViewCanTouch(false);
        QVERIFY(phone.tap("mask"));
        Clock::advance(1000);
        ViewAnimation::hideViewByCompletion([&] { told += "first "; });
        QCOMPARE(phone.window()->overlays().size(), 2);
        ViewAnimation::hideViewByCompletion([&] { told += "second "; });
        Clock::advance(300);
        // Both hides were asked for while the upper view was leaving. The later completion
        // replaces the earlier, and it runs once for each request, so "first" is never told.
        QCOMPARE(told, "shown second second ");
        QVERIFY(Phone::waitFor([&] { return !upper; }) && phone.tap("mask"));
        Clock::advance(500);
        QVERIFY(Phone::waitFor([&] { return !lower; }));
    }

    void oneVoicePlaysAtATime()
    {
        AudioSession &session = AudioSession::instance();
        const QSignalSpy claims(&session, &AudioSession::claimed);
        const QByteArray voice = voiceOf(2);
        m_player->play("a", voice);
        QVERIFY(plays("a"));
        // Moving to the ear and back changes the category during playing but must not claim the
        // session again: the spy sees one claim and one release for the whole voice.
        session.holdToEar(true);
        QCOMPARE(session.category(), AudioSession::Category::PlayAndRecord);
        session.holdToEar(false);
        QCOMPARE(session.category(), AudioSession::Category::Playback);
        Clock::advance(2000);
        QVERIFY(plays({}) && !session.isProximityMonitored());
        QCOMPARE(claims, (QList<QVariantList>{{true}, {false}}));

        m_player->play("a", voice);
        // A different id takes over from the voice before it, whereas asking for the one now
        // playing stops it.
        m_player->playStored("b", "base64" + voice.toBase64(), {});
        QVERIFY(plays("b"));
        m_player->play("b", voice);
        QVERIFY(Phone::waitFor([&] { return staysSilent(); }));
        m_player->play("c", "<html>");
        QVERIFY(staysSilent());

        m_player->play("a", voice);
        QVERIFY(plays("a"));
        NotificationCenter::instance().post(Notifications::stopPlayVoice);
        // After the notification, the next request for the same id ends in silence, and the one
        // after that plays.
        m_player->play("a", voice);
        QVERIFY(Phone::waitFor([&] { return staysSilent(); }));
        m_player->play("a", voice);
        QVERIFY(plays("a"));
    }

    void onlyASoundTakesTheAddressesPlace()
    {
        platform::Platform platform({});
        QVERIFY(platform.listen());
        QByteArray served = "<html>出错了</html>";
        // The handler captures served by reference, so assigning to it later changes what the
        // address answers.
        platform.services().onOpen("partner:/voice",
                                   [&](auto &&...) { return platform::Reply::plain(served); });
        const QString stored = u"base64http://partner.localhost:%1/voice"_s.arg(platform.port());
        QStringList kept;
        const auto tap = [&] {
            m_player->playStored("a", stored, [&](const QString &text) { kept << text; });
        };
        const auto tapUntilAskedTwice = [&] {
            // Each poll taps again. A second request shows that the page of HTML was not taken for
            // a sound and that the address is asked anew.
            tap();
            return platform.requests().size() >= 2;
        };
        QVERIFY(Phone::waitFor(tapUntilAskedTwice) && kept.isEmpty() && staysSilent());

        m_player->stopPlay();
        served = voiceOf(2);
        tap();
        // A second tap while the voice is still loading does not cancel it, unlike one on a voice
        // already playing.
        tap();
        QVERIFY(plays("a"));
        QCOMPARE(kept.last(), "base64" + served.toBase64());

        m_player->stopPlay();
        QVERIFY(Phone::waitFor([&] { return staysSilent(); }));
        kept.clear();
        tap();
        // Stopping during the load prevents the playing but not the keeping, so the fetched sound
        // still replaces the address.
        m_player->stopPlay();
        QVERIFY(Phone::waitFor([&] { return !kept.isEmpty(); }) && staysSilent());

        // What lies behind two minutes is never heard, and is not stored.
        const QByteArray twoMinutes = "#!AMR\n" + voiceOf(1).mid(6).repeated(120);
        // The second header is dropped so that the frames run on: 240 seconds are served, and the
        // 120 in front are kept.
        served = twoMinutes + twoMinutes.mid(6);
        kept.clear();
        tap();
        QVERIFY(Phone::waitFor([&] { return !kept.isEmpty(); }));
        QVERIFY(kept.last() == "base64" + twoMinutes.toBase64());
    }
};

NEWS_TEST(TestVoices)
#include "tst_voices.moc"
