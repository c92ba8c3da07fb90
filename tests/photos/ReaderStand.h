/*
 * Sets up what a gallery or reading test needs before its first tap: a temporary home, a platform
 * listening on a local port, a finished launch login and a phone showing a navigation whose root
 * is "below". The constructor's steps depend on their order, since the port exists after listening
 * and the login needs the port. Afterwards a test scripts answers on the platform, acts through
 * the phone and reads back the requests the platform has recorded.
 */
#pragma once

#include "Elsewhere.h"
#include "Phone.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QTemporaryDir>
#include <core/database/DatabaseOperation.h>
#include <core/doors/Doors.h>
#include <core/files/FileManagement.h>
#include <core/records/Records.h>
#include <core/service/NetEngine.h>
#include <core/widgets/notices/Toasts.h>
#include <kit/network/Reachability.h>
#include <kit/screens/NavigationController.h>
#include <kit/storage/UserDefaults.h>
#include <platform/Platform.h>
#include <session/Endpoints.h>
#include <session/FileUtil.h>
#include <session/LoginAndRegister.h>

// A newly installed phone beside a platform of its own, with a navigation on which a test opens its screens.
class ReaderStand
{
    QTemporaryDir m_home;
    platform::Platform m_platform{QString()};

public:
    ReaderStand()
    {
        qputenv("ZENVORNEWS_HOME", m_home.path().toUtf8());
        if (!FileManagement::copyResourceFileToCachesDirectory("ZenvorNews.db") || !m_platform.listen())
            qFatal("nothing to stand on");
        // The database has just been copied into the caches directory, so the update works on that
        // fresh copy and has to follow it.
        DatabaseOperation::executeSQLDBUpdate();
        Endpoints::setLocalPorts(m_platform.port());
        Reachability::instance().forget();
        UserDefaults::standard().reload();
        bool launched = false;
        session()->readyOnApplicationRun();
        session()->afterLaunchLogin(&m_platform, [&] { launched = true; });
        // A launch login that doesn't end leaves a warning, and the test goes on.
        if (!Phone::waitFor([&] { return launched; })) qWarning("the launch login does not end");
    }
    ~ReaderStand() { Doors::closeAll(); }

    platform::Platform *operator->() { return &m_platform; }

    bool logIn()
    {
        FileUtil::changeUserInfo({{"USERNAME", "ashu"},
                                  {"PASSWORD", "lanwan3"},
                                  {"LOGINSTATUS", "YES"},
                                  {"LOGINUSERID", "reader"}});
        bool done = false;
        // A refused login leaves done false, so the wait runs out and logIn returns false.
        session()->refreshAuthenticationInfo(&m_platform, [&](bool ok) { done = ok; });
        return Phone::waitFor([&] { return done; });
    }

    // The item of that title, as the search finds it.
    News news(const QString &title)
    {
        QList<News> found;
        QObject asker;
        NetEngine::sharedInstance()->searchNewsInfos(title, 0, &asker, [&](const BSAPIResponse &response) {
            found = recordList<News>(response.jsonResponse["NewsInfoDTOs"]);
        });
        // Without a match before the wait ends, the caller gets a default News instead of an
        // error.
        return Phone::waitFor([&] { return !found.isEmpty(); }) ? found.first() : News();
    }

    // The next call of the function gets this answer.
    void answer(const QString &function, const QJsonObject &body)
    {
        // An ordinary answer goes through fail as well, as a body with status 200 that is used
        // once.
        m_platform.fail(function, {platform::Failure::Body, 200, QJsonDocument(body).toJson()}, 1);
    }
    qsizetype asked(const QString &function) const { return m_platform.requests(function).size(); }
    QJsonObject lastBody(const QString &function) const
    {
        const auto requests = m_platform.requests(function);
        return requests.isEmpty() ? QJsonObject() : QJsonDocument::fromJson(requests.last().body).object();
    }
    // Every call has been answered.
    static bool settles()
    {
        return Phone::waitFor([] { return NetEngine::sharedInstance()->pendingRequests() == 0; });
    }
    // The toast shows, and is taken out of the way.
    bool isTold(const QString &toast)
    {
        const bool seen = phone.sees(toast);
        // Hiding it here keeps a later check from taking this toast for a new one.
        Toasts::hideHUD();
        return seen && phone.losesSight(toast);
    }

    // Declared before the phone, whose initializer takes this pointer.
    NavigationController *navigation = new NavigationController(elsewhere("below"));
    Phone phone{navigation};
};
