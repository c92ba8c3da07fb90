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
    int timeout = 10'000; // milliseconds of silence; 0: the caller counts the time himself
    // Sends the session credential in the header "ApplicationContext" (in its place, when the headers name
    // it), and waits for a login under way first.
    bool withCredential = false;
    // For money: it is sent once, and never again by itself, not even after a refused credential.
    bool once = false;
    // Milliseconds from the sending to the end, with redirections, however steadily the answer comes; never
    // less than the timeout. The wait for a credential does not count, and a call that goes out once more has
    // them anew. 0 for files and pictures, which take as long as they keep coming.
    int limit = 60'000;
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
    bool succeeded() const { return status / 100 == 2; }
};

// The one door to the network. Answers come on the main thread, and never to a receiver that is gone. A call
// with the session's credential that is answered with 401 has done nothing: it goes out once more with a
// renewed one, and only that second answer is handed on.
class HttpClient : public QObject
{
    Q_OBJECT
public:
    using Answer = std::function<void(const HttpReply &)>;
    using Credential = std::function<void(const QByteArray &)>;
    // Gives the credential for an address at once or when the login under way has ended.
    using CredentialSource = std::function<void(const QUrl &, QObject *context, Credential)>;
    // Gets another credential in place of a refused one, and gives it; nothing when that fails.
    using CredentialRenewal = std::function<void(const QByteArray &refused, Credential)>;
    // Finds out whether the credential is still accepted, and has it renewed when it is not.
    using CredentialCheck = std::function<void(QObject *context, std::function<void()> done)>;

    static HttpClient &instance();

    void send(const HttpRequest &request, QObject *receiver, Answer answer);
    void cancel(QObject *receiver);
    void setCredentialSource(CredentialSource source, CredentialRenewal renewal = {},
                             CredentialCheck check = {});
    // The platform's hosts may send a request on to each other with all that it says; a stranger never gets
    // it.
    void setPlatform(std::function<bool(const QUrl &)> isPlatform) { m_isPlatform = std::move(isPlatform); }
    // What still waits for a credential belongs to the former user: it is not sent, and fails.
    void userHasChanged() { ++m_user; }
    // For a request that somebody else sends, and so cannot repeat: an expired one is renewed first. Empty
    // where it must not go, and for a user who has left.
    void credentialFor(const QUrl &address, QObject *context, Credential give) const;
    // For a page that has come back with a refusal; nothing when the renewal fails.
    void renewCredential(const QByteArray &refused, QObject *context, Credential give) const;
    // Names below "localhost" have no entry in the system's host table: they are this machine.
    static QUrl connectable(const QUrl &address);
    // Whether the login goes along with a redirection: never to another host nor out of an encrypted
    // connection.
    static bool mayFollow(const QUrl &from, const QUrl &to);
    // Whether a redirection only wants to be asked the same with encryption: then nothing has been done yet.
    static bool onlyEncrypts(QUrl from, const QUrl &to);
    void setUserAgent(const QByteArray &agent) { m_userAgent = agent; }
    void clearSession();

private:
    HttpClient();
    struct Transfer;
    void begin(const QSharedPointer<Transfer> &transfer);
    void start(const QSharedPointer<Transfer> &transfer);
    void giveUp(const QSharedPointer<Transfer> &transfer);
    void finished(const QSharedPointer<Transfer> &transfer);
    void renewFor(const QSharedPointer<Transfer> &transfer, const HttpReply &refusal);
    void conclude(const QSharedPointer<Transfer> &transfer, const HttpReply &reply);
    void follow(const QSharedPointer<Transfer> &transfer, const QUrl &target);
    bool mayRepeatBody(const QUrl &from, const QUrl &to) const;

    std::unique_ptr<QNetworkAccessManager> m_network; // as long as the application object lives
    CredentialSource m_credentialSource;
    CredentialRenewal m_credentialRenewal;
    CredentialCheck m_credentialCheck;
    std::function<bool(const QUrl &)> m_isPlatform = [](const QUrl &) { return false; };
    int m_user = 0; // counts them
    QByteArray m_userAgent;
    QList<QSharedPointer<Transfer>> m_transfers;
};
