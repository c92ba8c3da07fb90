#pragma once

#include <QByteArray>
#include <QJsonValue>
#include <QString>

// What became of a service call. Screens test the return code first.
struct BSAPIResponse
{
    enum Code : qint64 {
        Success = 0,
        Refused = 1,
        NoNetwork = -1000,
        LoadFailed = -1001,
        Unreadable = -1002
    };

    bool bFromLocalCache = false; // replies always come from the network
    qint64 retCode = 0;
    qint64 seqNum = 0;
    QString errMsg;
    QJsonValue jsonResponse{QJsonValue::Undefined};
    QByteArray dataResponse;
    qint64 resStatusCode = 0;

    // Reads a reply's bytes: UTF-8, or else GB 18030.
    void read(const QByteArray &body);
    void fail(Code code);
    // For a reply with an error's status: whatever it holds is no content, but for the service's words.
    void refuse();
    // What the reader is told about a call that failed; a service may refuse without a word.
    QString complaint() const;
};
