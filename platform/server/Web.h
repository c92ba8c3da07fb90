#pragma once

#include "platform/server/Reply.h"
#include "platform/server/Request.h"

#include <QAbstractHttpServer>
#include <QPointer>
#include <QTcpServer>

#include <functional>
#include <memory>

namespace platform {

// The HTTP side: turns what comes in on loopback into requests and writes the answers.
class Web : public QAbstractHttpServer
{
public:
    // No reply at all leaves the connection open; an empty one (status 0) breaks it.
    using Handler = std::function<std::shared_ptr<Reply>(const Request &)>;

    explicit Web(const Handler &handler) : m_handler(handler) {}

    bool start(quint16 port);
    quint16 port() const { return m_listener ? m_listener->serverPort() : 0; }
    // Drops all connections too.
    void stop() { m_listener.reset(); }
    void sendLateAnswers();

protected:
    bool handleRequest(const QHttpServerRequest &request, QTcpSocket *socket) override;
    void missingHandler(const QHttpServerRequest &, QTcpSocket *) override {}

private:
    struct LateAnswer
    {
        QPointer<QTcpSocket> socket;
        std::shared_ptr<Reply> reply;
    };

    Handler m_handler;
    QList<LateAnswer> m_lateAnswers;
    std::unique_ptr<QTcpServer> m_listener;
};

} // namespace platform
