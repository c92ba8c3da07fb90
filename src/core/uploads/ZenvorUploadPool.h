#pragma once

#include "ZenvorUploadCenterApi.h"

#include <QHash>
#include <QObject>
#include <QSemaphore>

// The upload tasks of the app, kept over its end, and their workers. A worker is a chain of requests on the
// main thread; two send at once, the others wait in the order in which they came.
class ZenvorUploadPool : public QObject
{
public:
    static ZenvorUploadPool &shareInstance();
    // Ends the pool as the process's end does; the next one reads what was saved.
    static void forget();

    static void addTask(const SharedUploadTask &task);
    static void delTask(const SharedUploadTask &task);
    // Counts the free slots.
    static const QSemaphore &getSemaphore() { return shareInstance().m_semaphore; }
    const QHash<QString, SharedUploadTask> &taskDic() const { return m_taskDic; }

    // Stops all tasks, without a report, and saves them.
    void applicationWillResignActiveNotification();

private:
    friend class ZenvorUploadCenterApi;
    struct Worker
    {
        ZenvorUploadCenterApi job;
        QByteArray bytes;
    };
    using SharedWorker = std::shared_ptr<Worker>;

    ZenvorUploadPool();
    void restore();

    void dispatch(const ZenvorUploadCenterApi &job, const QByteArray &bytes);
    // The task's worker goes on for the job that has started it again.
    void handOver(const ZenvorUploadCenterApi &job);
    void admitSoon();
    void admit();
    void goOn(const SharedWorker &worker);
    void answered(const SharedWorker &worker, qint64 length, const UploadResult &result);
    void dismiss(const SharedWorker &worker);

    QSemaphore m_semaphore{2};
    QHash<QString, SharedUploadTask> m_taskDic;
    QList<SharedWorker> m_waiting, m_sending;
};
