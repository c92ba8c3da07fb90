/*
 * Speaks HTTP to a running platform on the local machine and hands back the status and body of its
 * answer. A function name given to call becomes a POST to the service path; send turns a JSON
 * object into bytes, and sendText makes the request and waits for it. The context from a login is
 * kept and goes out as a header with later requests, beside the cookies of the network manager.
 */
#pragma once

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QSignalSpy>
#include <platform/Platform.h>

struct Answer
{
    // Stays 0 when no answer came, which no HTTP status equals.
    int status = 0;
    QByteArray body;
    QJsonObject json() const { return QJsonDocument::fromJson(body).object(); }
    QJsonArray news() const { return json()["NewsInfoDTOs"].toArray(); }
};

// A reader's side of the wire: one cookie jar, one session.
class Client
{
public:
    explicit Client(platform::Platform &platform) : m_platform(platform) {}

    Answer call(const QString &function, const QJsonObject &body = {})
    {
        return send("POST", "/Some.Service.svc/" + function, body);
    }
    Answer send(const QByteArray &method, const QString &path, const QJsonObject &body = {})
    {
        return sendText(method, path, method == "GET" ? QByteArray() : QJsonDocument(body).toJson());
    }
    Answer sendText(const QByteArray &method, const QString &path, const QByteArray &body)
    {
        // The connection goes to the loopback address, so the Host header below names the site
        // that is meant.
        QNetworkRequest request(QUrl(u"http://127.0.0.1:%1%2"_s.arg(m_platform.port()).arg(path)));
        request.setRawHeader("Host", host);
        request.setRawHeader("Content-Type", "application/json; charset=utf-8");
        request.setRawHeader("ApplicationContext", credential);
        if (isPage) request.setRawHeader("Sec-Fetch-Mode", "no-cors");
        QNetworkReply *reply = m_network.sendCustomRequest(request, method, body);
        QSignalSpy finished(reply, &QNetworkReply::finished);
        // An HTTP error such as 404 still counts as answered; a timeout or a closed connection
        // gives an empty Answer.
        const bool isAnswered =
            finished.wait(10000) && reply->error() != QNetworkReply::RemoteHostClosedError;
        // Deletion waits for the event loop, so the reply can still be read below.
        reply->deleteLater();
        if (!isAnswered) return {};
        return {reply->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt(), reply->readAll()};
    }
    QJsonObject login(const QString &path, const QString &account, const QString &password)
    {
        const QJsonObject answer =
            send("POST", path, {{"dto", QJsonObject{{"Account", account}, {"Password", password}}}}).json();
        const auto context = answer["ContextDTO"].toObject();
        // A login without a context leaves the former credential in place.
        if (!context.isEmpty()) credential = QJsonDocument(context).toJson(QJsonDocument::Compact).toBase64();
        return answer;
    }

    QByteArray host = "news.localhost";
    QByteArray credential;
    bool isPage = false; // speaks like a web view for one of its pages

private:
    platform::Platform &m_platform;
    QNetworkAccessManager m_network;
};
