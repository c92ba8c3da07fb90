/*
 * Keeps the tasks by guid and sends their files block by block through a limited number of slots.
 * A dispatched job waits in m_waiting until admit takes a slot and moves it to m_sending; then
 * goOn sends a block and answered books it, in turns, until the file is through, fails or is no
 * longer wanted. Control runs through the event loop, and pausing means no more than a changed
 * state that the worker reads between blocks. Tasks are saved when the app leaves the front and
 * read back when the pool is built.
 */
#include "ZenvorUploadPool.h"

#include <QCoreApplication>
#include <QPointer>
#include <kit/Log.h>
#include <kit/device/AppState.h>
#include <kit/storage/UserDefaults.h>

namespace {

const QString savedTasksKey = u"ZenvorUploadTaskArr"_s;

QPointer<ZenvorUploadPool> thePool;

} // namespace

ZenvorUploadPool &ZenvorUploadPool::shareInstance()
{
    // The pointer turns null when the pool is deleted, by forget or with the application object,
    // so the next call builds a new one from the saved tasks.
    if (!thePool) thePool = new ZenvorUploadPool;
    return *thePool;
}

void ZenvorUploadPool::forget() { delete thePool; }

ZenvorUploadPool::ZenvorUploadPool() : QObject(QCoreApplication::instance())
{
    restore();
    AppState::whenResignsActive(this, [this] { applicationWillResignActiveNotification(); });
}

void ZenvorUploadPool::addTask(const SharedUploadTask &task) { shareInstance().m_taskDic[task->guid] = task; }

void ZenvorUploadPool::delTask(const SharedUploadTask &task) { shareInstance().m_taskDic.remove(task->guid); }

void ZenvorUploadPool::restore()
{
    const QVariantMap saved = UserDefaults::standard().value(savedTasksKey).toMap();
    for (const auto &[guid, archive] : saved.asKeyValueRange()) {
        if (const auto task = ZenvorUploadTask::unarchived(archive.toByteArray()))
            m_taskDic[guid] = std::make_shared<ZenvorUploadTask>(*task);
        else
            qCWarning(moduleLog, "the saved upload %s is unreadable", qUtf8Printable(guid));
    }
}

void ZenvorUploadPool::applicationWillResignActiveNotification()
{
    QVariantMap saved;
    for (const auto &[guid, task] : m_taskDic.asKeyValueRange()) {
        // A worker notices this at its next look at the state; a block already on its way is still
        // counted when its answer comes.
        if (task->isUnderWay()) task->state = ZenvorUploadTask::Stopped;
        saved[guid] = task->archived();
    }
    // Replaces the whole saved map, so tasks deleted since the last save do not come back.
    UserDefaults::standard().set(savedTasksKey, saved);
    UserDefaults::standard().synchronize();
}

void ZenvorUploadPool::dispatch(const ZenvorUploadCenterApi &job, const QByteArray &bytes)
{
    job.task->isRun = true;
    m_waiting << std::make_shared<Worker>(Worker{job, bytes});
    admitSoon();
}

void ZenvorUploadPool::handOver(const ZenvorUploadCenterApi &job)
{
    // Later reports then reach the new job's delegate. The worker may be in either list, as a task
    // can be paused while it waits or while it sends.
    for (const SharedWorker &worker : m_waiting + m_sending)
        if (worker->job.task == job.task) worker->job = job;
}

void ZenvorUploadPool::admitSoon()
{
    // Queued, so that admit starts from the event loop and not inside a caller's start or report.
    // A surplus call finds nobody waiting or no free slot and does nothing.
    QMetaObject::invokeMethod(this, &ZenvorUploadPool::admit, Qt::QueuedConnection);
}

void ZenvorUploadPool::admit()
{
    // Emptiness is tested first, or a slot would be taken with nobody to use it. With two free
    // slots and three waiting, two go on and the third stays until dismiss releases a slot.
    while (!m_waiting.isEmpty() && m_semaphore.tryAcquire()) {
        const SharedWorker worker = m_sending.emplaceBack(m_waiting.takeFirst());
        if (worker->job.task->state == ZenvorUploadTask::Queued) {
            goOn(worker);
        } else {
            dismiss(worker);
            worker->job.report();
        }
    }
}

// The state is read anew after each report, for the delegate may have changed it. A task that is queued here
// has just got its slot, or was paused and started again during a block.
void ZenvorUploadPool::goOn(const SharedWorker &worker)
{
    const ZenvorUploadTask &task = *worker->job.task;
    while (task.state == ZenvorUploadTask::Queued) worker->job.change(ZenvorUploadTask::Uploading);
    if (task.state != ZenvorUploadTask::Uploading) return dismiss(worker);
    // The last block may be shorter: 250 bytes in blocks of 100 go out from 0, 100 and 200, the
    // last with 50 bytes.
    const UploadBlock block{task.uploadUrl, task.name, worker->bytes.mid(task.updatedSize, task.blockSize),
                            task.updatedSize, task.fileSize};
    FileServer::send(block, {}, this,
                     [this, worker, length = block.bytes.size()](const UploadResult &result) {
                         answered(worker, length, result);
                     });
}

void ZenvorUploadPool::answered(const SharedWorker &worker, qint64 length, const UploadResult &result)
{
    ZenvorUploadTask &task = *worker->job.task;
    if (!result.isAccepted()) {
        // The confirmed size and the addresses stay as they are, so a new start with a file of the
        // same size can go on from there.
        dismiss(worker);
        return worker->job.fail(result.error);
    }
    // Size and addresses move on together before the report, because prepareFor relies on them
    // fitting each other when the task is started again.
    task.updatedSize += length;
    task.uploadUrl = FileServer::continuationAddress(task.serverUrl, result.path);
    task.downloadUrl = FileServer::downloadAddress(result.path, worker->job.downServerUrl);
    worker->job.report();
    if (task.updatedSize < task.fileSize) return goOn(worker);
    dismiss(worker);
    worker->job.change(ZenvorUploadTask::Finished);
}

// Every worker's one way out. It comes before the last report, so that a start from there gets a new worker.
void ZenvorUploadPool::dismiss(const SharedWorker &worker)
{
    worker->job.task->isRun = false;
    m_sending.removeOne(worker);
    m_semaphore.release();
    admitSoon();
}
