#include "Peer.h"
#include "SelfSigned.h"
#include "TestMain.h"

#include <QBuffer>
#include <QDir>
#include <QImage>
#include <QQuickItem>
#include <QQuickView>
#include <QSignalSpy>
#include <QSslKey>
#include <QSslSocket>
#include <kit/look/ImageStore.h>
#include <kit/look/Photos.h>
#include <kit/look/PictureFile.h>
#include <kit/network/HttpClient.h>
#include <kit/network/Reachability.h>
#include <kit/screens/PhoneWindow.h>
#include <kit/storage/Files.h>

namespace {

HttpClient &client() { return HttpClient::instance(); }

// Sends and waits for the answer.
HttpReply ask(const HttpRequest &request)
{
    QObject receiver;
    std::optional<HttpReply> reply;
    client().send(request, &receiver, [&](const HttpReply &arrived) { reply = arrived; });
    if (!QTest::qWaitFor([&] { return reply.has_value(); })) qWarning("no answer came");
    return reply.value_or(HttpReply());
}

bool contains(const QByteArray &request, const char *header)
{
    return request.toLower().contains(QByteArray("\r\n") + header);
}

// Sends on to https whoever comes without it.
class EncryptingPeer : public Peer
{
    using Peer::Peer;
    void incomingConnection(qintptr connection) override
    {
        auto *socket = new QSslSocket(this);
        socket->setLocalCertificate(QSslCertificate(selfSigned));
        socket->setPrivateKey(QSslKey(selfSigned, QSsl::Ec));
        socket->setSocketDescriptor(connection);
        const auto begin = [this, socket] {
            if (socket->peek(1) != "\x16") {
                const QString target = address("call").replace("http:", "https:");
                socket->write(redirection(target, "308 Permanent Redirect"));
                return socket->disconnectFromHost();
            }
            socket->startServerEncryption();
            addPendingConnection(socket);
            Q_EMIT newConnection();
        };
        connect(socket, &QSslSocket::readyRead, this, begin, Qt::SingleShotConnection);
    }
};

// Gives the bodies of its answers byte by byte, so that the connection is never silent for long.
class SlowPeer : public QTcpServer
{
public:
    static constexpr qsizetype sizeOfFile = 300, sizeOfStep = 100;

    SlowPeer()
    {
        platform::listenOnLoopback(*this);
        connect(this, &QTcpServer::newConnection, this, [this] {
            QTcpSocket *socket = nextPendingConnection();
            connect(
                socket, &QTcpSocket::readyRead, socket, [socket] { answer(socket, socket->readAll()); },
                Qt::SingleShotConnection);
        });
    }
    QString address(const char *path) const
    {
        return u"http://127.0.0.1:%1/%2"_s.arg(serverPort()).arg(path);
    }

private:
    static void answer(QTcpSocket *socket, const QByteArray &request)
    {
        if (request.contains("/Round"))
            drip(socket, Peer::page(QByteArray(sizeOfStep, 'x'), "Location: /Round\r\n", "302 Found"));
        else
            drip(socket, Peer::page(QByteArray(request.contains("/File") ? sizeOfFile : 1'000'000, 'x')));
    }
    static void drip(QTcpSocket *socket, const QByteArray &answer)
    {
        const qsizetype head = answer.indexOf("\r\n\r\n") + 4;
        socket->write(answer.left(head));
        auto *drops = new QTimer(socket);
        connect(drops, &QTimer::timeout, socket, [socket, answer, sent = head]() mutable {
            sent < answer.size() ? void(socket->write(answer.constData() + sent++, 1)) : socket->close();
        });
        drops->start(3);
    }
};

QByteArray smallPicture()
{
    QImage image(2, 1, QImage::Format_RGB32);
    image.fill(Qt::red);
    QBuffer buffer;
    image.save(&buffer, "PNG");
    return buffer.data();
}

} // namespace

class TestNetwork : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void cleanup() { client().setCredentialSource({}); }
    void requestsArriveAsTheyWereMeant();
    void hostsBelowLocalhostAreThisMachine();
    void silentHostHoldsUpNoOther();
    void failuresAreToldAsFailures();
    void endlessAnswerIsAFailure();
    void callThatNeverEndsIsGivenUpAndAFileIsNot();
    void failedCallPrintsOneLineWithItsFunction();
    void nobodyHearsWhatNobodyWaitsFor();
    void lostAnswerNeverRepeatsAPost();
    void redirectionsKeepTheCredentialAtHome();
    void strangersGetNoBody_data();
    void strangersGetNoBody();
    void credentialMayComeLater();
    void refusedCallGoesOutOnceMore_data();
    void refusedCallGoesOutOnceMore();
    void callThatWasOnlySentOnToHttpsGoesOutOnceMoreToo();
    void reachabilityTellsOfReturns();
    void manyAskersMakeOnePictureRequest();
    void pictureTooLargeToDecodeIsNotKept();
    void picturesShowInQml();
    void thinPictureIsNotDecodedLargerThanItIs();
    void missingPictureComesWhenTheNetworkReturns();
};

void TestNetwork::requestsArriveAsTheyWereMeant()
{
    Peer peer;
    client().setUserAgent("zenvornews");
    const HttpReply reply = ask({"POST",
                                 peer.address("a//b?c=%E5%A5%BD"),
                                 {{"X-First", "1"}, {"A-Second", "2"}, {"Content-Type", "application/json"}},
                                 QByteArray("{\"z\": 1}")});
    client().setUserAgent({});
    QCOMPARE(reply.status, 200);
    QCOMPARE(reply.body, QByteArray("hello"));
    QCOMPARE(peer.requests().size(), 1);
    const QByteArray sent = peer.requests().first();
    QVERIFY(sent.startsWith("POST /a//b?c=%E5%A5%BD HTTP/1.1\r\n"));
    QVERIFY(sent.endsWith("\r\n\r\n{\"z\": 1}"));
    QVERIFY(sent.indexOf("X-First: 1") > 0 && sent.indexOf("X-First: 1") < sent.indexOf("A-Second: 2"));
    QVERIFY(contains(sent, "user-agent: zenvornews\r\n"));

    ask({"POST", peer.address(), {}, {}});
    QVERIFY(contains(peer.requests().last(), "content-length: 0\r\n"));
    ask({"GET", peer.address(), {}, {}});
    QVERIFY(!contains(peer.requests().last(), "content-length"));
}

void TestNetwork::hostsBelowLocalhostAreThisMachine()
{
    Peer peer;
    QCOMPARE(ask({"GET", peer.address("x", "game.localhost"), {}, {}}).status, 200);
    QVERIFY(contains(peer.requests().last(),
                     QByteArray("host: game.localhost:" + QByteArray::number(peer.serverPort()) + "\r\n")));
    QCOMPARE(HttpClient::connectable(QUrl("http://notlocalhost/")).host(), u"notlocalhost"_s);
}

void TestNetwork::silentHostHoldsUpNoOther()
{
    Peer peer([](const QByteArray &request) {
        return request.contains("/silent") ? Peer::silence() : Peer::page("hello");
    });
    QObject receiver;
    for (int call = 0; call < 12; ++call)
        client().send({.address = peer.address("silent", "wtz.localhost"), .timeout = 600'000}, &receiver,
                      [](const HttpReply &) {});
    QCOMPARE(ask({"GET", peer.address("x", "news.localhost"), {}, {}}).status, 200);
}

void TestNetwork::failuresAreToldAsFailures()
{
    Peer peer([](const QByteArray &request) {
        if (request.contains("/slow")) return Peer::silence();
        if (request.contains("/half"))
            return QByteArray("HTTP/1.1 200 OK\r\nContent-Length: 100\r\nConnection: close\r\n\r\n{\"a\":");
        return Peer::page("no", "", "500 Oops");
    });
    HttpReply reply = ask({"GET", peer.address("refuses"), {}, {}});
    QCOMPARE(reply.status, 500);
    QCOMPARE(reply.body, QByteArray("no"));
    for (const char *path : {"slow", "half"}) {
        reply = ask({"GET", peer.address(path), {}, {}, 100});
        QVERIFY2(!reply.arrived() && reply.body.isEmpty() && !reply.error.isEmpty(), path);
    }
    const QString dead = peer.address();
    peer.close();
    QVERIFY(!ask({"GET", dead, {}, {}}).arrived());
    QVERIFY(!ask({"GET", "file:///etc/hostname", {}, {}}).arrived());
    QVERIFY(!ask({"GET", "", {}, {}}).arrived());
}

void TestNetwork::endlessAnswerIsAFailure()
{
    QTcpServer server;
    QVERIFY(platform::listenOnLoopback(server));
    int megabytes = 0;
    connect(&server, &QTcpServer::newConnection, this, [&] {
        QTcpSocket *socket = server.nextPendingConnection();
        connect(
            socket, &QTcpSocket::readyRead, socket, [socket] { socket->write("HTTP/1.1 200 OK\r\n\r\n"); },
            Qt::SingleShotConnection);
        connect(socket, &QTcpSocket::bytesWritten, socket, [&megabytes, socket] {
            if (socket->bytesToWrite() > 0) return;
            ++megabytes > 300 ? socket->close() : void(socket->write(QByteArray(1'000'000, 'x')));
        });
    });
    QObject receiver;
    std::optional<bool> arrived;
    client().send({"GET", u"http://127.0.0.1:%1/Stream"_s.arg(server.serverPort()), {}, {}}, &receiver,
                  [&](const HttpReply &reply) { arrived = reply.arrived(); });
    QTest::ignoreMessage(QtWarningMsg, "Stream failed: the answer is too long");
    QVERIFY(QTest::qWaitFor([&] { return arrived.has_value(); }, 60'000));
    QVERIFY(!*arrived);
}

void TestNetwork::callThatNeverEndsIsGivenUpAndAFileIsNot()
{
    SlowPeer peer;
    const auto failsInTime = [&](const char *path) {
        QTest::ignoreMessage(QtWarningMsg, path + QByteArray(" failed: no answer in time"));
        return !ask({.address = peer.address(path), .timeout = 400, .limit = 400}).arrived();
    };
    QVERIFY(failsInTime("Endless"));
    QVERIFY(failsInTime("Round")); // each step takes less than the limit
    const HttpReply file = ask({.address = peer.address("File"), .timeout = 400, .limit = 0});
    QCOMPARE(file.body.size(), SlowPeer::sizeOfFile);
}

void TestNetwork::failedCallPrintsOneLineWithItsFunction()
{
    Peer peer([](const QByteArray &request) {
        if (request.contains("/Slow")) return Peer::silence();
        if (request.contains("/Moved")) return Peer::redirection("/error");
        return request.contains("/Fine") ? Peer::page("{}") : Peer::page("no", "", "500 Oops");
    });
    static QStringList lines;
    const auto before =
        qInstallMessageHandler([](QtMsgType, const QMessageLogContext &context, const QString &line) {
            if (QByteArray(context.category).startsWith("news.")) lines += line;
        });
    for (const char *path : {"News.svc/Fine", "News.svc/Query?sessionId=secret", "Moved/"})
        ask({"GET", peer.address(path), {}, {}});
    ask({"GET", peer.address("Slow"), {}, {}, 100});
    const QString dead = peer.address("Gone");
    peer.close();
    ask({"GET", dead, {}, {}});
    qInstallMessageHandler(before);
    QCOMPARE(lines, QStringList({"Query failed: status 500", "Moved failed: status 500",
                                 "Slow failed: no answer in time", "Gone failed: Connection refused"}));
}

void TestNetwork::nobodyHearsWhatNobodyWaitsFor()
{
    Peer peer;
    QObject leaving;
    auto *dying = new QObject;
    int heard = 0, other = 0;
    client().send({"GET", peer.address("1"), {}, {}}, &leaving, [&](const HttpReply &) { ++heard; });
    client().send({"GET", peer.address("2"), {}, {}}, dying, [&](const HttpReply &) { ++heard; });
    client().send({"GET", peer.address("3"), {}, {}}, this, [&](const HttpReply &) { ++other; });
    client().cancel(&leaving);
    delete dying;
    QTRY_COMPARE(other, 1);
    ask({"GET", peer.address("4"), {}, {}});
    QCOMPARE(heard, 0);

    auto *once = new QObject; // may end within its own answer
    client().send({"GET", peer.address("5"), {}, {}}, once,
                  [&](const HttpReply &) { delete std::exchange(once, nullptr); });
    client().send({"GET", peer.address("6"), {}, {}}, once, [&](const HttpReply &) { ++heard; });
    QTRY_VERIFY(!once);
    ask({"GET", peer.address("7"), {}, {}});
    QCOMPARE(heard, 0);
}

void TestNetwork::lostAnswerNeverRepeatsAPost()
{
    for (const std::optional<QByteArray> &body : {std::optional(QByteArray("amount=1")), {}}) {
        Peer peer([](const QByteArray &) { return Peer::hangUp(); });
        QVERIFY(!ask({"POST", peer.address("pay"), {}, body}).arrived());
        QCOMPARE(peer.requestsFor("/pay"), 1);
    }
}

void TestNetwork::redirectionsKeepTheCredentialAtHome()
{
    client().setCredentialSource(
        [](const QUrl &, QObject *, const HttpClient::Credential &give) { give("secret"); });
    Peer abroad;
    Peer peer([&](const QByteArray &request) {
        if (request.contains("/away")) return Peer::redirection(abroad.address("there"));
        if (request.contains("/round")) return Peer::redirection("/round");
        if (request.contains("/again")) return Peer::redirection("home?x", "307 Temporary Redirect");
        return Peer::page("home");
    });
    HttpRequest request{
        "POST", peer.address("away"), {{"Authorization", "Basic x"}}, QByteArray("body"), 10'000, true};
    QCOMPARE(ask(request).body, QByteArray("hello"));
    QVERIFY(contains(peer.requests().last(), "applicationcontext: secret"));
    QVERIFY(abroad.requests().last().startsWith("GET /there "));
    QVERIFY(!contains(abroad.requests().last(), "applicationcontext") &&
            !contains(abroad.requests().last(), "authorization"));

    request.address = peer.address("again");
    const HttpReply reply = ask(request);
    QCOMPARE(reply.body, QByteArray("home"));
    QCOMPARE(reply.address, peer.address("home?x"));
    QVERIFY(peer.requests().last().startsWith("POST /home?x ") && peer.requests().last().endsWith("body"));
    QVERIFY(contains(peer.requests().last(), "applicationcontext: secret"));

    request.address = peer.address("round");
    QCOMPARE(ask(request).status, 302);
}

void TestNetwork::strangersGetNoBody_data()
{
    QTest::addColumn<QByteArray>("status");
    QTest::addColumn<QString>("host");
    QTest::addColumn<bool>("hasBody");
    QTest::addColumn<QByteArray>("arrives"); // nothing: the call fails
    const QByteArray temporary = "307 Temporary Redirect", permanent = "308 Permanent Redirect";
    QTest::newRow("stranger") << temporary << "stranger.localhost" << true << QByteArray();
    QTest::newRow("stranger for good") << permanent << "stranger.localhost" << true << QByteArray();
    QTest::newRow("stranger, nothing to tell")
        << temporary << "stranger.localhost" << false << QByteArray("POST /there ");
    QTest::newRow("stranger's page") << QByteArray("302 Found") << "stranger.localhost" << true
                                     << QByteArray("GET /there ");
    QTest::newRow("the platform's other host")
        << permanent << "own.localhost" << true << QByteArray("POST /there ");
}

void TestNetwork::strangersGetNoBody()
{
    QFETCH(QByteArray, status);
    QFETCH(QString, host);
    QFETCH(bool, hasBody);
    QFETCH(QByteArray, arrives);
    client().setPlatform([](const QUrl &address) { return address.host() == "own.localhost"; });
    Peer abroad;
    Peer peer([&](const QByteArray &) { return Peer::redirection(abroad.address("there", host), status); });
    if (arrives.isEmpty()) QTest::ignoreMessage(QtWarningMsg, "Login failed: it was sent on to a stranger");
    const auto body = hasBody ? std::optional(QByteArray("password")) : std::nullopt;
    const HttpReply reply = ask({"POST", peer.address("Login"), {}, body});
    QCOMPARE(reply.arrived(), !arrives.isEmpty());
    QCOMPARE(abroad.requests().size(), arrives.isEmpty() ? 0 : 1);
    const QByteArray sent = abroad.requests().value(0);
    QVERIFY(sent.startsWith(arrives));
    QCOMPARE(sent.contains("password"), sent.startsWith("POST") && hasBody);
}

void TestNetwork::credentialMayComeLater()
{
    Peer peer;
    QList<HttpClient::Credential> waiting;
    QList<QUrl> asked;
    client().setCredentialSource([&](const QUrl &address, QObject *, HttpClient::Credential give) {
        asked += address;
        waiting += std::move(give);
    });
    HttpReply reply;
    client().send({"POST", peer.address("1"), {}, {}, 200, true}, this,
                  [&](const HttpReply &arrived) { reply = arrived; });
    auto *gone = new QObject;
    client().send({"POST", peer.address("2"), {}, {}, 200, true}, gone,
                  [](const HttpReply &) { QFAIL("nobody waits"); });
    QTest::qWait(300); // longer than the time-out, which has not begun
    QVERIFY(peer.requests().isEmpty());
    delete gone;
    for (const auto &give : std::as_const(waiting)) give("later");
    QTRY_COMPARE(reply.status, 200);
    QCOMPARE(peer.requests().size(), 1);
    QCOMPARE(asked.first(), QUrl(peer.address("1")));
    QVERIFY(contains(peer.requests().last(), "applicationcontext: later"));

    // Foreign hosts get none, and then no empty header either.
    client().setCredentialSource(
        [](const QUrl &, QObject *, const HttpClient::Credential &give) { give({}); });
    ask({"POST", peer.address("3"), {}, {}, 200, true});
    QVERIFY(!contains(peer.requests().last(), "applicationcontext"));
}

void TestNetwork::refusedCallGoesOutOnceMore_data()
{
    QTest::addColumn<QString>("path");
    QTest::addColumn<QByteArray>("renewed");
    QTest::addColumn<bool>("once");
    QTest::addColumn<bool>("userLeaves");
    QTest::addColumn<int>("status");
    QTest::addColumn<int>("requests");
    const QByteArray fresh("new"), none;
    QTest::newRow("renewed") << "call" << fresh << false << false << 200 << 2;
    QTest::newRow("the renewal fails") << "call" << none << false << false << 401 << 1;
    QTest::newRow("refused again") << "call" << QByteArray("bad") << false << false << 401 << 2;
    QTest::newRow("money") << "call" << fresh << true << false << 401 << 1;
    QTest::newRow("another user has come") << "call" << fresh << false << true << 401 << 1;
    QTest::newRow("it may have done something") << "moved" << fresh << false << false << 401 << 2;
}

void TestNetwork::refusedCallGoesOutOnceMore()
{
    QFETCH(QString, path);
    QFETCH(QByteArray, renewed);
    QFETCH(bool, once);
    QFETCH(bool, userLeaves);
    Peer peer([](const QByteArray &request) {
        if (request.contains("/moved")) return Peer::redirection("/call", "307 Temporary Redirect");
        return contains(request, "applicationcontext: new") ? Peer::page("done")
                                                            : Peer::page("{}", {}, "401 Unauthorized");
    });
    QByteArrayList refused;
    client().setCredentialSource(
        [](const QUrl &, QObject *, const HttpClient::Credential &give) { give("old"); },
        [&](const QByteArray &credential, const HttpClient::Credential &give) {
            refused += credential;
            if (userLeaves) client().userHasChanged();
            give(renewed);
        });
    const HttpReply reply = ask(
        {.address = peer.address(path), .body = QByteArray("text"), .withCredential = true, .once = once});
    QTEST(reply.status, "status");
    QTEST(int(peer.requests().size()), "requests");
    QCOMPARE(refused, QByteArrayList{"old"});
    QVERIFY(peer.requests().last().endsWith("text"));
}

void TestNetwork::callThatWasOnlySentOnToHttpsGoesOutOnceMoreToo()
{
    const QSslConfiguration usual = QSslConfiguration::defaultConfiguration();
    const auto restore = qScopeGuard([&] { QSslConfiguration::setDefaultConfiguration(usual); });
    QSslConfiguration trusting = usual;
    trusting.addCaCertificate(QSslCertificate(selfSigned));
    QSslConfiguration::setDefaultConfiguration(trusting);
    EncryptingPeer peer([](const QByteArray &request) {
        return contains(request, "applicationcontext: new") ? Peer::page("done")
                                                            : Peer::page("{}", {}, "401 Unauthorized");
    });
    client().setCredentialSource(
        [](const QUrl &, QObject *, const HttpClient::Credential &give) { give("old"); },
        [](const QByteArray &, const HttpClient::Credential &give) { give("new"); });
    const HttpReply reply =
        ask({.address = peer.address("call"), .body = QByteArray("text"), .withCredential = true});
    QCOMPARE(reply.body, "done");
    QCOMPARE(peer.requestsFor("/call"), 2);
    QVERIFY(peer.requests().last().startsWith("POST ") && peer.requests().last().endsWith("text"));
}

void TestNetwork::reachabilityTellsOfReturns()
{
    Reachability &reachability = Reachability::instance();
    Peer peer;
    const quint16 port = peer.serverPort();
    const QString host = u"news.localhost:%1"_s.arg(port);
    QSignalSpy returned(&reachability, &Reachability::returned);
    const auto renewed = [&] {
        std::optional<bool> reachable;
        reachability.renew(host, this, [&](bool found) { reachable = found; });
        return QTest::qWaitFor([&] { return reachable.has_value(); }) && *reachable;
    };
    QVERIFY(reachability.isReachable(host)); // nobody waits for the first look
    QVERIFY(renewed());
    QCOMPARE(reachability.text(host), u"WiFi"_s);
    QCOMPARE(returned.size(), 0);
    peer.close();
    QVERIFY(!renewed());
    QCOMPARE(reachability.text(host), u"No Connection"_s);
    QVERIFY(peer.listen(QHostAddress::LocalHost, port));
    QTRY_COMPARE_WITH_TIMEOUT(returned.size(), 1, 2'000); // it looks by itself
    QVERIFY(renewed() && renewed());
    QCOMPARE(returned, QList<QVariantList>{{host}});

    Device::values().connection = Device::Connection::None;
    QVERIFY(!reachability.isReachable(host));
    Device::values().connection = Device::Connection::WiFi;
    QVERIFY(reachability.isReachable(host));
}

void TestNetwork::manyAskersMakeOnePictureRequest()
{
    const QByteArray picture = smallPicture();
    bool broken = true;
    Peer peer([&](const QByteArray &request) {
        if (request.contains("/missing")) return Peer::page("gone", "", "404 Not Found");
        return broken ? Peer::page("<html>log in first</html>")
                      : Peer::page(picture, "Content-Type: image/png\r\n");
    });
    const QString address = peer.address("a.png");
    ImageStore &store = ImageStore::instance();
    const auto fetched = [&](const QString &address) {
        std::optional<QByteArray> bytes;
        store.fetch(address, this, [&](const QByteArray &arrived) { bytes = arrived; });
        return QTest::qWaitFor([&] { return bytes.has_value(); }) ? *bytes : QByteArray("nothing came");
    };
    QCOMPARE(fetched(peer.address("missing")), QByteArray());
    QCOMPARE(fetched(address), QByteArray()); // a page instead of the picture is not kept
    QCOMPARE(fetched(u"file:///etc/hostname"_s), QByteArray());
    broken = false;

    auto *gone = new QObject;
    int arrivals = 0;
    for (QObject *asker : std::initializer_list<QObject *>{this, gone, &peer})
        store.fetch(address, asker, [&](const QByteArray &bytes) { arrivals += bytes == picture; });
    delete gone;
    QTRY_COMPARE(arrivals, 2);
    QCOMPARE(peer.requestsFor("/a.png"), 2);
    peer.close();
    QCOMPARE(fetched(address), picture);
    QCOMPARE(store.stored(address), picture);
    store.clear();
    QVERIFY(store.stored(address).isEmpty());
}

void TestNetwork::pictureTooLargeToDecodeIsNotKept()
{
    for (const QByteArray &file :
         {QByteArray("P4 30000 30000\n"), smallPicture() + QByteArray(40'000'000, 0)}) {
        Peer peer([&](const QByteArray &) { return Peer::page(file); });
        std::optional<QByteArray> bytes;
        ImageStore::instance().fetch(peer.address(), &peer,
                                     [&](const QByteArray &arrived) { bytes = arrived; });
        QVERIFY(QTest::qWaitFor([&] { return bytes.has_value(); }, 60'000));
        QVERIFY(bytes->isEmpty() && !ImageStore::instance().has(peer.address()));
    }
}

void TestNetwork::picturesShowInQml()
{
    const QByteArray picture = smallPicture();
    Peer peer([&](const QByteArray &) { return Peer::page(picture, "Content-Type: image/png\r\n"); });
    PhoneWindow phone;
    const std::unique_ptr<QQuickView> view(phone.makeView());
    QQmlComponent component(view->engine());
    component.setData("import News.Kit\nPicture { width: 10; height: 10 }", QUrl());
    const auto address = [&](int number) { return peer.address(u"%1.png?好=a&b"_s.arg(number)); };
    const ImageStore &store = ImageStore::instance();
    QVERIFY(QDir().mkpath(store.folder()) && Files::replace(store.path(address(0)), {}) &&
            Files::replace(store.path(address(1)), QByteArray(picture.size(), 0))); // after a power cut
    QList<QObject *> shown;
    for (int i = 0; i < 40; ++i) {
        shown += component.createWithInitialProperties({{"address", address(i % 20)}});
        if (i % 4 == 0) delete shown.takeLast(); // scrolled away before it came
    }
    for (const QObject *one : std::as_const(shown)) QTRY_VERIFY(one->property("loaded").toBool());
    QVERIFY(peer.requests().size() <= 20);
    qDeleteAll(shown);
}

void TestNetwork::thinPictureIsNotDecodedLargerThanItIs()
{
    QImage file;
    Peer peer([&](const QByteArray &) { return Peer::page(Photos::png(file)); });
    PhoneWindow phone;
    const std::unique_ptr<QQuickView> view(phone.makeView());
    QQmlComponent component(view->engine());
    component.setData("import News.Kit\nPicture { width: 10; height: 10 }", QUrl());
    const std::unique_ptr<QObject> picture(component.create());
    const auto *image = qobject_cast<QQuickItem *>(picture.get())->childItems().last();
    for (const auto &[own, decoded] :
         {std::pair<QSize, QSize>{{1, 500}, {1, 500}}, {{80, 40}, {40, 20}}, {{500, 2}, {500, 2}}}) {
        file = QImage(own, QImage::Format_RGB32);
        file.fill(Qt::red);
        picture->setProperty("address", peer.address(QString::number(own.width())));
        QTRY_VERIFY(picture->property("loaded").toBool());
        QCOMPARE(QSize(int(image->implicitWidth()), int(image->implicitHeight())), decoded);
    }
}

void TestNetwork::missingPictureComesWhenTheNetworkReturns()
{
    bool broken = true;
    Peer peer([&](const QByteArray &) {
        return broken ? Peer::page("", "", "503 Service Unavailable") : Peer::page(smallPicture());
    });
    PictureFile picture;
    picture.setAddress(peer.address("late.png"));
    bool failed = false;
    ImageStore::instance().fetch(picture.address(), this, [&](const QByteArray &) { failed = true; });
    QTRY_VERIFY(failed);
    QVERIFY(picture.file().isEmpty());

    broken = false;
    Q_EMIT Reachability::instance().returned("any host");
    QTRY_COMPARE(picture.file().toLocalFile(), ImageStore::instance().path(picture.address()));
    picture.setAddress(peer.address("next.png")); // a row that is used again never shows its former picture
    QVERIFY(picture.file().isEmpty());
}

NEWS_TEST(TestNetwork)
#include "tst_network.moc"
