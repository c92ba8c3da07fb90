#pragma once

#include "Elsewhere.h"
#include "Phone.h"

#include <QJsonDocument>
#include <QJsonObject>
#include <QTemporaryDir>
#include <QTest>
#include <core/database/DatabaseOperation.h>
#include <core/doors/Doors.h>
#include <core/files/FileManagement.h>
#include <core/service/NetEngine.h>
#include <core/state/UserControl.h>
#include <kit/Clock.h>
#include <kit/network/Reachability.h>
#include <kit/screens/NavigationController.h>
#include <kit/storage/Bundle.h>
#include <platform/Platform.h>
#include <session/Endpoints.h>
#include <session/FileUtil.h>
#include <session/LoginAndRegister.h>
#include <session/SilentLogin.h>
#include <sharing/sending/ShareSDK.h>

using platform::Failure;
using ShareClients::App;

inline void useSchemes(const QStringList &schemes)
{
    Bundle::setInfo("CFBundleURLTypes", QVariantList{QVariantMap{{"CFBundleURLSchemes", schemes}}});
}

// A phone with all four apps and a session, which shows a screen, beside a platform of its own.
class SharingStand
{
    QTemporaryDir m_home;

public:
    SharingStand()
    {
        qputenv("ZENVORNEWS_HOME", m_home.path().toUtf8());
        if (!FileManagement::copyResourceFileToCachesDirectory("ZenvorNews.db") || !platform.listen())
            qFatal("nothing to stand on");
        DatabaseOperation::executeSQLDBUpdate();
        Endpoints::setLocalPorts(platform.port());
        Reachability::instance().forget();
        session()->readyOnApplicationRun();
        if (!Phone::waitFor([] { return session()->isUserLogin(); })) qFatal("the session does not start");
        Clock::stopAt(QDateTime::currentDateTime()); // toasts stay until they are read
        ShareClients::setUrlOpener([](const QString &address) {
            for (const App app : {App::WeChat, App::QQ, App::Weibo})
                ShareClients::handleOpenURL(app, address, ShareSDK::shareInstance());
        });
        useSchemes({"wx1", "wb2", "tencent3"});
        navigation->push(screen, false);
    }

    ~SharingStand()
    {
        NetEngine::sharedInstance()->cancelRequestInDelegate(
            NetEngine::sharedInstance()); // links for the square
        for (const App app : {App::WeChat, App::QQ, App::Weibo, App::TextMessages}) {
            ShareClients::setInstalled(app, true);
            ShareClients::registerApp(app, {});
        }
        ShareClients::setQQSendCode(0);
        ShareClients::takeSent();
        while (Alert::current()) Alert::current()->dismiss();
    }

    static void loseSession()
    {
        FileUtil::changeUserInfo({{"ANONYMOUSUSERACCOUNT", {}}, {"AnonApplicationContext", {}}});
    }

    // The reader "阿树", as the app does it while any screen is open.
    static void logIn()
    {
        SilentLogin::autoLogin(SilentLogin::Cause::Registration, "ashu", "lanwan3");
        if (!Phone::waitFor(UserControl::hasCerUserLogin)) qFatal("nobody is logged in");
        UserMessage profile{QJsonObject()};
        profile.userId = UserControl::userId();
        profile.userName = "阿树";
        UserControl::updateCurrentUserMessage(profile);
    }

    // From now on every call of the function gets this answer.
    void answer(const QString &function, const QString &body, int status = 200)
    {
        platform.fail(function, {Failure::Body, status, body});
    }
    int calls(const QString &function) const { return int(platform.requests(function).size()); }
    // What the body of the latest call wraps, once there were so many.
    QJsonObject asked(const QString &function, int count = 1) const
    {
        if (!Phone::waitFor([&] { return calls(function) >= count; })) return {};
        const QJsonObject body = QJsonDocument::fromJson(platform.requests(function).last().body).object();
        return body.begin()->isObject() ? body.begin()->toObject() : body;
    }

    // What the next target gets. Its sheet is then closed, and the outcome's alert with it.
    static ShareClients::Message received()
    {
        std::optional<ShareClients::Message> message;
        if (!Phone::waitFor([&] { return message || (message = ShareClients::takeSent()); }))
            return {.text = "nothing was handed over"};
        ShareClients::answer(0);
        alert();
        return *message;
    }
    // "title|message|button" of the open alert, which is closed; empty without one.
    static QString alert()
    {
        Alert *open = Alert::current();
        if (!open) return {};
        const QString words = (QStringList{open->title(), open->message()} + open->buttons()).join('|');
        open->dismiss();
        return words;
    }
    static QString nextAlert() { return Phone::waitFor(Alert::current) ? alert() : QString(); }

    platform::Platform platform{QString()};
    ViewController *screen = elsewhere("文章");
    NavigationController *navigation = new NavigationController(new ViewController);
    Phone phone{navigation};
};
