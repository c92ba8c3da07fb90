#pragma once

#include "Phone.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QTemporaryDir>
#include <QTest>
#include <core/doors/AccountDoors.h>
#include <core/doors/AdvertisingDoors.h>
#include <core/service/NetEngine.h>
#include <core/state/Notifications.h>
#include <kit/Clock.h>
#include <kit/dialogs/Alert.h>
#include <kit/dialogs/Hud.h>
#include <kit/network/HttpClient.h>
#include <kit/network/Reachability.h>
#include <kit/screens/NavigationController.h>
#include <kit/storage/Secrets.h>
#include <kit/storage/UserDefaults.h>
#include <platform/Platform.h>
#include <session/Endpoints.h>
#include <session/FileUtil.h>
#include <session/ZVMessageEntity.h>
#include <square/data/HDCoreDataHelper.h>
#include <square/data/HDUserDefault.h>

// The date text of so many minutes before the stands' clock.
inline QString minutesAgo(int minutes)
{
    return u"/Date(%1+0800)/"_s.arg(1'418'186'400'000 - minutes * 60'000LL);
}

// A picture-text post as the service tells it. Its text is "text of <id>", its author the user "<id>'s".
inline QJsonObject postObject(const QString &id, int minutes = 0, const QJsonObject &more = {})
{
    QJsonObject post{{"Id", id},    {"UserId", id + "'s"},        {"UserName", id.toUpper()},
                     {"Source", 9}, {"Content", "text of " + id}, {"SubTime", minutesAgo(minutes)}};
    for (const QString &key : more.keys()) post[key] = more[key];
    return post;
}

// A newly installed phone of the user "guest" at noon on 10 December 2014, beside a platform that answers
// what the test tells it to.
class SquareStand
{
    QTemporaryDir m_home;
    QList<HttpClient::Credential> m_held;

public:
    SquareStand()
    {
        qputenv("ZENVORNEWS_HOME", m_home.path().toUtf8());
        if (!platform.listen()) qFatal("nothing to stand on");
        Endpoints::setLocalPorts(platform.port());
        Reachability::instance().forget();
        UserDefaults::standard().reload();
        Secrets::instance().open(&platform, [] {});
        FileUtil::changeUserInfo({{"ANONYMOUSUSERNAME", "guest"}, {"ANONYMOUSLOGINSTATUS", "YES"}});
        Clock::stopAt(QDateTime::fromMSecsSinceEpoch(1'418'186'400'000)); // labels stay until they are read
        HDUserDefault::shareInstance();
        HDCoreDataHelper::shareInstance();
        HttpClient::instance().setCredentialSource(
            [this](const QUrl &, QObject *, HttpClient::Credential give) {
                holdsRequests ? m_held.append(give) : give("");
            });
        AccountDoors::open().login = [this](ViewController *) { ++logins; };
        AdvertisingDoors::open().landingPage = [this](const QString &address, const QString &title,
                                                      const QColor &) {
            landingPages += title + "|" + address;
        };
    }

    ~SquareStand()
    {
        while (Alert::current()) Alert::current()->dismiss();
        Hud::hideAll();
        Doors::closeAll();
        HttpClient::instance().setCredentialSource({});
        postStore().applicationWillTerminate();
        UserDefaults::standard().synchronize();
    }

    // As the user "reader", whose name is 阿树.
    static void logIn()
    {
        FileUtil::changeUserInfo({{"USERNAME", "ashu"},
                                  {"LOGINSTATUS", "YES"},
                                  {"LOGINUSERID", "reader"},
                                  {"ApplicationContext", R"({"ContextDTO":{"SessionID":"s1"}})"}});
        NotificationCenter::instance().post(Notifications::refreshUserInformation, {},
                                            {{"Name", "阿树"}, {"HeadIcon", "icon"}});
    }

    bool goOffline()
    {
        platform.close();
        Reachability::instance().renew(Endpoints::host("net"), &platform, [](bool) {});
        return Phone::waitFor([] { return !APIRequest::isReachable(); });
    }

    // The next call of the function gets this answer.
    void answer(const QString &function, const QJsonObject &body)
    {
        platform.fail(function, {platform::Failure::Body, 200, QJsonDocument(body).toJson()}, 1);
    }
    void accept(const QString &function)
    {
        answer(function, {{"IsSuccess", true}, {"Data", QJsonObject{{"SubTime", minutesAgo(0)}}}});
    }

    // The body of the latest call, once there were so many.
    QJsonObject asked(const QString &function, int calls = 1)
    {
        if (!Phone::waitFor([&] { return platform.requests(function).size() >= calls; })) return {};
        return QJsonDocument::fromJson(platform.requests(function).last().body).object();
    }

    // Lets one of the requests that were held go on its way.
    void release(int request = 0) { m_held.takeAt(request)(""); }

    static void push(const QString &body, const QString &xns = "XNS_CLIENT_MSG")
    {
        const QHash<QByteArray, QString> texts{
            {"cmd", "PUSH_MSG"}, {"xns", xns}, {"msgtype", "SQUARE_MSG"}, {"msg", body}};
        const auto entity = ZVMessageEntity::InitWithXns([&](const char *name) { return texts.value(name); });
        NotificationCenter::instance().post(Notifications::pushMessage, {},
                                            {{"message", QVariant::fromValue(entity)}});
    }
    static void push(const QJsonObject &content)
    {
        push(QString::fromUtf8(QJsonDocument(QJsonObject{{"Id", "pushed"}, {"Content", content}}).toJson()));
    }

    static std::optional<HDCSquareMain> stored(const QString &id)
    {
        return postStore().fetchedResultsControllerSquareMainWithNoticId(id);
    }
    static QStringList listed(SquareMode mode)
    {
        QStringList ids;
        for (const PostPlace &place : postStore().places(mode)) ids += postStore().post(place.key)->mainId;
        return ids;
    }

    // Waits for this label, and takes it away.
    static bool says(const QString &text)
    {
        const bool isSaid = Phone::waitFor([&] { return Hud::texts().contains(text); });
        Clock::advance(5'000);
        return isSaid;
    }
    // Waits for an alert, and closes it: "title|message".
    static QString alert()
    {
        if (!Phone::waitFor([] { return Alert::current(); })) return {};
        const QString words = Alert::current()->title() + "|" + Alert::current()->message();
        Alert::current()->dismiss();
        return words;
    }

    platform::Platform platform{QString()};
    bool holdsRequests = false;
    int logins = 0;
    QStringList landingPages; // "title|address"
};
