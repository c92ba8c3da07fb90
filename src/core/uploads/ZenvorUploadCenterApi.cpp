/*
 * Turns a caller's start, pause or delete into a change of one shared task. The constructor finds
 * the task in the pool by its guid or adds a new one, setFunc picks the action, and start reads
 * the file and hands its bytes to the pool, whose workers report through the same job. State
 * changes made here go through change, which tells the delegate first and the notification centre
 * second.
 */
#include "ZenvorUploadCenterApi.h"

#include "ZenvorUploadPool.h"

#include <QFileInfo>
#include <kit/Clock.h>
#include <kit/storage/Files.h>

ZenvorUploadCenterApi::ZenvorUploadCenterApi(const QString &filePath, const QString &uploadName,
                                             const QString &guid, QObject *delegate)
    : task(ZenvorUploadPool::shareInstance().taskDic().value(guid)), delegate(delegate)
{
    if (task) return;
    task = std::make_shared<ZenvorUploadTask>(
        ZenvorUploadTask{.filePath = filePath, .name = uploadName, .guid = guid, .date = Clock::now()});
    // Sets the upload address too. While the two are equal, prepareFor takes the task as not yet
    // begun and starts at byte 0.
    task->setServerUrl(getUrlFromIpFileByKey(UploadForm().service));
    ZenvorUploadPool::addTask(task);
}

bool ZenvorUploadCenterApi::UploadFileWithFilePath(const QString &filePath, const QString &uploadName,
                                                   const QString &guid, unsigned func, QObject *delegate)
{
    return ZenvorUploadCenterApi(filePath, uploadName, guid, delegate).setFunc(func);
}

bool ZenvorUploadCenterApi::setFunc(unsigned func)
{
    if (func == Start) return start();
    // A finished task keeps its state and is merely reported again, so a late pause cannot make it
    // startable.
    if (func == Pause)
        change(task->state == ZenvorUploadTask::Finished ? task->state : ZenvorUploadTask::Stopped);
    if (func == Delete) {
        // A worker still waiting for a slot reads this state in admit and is dismissed instead of
        // sending.
        change(ZenvorUploadTask::Deleted);
        ZenvorUploadPool::delTask(task);
    }
    return true;
}

bool ZenvorUploadCenterApi::start()
{
    if (task->isUnderWay() || task->state == ZenvorUploadTask::Finished) return false;
    change(ZenvorUploadTask::Queued);
    // A paused task keeps its worker until that worker next reads the state. Started again before
    // then, it goes on with the same worker and bytes, and the file is not read twice.
    if (task->isRun) {
        ZenvorUploadPool::shareInstance().handOver(*this);
        return true;
    }
    const QByteArray bytes = Files::read(task->filePath);
    if (bytes.isEmpty()) {
        const QFileInfo file(task->filePath);
        fail(file.isFile() && file.size() == 0 ? u"文件内容为空"_s : u"不存在该文件"_s);
        return false;
    }
    task->prepareFor(bytes.size());
    ZenvorUploadPool::shareInstance().dispatch(*this, bytes);
    return true;
}

void ZenvorUploadCenterApi::report() const
{
    const SharedUploadTask changed = task; // the delegate may put another job in the place of this one
    // The cast gives null for a delegate that is gone or does not listen; the notification goes
    // out all the same.
    if (auto *listener = dynamic_cast<ZenvorUploadCenterProtocol *>(delegate.data()))
        listener->zenvorUploadTaskGuid(changed->guid, changed);
    NotificationCenter::instance().post(Notifications::uploadTaskChanged, QVariant::fromValue(changed));
}

void ZenvorUploadCenterApi::change(ZenvorUploadTask::State state) const
{
    task->state = state;
    report();
}

void ZenvorUploadCenterApi::fail(const QString &message) const
{
    task->message = message;
    change(ZenvorUploadTask::Failed);
}

QList<SharedUploadTask> ZenvorUploadCenterApi::GetCurrentUploadTask()
{
    return ZenvorUploadPool::shareInstance().taskDic().values();
}

QList<SharedUploadTask> ZenvorUploadCenterApi::GetCurrentUploadTaskWithGuidList(const QStringList &guids)
{
    QList<SharedUploadTask> tasks;
    for (const QString &guid : guids)
        if (const auto known = ZenvorUploadPool::shareInstance().taskDic().value(guid)) tasks << known;
    return tasks;
}
