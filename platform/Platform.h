#pragma once

#include "platform/push/PushService.h"
#include "platform/server/Request.h"

#include <QObject>
#include <QTcpSocket>

#include <memory>
#include <optional>

namespace platform {

class Console;
class Services;
class Web;
class World;
struct Reply;

// The platform's services on this machine: all hosts on one loopback port, told apart by the Host header.
class Platform : public QObject
{
    Q_OBJECT

public:
    // The folder keeps accounts, sessions and what people wrote; an empty text keeps them in memory only.
    explicit Platform(const QString &dataFolder, QObject *parent = nullptr);
    ~Platform() override;

    bool listen(quint16 port = 0, quint16 pushPort = 0);
    quint16 port() const;
    PushService &push() { return m_push; }
    // A test adds pages of its own to the one, and finds the themes' state in the other (server/Services.h).
    Services &services() { return *m_services; }
    World &world() { return *m_world; }
    // Nobody answers any more; listen(port()) brings the platform back.
    void close();
    // The same, and back after so many seconds.
    void pause(int seconds);

    // Every request since the start or the last forgetRequests(), of one function or of all.
    QList<Request> requests(const QString &function = {}) const;
    void forgetRequests() { m_requests.clear(); }

    // Lets calls of a function ("*" = of every function) go wrong, so many times or until heal(). A command
    // of the push channel ("JOIN_SQUARE") is dropped, whatever the failure; "*" does not mean those.
    void fail(const QString &function, const Failure &failure, int times = -1);
    void heal() { m_failures.clear(); }
    // What Failure::Late has held back.
    void sendLateAnswers();
    // Every session so far answers 401 from now on.
    void expireSessions();

    // Turns something as it usually is, "ads on", unless the console has turned it otherwise in an earlier
    // run: from now on that is kept.
    void beginWith(const QString &usual);
    // One console line ("help" names them all) and its answer.
    QString console(const QString &line);

Q_SIGNALS:
    void answered(const platform::Request &request, int status, const QString &user);
    // The same in the operator's words: "login 200 refused: 账号或密码错误". Pictures are left out.
    void logged(const QString &line);
    // Something the operator has to know: a code that went out by SMS or mail.
    void noticed(const QString &text);
    // The operator has typed "quit".
    void quitWanted();

private:
    struct Ordered
    {
        QString function;
        Failure failure;
        int times;
    };

    std::shared_ptr<Reply> answer(const Request &request);
    Reply trueAnswer(const Request &request, QString &user);
    std::optional<Failure> nextFailure(const QString &function, bool countsAll);

    PushService m_push;
    std::unique_ptr<World> m_world;
    std::unique_ptr<Services> m_services;
    std::unique_ptr<Console> m_console;
    std::unique_ptr<Web> m_web;
    quint16 m_port = 0;
    QTcpSocket m_keptPort, m_keptPushPort; // while nobody answers
    QList<Request> m_requests;
    QList<Ordered> m_failures;
    QStringList m_switches; // whose last state is kept, by their first words
};

} // namespace platform
