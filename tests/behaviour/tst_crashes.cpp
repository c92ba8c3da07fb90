/*
 * Lets a helper program, crashing_app, die in a chosen way as a process of its own and checks what
 * it leaves behind. Some tests read the crash file directly with CrashFile::read; others start a
 * BehaviourStand and follow the records through the store to the platform. Parent and child meet
 * only in the exit state and in files, so endOf has to wait for the child before its records are
 * read. The stand is made before the child is started.
 */
#include "BehaviourStand.h"

#include <QDir>
#include <QProcess>
#include <behaviour/crash/UncaughtExceptionHandler.h>
#include <csignal>
#include <kit/device/Device.h>

namespace {

QString crashFile() { return Files::documents() + "/SMDataCollection.crashes"; }

// The signal that has ended it, or 0 for an orderly end.
int endOf(const QString &way)
{
    QProcess app;
    app.start(QCoreApplication::applicationDirPath() + "/crashing_app", {way});
    // A child that cannot start or still runs after 30 seconds gives -1, which is neither 0 nor a
    // signal number, so no expected value can match it.
    if (!app.waitForFinished(30'000)) return -1;
    // Comes after the wait, so that this process takes up the defaults as they stand once the
    // child is gone.
    UserDefaults::standard().reload();
    // After a crash the code is taken as the signal number. An orderly exit has its code negated,
    // so exit code 11 gives -11 and cannot pass for signal 11.
    return app.exitStatus() == QProcess::CrashExit ? app.exitCode() : -app.exitCode();
}

QStringList reasons(const QList<RecordedCrash> &crashes)
{
    QStringList all;
    for (const RecordedCrash &crash : crashes) all += crash.reason;
    return all;
}

} // namespace

class TestCrashes : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void processEndsAsItWouldAndLeavesItsRecords_data();
    void processEndsAsItWouldAndLeavesItsRecords();
    void crashArrivesOnceUnderItsOwnUserAndTime();
    void reasonArrivesAsItWas();
    void brokenFileCountsWithWhatItHas();
    void fileStaysWhileTheStoreCannotSave();
    void withoutAFileTheProcessStillEnds();
};

// The tag of a row is also the argument for crashing_app, so renaming a row changes what the child
// is told to do. The expected reasons stand in the order of the file.
void TestCrashes::processEndsAsItWouldAndLeavesItsRecords_data()
{
    QTest::addColumn<int>("signal");
    QTest::addColumn<QStringList>("expected");
    const QString fault = "Signal 11 was raised.", pipe = "Signal 13 was raised.";
    QTest::newRow("fault") << SIGSEGV << QStringList{fault};
    QTest::newRow("thread") << SIGSEGV << QStringList{fault};
    QTest::newRow("signal") << SIGFPE << QStringList{"Signal 8 was raised."};
    // One death leaves two records: first the exception, then the abort that follows from it.
    QTest::newRow("number") << SIGABRT
                            << QStringList{"An exception of an unknown kind was not caught.",
                                           "Signal 6 was raised."};
    // The signal is recorded, yet the process goes on to an orderly end, hence 0.
    QTest::newRow("pipe") << 0 << QStringList{pipe};
    QTest::newRow("together") << 0 << QStringList(8, pipe);
    // Ten records are already there when the fault comes, so it ends the process without an
    // eleventh.
    QTest::newRow("eleventh") << SIGSEGV << QStringList(10, pipe);
    QTest::newRow("taken over") << 0 << QStringList();
}

void TestCrashes::processEndsAsItWouldAndLeavesItsRecords()
{
    QFETCH(int, signal);
    QFETCH(QStringList, expected);
    const BehaviourStand stand;
    QCOMPARE(endOf(QTest::currentDataTag()), signal);
    const QList<RecordedCrash> crashes = CrashFile::read(Files::read(crashFile()));
    QCOMPARE(reasons(crashes), expected);
    for (const RecordedCrash &crash : crashes) {
        // A tab parts the fields of the file and a percent sign begins an escape such as %0A, so
        // this id comes back whole only if both were escaped on writing.
        QCOMPARE(crash.userId, "u%1\t");
        QVERIFY(crash.frames.size() >= 3 && crash.frames.size() <= 5);
        QVERIFY(!crash.frames.first().contains("libbehaviour"));
        if (crash.reason.contains("11")) QVERIFY(crash.frames.first().contains("(writeToForbiddenPage+0x"));
    }
}

void TestCrashes::crashArrivesOnceUnderItsOwnUserAndTime()
{
    BehaviourStand stand;
    // The time arrives in whole seconds: a crash at 12:00:00.700 is told as 12:00:00 and would lie
    // before the start without this second of slack.
    const QDateTime before = QDateTime::currentDateTime().addSecs(-1);
    QCOMPARE(endOf("fault"), SIGSEGV);
    const QDateTime after = QDateTime::currentDateTime();
    // Clock and user both change before the crash is sent, so a record stamped on sending instead
    // of on crashing would show it.
    Clock::stopAt(after.addDays(2));
    SMDCUtil::SetUserID("the next user");

    // The first delivery fails and the crash has to wait in the store. The start after heal
    // delivers it, and the last start finds nothing left to send.
    stand.platform.fail("RecordUserLogin", {platform::Failure::Status});
    QVERIFY(stand.start() && Phone::waitFor([&] { return stand.crashes().size() == 1; }));
    stand.platform.heal();
    QVERIFY(stand.start() && Phone::waitFor([&] { return stand.waiting(CDEnException) == 0; }));
    QCOMPARE(stand.crashes().size(), 1);
    QCOMPARE(stand.crashes().first().size(), 1);
    const QJsonValue session = stand.crashes().first().first();
    const QJsonValue user = session["UserInfo"];
    QCOMPARE(user["UserId"], "u%1\t");
    QCOMPARE(user["UserType"], "1");
    QCOMPARE(user["AppId"], "app");
    QCOMPARE(user["SessionId"], Device::installationId());
    const auto time = QDateTime::fromString(user["RecodeTime"].toString(), "yyyy-MM-dd HH:mm:ss '+0000'");
    QVERIFY(before <= time && time <= after);
    const QStringList lines = session["ErrorMsg"].toString().split('\n');
    QVERIFY(lines.first() == "Signal 11 was raised. (" && lines[1].contains("writeToForbiddenPage") &&
            lines.last() == ")");
    QVERIFY(stand.platform.console("behaviour crashes").contains(session["ErrorMsg"].toString()));

    QVERIFY(stand.start());
    QCOMPARE(stand.crashes().size(), 0);
}

void TestCrashes::reasonArrivesAsItWas()
{
    BehaviourStand stand;
    QCOMPARE(endOf("exception"), SIGABRT);
    stand.platform.fail("RecordUserLogin", {platform::Failure::Status});
    QVERIFY(stand.start() && Phone::waitFor([&] { return !stand.crashes().isEmpty(); }));
    // In the store each quote has a backslash before it while a backslash is not doubled, so "b\"
    // is kept as \"b\\". The platform must get the reason back as it was, with %41 not turned into
    // a letter.
    QVERIFY(behaviourStore()
                .first({CDEnException})
                ->attributes["errorMsg"]
                .toString()
                .startsWith("a \\\"b\\\\\"\n%41 (\n"));
    const QJsonArray sessions = stand.crashes().first();
    QCOMPARE(sessions.size(), 2);
    QVERIFY(sessions[0]["ErrorMsg"].toString().startsWith("a \"b\\\"\n%41 (\n"));
    QVERIFY(sessions[1]["ErrorMsg"].toString().startsWith("Signal 6 was raised. (\n"));
}

void TestCrashes::brokenFileCountsWithWhatItHas()
{
    // Frames go to the crash last opened under their number. The cut record "crash 2 10" has no
    // reason and is dropped, but it still takes over number 2, so the frames after it do not go
    // back to "two".
    const QList<RecordedCrash> crashes = CrashFile::read("\xff\x01 noise"
                                                         "\ncrash\t1\t100\tone\t0\tu\t0\tapp\tid\t"
                                                         "\ncrash\t2\t100\ttwo\t0\thalf an i"
                                                         "\nframes\t1\ta%0Ab%0A\t"
                                                         "\ncrash\t2\t10"
                                                         "\nframes\t2\tof nobody\t"
                                                         "\ncrash\t1\t200\tthr");
    QCOMPARE(reasons(crashes), QStringList({"one", "two", "thr"}));
    QCOMPARE(crashes[0].frames, QStringList({"a", "b"}));
    // The user id "half an i" lacks its closing tab and counts as missing, whereas the cut reason
    // "thr" is kept.
    QVERIFY(crashes[1].userId.isEmpty() && crashes[1].frames.isEmpty() && crashes[2].frames.isEmpty());
}

void TestCrashes::fileStaysWhileTheStoreCannotSave()
{
    BehaviourStand stand;
    QCOMPARE(endOf("fault"), SIGSEGV);
    const QString store = Files::documents() + "/SMDataCollection.sqlite";
    QVERIFY(QDir().mkpath(store)); // no file can be made there
    QVERIFY(stand.start() && stand.crashes().isEmpty() && !Files::read(crashFile()).isEmpty());

    // rmdir takes only an empty folder, so this also shows that nothing was put into it.
    QVERIFY(QDir().rmdir(store) &&
            Files::replace(store, QByteArray(4'096, 'x'))); // a damaged one is set aside
    QVERIFY(stand.start() && Phone::waitFor([&] { return !stand.crashes().isEmpty(); }));
    QCOMPARE(stand.crashes().first().size(), 1);
    QCOMPARE(Files::read(crashFile()), "");
}

void TestCrashes::withoutAFileTheProcessStillEnds()
{
    const BehaviourStand stand;
    // Writing to /dev/full fails for want of space; further down a folder in place of the file
    // makes the opening fail instead.
    QVERIFY(QFile::link("/dev/full", crashFile()));
    QCOMPARE(endOf("fault"), SIGSEGV);
    QVERIFY(QFile::remove(crashFile()) && QDir().mkpath(crashFile()));
    QCOMPARE(endOf("pipe"), 0);
    QCOMPARE(endOf("exception"), SIGABRT);
}

NEWS_TEST(TestCrashes)
#include "tst_crashes.moc"
