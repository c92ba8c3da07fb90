#pragma once

#include <QByteArray>
#include <QList>
#include <QPair>
#include <QString>

namespace platform {

// A request as it came in, kept for whoever wants to compare it.
struct Request
{
    QString host;     // "news.localhost:8088"
    QString path;     // without the query
    QString function; // the service function's own name, also when the path has other letter case
    QByteArray method;
    QByteArray body;
    QList<QPair<QByteArray, QByteArray>> headers;
    QByteArray query;

    // The value of a header, whatever the letter case of its name.
    QByteArray header(const QByteArray &name) const;
    // The one that the credential names; "" without one.
    QString sessionId() const;
    // "news" for news.localhost:8088.
    QString hostName() const;
    // The address names this machine. Any other name can be made to lead here as well, by a page whose site
    // owns it.
    bool namesThisMachine() const;
    // Web views say so of all that their pages load; the app's own calls and curl do not.
    bool isFromPage() const { return !header("Sec-Fetch-Mode").isEmpty(); }
};

// How the platform is told to go wrong.
struct Failure
{
    enum Kind {
        Status,             // an HTTP status without a service reply
        NoAnswer,           // the connection breaks before the answer is complete
        Refusal,            // "IsSuccess" false without a word
        RefusalWithMessage, // "IsSuccess" false with the message
        Html,               // a page of some gateway where a service reply belongs
        Gb18030,            // the true answer in another encoding
        Silence,            // the connection stays open and nothing ever comes
        Body,               // the message is the whole answer, with the status
        Lost,               // the work is done, and then the connection breaks
        Late,               // the true answer waits for Platform::sendLateAnswers()
    } kind;
    int status = 500;
    QString message = {};
};

} // namespace platform
