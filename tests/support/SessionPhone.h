/*
 * Builds the surroundings of a session step by step, shows the screen in them through a Phone, and
 * takes them down again. Tests reach the window through operator->, and the platform, the screen
 * and the navigation directly. The helpers turn calls that answer later into ones that block, by
 * running Phone::waitFor() until a callback has set a local variable. The home folder, the clock,
 * the connection and the session are shared by the whole program, so two of these must not live at
 * once.
 */
#pragma once

#include "Phone.h"

#include <QTemporaryDir>
#include <core/database/DatabaseOperation.h>
#include <core/doors/Doors.h>
#include <core/files/FileManagement.h>
#include <core/service/NetEngine.h>
#include <core/state/Notifications.h>
#include <core/state/UserControl.h>
#include <kit/Clock.h>
#include <kit/NotificationCenter.h>
#include <kit/device/Device.h>
#include <kit/dialogs/Alert.h>
#include <kit/dialogs/Hud.h>
#include <kit/network/Reachability.h>
#include <kit/screens/NavigationController.h>
#include <kit/storage/UserDefaults.h>
#include <platform/Platform.h>
#include <session/Endpoints.h>
#include <session/LoginAndRegister.h>
#include <session/SilentLogin.h>

// A new phone that shows one screen in a navigation, beside a platform of its own. Nobody is logged in, no
// door is filled, and the clock stands still, so that toasts stay until they are read.
template <typename Screen>
class SessionPhone
{
    // Declared first, so the folder is removed last, after the platform and the phone are gone.
    QTemporaryDir m_home;

public:
    // The order matters: the home folder is named before files and defaults are read from it, and
    // the platform listens before its port is handed to the endpoints. A step that fails ends the
    // program, since no test could mean anything then.
    SessionPhone()
    {
        qputenv("ZENVORNEWS_HOME", m_home.path().toUtf8());
        if (!FileManagement::copyResourceFileToCachesDirectory("ZenvorNews.db") || !platform.listen())
            qFatal("nothing to stand on");
        DatabaseOperation::executeSQLDBUpdate();
        Endpoints::setLocalPorts(platform.port());
        UserDefaults::standard().reload();
        Reachability::instance().forget();
        session()->readyOnApplicationRun();
        bool launched = false;
        session()->afterLaunchLogin(&context, [&] { launched = true; });
        if (!Phone::waitFor([&] { return launched; })) qFatal("the session does not start");
        Clock::stopAt(QDateTime::currentDateTime());
        root = new Screen;
        navigation = new NavigationController(root);
        m_phone = std::make_unique<Phone>(navigation);
    }
    // Alerts are dismissed while their window still exists. The clock and the connection outlive
    // this object, so they are put back for the next test.
    ~SessionPhone()
    {
        while (Alert::current()) Alert::current()->dismiss();
        m_phone.reset();
        Doors::closeAll();
        Clock::stopAt({});
        setOnline(true);
    }

    Phone *operator->() const { return m_phone.get(); }

    // The profile has not arrived yet.
    bool logInOnly(const QString &account = "ye@example.com", const QString &password = "lanwan2")
    {
        QObject listener;
        bool announced = false;
        // Observed before the login starts, so that an early announcement is not missed. Without
        // one, the wait runs out and the result is false.
        NotificationCenter::instance().observe(Notifications::loginIn, &listener,
                                               [&](const Notification &) { announced = true; });
        SilentLogin::autoLogin(SilentLogin::Cause::Registration, account, password);
        return Phone::waitFor([&] { return announced; });
    }
    bool logIn(const QString &account = "ye@example.com", const QString &password = "lanwan2")
    {
        if (!logInOnly(account, password)) return false;
        const UserMessage profile = profileAtPlatform();
        // Stored before it is announced, so that whoever hears of it can already read it. An empty
        // user name counts as failure.
        UserControl::updateCurrentUserMessage(profile);
        UserControl::announceProfile(profile);
        return !profile.userName.isEmpty();
    }
    static void logOut()
    {
        session()->endOfficialLogin(false);
        NotificationCenter::instance().post(Notifications::loginOut);
    }
    static UserMessage profileAtPlatform()
    {
        QObject asker;
        // Empty until the reply comes, which tells no answer yet from a reply without content.
        // When the wait runs out, the caller gets a default UserMessage.
        std::optional<UserMessage> profile;
        NetEngine::sharedInstance()->getUserInfo(
            UserControl::userId(), &asker,
            [&](const BSAPIResponse &reply) { profile = UserMessage::from(reply.jsonResponse); });
        return Phone::waitFor([&] { return profile.has_value(); }) ? *profile : UserMessage();
    }
    static void setOnline(bool online)
    {
        Device::values().connection = online ? Device::Connection::WiFi : Device::Connection::None;
    }

    // The next call of the function gets this answer.
    void answer(const QString &function, const QString &body, int status = 200)
    {
        // With the default status 200 only the body is made up; another status lets the call fail
        // as well.
        platform.fail(function, {platform::Failure::Body, status, body}, 1);
    }
    // The bodies of all its calls, with ' for " and with USER and APP for those ids.
    QStringList sent(const QString &function) const
    {
        QStringList bodies;
        // For a user 42 the body {"id":"42"} becomes {'id':'USER'}, which a test can write without
        // escapes.
        for (const platform::Request &request : platform.requests(function))
            bodies << QString(request.body)
                          .replace(u'"', u'\'')
                          .replace(UserControl::userId(), "USER")
                          .replace(NetEngine::appId(), "APP");
        return bodies;
    }
    // Waits for toasts over the window; they go then.
    static QString toast()
    {
        // Two toasts A and B give "A|B", and none within the wait gives an empty string. Hiding
        // them keeps them out of the next call's answer.
        Phone::waitFor([] { return !Hud::texts().isEmpty(); });
        const QString shown = Hud::texts().join('|');
        Hud::hideAll();
        return shown;
    }

    platform::Platform platform{QString()};
    QObject context;
    Screen *root;
    NavigationController *navigation;

private:
    // Made last in the constructor, because a Phone shows its window at once and needs the
    // finished navigation for it.
    std::unique_ptr<Phone> m_phone;
};
