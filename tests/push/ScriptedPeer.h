/*
 * Stands in for a server on a free loopback port: a caller's first bytes set off script, and say,
 * hangUp and stopListening act on the latest caller, so one must have arrived before they are
 * used.
 */
#pragma once

#include <QPointer>
#include <QTcpServer>
#include <QTcpSocket>

// A port on this machine that says the same bytes to every caller and keeps what the last one said.
class ScriptedPeer
{
public:
    QByteArray script;
    bool hangsUp = false; // after the script
    QByteArray heard;
    int calls = 0;

    ScriptedPeer()
    {
        if (!m_server.listen(QHostAddress::LocalHost)) qFatal("no free port");
        QObject::connect(&m_server, &QTcpServer::newConnection, &m_server, [this] { answer(); });
    }

    quint16 port() const { return m_server.serverPort(); }
    void close() { m_server.close(); }
    void say(const QByteArray &bytes) { m_caller->write(bytes); }
    void hangUp() { m_caller->disconnectFromHost(); }
    bool hasCaller() const { return m_caller && m_caller->state() == QAbstractSocket::ConnectedState; }
    void stopListening()
    {
        // With the reader gone and the buffer capped at one byte, Qt stops draining the socket, so
        // the caller's writes pile up.
        m_caller->disconnect(&m_server);
        m_caller->setReadBufferSize(1);
    }

private:
    void answer()
    {
        // The lambda below reads through m_caller, so an older socket left wired would read from
        // the new one.
        if (m_caller) m_caller->disconnect(&m_server);
        m_caller = m_server.nextPendingConnection();
        ++calls;
        heard.clear();
        QObject::connect(m_caller, &QTcpSocket::readyRead, &m_server, [this] {
            const bool isGreeting = heard.isEmpty();
            heard += m_caller->readAll();
            if (isGreeting) say(script);
            if (isGreeting && hangsUp) hangUp();
        });
    }

    QTcpServer m_server;
    QPointer<QTcpSocket> m_caller;
};
