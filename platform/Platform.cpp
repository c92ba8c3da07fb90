/*
 * Takes each request along one path: an order from this machine goes straight to the console,
 * anything else gets its service's name, is recorded, may meet an ordered failure, and otherwise
 * reaches trueAnswer() for the session check and the service itself. The push service draws on the
 * same list of failures. While the platform is closed, sockets hold both ports for the next
 * listen(). Console switches are kept in the store and come back through beginWith() in a later
 * run.
 */
#include "platform/Platform.h"

#include "platform/accounts/Accounts.h"
#include "platform/server/Failures.h"
#include "platform/server/Loopback.h"
#include "platform/server/Theme.h"
#include "platform/server/Web.h"

#include <QJsonDocument>

namespace platform {

namespace {

const char switchTable[] = "switches";

// The user of the session in the credential: nothing without a credential, an empty text for an unknown
// session.
std::optional<QString> sessionUser(const World &world, const Request &request)
{
    // trueAnswer() tells three cases apart: nothing lets the call go on without a user, an empty
    // text leads to 401 unless the service is open, and an id names the user.
    if (request.header("ApplicationContext").isEmpty()) return std::nullopt;
    return world.the<Accounts>().userOfSession(request.sessionId());
}

bool isNetworkTest(const Request &request) { return request.hostName() == "net"; }

// Orders come from this machine's own programs: no page may give them, and nothing that only fetches an
// address, as the app does with pictures.
bool isOrder(const Request &request)
{
    return request.path.startsWith("/console/") && request.method == "POST" && request.namesThisMachine() &&
           !request.isFromPage();
}

// Pictures would drown the calls and the codes in the log.
bool isDecoration(const Request &request)
{
    static const QStringList functions{"picture", "icon", "photo", "favicon.ico"};
    return functions.contains(request.function);
}

QString logLine(const Request &request, const Reply *reply, const QString &userName)
{
    QStringList words{request.function,
                      reply && reply->status ? QString::number(reply->status) : "no answer"};
    if (!userName.isEmpty()) words << userName;
    if (const auto refusal = reply ? reply->refusal() : std::nullopt)
        words << (refusal->isEmpty() ? "refused" : "refused: " + *refusal);
    return words.join(' ');
}

} // namespace

// The push service is declared before the world, so it is there when the world takes it and is
// destroyed after it. Services and commands are set up before listen() lets a request in.
Platform::Platform(const QString &dataFolder, QObject *parent)
    : QObject(parent), m_world(std::make_unique<World>(dataFolder, m_push)),
      m_services(std::make_unique<Services>()), m_console(std::make_unique<Console>()),
      m_web(std::make_unique<Web>([this](const Request &request) { return answer(request); }))
{
    m_world->notice = [this](const QString &text) { Q_EMIT noticed(text); };
    connect(&m_push, &PushService::noticed, this, &Platform::noticed);
    m_push.nameOf = [this](const QString &userId) { return m_world->the<Accounts>().nameOf(userId); };
    // Asking uses up one of the ordered times. An order for "*" is passed over here.
    m_push.overhears = [this](const QString &command) { return nextFailure(command, false).has_value(); };
    m_push.keepIn(m_world->store);
    Registration::setUpAll(*m_world, *m_services, *m_console);
}

// The phones leave while the world is still there.
Platform::~Platform() { close(); }

bool Platform::listen(quint16 port, quint16 pushPort)
{
    // The sockets that have held the ports since close() must go first, or the servers would find
    // them taken.
    m_keptPort.abort();
    m_keptPushPort.abort();
    if (!m_web->start(port) || !m_push.listen(pushPort)) return false;
    m_port = m_world->port = m_web->port();
    return true;
}

quint16 Platform::port() const { return m_port; }

void Platform::close()
{
    m_web->stop();
    m_push.close();
    keepPort(m_keptPort, m_port);
    keepPort(m_keptPushPort, m_push.port());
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
    // The newest order stands first, so it wins over older ones for the same function.
    m_failures.prepend({function, failure, times});
}

void Platform::sendLateAnswers() { m_web->sendLateAnswers(); }

void Platform::expireSessions() { m_world->the<Accounts>().expireSessions(); }

void Platform::beginWith(const QString &usual)
{
    const QString name = usual.section(' ', 0, 0);
    // The name must be among the switches before console() can keep later states. This call goes
    // round console(), so the usual state is not stored: for "ads on" with "ads off" in the store,
    // the console gets "ads off".
    m_switches << name;
    m_console->answer(*this, *m_world, m_world->store.value(switchTable, name).toString(usual));
}

QString Platform::console(const QString &line)
{
    // The store counts its failures; a count that has changed during the answer turns the answer
    // into a refusal.
    const int failures = m_world->store.failures();
    const QString answer = m_console->answer(*this, *m_world, line);
    const QString name = line.simplified().section(' ', 0, 0);
    if (m_switches.contains(name) && m_console->isSwitch(line))
        m_world->store.put(switchTable, name, line.simplified());
    return m_world->store.failures() == failures ? answer : "refused: the data folder cannot be written";
}

std::optional<Failure> Platform::nextFailure(const QString &function, bool countsAll)
{
    for (Ordered &ordered : m_failures) {
        const bool isMeant = ordered.function == "*"
                                 ? countsAll
                                 : ordered.function.compare(function, Qt::CaseInsensitive) == 0;
        if (ordered.times == 0 || !isMeant) continue;
        // A negative number never runs down. An order that has reached 0 stays in the list and is
        // skipped.
        if (ordered.times > 0) --ordered.times;
        return ordered.failure;
    }
    return std::nullopt;
}

std::shared_ptr<Reply> Platform::answer(const Request &incoming)
{
    // The nine characters of "/console/" are cut off, so "/console/ads off" orders "ads off".
    // Orders are answered before the recording and the failures below.
    if (isOrder(incoming))
        return std::make_shared<Reply>(200, console(incoming.path.mid(9)).toUtf8(),
                                       "text/plain; charset=utf-8");
    Request request = incoming;
    const auto *service = m_services->find(request);
    request.function = service ? service->name : request.path.section('/', -1);
    m_requests << request;
    QString user;
    const auto failure = isNetworkTest(request) ? std::nullopt : nextFailure(request.function, true);
    // The true answer is passed as a function, so with a failure the service runs only if failed()
    // calls it, and user stays empty until then. A missing reply is signalled as status 0.
    const auto reply = failure ? failed(*failure, [&] { return trueAnswer(request, user); })
                               : std::make_shared<Reply>(trueAnswer(request, user));
    Q_EMIT answered(request, reply ? reply->status : 0, user);
    if (!isDecoration(request))
        Q_EMIT logged(logLine(request, reply.get(), m_world->the<Accounts>().nameOf(user)));
    return reply;
}

Reply Platform::trueAnswer(const Request &request, QString &user)
{
    if (isNetworkTest(request)) return Reply::plain("ok");
    const auto *service = m_services->find(request);
    if (!service) return Reply::error(404, "没有这项服务：" + request.function);
    const auto session = sessionUser(*m_world, request);
    user = session.value_or(QString());
    if (session && user.isEmpty() && !service->isOpen) return expired();
    // The app adds the credential to whatever a page loads from the wallet's host, and routes hold on any
    // host.
    if (session && request.isFromPage() && !service->isOpen) return Reply::error(403, "网页不能调用这项服务");
    // The service's own reply gives way to a 500 when the store has failed while it ran.
    const int failures = m_world->store.failures();
    const Reply reply = service->function({request, *m_world, Members(request.body, request.query), user});
    return m_world->store.failures() == failures ? reply : Reply::error(500, "数据无法保存");
}

} // namespace platform
