#pragma once

#include "Phone.h"

#include <QTemporaryDir>
#include <QTest>
#include <account/AccountScreens.h>
#include <core/Doors.h>
#include <kit/HttpClient.h>
#include <kit/Reachability.h>
#include <kit/UserDefaults.h>
#include <memory>
#include <platform/Platform.h>
#include <session/Endpoints.h>
#include <session/FileUtil.h>
#include <session/LoginAndRegister.h>
#include <session/PushChannel.h>

// Keeps what it is asked for, and always succeeds.
class RecordingChannel : public PushChannel
{
public:
    QStringList calls;

    int start(const QString &, const QString &, const QString &userId, const QString &) override
    {
        return note("start", userId);
    }
    void setAppVersion(const QString &) override {}
    void handle(const QString &, Handler) override {}
    int addUser(const QString &userId, const QString &) override { return note("add", userId); }
    int removeUser(const QString &userId, const QString &) override { return note("remove", userId); }
    int registerToken(const QString &, const QString &userId, const QString &) override
    {
        return note("token", userId);
    }
    int removeToken(const QString &, const QString &userId) override { return note("no token", userId); }

private:
    int note(const char *call, const QString &userId)
    {
        calls.append(QString::fromLatin1(call) + u' ' + userId);
        return 0;
    }
};

// A phone with one empty screen, over which the account screens slide in, beside a platform of its own. The
// launch login has ended.
class AccountPhone
{
    QTemporaryDir m_home;

public:
    explicit AccountPhone(const QVariantMap &record = {}) : platform(QString())
    {
        qputenv("ZENVORNEWS_HOME", m_home.path().toUtf8());
        if (!platform.listen()) qFatal("the platform does not start");
        Endpoints::setLocalPorts(platform.port());
        UserDefaults::standard().reload();
        HttpClient::instance().clearSession();
        Reachability::instance().forget();
        session()->setPushChannel(&channel);
        if (!record.isEmpty()) FileUtil::changeUserInfo(record);
        session()->readyOnApplicationRun();
        bool launched = false;
        session()->afterLaunchLogin(&platform, [&] { launched = true; });
        if (!QTest::qWaitFor([&] { return launched; })) qWarning("the launch login does not end");
        session()->setMessageCenterStartResult(0);
        session()->setSocketUID(session()->getUserID());
        m_phone = std::make_unique<Phone>(over = Doors::notice(QStringLiteral("首页")));
    }
    ~AccountPhone()
    {
        m_phone.reset();
        session()->setPushChannel(nullptr);
        session()->setDelegate(nullptr);
    }

    static LoginAndRegister *session() { return LoginAndRegister::sharedLoginAndRegister(); }
    Phone *operator->() const { return m_phone.get(); }
    // The code that went out last, as its receiver reads it.
    QString lastCode() { return platform.console(QStringLiteral("codes")).section(u' ', -1); }
    QByteArray lastBody(const QString &function)
    {
        const auto requests = platform.requests(function);
        return requests.isEmpty() ? QByteArray() : requests.last().body;
    }

    platform::Platform platform;
    RecordingChannel channel;
    ViewController *over = nullptr;

private:
    std::unique_ptr<Phone> m_phone;
};
