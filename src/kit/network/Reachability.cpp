/*
 * Answers from memory whether a host can be reached, while short TCP connections keep that memory
 * current. The timer, watch() and outside callers all go through renew(), which opens a socket and
 * hands its outcome to found(). There the number of the attempt decides whether the outcome still
 * counts. status() joins the remembered outcome with the kind of connection the device reports.
 */
#include "Reachability.h"

#include "HttpClient.h"

#include <QPointer>
#include <QTcpSocket>

namespace {

constexpr int patience = 3'000; // milliseconds for one connection
constexpr int interval = 1'000;
constexpr int looksUntilAll = 5;

} // namespace

Reachability &Reachability::instance()
{
    static Reachability reachability;
    return reachability;
}

Reachability::Reachability()
{
    connect(&m_timer, &QTimer::timeout, this, &Reachability::lookAround);
    m_timer.start(interval);
}

void Reachability::lookAround()
{
    // At the default interval a host within reach is tried at looks 5, 10, 15, so every five
    // seconds, and one out of reach at each look.
    const bool all = ++m_looks % looksUntilAll == 0;
    for (const QString &host : m_hosts.keys())
        if (all || !m_hosts[host].reachable) renew(host, this, [](bool) {});
}

void Reachability::watch(const QString &host)
{
    if (m_hosts.contains(host)) return;
    m_hosts.insert(host, {});
    renew(host, this, [](bool) {});
}

Reachability::Status Reachability::status(const QString &host)
{
    watch(host);
    const Device::Connection connection = Device::values().connection;
    if (!m_hosts.value(host).reachable || connection == Device::Connection::None) return Status::NotReachable;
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
    const auto finish = [this, socket, host, attempt = ++m_attempts, context = QPointer(context),
                         done](bool reachable) {
        // Disconnected first, so that nothing abort() sets off can run this a second time.
        socket->disconnect(this);
        socket->abort();
        socket->deleteLater();
        found(host, reachable, attempt);
        if (context) done(reachable);
    };
    connect(socket, &QTcpSocket::connected, this, [finish] { finish(true); });
    connect(socket, &QTcpSocket::errorOccurred, this, [finish] { finish(false); });
    // The socket is the timer's context: once it is deleted, the timeout no longer fires.
    QTimer::singleShot(patience, socket, [finish] { finish(false); });
    socket->connectToHost(url.host(), quint16(url.port(80)));
}

// An attempt that ends after a later one knows nothing new.
void Reachability::found(const QString &host, bool reachable, int attempt)
{
    // After forget() at attempt 7, the outcomes of 1 to 7 end here; the lookup below would
    // otherwise enter a forgotten host again.
    if (attempt <= m_forgotten) return;
    Host &known = m_hosts[host];
    if (attempt < known.attempt) return;
    known.attempt = attempt;
    // Only a change from out of reach to reachable is signalled. A new entry starts as reachable,
    // so a first success is silent.
    if (std::exchange(known.reachable, reachable) != reachable && reachable) Q_EMIT returned(host);
}
