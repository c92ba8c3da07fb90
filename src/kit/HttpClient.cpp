/*
 * Sends requests and reports each outcome to a receiver, as long as that lives. send() records a
 * transfer and, if wanted, first waits for a credential; start() hands it to the network;
 * finished() either goes through follow() back to start() or delivers the answer. The list of
 * transfers holds what is still wanted, and cancel() takes out those of a receiver that is
 * destroyed.
 */
#include "HttpClient.h"

#include <QNetworkCookieJar>
#include <QNetworkReply>

struct HttpClient::Transfer
{
    HttpRequest request;
    QPointer<QObject> receiver;
    Answer answer;
    QPointer<QNetworkReply> reply;
    int redirections = 0;
};

HttpClient &HttpClient::instance()
{
    static HttpClient client;
    return client;
}

// Redirections are left to follow(), which decides about the credential, the method and the body
// at each step.
HttpClient::HttpClient() { m_network.setRedirectPolicy(QNetworkRequest::ManualRedirectPolicy); }

QUrl HttpClient::connectable(const QUrl &address)
{
    QUrl url = address;
    // Names below localhost need no resolver this way: for a.localhost:8080 the connection goes to
    // port 8080 of this machine, and start() still sends the name and port as Host.
    if (url.host().endsWith(QStringLiteral(".localhost"))) url.setHost(QStringLiteral("127.0.0.1"));
    return url;
}

void HttpClient::clearSession()
{
    // The manager owns the new jar. The access cache holds logins and open connections, which
    // would otherwise outlast the cookies.
    m_network.setCookieJar(new QNetworkCookieJar(&m_network));
    m_network.clearAccessCache();
}

void HttpClient::send(const HttpRequest &request, QObject *receiver, Answer answer)
{
    const auto transfer = QSharedPointer<Transfer>::create(Transfer{request, receiver, std::move(answer), {}, 0});
    m_transfers.append(transfer);
    // One connection is enough for a receiver with several transfers, as cancel() looks through
    // them all.
    connect(receiver, &QObject::destroyed, this, &HttpClient::cancel, Qt::UniqueConnection);
    if (!request.withCredential || !m_credentialSource) return start(transfer);
    m_credentialSource(QUrl(request.address), receiver, [this, transfer](const QByteArray &credential) {
        transfer->request.headers.append({"ApplicationContext", credential});
        // The receiver may have gone while the credential was awaited; cancel() has then removed
        // the transfer, which had no reply to abort.
        if (m_transfers.contains(transfer)) start(transfer);
    });
}

void HttpClient::start(const QSharedPointer<Transfer> &transfer)
{
    const HttpRequest &wanted = transfer->request;
    const QUrl url(wanted.address);
    QNetworkRequest request(connectable(url));
    if (request.url() != url) request.setRawHeader("Host", url.authority().toLatin1());
    if (!m_userAgent.isEmpty()) request.setRawHeader("User-Agent", m_userAgent);
    for (const auto &[name, value] : wanted.headers) request.setRawHeader(name, value);
    request.setAttribute(QNetworkRequest::CacheLoadControlAttribute, QNetworkRequest::AlwaysNetwork);
    request.setTransferTimeout(wanted.timeout);
    transfer->reply = m_network.sendCustomRequest(request, wanted.method, wanted.body.value_or(QByteArray()));
    connect(transfer->reply, &QNetworkReply::finished, this, [this, transfer] { finished(transfer); });
}

void HttpClient::finished(const QSharedPointer<Transfer> &transfer)
{
    QNetworkReply *reply = transfer->reply;
    reply->deleteLater();
    const QVariant target = reply->attribute(QNetworkRequest::RedirectionTargetAttribute);
    // Five redirections are followed. A sixth is delivered as the answer, with its own status.
    if (target.isValid() && transfer->redirections++ < 5) return follow(transfer, target.toUrl());
    if (!m_transfers.removeOne(transfer) || !transfer->receiver) return;

    HttpReply answer;
    answer.status = reply->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt();
    // This range holds the errors of the connection itself. A reply cut off after its headers
    // could still show 200 here, while a 404 has a higher error code and keeps its status.
    const bool broken = reply->error() > QNetworkReply::NoError && reply->error() < QNetworkReply::ProxyConnectionRefusedError;
    if (broken) answer.status = 0; // cut off in the middle, timed out
    if (answer.arrived()) answer.body = reply->readAll();
    answer.headers = reply->rawHeaderPairs();
    answer.error = reply->errorString();
    transfer->answer(answer);
}

void HttpClient::follow(const QSharedPointer<Transfer> &transfer, const QUrl &target)
{
    HttpRequest &request = transfer->request;
    const QUrl before(request.address);
    const QUrl next = before.resolved(target);
    // The authority includes the port, so the credential is also dropped when only the port
    // changes.
    if (next.authority() != before.authority())
        request.headers.removeIf([](const auto &header) { return header.first == "ApplicationContext"; });
    request.address = next.toString(QUrl::FullyEncoded);
    // After 301, 302 or 303 the request goes on as a GET without a body; 307 and 308 repeat the
    // method and body.
    if (transfer->reply->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt() < 307) {
        request.method = "GET";
        request.body.reset();
    }
    start(transfer);
}

void HttpClient::cancel(QObject *receiver)
{
    // A copy, because the loop removes entries from the list itself.
    const auto transfers = m_transfers;
    for (const auto &transfer : transfers) {
        // Guarded pointers are already null when destroyed() is emitted, so a null receiver counts
        // as the one that is going.
        if (transfer->receiver && transfer->receiver != receiver) continue;
        m_transfers.removeOne(transfer);
        if (!transfer->reply) continue;
        // abort() emits finished(), which must not reach finished() here any more.
        transfer->reply->disconnect(this);
        transfer->reply->abort();
        transfer->reply->deleteLater();
    }
}
