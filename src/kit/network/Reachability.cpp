#include "Reachability.h"

#include "HttpClient.h"

#include <QPointer>
#include <QTcpSocket>

namespace {

constexpr int patience = 3'000; // milliseconds for one connection
constexpr int interval = 5'000;

} // namespace

Reachability &Reachability::instance()
{
    static Reachability reachability;
    return reachability;
}

Reachability::Reachability()
{
    connect(&m_timer, &QTimer::timeout, this, [this] {
        for (const QString &host : m_reachable.keys()) renew(host, this, [](bool) {});
    });
    m_timer.start(interval);
}

void Reachability::watch(const QString &host)
{
    if (m_reachable.contains(host)) return;
    m_reachable.insert(host, true);
    renew(host, this, [](bool) {});
}

Reachability::Status Reachability::status(const QString &host)
{
    watch(host);
    const Device::Connection connection = Device::values().connection;
    if (!m_reachable.value(host) || connection == Device::Connection::None) return Status::NotReachable;
    return connection == Device::Connection::WiFi ? Status::WiFi : Status::Cellular;
}

QString Reachability::text(const QString &host)
{
    switch (status(host)) {
    case Status::WiFi:
        return u"WiFi"_s;
    case Status::Cellular:
        return u"Cellular"_s;
    default:
        return u"No Connection"_s;
    }
}

void Reachability::renew(const QString &host, QObject *context, std::function<void(bool)> done)
{
    const QUrl url = HttpClient::connectable(QUrl(u"http://"_s + host));
    auto *socket = new QTcpSocket(this);
    const auto finish = [this, socket, host, context = QPointer(context), done](bool reachable) {
        socket->disconnect(this);
        socket->abort();
        socket->deleteLater();
        found(host, reachable);
        if (context) done(reachable);
    };
    connect(socket, &QTcpSocket::connected, this, [finish] { finish(true); });
    connect(socket, &QTcpSocket::errorOccurred, this, [finish] { finish(false); });
    QTimer::singleShot(patience, socket, [finish] { finish(false); });
    socket->connectToHost(url.host(), quint16(url.port(80)));
}

void Reachability::found(const QString &host, bool reachable)
{
    const bool before = m_reachable.value(host, true);
    m_reachable.insert(host, reachable);
    if (reachable && !before) Q_EMIT returned(host);
}
