#pragma once

#include <QHash>
#include <QNetworkAccessManager>
#include <QObject>
#include <QPointer>
#include <functional>
#include <memory>
#include <optional>

class QNetworkReply;

using HttpHeaders = QList<QPair<QByteArray, QByteArray>>;

struct HttpRequest
{
    QByteArray method = "POST";
    QString address;
    HttpHeaders headers;
    std::optional<QByteArray> body;
    int timeout = 10'000; // milliseconds, counted from the sending
    // Sends the session credential in the header "ApplicationContext" (in its place, when the headers name
    // it), and waits for a login under way first.
    bool withCredential = false;
};

struct HttpReply
{
    int status = 0; // 0: the transfer failed and there is no answer
    QByteArray body;
    HttpHeaders headers;
    QString error;
    QString address;       // where the answer came from, after all redirections
    QByteArray credential; // the one that was sent, if any

    bool arrived() const { return status != 0; }
};

// The one door to the network. Answers come on the main thread, and never to a receiver that is gone.
class HttpClient : public QObject
{
    Q_OBJECT
public:
    using Answer = std::function<void(const HttpReply &)>;
    using Credential = std::function<void(const QByteArray &)>;
    // Gives the credential for an address at once or when the login under way has ended.
    using CredentialSource = std::function<void(const QUrl &, QObject *context, Credential)>;

    static HttpClient &instance();

    void send(const HttpRequest &request, QObject *receiver, Answer answer);
    void cancel(QObject *receiver);
    void setCredentialSource(CredentialSource source) { m_credentialSource = std::move(source); }
    // What still waits for a credential belongs to the former user: it is not sent, and fails.
    void userHasChanged() { ++m_user; }
    // For a request that somebody else sends; empty where it must not go, and for a user who has left.
    void credentialFor(const QUrl &address, QObject *context, Credential give) const;
    // Names below "localhost" have no entry in the system's host table: they are this machine.
    static QUrl connectable(const QUrl &address);
    // Whether the login goes along with a redirection: never to another host nor out of an encrypted
    // connection.
    static bool mayFollow(const QUrl &from, const QUrl &to);
    void setUserAgent(const QByteArray &agent) { m_userAgent = agent; }
    void clearSession();

Q_SIGNALS:
    // The platform does not accept this credential any more. The answer to the call follows.
    void credentialRefused(const QByteArray &credential);

private:
    HttpClient();
    struct Transfer;
    void start(const QSharedPointer<Transfer> &transfer);
    void giveUp(const QSharedPointer<Transfer> &transfer);
    void finished(const QSharedPointer<Transfer> &transfer);
    void follow(const QSharedPointer<Transfer> &transfer, const QUrl &target);

    std::unique_ptr<QNetworkAccessManager> m_network; // as long as the application object lives
    CredentialSource m_credentialSource;
    int m_user = 0; // counts them
    QByteArray m_userAgent;
    QList<QSharedPointer<Transfer>> m_transfers;
};
