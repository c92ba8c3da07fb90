#pragma once

#include "FileServer.h"

#include <QDateTime>
#include <QString>
#include <memory>
#include <optional>

// One upload of one file, and how far it has come.
struct ZenvorUploadTask
{
    enum State { Uploading = 0, Stopped = 1, Failed = 2, Finished = 3, Queued = 4, Deleted = 5 };

    bool isRun = false; // a worker holds the task: it sends, or waits for a slot
    QString filePath;
    QString name;
    QString guid;
    QString serverUrl;
    QString uploadUrl;   // where the next block goes
    QString downloadUrl; // from the first accepted block on
    qint64 fileSize = 0;
    qint64 updatedSize = 0; // what the server has confirmed
    qint64 blockSize = UploadForm::defaultStep;
    State state = Stopped;
    QString message; // of the last failure
    QDateTime date;

    void setServerUrl(const QString &address) { serverUrl = uploadUrl = address; }
    bool isUnderWay() const { return state == Uploading || state == Queued; }
    // What was confirmed counts only for a file of the same size, and with the addresses at which it goes on.
    void prepareFor(qint64 size);

    QString description() const;
    QByteArray archived() const;
    static std::optional<ZenvorUploadTask> unarchived(const QByteArray &archive);
};

// The pool, the worker and whoever watches all see the same task.
using SharedUploadTask = std::shared_ptr<ZenvorUploadTask>;
