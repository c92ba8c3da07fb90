#include "platform/Platform.h"

#include "platform/accounts/People.h"
#include "platform/server/Console.h"
#include "platform/server/Failures.h"
#include "platform/server/Web.h"

#include <QJsonDocument>
#include <QUrl>

namespace platform {

namespace {

// The user of the session in the credential: nothing without a credential, an empty text for an unknown
// session.
std::optional<QString> sessionUser(const World &world, const Request &request)
{
    const QByteArray credential = request.header("ApplicationContext");
    if (credential.isEmpty()) return std::nullopt;
    const QJsonObject context = QJsonDocument::fromJson(QByteArray::fromBase64(credential)).object();
    return world.accounts.userOfSession(context["SessionID"].toString());
}

bool isNetworkTest(const Request &request) { return request.host.startsWith("net."); }

} // namespace

QByteArray Request::header(const QByteArray &name) const
{
    for (const auto &header : headers)
        if (header.first.compare(name, Qt::CaseInsensitive) == 0) return header.second;
    return {};
}

Platform::Platform(const QString &dataFolder, QObject *parent)
    : QObject(parent), m_world(std::make_unique<World>(dataFolder)), m_services(std::make_unique<Services>()),
      m_web(std::make_unique<Web>([this](const Request &request) { return answer(request); }))
{
    settleAccounts(*m_world);
    m_world->noticed = [this](const QString &text) { Q_EMIT noticed(text); };
    connect(&m_push, &PushService::noticed, this, &Platform::noticed);
}

Platform::~Platform() = default;

bool Platform::listen(quint16 port, quint16 pushPort)
{
    if (!m_web->start(port) || !m_push.listen(pushPort)) return false;
    m_port = m_world->port = m_web->port();
    return true;
}

quint16 Platform::port() const { return m_port; }

void Platform::close()
{
    m_web->stop();
    m_push.close();
}

void Platform::pause(int seconds)
{
    close();
    QTimer::singleShot(seconds * 1'000, this, [this] {
        Q_EMIT noticed(listen(port()) ? "the platform answers again" : "a port was taken in the meantime");
    });
}

QList<Request> Platform::requests(const QString &function) const
{
    QList<Request> found;
    for (const Request &request : m_requests)
        if (function.isEmpty() || request.function.compare(function, Qt::CaseInsensitive) == 0)
            found << request;
    return found;
}

void Platform::fail(const QString &function, const Failure &failure, int times)
{
    m_failures.prepend({function, failure, times});
}

void Platform::expireSessions() { m_world->accounts.expireSessions(); }

QString Platform::console(const QString &line) { return consoleAnswer(*this, *m_world, line); }

std::optional<Failure> Platform::nextFailure(const Request &request)
{
    for (Ordered &ordered : m_failures) {
        if (ordered.times == 0 ||
            (ordered.function != "*" && ordered.function.compare(request.function, Qt::CaseInsensitive)))
            continue;
        if (ordered.times > 0) --ordered.times;
        return ordered.failure;
    }
    return std::nullopt;
}

std::shared_ptr<Reply> Platform::answer(const Request &incoming)
{
    if (incoming.path.startsWith("/console/"))
        return std::make_shared<Reply>(200, console(incoming.path.mid(9)).toUtf8(),
                                       "text/plain; charset=utf-8");
    Request request = incoming;
    const auto *service = m_services->find(request.path);
    request.function = service ? service->name : request.path.section('/', -1);
    m_requests << request;
    QString user;
    const auto failure = isNetworkTest(request) ? std::nullopt : nextFailure(request);
    const auto reply = failure ? failed(*failure, [&] { return trueAnswer(request, user); })
                               : std::make_shared<Reply>(trueAnswer(request, user));
    Q_EMIT answered(request, reply ? reply->status : 0, user);
    return reply;
}

Reply Platform::trueAnswer(const Request &request, QString &user)
{
    if (isNetworkTest(request)) return Reply::plain("ok");
    const auto *service = m_services->find(request.path);
    if (!service)
        return {404, Reply(refused("没有这项服务：" + request.function)).body,
                "application/json; charset=utf-8"};
    const auto session = sessionUser(*m_world, request);
    user = session.value_or(QString());
    if (session && user.isEmpty() && !service->isOpen) return expired();
    return service->function({request, *m_world, Members(request.body, request.query), user});
}

} // namespace platform
