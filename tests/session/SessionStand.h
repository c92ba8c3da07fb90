#pragma once

#include "TestMain.h"

#include <QJsonDocument>
#include <QTemporaryDir>
#include <kit/NotificationCenter.h>
#include <kit/network/HttpClient.h>
#include <kit/network/Reachability.h>
#include <kit/storage/Files.h>
#include <kit/storage/Secrets.h>
#include <kit/storage/UserDefaults.h>
#include <kit/text/Base64.h>
#include <platform/Platform.h>
#include <session/Endpoints.h>
#include <session/FileUtil.h>
#include <session/LoginAndRegister.h>
#include <session/SessionNames.h>

// The session on a new phone beside a platform of its own; notes what the session tells the app.
class SessionStand : public QObject
{
public:
    SessionStand()
    {
        qputenv("ZENVORNEWS_HOME", m_home.path().toUtf8());
        if (!platform.listen()) qFatal("the platform does not start");
        Endpoints::setLocalPorts(platform.port());
        Reachability::instance().forget();
        UserDefaults::standard().reload();
        Secrets::instance().open(this, [] {});
        NotificationCenter::instance().observe(
            Notifications::loginIn, this,
            [this](const Notification &login) { announced.append(login.userInfo); });
        connect(session(), &LoginAndRegister::messageCenterWanted, this,
                [this](const QString &userId) { pushUsers.append(userId); });
    }

    static QString recordPath() { return Files::documents() + "/userinfo.plist"; }

    bool launch()
    {
        session()->readyOnApplicationRun();
        return settles();
    }

    // Waits until no login is under way, without causing one.
    bool settles()
    {
        QObject waiting;
        bool settled = false;
        session()->afterLaunchLogin(&waiting, [&] { settled = true; });
        return QTest::qWaitFor([&] { return settled && !session()->isLoggingIn(); }, 20'000);
    }

    // The login host is found out of reach, and then within reach again.
    bool networkReturns()
    {
        platform.close();
        return findsLoginHost(false) && platform.listen(platform.port()) && findsLoginHost(true);
    }

    // "login 0", "anonymous-register 1": the function and the account type of every login so far.
    QStringList logins() const
    {
        QStringList all;
        for (const platform::Request &request : platform.requests()) {
            const QJsonValue type = QJsonDocument::fromJson(request.body)["dto"]["AccountType"];
            if (type.isString()) all.append(request.function + ' ' + type.toString());
        }
        return all;
    }

    void forget()
    {
        platform.forgetRequests();
        announced.clear();
        pushUsers.clear();
    }

    platform::Platform platform{QString()};
    QList<QVariantMap> announced;
    QStringList pushUsers;

private:
    bool findsLoginHost(bool wanted)
    {
        QObject waiting;
        std::optional<bool> found;
        Reachability::instance().renew(Endpoints::host("login"), &waiting,
                                       [&](bool reached) { found = reached; });
        return QTest::qWaitFor([&] { return found.has_value(); }) && found == wanted;
    }

    QTemporaryDir m_home;
};

// The credential that a call to this host carries when it arrives.
inline std::optional<QByteArray> credentialSent(SessionStand &stand, const QString &host = "news.localhost",
                                                int timeout = 10'000)
{
    QObject waiting;
    bool answered = false;
    const QString address = u"http://%1:%2/GetNoPlayedGames"_s.arg(host).arg(stand.platform.port());
    HttpClient::instance().send({.address = address, .timeout = timeout, .withCredential = true}, &waiting,
                                [&](const HttpReply &reply) { answered = reply.arrived(); });
    if (!QTest::qWaitFor([&] { return answered; }, 20'000)) return {};
    return stand.platform.requests("GetNoPlayedGames").last().header("ApplicationContext");
}
