#pragma once

#include <QTcpSocket>
#include <QTimer>
#include <functional>

// One connection of the push channel. Every wait is bounded, and starts anew whenever something moves; every
// failure is logged with its reason, and what follows from it is left to the owner.
class PushConnection : public QObject
{
    Q_OBJECT
public:
    enum class End { Silence, Closed, Failure, Stalled };
    using Connected = std::function<void(bool connected)>;
    using Read = std::function<void(const QByteArray &bytes)>;

    explicit PushConnection(QObject *parent = nullptr);

    // All times are milliseconds. An empty host or the port 0 fails at once, without a word.
    void MyConnectO(const QString &host, int port, int timeout, Connected done);
    // Answers exactly so many bytes, or fewer when the connection failed before.
    void MyReadO(qsizetype size, int timeout, Read done);
    // Takes all bytes or none; those that do not leave in time end the connection.
    bool MyWriteO(const QByteArray &bytes, int timeout);
    // From now on `arrived` tells of everything that comes, and `ended` when nothing came for so long.
    void receive(int silence);
    QByteArray takeAll() { return m_socket.readAll(); }
    // What was written still leaves; nobody is called any more.
    void close();

    // For the log: the number of the last error, a comma and its text.
    QByteArray error() const;
    qint64 unsent() const { return m_socket.bytesToWrite(); }
    qint64 descriptor() const { return m_socket.socketDescriptor(); }

Q_SIGNALS:
    void arrived();
    void ended(PushConnection::End reason);

private:
    void connectEnded(const char *failure);
    void connectFailed();
    void moreToRead();
    void readEnded();
    void waitedTooLong();
    void disconnected();
    void someWritten();
    void stalled();

    QTcpSocket m_socket;
    QTimer m_waiting, m_writing;
    QByteArray m_place;    // of the peer, for the log
    Connected m_connected; // set while it connects
    Read m_read;           // set while it reads
    QByteArray m_bytes;
    qsizetype m_wanted = 0;
    bool m_receiving = false;
    bool m_timedOut = false;
};
