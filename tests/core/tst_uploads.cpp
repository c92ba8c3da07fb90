#include "../session/SessionStand.h"
#include "UploadSupport.h"

#include <core/uploads/ZenvorUploadPool.h>
#include <kit/device/AppState.h>
#include <kit/storage/PropertyList.h>
#include <platform/server/Services.h>

using platform::Failure;
using Job = ZenvorUploadCenterApi;
using Task = ZenvorUploadTask;

namespace {

// The block size of a task, 50 * 1024 bytes. A file of step + 1 bytes therefore takes two blocks.
constexpr qint64 step = 51'200;

class UploadStand : public SessionStand
{
public:
    // One test ends with the app in the background, where uploads stop, so each stand first brings
    // it to the front again.
    UploadStand() { AppState::pretend(AppState::State::Active); }
    // Drops the tasks while the watcher and the base still exist, and keeps guid "a" from turning
    // up in the next stand with its old progress.
    ~UploadStand() override { ZenvorUploadPool::forget(); }

    static QString pathOf(const QString &guid) { return Files::caches() + '/' + guid; }
    // Writes the file anew on each call. With a guid the pool knows, the Job returned carries on
    // with the known task, which the tests use to look at kept progress.
    Job job(qsizetype size, const QString &guid = "a")
    {
        Files::replace(pathOf(guid), noise(size));
        return Job(pathOf(guid), guid + ".jpg", guid, &watcher);
    }
    // No worker is left, and both slots are free again.
    static bool rests(const Job &job)
    {
        // qWaitFor keeps the event loop running, so answers and reports can arrive meanwhile; it
        // gives up with false after its default of five seconds.
        return QTest::qWaitFor(
            [&] { return !job.task->isRun && ZenvorUploadPool::getSemaphore().available() == 2; });
    }
    // The steps run in this order and end at the first that fails: the start is accepted, the
    // worker ends, the task is finished, and the bytes fetched back are those written. The size
    // must be the one the file was made with.
    static bool delivers(Job &job, qsizetype size)
    {
        return job.setFunc(Job::Start) && rests(job) && job.task->state == Task::Finished &&
               downloaded(job.task->downloadUrl) == noise(size);
    }

    // Runs when the platform has this block, counted from 1, and its answer has not left yet.
    void duringBlock(int number, const std::function<void()> &action)
    {
        // The action is copied, since the connection outlives this call. It lasts as long as the
        // stand, so one test can set actions for several blocks. Repeated attempts are counted as
        // blocks too.
        connect(&platform, &platform::Platform::answered, this, [=, this](const platform::Request &request) {
            if (request.function == "UploadFile" && blocks().size() == number) action();
        });
    }
    QList<platform::Request> blocks() const { return platform.requests("UploadFile"); }
    QList<qint64> positions() const
    {
        QList<qint64> all;
        for (const platform::Request &block : blocks())
            all << QJsonDocument::fromJson(block.body)["fileDTO"]["StartPosition"].toInteger();
        return all;
    }
    // Turns the callback into a return value. When no answer comes in time, the result carries "no
    // answer" instead.
    UploadResult upload(const QByteArray &bytes, const UploadForm &form, const QString &name = "nob")
    {
        std::optional<UploadResult> result;
        FileServer::upload(bytes, name, form, this, [&](const UploadResult &answer) { result = answer; });
        return QTest::qWaitFor([&] { return result.has_value(); }) ? *result : UploadResult{{}, "no answer"};
    }

    UploadWatcher watcher;
};

} // namespace

class TestUploads : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void bodiesAndAddresses();
    void eachBlockHasItsAttempts();
    void taskReportsBlockByBlock();
    void badAnswerFailsAndAStartGoesOn_data();
    void badAnswerFailsAndAStartGoesOn();
    void missingAndEmptyFilesFail();
    void pauseAndDeleteDuringABlock();
    void restartDuringABlockKeepsOneWorker();
    void delegateMayRestartOrVanish();
    void pausedWhileWaitingSendsNothing();
    void leavingTheFrontStopsAndSaves_data();
    void leavingTheFrontStopsAndSaves();
};

void TestUploads::bodiesAndAddresses()
{
    UploadStand stand;
    QVERIFY(stand.launch());
    // The path holds a space, a plus and a letter outside ASCII, so that the encoding in the later
    // addresses can be seen.
    stand.platform.services().onOpen("UploadFile",
                                     [](auto &) { return platform::Reply::text("/up/a b+图.jpg"); });
    // Four bytes in steps of three make two blocks: the first three at position 0 and the last
    // one, ff or "/w==" in Base64, at position 3.
    const UploadResult result = stand.upload("ab\xff\xff", {.step = 3}, "a\"b\\.jpg");
    QVERIFY(stand.upload("ab\xff\xff", UploadForm::whole()).isAccepted());
    const auto blocks = stand.blocks();
    QCOMPARE(blocks.size(), 3);
    QCOMPARE(blocks[1].body, "{\"fileDTO\":{\"FileDataFromPhone\":\"/w==\",\"FileSize\":4,\"IsClient\":true,"
                             "\"StartPosition\":3,\"UploadFileName\":\"a\\\"b\\\\.jpg\"}}");
    // The whole form has its own spacing, key order and a 1 for true, so the text is compared and
    // not the parsed JSON.
    QCOMPARE(blocks[2].body, "{\"fileDTO\": {\"StartPosition\" : 0,\"FileSize\" : 4,\"IsClient\" : 1 ,"
                             "\"FileDataFromPhone\" : \"YWL//w==\",\"UploadFileName\" : \"nob\"}}");
    const QByteArray path = "%2Fup%2Fa%20b%2B%E5%9B%BE.jpg";
    QCOMPARE(blocks[0].path, "/zenvor.vdq.baseapp.fileserver.sv.filesv.svc/UploadFile");
    QCOMPARE(blocks[0].query, "");
    // The first block has no fileUrl; the second names the path that the first answer gave.
    // Slashes are encoded as well.
    QCOMPARE(blocks[1].query, "fileUrl=" + path);
    QCOMPARE(FileServer::downloadAddress(result.path),
             "http://" + blocks[0].host +
                 "/Zenvor.VDQ.BaseApp.FileServer.UI/FileManage/GetFile?fileURL=" + path);
    for (const platform::Request &block : blocks) {
        QCOMPARE(block.hostName(), "upload");
        QCOMPARE(block.header("Content-Type"), "application/json; charset=utf-8");
        QCOMPARE(block.header("ApplicationContext"), "");
    }

    // Without bytes the block form is accepted and sends nothing, while the whole form still sends
    // one request.
    QVERIFY(stand.upload({}, {}).isAccepted());
    QCOMPARE(stand.blocks().size(), 3);
    QVERIFY(stand.upload({}, UploadForm::whole()).isAccepted());
    QCOMPARE(stand.blocks().size(), 4);
}

void TestUploads::eachBlockHasItsAttempts()
{
    UploadStand stand;
    stand.platform.fail("UploadFile", {Failure::Status}, 2);
    // Set while the third try at position 0 is being answered, so it hits the next two requests,
    // both at position 100.
    stand.duringBlock(3, [&] { stand.platform.fail("UploadFile", {Failure::Lost}, 2); });
    const UploadResult result = stand.upload(noise(300), {.step = 100, .attempts = 3});
    // Four failures in all, but at most two for one block. Attempts are counted per block, so
    // three are enough.
    QCOMPARE(stand.positions(), QList<qint64>({0, 0, 0, 100, 100, 100, 200}));
    QCOMPARE(downloaded(FileServer::downloadAddress(result.path)), noise(300));

    // Block 8 is the first of the second upload. It gets through, then all three tries at 100 go
    // unanswered and the upload fails.
    stand.duringBlock(8, [&] { stand.platform.fail("UploadFile", {Failure::NoAnswer}); });
    const UploadResult failed = stand.upload(noise(300), {.step = 100, .attempts = 3});
    QCOMPARE(stand.positions().mid(7), QList<qint64>({0, 100, 100, 100}));
    // The path from the first block is kept in the failed result.
    QVERIFY(!failed.isAccepted() && !failed.path.isEmpty());
}

void TestUploads::taskReportsBlockByBlock()
{
    UploadStand stand;
    Job job = stand.job(step + 1);
    int notifications = 0;
    NotificationCenter::instance().observe(
        Notifications::uploadTaskChanged, &stand, [&](const Notification &told) {
            // Adds 1 only when the notification is about this job's task.
            notifications += told.object.value<SharedUploadTask>() == job.task;
        });
    QVERIFY(job.setFunc(Job::Start));
    // A task that is already running refuses a second start.
    QVERIFY(!job.setFunc(Job::Start));
    QVERIFY(stand.rests(job));
    QVERIFY(!job.setFunc(Job::Start) && job.setFunc(3) && job.setFunc(Job::Pause));
    // Waiting, running, one report after each block, then finished. Of the three calls made after
    // the finish only one adds a report, and the state stays 3.
    QCOMPARE(stand.watcher.reports.join(' '), "4:0 0:0 0:51200 0:51201 3:51201 3:51201");
    QCOMPARE(notifications, 6);
    QCOMPARE(downloaded(job.task->downloadUrl), noise(step + 1));

    Job even = stand.job(2 * step, "b");
    QVERIFY(stand.delivers(even, 2 * step));
    // An exact multiple of the step ends with its last full block; no empty one follows.
    QCOMPARE(stand.positions(), QList<qint64>({0, step, 0, step}));
    // The tasks come back in the order of the guids asked for, and an unknown guid is left out.
    QCOMPARE(Job::GetCurrentUploadTaskWithGuidList({"b", "unknown", "a"}), QList({even.task, job.task}));
}

void TestUploads::badAnswerFailsAndAStartGoesOn_data()
{
    QTest::addColumn<Failure>("failure");
    // The body alone would be a good path; the status must be enough to fail it.
    QTest::newRow("a path with an error status") << Failure{Failure::Body, 500, "\"/up/a\""};
    QTest::newRow("a page") << Failure{Failure::Html};
    QTest::newRow("lost") << Failure{Failure::Lost};
    // All of these come with status 200. Only a single JSON string that is not empty counts as a
    // path, so a bare path, two strings and a list fail too.
    for (const char *body : {"", "{}", "null", "\"\"", "/up/a", "\"a\",\"b\"", "[\"a\"]"})
        QTest::addRow("body %s", body) << Failure{Failure::Body, 200, body};
}

void TestUploads::badAnswerFailsAndAStartGoesOn()
{
    QFETCH(Failure, failure);
    UploadStand stand;
    Job job = stand.job(3 * step);
    // Set during block 1, so that block 2 is the one that fails.
    stand.duringBlock(1, [&] { stand.platform.fail("UploadFile", failure, 1); });
    // Static because a message handler is a plain function pointer, so its lambda can't capture.
    // It is set to zero below, as the function runs once for each row.
    static int logged;
    logged = 0;
    const auto before =
        qInstallMessageHandler([](QtMsgType, const QMessageLogContext &, const QString &line) {
            logged += line.startsWith("UploadFile failed");
        });
    const auto asBefore = qScopeGuard([before] { qInstallMessageHandler(before); });
    QVERIFY(job.setFunc(Job::Start) && stand.rests(job));
    // One line means one attempt: unlike the uploads above, a task does not try a block again by
    // itself.
    QCOMPARE(logged, 1);
    QCOMPARE(stand.watcher.reports.last(), "2:51200");
    QVERIFY(!job.task->message.isEmpty());
    QVERIFY(stand.delivers(job, 3 * step));
    // Block 2 is sent twice and block 1 once, so the new start goes on from the bytes already
    // accepted.
    QCOMPARE(stand.positions(), QList<qint64>({0, step, step, 2 * step}));
}

void TestUploads::missingAndEmptyFilesFail()
{
    UploadStand stand;
    Job missing(stand.pathOf("none"), "none.jpg", "none", &stand.watcher), empty = stand.job(0);
    // Both files are looked at before any worker starts, so the start itself is refused, after a
    // waiting and a failed report.
    QVERIFY(!missing.setFunc(Job::Start) && !empty.setFunc(Job::Start));
    QCOMPARE(stand.watcher.reports.join(' '), "4:0 2:0 4:0 2:0");
    QCOMPARE(missing.task->message, "不存在该文件");
    QCOMPARE(empty.task->message, "文件内容为空");

    stand.platform.close();
    Job offline = stand.job(10, "b");
    // The file is good, so the start is accepted and the failure comes later, from the connection.
    QVERIFY(offline.setFunc(Job::Start) && stand.rests(offline));
    QVERIFY(offline.task->state == Task::Failed && !offline.task->message.isEmpty());
    QVERIFY(stand.blocks().isEmpty());
}

void TestUploads::pauseAndDeleteDuringABlock()
{
    // A block under way is not cut off: its bytes are still counted after the pause or deletion.
    // When it was the last one, as in the rows of one step, the task even ends as finished.
    for (const auto &[func, size, reports] : {std::tuple{Job::Pause, 2 * step, "4:0 0:0 1:0 1:51200"},
                                              {Job::Delete, 2 * step, "4:0 0:0 5:0 5:51200"},
                                              {Job::Pause, step, "4:0 0:0 1:0 1:51200 3:51200"},
                                              {Job::Delete, step, "4:0 0:0 5:0 5:51200 3:51200"}}) {
        UploadStand stand;
        Job job = stand.job(size);
        stand.duringBlock(1, [&, func = func] { job.setFunc(func); });
        QVERIFY(job.setFunc(Job::Start) && stand.rests(job));
        QCOMPARE(stand.watcher.reports.join(' '), reports);
        QCOMPARE(stand.blocks().size(), 1);
        // A new Job for the same guid shows what was kept: nothing after a deletion, the sent
        // block after a pause.
        QCOMPARE(stand.job(size).task->updatedSize, func == Job::Delete ? 0 : step);
    }
}

void TestUploads::restartDuringABlockKeepsOneWorker()
{
    UploadStand stand;
    UploadWatcher second;
    Job job = stand.job(3 * step);
    stand.duringBlock(1, [&] {
        job.setFunc(Job::Pause);
        // Starts the paused task again while its block is still out. Path and name differ, but the
        // guid is known, so the task keeps its own and takes over only the delegate.
        Job::UploadFileWithFilePath("another path", "another name", "a", Job::Start, &second);
    });
    QVERIFY(stand.delivers(job, 3 * step));
    // Each position once: a second worker beside the first would have sent blocks twice.
    QCOMPARE(stand.positions(), QList<qint64>({0, step, 2 * step}));
    // Block 1 is counted while the task still waits, hence 4:51200; then it runs on to 3 * 51,200
    // = 153,600.
    QCOMPARE(second.reports.join(' '), "4:0 4:51200 0:51200 0:102400 0:153600 3:153600");
    QVERIFY(stand.blocks().last().body.endsWith("\"a.jpg\"}}"));
}

void TestUploads::delegateMayRestartOrVanish()
{
    UploadStand stand;
    Job job = stand.job(3 * step);
    auto delegate = std::make_unique<UploadWatcher>();
    job.delegate = delegate.get();
    delegate->onReport = [&](const Task &task) {
        // Starts the job again from inside its own failure report, so the task must allow a start
        // at that point.
        if (task.state == Task::Failed) job.setFunc(Job::Start);
    };
    stand.platform.fail("UploadFile", {Failure::Status}, 1);
    // Request 3 is the block at step, because position 0 took two tries. The upload has to go on
    // without its delegate.
    stand.duringBlock(3, [&] { delegate.reset(); });
    QVERIFY(stand.delivers(job, 3 * step));
    QCOMPARE(stand.positions(), QList<qint64>({0, 0, step, 2 * step}));
}

void TestUploads::pausedWhileWaitingSendsNothing()
{
    UploadStand stand;
    QList<Job> jobs{stand.job(1, "a"), stand.job(2, "b"), stand.job(3, "c"), stand.job(4, "d")};
    // With two slots, a and b run while c and d wait for their turn.
    for (Job &job : jobs) job.setFunc(Job::Start);
    stand.duringBlock(1, [&] {
        jobs[2].setFunc(Job::Pause);
        jobs[3].setFunc(Job::Pause);
        jobs[3].setFunc(Job::Start);
    });
    QVERIFY(stand.rests(jobs[3]));
    // One block each from a, b and d. The paused c gets its turn without sending, and d, started
    // again, sends just once.
    QCOMPARE(stand.blocks().size(), 3);
    QCOMPARE(jobs[3].task->state, Task::Finished);
    QCOMPARE(jobs[2].task->state, Task::Stopped);
    QVERIFY(stand.delivers(jobs[2], 3));
}

void TestUploads::leavingTheFrontStopsAndSaves_data()
{
    // sizeThen is the file's size at the second run, lostKey is taken out of the saved record, and
    // position is where the first block after that must start.
    QTest::addColumn<qint64>("sizeThen");
    QTest::addColumn<QString>("lostKey");
    QTest::addColumn<qint64>("position");
    QTest::newRow("goes on") << 3 * step << "" << step;
    QTest::newRow("the file has changed") << 3 * step + 1 << "" << qint64(0);
    QTest::newRow("no continuation") << 3 * step << "_uploadUrl" << qint64(0);
    QTest::newRow("no download address") << 3 * step << "_downloadUrl" << qint64(0);
}

void TestUploads::leavingTheFrontStopsAndSaves()
{
    QFETCH(qint64, sizeThen);
    QFETCH(QString, lostKey);
    QFETCH(qint64, position);
    UploadStand stand;
    Job before = stand.job(3 * step);
    // Leaves while block 2 is unanswered. That block is still counted in the last report,
    // 1:102400, but the record saved on leaving has only the first.
    stand.duringBlock(2, [] { AppState::pretend(AppState::State::Background); });
    QVERIFY(before.setFunc(Job::Start) && stand.rests(before));
    QCOMPARE(stand.watcher.reports.join(' '), "4:0 0:0 0:51200 1:102400");

    // Forgetting the pool and reading the defaults again stands for a new start of the app, with
    // nothing but the saved record left.
    ZenvorUploadPool::forget();
    UserDefaults &defaults = UserDefaults::standard();
    defaults.reload();
    QVariantMap saved =
        PropertyList::parse(defaults.value("ZenvorUploadTaskArr").toMap()["a"].toByteArray()).toMap();
    saved.remove(lostKey);
    // The entry for b can't be read and must be passed over without harming a, hence one task
    // below.
    defaults.set("ZenvorUploadTaskArr",
                 QVariantMap{{"a", PropertyList::text(saved)}, {"b", QByteArray("rubbish")}});
    QCOMPARE(Job::GetCurrentUploadTask().size(), 1);
    Job after = stand.job(sizeThen);
    QCOMPARE(after.task->state, Task::Stopped);
    // Holds for all rows: a changed file or a lost key shows only when the upload starts and
    // begins at 0 again.
    QCOMPARE(after.task->updatedSize, step);
    QVERIFY(stand.delivers(after, sizeThen));
    // The first two blocks belong to the run before, so index 2 is the first of the new one. When
    // it goes on, that is block 2 once more, at step.
    QCOMPARE(stand.positions()[2], position);
}

NEWS_TEST(TestUploads)
#include "tst_uploads.moc"
