#pragma once

#include "ZenvorUploadTask.h"

#include <QList>
#include <QPointer>
#include <kit/NotificationCenter.h>

namespace Notifications {

// The upload centre, after its delegate, at every change of a task. Object: the SharedUploadTask.
inline constexpr NotificationName uploadTaskChanged{"ZENVORUploadCenterNotification"};

} // namespace Notifications

// What a delegate derives from, beside QObject, to hear of every change of its task. It may start, pause and
// delete tasks meanwhile.
class ZenvorUploadCenterProtocol
{
public:
    virtual void zenvorUploadTaskGuid(const QString &guid, const SharedUploadTask &task) = 0;

protected:
    ~ZenvorUploadCenterProtocol() = default;
};

// A job: the handle through which a caller acts on one task of the pool. The upload goes on when the job and
// its delegate are gone. Nothing is tried again by itself, not even after the app has left the front.
class ZenvorUploadCenterApi
{
public:
    enum Func : unsigned { Start = 0, Pause = 1, Delete = 2 };

    // A guid that the pool knows means that task, whatever the path and the name.
    ZenvorUploadCenterApi(const QString &filePath, const QString &uploadName, const QString &guid,
                          QObject *delegate);
    // False for a start that is refused (the task is under way or finished) or has no file to send.
    bool setFunc(unsigned func);
    // Both in one.
    static bool UploadFileWithFilePath(const QString &filePath, const QString &uploadName,
                                       const QString &guid, unsigned func, QObject *delegate);

    static QList<SharedUploadTask> GetCurrentUploadTask();
    // In the list's order, without the guids that have no task.
    static QList<SharedUploadTask> GetCurrentUploadTaskWithGuidList(const QStringList &guids);
    static QString getUrlFromIpFileByKey(const QString &service) { return FileServer::address(service); }

    SharedUploadTask task;
    QPointer<QObject> delegate;
    QString downServerUrl = FileServer::downloadService();

private:
    friend class ZenvorUploadPool;

    bool start();
    void report() const;
    void change(ZenvorUploadTask::State state) const;
    void fail(const QString &message) const;
};
