/*
 * Sets up a user, a stopped clock and a local platform for tests of the personal page, so that
 * calls to the network are answered from within the test. A test queues a reply with answer, grant
 * or refuse, acts on the phone, then reads back what was sent or shown. Both asked and toasts wait
 * for the pending calls first, so neither looks at a half-finished exchange. Screens of other
 * parts are replaced through the doors, which note what they were asked to open.
 */
#pragma once

#include "Elsewhere.h"
#include "Phone.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QTemporaryDir>
#include <QTest>
#include <core/database/DatabaseOperation.h>
#include <core/doors/ReadingDoors.h>
#include <core/files/FileManagement.h>
#include <core/service/NetEngine.h>
#include <core/state/Notifications.h>
#include <core/state/UserControl.h>
#include <kit/Clock.h>
#include <kit/network/Reachability.h>
#include <kit/screens/NavigationController.h>
#include <kit/storage/UserDefaults.h>
#include <platform/Platform.h>
#include <profile/page/MyCommentViewController.h>
#include <session/Endpoints.h>
#include <session/FileUtil.h>

inline const QString myComments = "QueryAppMyComments", favouriteCount = "QueryFavoriteCount",
                     myFavourites = "GetAppFavorites", itemStatus = "QueryPartStatus";

// The number is plain milliseconds since the epoch; "+0800" is fixed text and does not shift it.
inline QString dateText(const QDateTime &time) { return u"/Date(%1+0800)/"_s.arg(time.toMSecsSinceEpoch()); }

// The phone of the user "reader" at noon on 15 May 2024, beside a platform that answers what the test tells
// it to.
class PersonalStand
{
    // Declared first and so destroyed last: the directory outlives the platform and the phone
    // below.
    QTemporaryDir m_home;

public:
    PersonalStand()
    {
        qputenv("ZENVORNEWS_HOME", m_home.path().toUtf8());
        if (!FileManagement::copyResourceFileToCachesDirectory("ZenvorNews.db") || !platform.listen())
            qFatal("nothing to stand on");
        DatabaseOperation::executeSQLDBUpdate();
        UserDefaults::standard().reload();
        // The port is known only once listen has succeeded, so this cannot move above the check.
        Endpoints::setLocalPorts(platform.port());
        Reachability::instance().forget();
        Clock::stopAt(QDateTime({2024, 5, 15}, {12, 0})); // toasts stay until they are read
        logIn("reader");
        ReadingDoors::open().article = [this](const Reading &reading) { return reader("article", reading); };
        ReadingDoors::open().photoSet = [this](const Reading &reading) {
            return reader("photo set", reading);
        };
    }
    // The doors hold lambdas that captured this stand; left open, they would call into a dead
    // object.
    ~PersonalStand() { Doors::closeAll(); }

    static void logIn(const QString &userId)
    {
        FileUtil::changeUserInfo({{"USERNAME", userId}, {"LOGINSTATUS", "YES"}, {"LOGINUSERID", userId}});
        NotificationCenter::instance().post(Notifications::loginIn);
    }
    // As the app does it: the files go before any screen hears of it.
    static void logOut(const std::function<void()> &meanwhile = [] {})
    {
        // The callback runs between the cleared files and the notice, so a test can act while the
        // screens still believe in the old user.
        FileUtil::changeUserInfo(
            {{"LOGINSTATUS", "NO"}, {"ANONYMOUSUSERNAME", "guest"}, {"ANONYMOUSLOGINSTATUS", "YES"}});
        DatabaseOperation::ClearV3SqliteLibrary();
        meanwhile();
        NotificationCenter::instance().post(Notifications::loginOut);
    }
    bool networkIs(bool there)
    {
        // The port is read before anything closes or reopens, so the platform comes back under the
        // number the endpoints were given.
        const quint16 port = platform.port();
        there ? void(platform.listen(port)) : platform.close();
        Reachability::instance().renew(Endpoints::host("net"), navigation, [](bool) {});
        return Phone::waitFor([&] { return APIRequest::isReachable() == there; });
    }

    // The next call of the function gets this answer.
    void answer(const QString &function, const QJsonObject &body)
    {
        platform.fail(function, {platform::Failure::Body, 200, QJsonDocument(body).toJson()}, 1);
    }
    void grant(const QString &function, const QJsonValue &data)
    {
        answer(function, {{"IsSuccess", true}, {"Data", data}});
    }
    // A refusal is still an HTTP 200; only IsSuccess in the body tells it from a grant.
    void refuse(const QString &function, const QString &message)
    {
        answer(function, {{"IsSuccess", false}, {"Message", message}});
    }
    static bool settles()
    {
        return Phone::waitFor([] { return NetEngine::sharedInstance()->pendingRequests() == 0; });
    }
    // The body of the latest call without the app's id, once all calls are answered.
    QJsonObject asked(const QString &function)
    {
        if (!settles() || platform.requests(function).isEmpty()) return {};
        QJsonObject body = QJsonDocument::fromJson(platform.requests(function).last().body).object();
        // A wrong or absent app id yields an empty object, as does a call that was not made, so a
        // comparison with the expected body fails in these cases too.
        return body.take("appId") == NetEngine::appId() ? body : QJsonObject();
    }
    // The toasts that are shown once all calls are answered; they go then.
    static QStringList toasts()
    {
        settles();
        const QStringList shown = Hud::texts();
        Hud::hideAll();
        return shown;
    }

    MyCommentViewController *openPage()
    {
        auto *page = new MyCommentViewController;
        navigation->push(page, false);
        return page;
    }

    platform::Platform platform{QString()};
    QList<Reading> readings;
    NavigationController *navigation = new NavigationController(new ViewController);
    // Built from navigation, so it has to be declared after it.
    Phone phone{navigation};

private:
    ViewController *reader(const QString &kind, const Reading &reading)
    {
        readings << reading;
        return elsewhere(kind);
    }
};
