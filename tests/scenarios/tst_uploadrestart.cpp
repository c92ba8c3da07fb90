/*
 * Cuts off three uploads midway, ends and restarts the app, and checks that they resume from the
 * blocks already confirmed. The tasks are found by their guids in both lives, while a separate
 * watcher hears the reports in each. The platform is made to fall silent after four blocks and has
 * to be healed before the second life begins.
 */
#include "../core/UploadSupport.h"
#include "Story.h"
#include "TestMain.h"

#include <kit/storage/Files.h>

using Centre = ZenvorUploadCenterApi;
using Task = ZenvorUploadTask;

namespace {

const QStringList guids{"first", "second", "third"};
// In blocks of 51,200 bytes these are 8, 8 and 6: the first and last file end with a partial
// block, the second fills its eighth exactly.
const QList<qsizetype> sizes{400'000, 409'600, 300'001};

QString pathOf(int place) { return Files::caches() + '/' + guids[place] + ".jpg"; }

bool startAll(QObject *delegate)
{
    for (int place = 0; place < guids.size(); ++place)
        if (!Centre::UploadFileWithFilePath(pathOf(place), guids[place] + ".jpg", guids[place], Centre::Start,
                                            delegate))
            return false;
    return true;
}

// Gives null when the list is too short, and relies on the tasks coming in the order of the guids.
SharedUploadTask task(int place) { return Centre::GetCurrentUploadTaskWithGuidList(guids).value(place); }

QList<Task::State> states()
{
    QList<Task::State> all;
    for (const auto &each : Centre::GetCurrentUploadTaskWithGuidList(guids)) all << each->state;
    return all;
}

// The platform takes four blocks, and leaves every further one unanswered.
void stallMidway(platform::Platform &platform, QObject *context)
{
    // The connection lasts as long as the context, which is the first watcher. Were it to outlive
    // that one, the count would reach four again after the restart and silence the second life
    // too.
    QObject::connect(&platform, &platform::Platform::answered, context,
                     [&platform](const platform::Request &) {
                         if (platform.requests("UploadFile").size() == 4)
                             platform.fail("UploadFile", {platform::Failure::Silence});
                     });
}

} // namespace

// Three files are on their way when the app is closed.
class TestUploadRestart : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void uploadsGoOnAfterTheAppsEnd();
};

void TestUploadRestart::uploadsGoOnAfterTheAppsEnd()
{
    Story phone;
    phone.start();
    for (int place = 0; place < guids.size(); ++place)
        QVERIFY(Files::replace(pathOf(place), noise(sizes[place])));
    auto firstLife = std::make_unique<UploadWatcher>();
    stallMidway(phone.platform, firstLife.get());
    QVERIFY(startAll(firstLife.get()));
    // Four blocks were answered, and the two running uploads each have one more on its way without
    // an answer.
    QTRY_COMPARE(phone.platform.requests("UploadFile").size(), 6);
    QCOMPARE(states(), QList({Task::Uploading, Task::Uploading, Task::Queued}));

    // The app hears of its end while the first watcher still lives; only then do the watcher and
    // the app go.
    QMetaObject::invokeMethod(qApp, "aboutToQuit");
    firstLife.reset();
    phone.stop();
    phone.platform.heal();
    phone.platform.forgetRequests();
    phone.start();
    QCOMPARE(states(), QList({Task::Stopped, Task::Stopped, Task::Stopped}));
    // The blocks without an answer are not counted. Only the sum is certain, as the four may be
    // shared out between the two files in more than one way.
    QCOMPARE(task(0)->updatedSize + task(1)->updatedSize, 4 * 51'200);

    UploadWatcher secondLife;
    qsizetype mostAtOnce = 0;
    // Counted at every report, so a moment with three uploads running would be remembered even if
    // it had passed by the end.
    secondLife.onReport = [&](const Task &) {
        mostAtOnce = qMax(mostAtOnce, states().count(Task::Uploading));
    };
    QVERIFY(startAll(&secondLife));
    QTRY_COMPARE_WITH_TIMEOUT(states().count(Task::Finished), 3, 20'000);
    QCOMPARE(mostAtOnce, 2);
    QCOMPARE(phone.platform.requests("UploadFile").size(), 8 + 8 + 6 - 4); // no confirmed block travels again
    for (int place = 0; place < guids.size(); ++place)
        QVERIFY(downloaded(task(place)->downloadUrl) == noise(sizes[place]));
}

NEWS_TEST(TestUploadRestart)
#include "tst_uploadrestart.moc"
