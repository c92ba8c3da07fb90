#include "platform/server/Web.h"

#include "platform/server/Loopback.h"

#include <QHttpServerRequest>
#include <QHttpServerResponder>
#include <QMetaEnum>
#include <QTcpSocket>

namespace platform {

namespace {

Request read(const QHttpServerRequest &request)
{
    const auto methods = QMetaEnum::fromType<QHttpServerRequest::Method>();
    Request read;
    read.host = QString::fromUtf8(request.value("Host"));
    read.path = request.url().path();
    read.query = request.url().query(QUrl::FullyEncoded).toUtf8();
    read.method = QByteArray(methods.valueToKey(int(request.method()))).toUpper();
    read.body = request.body();
    read.headers = request.headers();
    return read;
}

} // namespace

bool Web::start(quint16 port)
{
    auto listener = std::make_unique<QTcpServer>();
    if (!listenOnLoopback(*listener, port)) return false;
    bind(listener.get());
    m_listener = std::move(listener);
    return true;
}

bool Web::handleRequest(const QHttpServerRequest &request, QTcpSocket *socket)
{
    const auto reply = m_handler(read(request));
    if (!reply) return true;
    if (reply->status == 0) {
        // Cut off after its beginning: clients repeat a request that got no answer at all.
        socket->write("HTTP/1.1 200 OK\r\nContent-Length: 1000\r\n\r\n{");
        socket->disconnectFromHost();
        return true;
    }
    if (reply->isLate) {
        m_lateAnswers.append({socket, reply});
        return true;
    }
    socket->setSocketOption(QAbstractSocket::LowDelayOption, 1);
    QHttpServerResponder responder = makeResponder(request, socket);
    responder.writeStatusLine(QHttpServerResponder::StatusCode(reply->status));
    responder.writeHeader("Content-Type", reply->type);
    responder.writeHeader("Content-Length", QByteArray::number(reply->body.size()));
    for (const auto &header : reply->headers) responder.writeHeader(header.first, header.second);
    responder.writeBody(request.method() == QHttpServerRequest::Method::Head ? QByteArray() : reply->body);
    socket->flush(); // the answer to "quit" is the last thing that happens
    return true;
}

void Web::sendLateAnswers()
{
    const auto answers = std::exchange(m_lateAnswers, {});
    for (const auto &[socket, reply] : answers) {
        if (!socket) continue; // nobody waits any more
        socket->write("HTTP/1.1 " + QByteArray::number(reply->status) + " Late\r\nConnection: close\r\n");
        const QList<QPair<QByteArray, QByteArray>> own{
            {"Content-Type", reply->type}, {"Content-Length", QByteArray::number(reply->body.size())}};
        for (const auto &[name, value] : own + reply->headers) socket->write(name + ": " + value + "\r\n");
        socket->write("\r\n" + reply->body);
        socket->disconnectFromHost();
    }
}

} // namespace platform
