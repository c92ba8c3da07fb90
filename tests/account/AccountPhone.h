/*
 * Gives an account test one object that holds a local platform, a phone window and a recorder. The
 * recorder serves as push channel and as delegate and observes three notifications, so what the
 * session tells them lands in one ordered list. The constructor starts the platform, points the
 * endpoints at its port, runs the launch login and then stops the clock; the destructor takes the
 * recorder out of the session and resets clock and connection. Tests act through the form-filling
 * layer, then read the requests, the events and the texts on screen.
 */
#pragma once

#include "Elsewhere.h"
#include "FormFilling.h"

#include <QLoggingCategory>
#include <QTemporaryDir>
#include <account/AccountScreens.h>
#include <core/doors/Doors.h>
#include <core/state/Notifications.h>
#include <kit/Clock.h>
#include <kit/NotificationCenter.h>
#include <kit/device/Device.h>
#include <kit/network/Reachability.h>
#include <kit/storage/Bundle.h>
#include <kit/storage/UserDefaults.h>
#include <session/Endpoints.h>
#include <session/FileUtil.h>
#include <session/LARDelegate.h>
#include <session/LoginAndRegister.h>
#include <session/PushChannel.h>
#include <session/SilentLogin.h>

using platform::Failure;

// Waits for these words in the log: what is ignored leaves no other trace.
inline bool logs(const QString &words)
{
    // Static because a message handler is a plain function pointer, so its lambda can capture
    // nothing. The text survives from call to call and is cleared first.
    static QString logged;
    logged.clear();
    QLoggingCategory::setFilterRules(u"news.*=true"_s);
    const auto before = qInstallMessageHandler(
        [](QtMsgType, const QMessageLogContext &, const QString &line) { logged += line; });
    // Until the handler is put back, log lines go into the string alone. Lines logged before this
    // call do not count.
    const bool ended = Phone::waitFor([&] { return logged.contains(words); });
    qInstallMessageHandler(before);
    return ended;
}

// Stands in for the push channel and the app, and notes in one list what they are told.
class Witness : public QObject, public PushChannel, public LARDelegate
{
public:
    Witness()
    {
        // Notifications are noted by the text of their name, such as "ZVLoginIn", in the same list
        // as the push and delegate calls, so a test can compare the order across all of them.
        for (const NotificationName name :
             {Notifications::loginIn, Notifications::loginOut, Notifications::bindPhoneSuccess})
            NotificationCenter::instance().observe(name, this, [this](const Notification &notification) {
                events << notification.name.text;
                posted = notification;
            });
    }

    int StartwithServer(const QString &, const QString &, const QString &userId, const QString &) override
    {
        return note("start " + userId);
    }
    void SetAppVersion(const QString &) override {}
    void RegisterCallBackForKey(const QString &, Handler) override {}
    int AddAppwithUserId(const QString &userId, const QString &) override { return note("add " + userId); }
    int RemoveAppwithUserId(const QString &userId, const QString &) override
    {
        return note("remove " + userId);
    }
    int RegisterTokenAppId(const QString &, const QString &userId, const QString &) override
    {
        return note("token " + userId);
    }
    int RemoveTokenAppId(const QString &, const QString &userId) override
    {
        return note("no token " + userId);
    }
    void ZVLoginViewBackToSuperView() override { note("closed"); }
    void ZVLoginCallBack() override { note("logged in"); }

    QStringList events;
    Notification posted; // the last one

private:
    // Returns 0 so that an override can note its call and answer it in one statement.
    int note(const QString &event)
    {
        events << event;
        return 0;
    }
};

// A phone with one empty screen, over which the account screens slide in, beside a platform of its own. The
// launch login has ended, and the clock stands still.
class BarePhone
{
    // Declared first, so the folder exists before the other members and is removed after they are
    // gone.
    QTemporaryDir m_home;

public:
    BarePhone() : platform(QString())
    {
        // The home is set before the defaults are reloaded and the launch login runs. The platform
        // has to listen before its port can be handed to the endpoints.
        qputenv("ZENVORNEWS_HOME", m_home.path().toUtf8());
        if (!platform.listen()) qFatal("the platform does not start");
        Endpoints::setLocalPorts(platform.port());
        // These objects are shared by the whole process, so what a former phone left in them is
        // dropped here.
        UserDefaults::standard().reload();
        HttpClient::instance().clearSession();
        Reachability::instance().forget();
        launch();
        // From here time moves by Clock::advance, which is what makes the exact durations in
        // showsFor possible.
        Clock::stopAt(QDateTime::currentDateTime());
        m_phone = std::make_unique<Phone>(over = elsewhere("首页"));
        // Drops what the launch login caused, so that a test starts with an empty list.
        witness.events.clear();
    }
    // The window goes while the session still has its witness. The session must then let go of the
    // witness, a member that is destroyed right after this body.
    ~BarePhone()
    {
        while (Alert::current()) Alert::current()->dismiss();
        m_phone.reset();
        Clock::stopAt({});
        Device::values().connection = Device::Connection::WiFi;
        session()->setPushChannel(nullptr);
        session()->setDelegate(nullptr);
    }

    static QString stored(const char *key) { return FileUtil::getUserInfo(key); }
    Phone *operator->() const { return m_phone.get(); }

    void openAccount() { AccountScreens::instance().showAccountManageView(over); }
    // Without any screen, and unnoticed by the witness.
    bool logIn(const QString &account, const QString &password)
    {
        SilentLogin::autoLogin(SilentLogin::Cause::Registration, account, password);
        // The wait looks for "ZVLoginIn" in the list, so one left over from before would end it at
        // once. Clearing afterwards keeps the login out of what the test compares.
        const bool loggedIn = Phone::waitFor([&] { return witness.events.contains("ZVLoginIn"); });
        witness.events.clear();
        return loggedIn;
    }
    bool openMyAccount(const QString &account = "ashu", const QString &password = "lanwan3")
    {
        if (!logIn(account, password)) return false;
        // Forgotten after the login, so the counts start at zero with the screen: the second
        // GetThirdBind request marks it as loaded.
        platform.forgetRequests();
        openAccount();
        return Phone::waitFor([&] { return count("GetThirdBind") == 2; }) && m_phone->holds("logout button");
    }

    int count(const QString &function) const { return int(platform.requests(function).size()); }
    QString lastBody(const QString &function) const
    {
        return platform.requests(function).value(count(function) - 1).body;
    }
    bool lastCarriedCredential(const QString &function) const
    {
        const QByteArray sent =
            platform.requests(function).value(count(function) - 1).header("ApplicationContext");
        // Without the check for emptiness, a missing header would equal an empty credential.
        return !sent.isEmpty() && sent == session()->getBase64CodedHttpAuthenticationHeader();
    }
    // The next call of the function gets this text for an answer.
    void answerNext(const QString &function, const QString &body, int status = 200)
    {
        platform.fail(function, {Failure::Body, status, body}, 1);
    }

    // Whether the text comes up and then stays for exactly so long.
    static bool showsFor(const QString &text, int milliseconds)
    {
        // The clock stands still while the text is awaited, so its time starts at zero. For 3,000
        // the text must still be there at 2,999 and be gone at 3,000.
        if (!Phone::waitFor([&] { return Hud::texts().contains(text); })) return false;
        Clock::advance(milliseconds - 1);
        const bool stayed = Hud::texts().contains(text);
        Clock::advance(1);
        return stayed && !Hud::texts().contains(text);
    }
    // Without a network the button sends nothing, and says why for so long.
    bool refusesOffline(const QString &button, int milliseconds)
    {
        Device::values().connection = Device::Connection::None;
        // The list must hold this one text, which also makes first() valid. The connection comes
        // back whether or not the check succeeds.
        const bool refused = m_phone->tap(button) &&
                             Hud::texts() == QStringList{"网络连接异常，请检查网络"} &&
                             showsFor(Hud::texts().first(), milliseconds);
        Device::values().connection = Device::Connection::WiFi;
        return refused;
    }

    platform::Platform platform;
    Witness witness;
    ViewController *over = nullptr;

private:
    void launch()
    {
        // The witness is in place before the session starts, so it is there for the launch login
        // too.
        session()->setPushChannel(&witness);
        session()->setDelegate(&witness);
        session()->readyOnApplicationRun();
        bool launched = false;
        QObject waiting;
        session()->afterLaunchLogin(&waiting, [&] { launched = true; });
        // A launch login that does not end gives a warning, and the test goes on.
        if (!Phone::waitFor([&] { return launched; })) qWarning("the launch login does not end");
        // The witness does not report back on its own, so the start result and the user of the
        // socket are set by hand. That user is the anonymous one whom a later login removes.
        session()->setMessageCenterStartResult(0);
        session()->setSocketUID(session()->getUserID());
    }

    // A pointer, because the window is built after the launch login and taken down before clock
    // and session are reset.
    std::unique_ptr<Phone> m_phone;
};

using AccountPhone = FormFilling<BarePhone>;
