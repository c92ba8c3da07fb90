#pragma once

#include <QTcpServer>
#include <QTcpSocket>
#include <functional>
#include <platform/server/Loopback.h>

// A web server on loopback that keeps what it is asked, word for word, and answers what the test tells it to.
class Peer : public QTcpServer
{
public:
    static QByteArray page(const QByteArray &body,
                           const QByteArray &headers = "Content-Type: text/html; charset=utf-8\r\n",
                           const QByteArray &status = "200 OK")
    {
        return "HTTP/1.1 " + status + "\r\n" + headers +
               "Content-Length: " + QByteArray::number(body.size()) + "\r\nConnection: close\r\n\r\n" + body;
    }
    static QByteArray redirection(const QString &target, const QByteArray &status = "302 Found")
    {
        return page({}, "Location: " + target.toUtf8() + "\r\n", status);
    }
    // Answers that are none.
    static QByteArray silence() { return "silence"; }
    static QByteArray hangUp() { return "hang up"; }

    using Answerer = std::function<QByteArray(const QByteArray &request)>;
    explicit Peer(Answerer answerer = {}) : m_answerer(std::move(answerer))
    {
        platform::listenOnLoopback(*this);
        connect(this, &QTcpServer::newConnection, this, [this] {
            while (QTcpSocket *socket = nextPendingConnection()) serve(socket);
        });
    }

    QString address(const QString &path = {}, const QString &host = u"127.0.0.1"_s) const
    {
        return u"http://%1:%2/%3"_s.arg(host).arg(serverPort()).arg(path);
    }
    const QList<QByteArray> &requests() const { return m_requests; }
    int requestsFor(const QByteArray &path) const
    {
        return int(std::count_if(m_requests.begin(), m_requests.end(),
                                 [&](const auto &r) { return r.contains(" " + path + " "); }));
    }

private:
    void serve(QTcpSocket *socket)
    {
        connect(socket, &QTcpSocket::disconnected, socket, &QObject::deleteLater);
        connect(socket, &QTcpSocket::readyRead, this, [this, socket, request = QByteArray()]() mutable {
            request += socket->readAll();
            const qsizetype head = request.indexOf("\r\n\r\n");
            const qsizetype place = request.toLower().indexOf("content-length:");
            const qsizetype length =
                place < 0 || place > head
                    ? 0
                    : request.mid(place + 15, 12).trimmed().split('\r').first().toLongLong();
            if (head < 0 || request.size() < head + 4 + length) return;
            m_requests.append(std::exchange(request, {}));
            const QByteArray answer = m_answerer ? m_answerer(m_requests.last()) : page("hello");
            if (answer == hangUp()) return socket->abort();
            if (answer != silence()) socket->write(answer);
            if (answer.contains("Connection: close")) socket->disconnectFromHost();
        });
    }

    Answerer m_answerer;
    QList<QByteArray> m_requests;
};
