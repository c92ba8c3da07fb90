/*
 * Sends HTTP requests and follows redirections itself, so that it can decide which login headers
 * and bodies go along. A request becomes a shared Transfer in m_transfers: send() may first wait
 * for a credential, begin() sets the deadline, start() hands it to the network library and
 * finished() redirects, renews a refused credential once or concludes. Callbacks that come late
 * look for their transfer in m_transfers, since cancel() and giveUp() take it out. A change of
 * m_user in between keeps a credential from reaching the wrong user.
 */
#include "HttpClient.h"

#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QNetworkCookieJar>
#include <QNetworkReply>
#include <QTimer>
#include <kit/Log.h>

namespace {

// An answer is held in memory, and a stranger's address may give one without an end. Two hours of sound fit.
constexpr qint64 mostBytesOfAnswer = 128'000'000;

constexpr int unauthorized = 401;

// A body that can be sent only once. When a connection breaks before the answer, the network library silently
// sends a request again, and what it asks for (a payment, a comment) could happen twice.
class OneTimeBody : public QIODevice
{
public:
    explicit OneTimeBody(const QByteArray &bytes) : m_bytes(bytes) { open(ReadOnly | Unbuffered); }
    qint64 size() const override { return m_bytes.size(); }
    // To send a request again the library must rewind its body. As this fails, the reply ends with
    // an error instead.
    bool reset() override { return false; }

protected:
    qint64 readData(char *data, qint64 most) override
    {
        // With 10 bytes, of which 8 are read, a call for 16 gets the last 2; at the end it gets 0.
        const qint64 length = qMin(most, m_bytes.size() - pos());
        std::copy_n(m_bytes.constData() + pos(), length, data);
        return length;
    }
    qint64 writeData(const char *, qint64) override { return -1; }

private:
    QByteArray m_bytes;
};

void dropLogin(HttpHeaders &headers)
{
    static const QByteArrayList names{"applicationcontext", "authorization", "cookie"};
    // Header names may come in any case, so they are compared in lower case with the list above.
    headers.removeIf([](const auto &header) { return names.contains(header.first.toLower()); });
}

void setHeader(HttpHeaders &headers, const QByteArray &name, const QByteArray &value)
{
    // The name must match exactly, case included. Replacing matters on a renewal: the refused
    // credential must not travel beside the new one.
    for (auto &header : headers)
        if (header.first == name) return void(header.second = value);
    headers.append({name, value});
}

QByteArray header(const HttpHeaders &headers, const QByteArray &name)
{
    for (const auto &header : headers)
        if (header.first == name) return header.second;
    return {};
}

// For a request that is connected elsewhere. The network library keeps six connections for each peer's name:
// without one of its own, a silent host would hold up all the others on this machine.
void keepHostOf(const QUrl &address, QNetworkRequest &request)
{
    // A user name and password before the @ are cut off, while a port stays.
    request.setRawHeader("Host", address.authority(QUrl::FullyEncoded).section(u'@', -1).toLatin1());
    // The connection goes to another name than the one in the address, so the certificate is
    // checked against the original host.
    request.setPeerVerifyName(address.host());
}

// The last step of the path, else the host. Never the query: it may hold a session.
QString functionAt(const QString &address)
{
    constexpr int longest = 80;
    const QUrl url(address);
    // Empty steps are skipped: a path of /a/b/ gives b, and a bare / falls back to the host.
    const QString step = url.path(QUrl::FullyEncoded).section(u'/', -1, -1, QString::SectionSkipEmpty);
    return (step.isEmpty() ? url.host(QUrl::FullyEncoded) : step).left(longest);
}

// Why a call has failed; a null text when it has not.
QString failureOf(const QNetworkReply &reply, int status, bool tooLong)
{
    constexpr int firstErrorStatus = 400;
    // A 404 reads as status 404. A 302 that was not followed any further is no failure here.
    if (status > 0) return status < firstErrorStatus ? QString() : u"status %1"_s.arg(status);
    // Asked before the timeout, for an answer that is too long is aborted too and carries the same
    // error code.
    if (tooLong) return u"the answer is too long"_s;
    const bool timedOut = reply.error() == QNetworkReply::OperationCanceledError;
    return timedOut ? u"no answer in time"_s : reply.errorString();
}

} // namespace

struct HttpClient::Transfer
{
    HttpRequest request;
    QPointer<QObject> receiver;
    Answer answer;
    QPointer<QNetworkReply> reply;
    int redirections = 0;
    bool mayHaveActed = false; // on the way, before it was sent on
    // Redirections overwrite request.address; the log keeps naming the address that was asked for
    // first.
    QString firstAddress = request.address;
    int user = 0; // who was there when it was asked for
    QDeadlineTimer end = QDeadlineTimer::Forever;
    bool tooLong = false;
    bool isRenewed = false;
    QString failure;
};

HttpClient &HttpClient::instance()
{
    static HttpClient client;
    return client;
}

HttpClient::HttpClient() : m_network(new QNetworkAccessManager)
{
    m_network->setRedirectPolicy(QNetworkRequest::ManualRedirectPolicy);
    // The static client outlives the application object, but its network manager must not. This
    // runs while the application is being torn down.
    qAddPostRoutine([] {
        instance().m_transfers.clear();
        instance().m_network.reset();
    });
}

QUrl HttpClient::connectable(const QUrl &address)
{
    QUrl url = address;
    // The port and path stay as they are. Plain localhost lacks the leading dot and is left alone.
    if (url.host().endsWith(u".localhost"_s)) url.setHost(u"127.0.0.1"_s);
    return url;
}

bool HttpClient::mayFollow(const QUrl &from, const QUrl &to)
{
    // The authority holds the port as well, so another port on the same host counts as a different
    // place.
    const bool leavesEncryption = from.scheme() == u"https" && to.scheme() != u"https";
    return from.authority() == to.authority() && !leavesEncryption;
}

bool HttpClient::onlyEncrypts(QUrl from, const QUrl &to)
{
    if (from.scheme() != u"http") return false;
    // The address is a copy, changed so that the comparison covers all the rest: host, path and
    // query must be equal.
    from.setScheme(u"https"_s);
    return from == to;
}

// Clearing the manager's caches as well would strand every transfer under way.
void HttpClient::clearSession() { m_network->setCookieJar(new QNetworkCookieJar(m_network.get())); }

void HttpClient::send(const HttpRequest &request, QObject *receiver, Answer answer)
{
    const auto transfer =
        QSharedPointer<Transfer>::create(Transfer{request, receiver, std::move(answer), {}, 0});
    transfer->user = m_user;
    // Listed before the credential is there, so that cancel() can reach a request that still waits
    // for it.
    m_transfers.append(transfer);
    // Unique, because one receiver may send many requests and a single call of cancel() ends them
    // all.
    connect(receiver, &QObject::destroyed, this, &HttpClient::cancel, Qt::UniqueConnection);
    if (!request.withCredential || !m_credentialSource) return begin(transfer);
    const auto goOn = [this, transfer](const QByteArray &credential) {
        if (!m_transfers.contains(transfer)) return;
        // The user changed while the credential was on its way; the request is not sent in the
        // name of the next one.
        if (transfer->user != m_user) return giveUp(transfer);
        setHeader(transfer->request.headers, "ApplicationContext", credential);
        begin(transfer);
    };
    m_credentialSource(QUrl(request.address), receiver, goOn);
}

void HttpClient::giveUp(const QSharedPointer<Transfer> &transfer)
{
    qCInfo(moduleLog, "%s was not sent: its user has left",
           qUtf8Printable(functionAt(transfer->firstAddress)));
    m_transfers.removeOne(transfer);
    // Unlike a cancelled transfer, this one gets an answer, an empty one, so that its sender does
    // not wait on.
    transfer->answer({});
}

void HttpClient::setCredentialSource(CredentialSource source, CredentialRenewal renewal,
                                     CredentialCheck check)
{
    m_credentialSource = std::move(source);
    m_credentialRenewal = std::move(renewal);
    m_credentialCheck = std::move(check);
}

void HttpClient::credentialFor(const QUrl &address, QObject *context, Credential give) const
{
    if (!m_credentialSource) return give({});
    // Compares the user at the time of the call with the one at the answer, and gives an empty
    // credential when they differ.
    const Credential toSameUser = [this, user = m_user, give](const QByteArray &credential) {
        give(user == m_user ? credential : QByteArray());
    };
    m_credentialSource(address, context, [=, this, user = m_user](const QByteArray &credential) {
        const bool isToCheck = !credential.isEmpty() && user == m_user && m_credentialCheck;
        if (!isToCheck) return toSameUser(credential);
        // The source is asked again after the check rather than passing on the first credential,
        // which may have been replaced in the meantime.
        m_credentialCheck(context, [=, this] { m_credentialSource(address, context, toSameUser); });
    });
}

void HttpClient::renewCredential(const QByteArray &refused, QObject *context, Credential give) const
{
    if (!m_credentialRenewal) return give({});
    m_credentialRenewal(
        refused, [this, user = m_user, context = QPointer(context), give](const QByteArray &credential) {
            // Nothing is given when the context is gone, and an empty credential when the user has
            // changed.
            if (context) give(user == m_user ? credential : QByteArray());
        });
}

void HttpClient::begin(const QSharedPointer<Transfer> &transfer)
{
    const HttpRequest &request = transfer->request;
    // The later of the two wins: a timeout of 15000 and a limit of 5000 end after 15 seconds, a
    // limit of 60000 after 60. With a limit of 0 no deadline is set here, and the transfer timeout
    // alone applies.
    if (request.timeout > 0 && request.limit > 0)
        transfer->end = QDeadlineTimer(qMax(request.timeout, request.limit));
    start(transfer);
}

void HttpClient::start(const QSharedPointer<Transfer> &transfer)
{
    const HttpRequest &wanted = transfer->request;
    const QUrl url(wanted.address);
    QNetworkRequest request(connectable(url));
    if (request.url() != url) keepHostOf(url, request);
    if (!m_userAgent.isEmpty()) request.setRawHeader("User-Agent", m_userAgent);
    // After the user agent, so that a header of the same name in the request replaces it.
    for (const auto &[name, value] : wanted.headers) request.setRawHeader(name, value);
    request.setAttribute(QNetworkRequest::CacheLoadControlAttribute, QNetworkRequest::AlwaysNetwork);
    request.setTransferTimeout(wanted.timeout);
    const bool onlyAsks = wanted.method == "GET" || wanted.method == "HEAD";
    // GET and HEAD go without a body unless one is given. Other methods get the one-time body even
    // when it is empty.
    auto *body = wanted.body || !onlyAsks ? new OneTimeBody(wanted.body.value_or(QByteArray())) : nullptr;
    transfer->reply = m_network->sendCustomRequest(request, wanted.method, body);
    // The reply exists only now. As its parent it takes the body along when it is deleted.
    if (body) body->setParent(transfer->reply);
    // The reply is the timer's context, so the timer does nothing once the reply is gone. A
    // redirected request gets just the time that is left.
    if (!transfer->end.isForever())
        QTimer::singleShot(transfer->end.remainingTime(), transfer->reply, &QNetworkReply::abort);
    connect(transfer->reply, &QNetworkReply::finished, this, [this, transfer] { finished(transfer); });
    connect(transfer->reply, &QNetworkReply::readyRead, this, [transfer] {
        // Nothing is read before the end, so what is available is the whole body so far.
        if (transfer->reply->bytesAvailable() <= mostBytesOfAnswer) return;
        // Set before abort(), which emits finished() at once; failureOf() looks at it there.
        transfer->tooLong = true;
        transfer->reply->abort();
    });
}

void HttpClient::finished(const QSharedPointer<Transfer> &transfer)
{
    QNetworkReply *reply = transfer->reply;
    reply->deleteLater();
    const QVariant target = reply->attribute(QNetworkRequest::RedirectionTargetAttribute);
    // Five redirections are followed. A sixth is treated as the answer itself, with its own
    // status.
    if (target.isValid() && transfer->redirections++ < 5) return follow(transfer, target.toUrl());
    if (!m_transfers.contains(transfer)) return;

    HttpReply answer;
    answer.status = reply->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt();
    // The codes in this range are those of the connection. An error status such as 404 has a
    // higher code, and so keeps its status and may keep its body.
    const bool broken = reply->error() > QNetworkReply::NoError &&
                        reply->error() < QNetworkReply::ProxyConnectionRefusedError;
    if (broken) answer.status = 0; // cut off in the middle, timed out
    if (answer.arrived()) answer.body = reply->readAll();
    answer.headers = reply->rawHeaderPairs();
    answer.error = reply->errorString();
    answer.address = transfer->request.address;
    // Read from the headers as last sent: if a redirection dropped the login, this is empty and a
    // 401 does not lead to a renewal.
    answer.credential = header(transfer->request.headers, "ApplicationContext");
    transfer->failure = failureOf(*reply, answer.status, transfer->tooLong);
    const bool isRefused = answer.status == unauthorized && !answer.credential.isEmpty();
    // isRenewed stops a loop: a second 401, after a new credential, goes to the caller.
    isRefused && !transfer->isRenewed ? renewFor(transfer, answer) : conclude(transfer, answer);
}

// What was redirected on its way may have done something, and money moves at a person's word alone: then the
// refusal is handed on, but only when it is known whether another try can succeed.
void HttpClient::renewFor(const QSharedPointer<Transfer> &transfer, const HttpReply &refusal)
{
    const HttpRequest &request = transfer->request;
    const bool isRepeated = request.withCredential && !request.once && !transfer->mayHaveActed;
    // The renewal is asked for even when the request will not be repeated, and the refusal waits
    // for its outcome.
    renewCredential(refusal.credential, this, [=, this](const QByteArray &credential) {
        if (!m_transfers.contains(transfer)) return;
        if (!isRepeated || credential.isEmpty() || transfer->user != m_user)
            return conclude(transfer, refusal);
        transfer->isRenewed = true;
        setHeader(transfer->request.headers, "ApplicationContext", credential);
        // Through begin() and not start(), so that a request with a limit gets its full time
        // again.
        begin(transfer);
    });
}

// The one line that a failed call prints, whoever made it, is written here.
void HttpClient::conclude(const QSharedPointer<Transfer> &transfer, const HttpReply &reply)
{
    // Removed before the answer runs: if that destroys the receiver, cancel() no longer finds this
    // transfer.
    m_transfers.removeOne(transfer);
    if (!transfer->receiver) return;
    if (!transfer->failure.isNull())
        qCWarning(moduleLog, "%s failed: %s", qUtf8Printable(functionAt(transfer->firstAddress)),
                  qUtf8Printable(transfer->failure));
    transfer->answer(reply);
}

void HttpClient::follow(const QSharedPointer<Transfer> &transfer, const QUrl &target)
{
    HttpRequest &request = transfer->request;
    const QUrl before(request.address);
    const QUrl next = before.resolved(target);
    // The one step that leaves this unset is the same address moved from http to https. Once set,
    // it stays set for the later steps.
    transfer->mayHaveActed |= !onlyEncrypts(before, next);
    // Below 307 the next request becomes a GET without a body, as for a form that answers with a
    // result page. 307 and 308 keep method and body.
    if (transfer->reply->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt() < 307) {
        request.method = "GET";
        request.body.reset();
    }
    if (request.body && !mayRepeatBody(before, next)) {
        transfer->failure = u"it was sent on to a stranger"_s;
        return conclude(transfer, {.error = transfer->failure, .address = request.address});
    }
    if (!mayFollow(before, next)) dropLogin(request.headers);
    request.address = next.toString(QUrl::FullyEncoded);
    // Not begin(): the redirections share one deadline, so a chain of them cannot stretch it.
    start(transfer);
}

// It may hold a password.
bool HttpClient::mayRepeatBody(const QUrl &from, const QUrl &to) const
{
    const bool leavesEncryption = from.scheme() == u"https" && to.scheme() != u"https";
    // Another host gets the body only if m_isPlatform accepts it, and not when the step goes from
    // https to something else.
    return mayFollow(from, to) || (m_isPlatform(to) && !leavesEncryption);
}

void HttpClient::cancel(QObject *receiver)
{
    // A copy, since the loop removes from the list.
    const auto transfers = m_transfers;
    for (const auto &transfer : transfers) {
        // When a receiver is being destroyed its QPointer is already null, so a null one counts as
        // a match.
        if (transfer->receiver && transfer->receiver != receiver) continue;
        m_transfers.removeOne(transfer);
        // Still waiting for its credential: being off the list is enough, as the callback in
        // send() looks there first.
        if (!transfer->reply) continue;
        // Before abort(), which would otherwise call finished() from within this loop.
        transfer->reply->disconnect(this);
        transfer->reply->abort();
        transfer->reply->deleteLater();
    }
}
