#pragma once

#include <QRandomGenerator>
#include <QTest>
#include <core/uploads/ZenvorUploadCenterApi.h>
#include <kit/network/HttpClient.h>

// Bytes in which no two blocks are alike.
inline QByteArray noise(qsizetype size)
{
    QRandomGenerator random{quint32(size)};
    QByteArray bytes(size, 0);
    for (char &byte : bytes) byte = char(random.generate());
    return bytes;
}

inline QByteArray downloaded(const QString &address)
{
    QObject waiting;
    std::optional<QByteArray> body;
    HttpClient::instance().send({.method = "GET", .address = address}, &waiting,
                                [&](const HttpReply &reply) { body = reply.body; });
    return QTest::qWaitFor([&] { return body.has_value(); }) ? *body : QByteArray();
}

// A delegate that notes each report as "state:confirmed bytes", and can act on it.
class UploadWatcher : public QObject, public ZenvorUploadCenterProtocol
{
public:
    void zenvorUploadTaskGuid(const QString &, const SharedUploadTask &task) override
    {
        reports << u"%1:%2"_s.arg(task->state).arg(task->updatedSize);
        if (onReport) onReport(*task);
    }

    QStringList reports;
    std::function<void(const ZenvorUploadTask &)> onReport;
};
