#pragma once

#include "Phone.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QTemporaryDir>
#include <QTest>
#include <QUuid>
#include <core/database/DatabaseOperation.h>
#include <core/files/FileManagement.h>
#include <core/service/NetEngine.h>
#include <core/state/UserControl.h>
#include <core/writing/CommentSender.h>
#include <core/writing/input/InputBoxView.h>
#include <kit/Clock.h>
#include <kit/screens/NavigationController.h>
#include <platform/Platform.h>
#include <session/Endpoints.h>
#include <session/FileUtil.h>

inline const QString query = "QueryAppNewsCommentsNew", sending = "SendCommentNew";

// An entry as the platform tells it. Its text is its id; its writer is the user "<id>'s" with the name
// "<ID>".
inline QJsonObject entry(const QString &id, const QJsonObject &more = {})
{
    QJsonObject told{{"CommentId", id},
                     {"Content", id},
                     {"UserId", id + "'s"},
                     {"UserName", id.toUpper()},
                     {"CommentTime", "/Date(1700000000000+0800)/"},
                     {"GrandpaId", "00000000-0000-0000-0000-000000000000"}};
    for (const QString &key : more.keys()) told[key] = more[key];
    return told;
}

// A comment "a" with the replies "a1", "a2" …
inline QJsonObject commentWith(const QString &id, int replies, QJsonObject more = {})
{
    QJsonArray below;
    for (int number = 1; number <= replies; ++number)
        below << entry(id + QString::number(number), {{"GrandpaId", id}, {"ReplyUserName", id.toUpper()}});
    more["ReplyComments"] = below;
    return entry(id, more);
}

// A newly installed phone of the user "guest", beside a platform that answers what the test tells it to.
class CommentsStand
{
    QTemporaryDir m_home;

public:
    CommentsStand()
    {
        qputenv("ZENVORNEWS_HOME", m_home.path().toUtf8());
        if (!FileManagement::copyResourceFileToCachesDirectory("ZenvorNews.db") || !platform.listen())
            qFatal("nothing to stand on");
        DatabaseOperation::executeSQLDBUpdate();
        Endpoints::setLocalPorts(platform.port());
        FileUtil::changeUserInfo({{"ANONYMOUSUSERNAME", "guest"}, {"ANONYMOUSLOGINSTATUS", "YES"}});
        Clock::stopAt(QDateTime::currentDateTime()); // toasts stay until they are read
        news.newsId = QUuid::createUuid().toString(QUuid::Id128);
        news.newsTitle = "大桥通车";
    }

    ~CommentsStand() { NetEngine::sharedInstance()->cancelRequestInDelegate(&CommentSender::instance()); }

    static void logIn(const QString &name, const QString &photo = {})
    {
        FileUtil::changeUserInfo({{"USERNAME", "ashu"}, {"LOGINSTATUS", "YES"}, {"LOGINUSERID", "reader"}});
        UserMessage profile;
        profile.userId = "reader";
        profile.userName = name;
        profile.userHeadUrl = photo;
        UserControl::updateCurrentUserMessage(profile);
    }

    // The next call of the function gets this answer.
    void answer(const QString &function, const QJsonObject &body)
    {
        platform.fail(function, {platform::Failure::Body, 200, QJsonDocument(body).toJson()}, 1);
    }
    void offer(const QJsonArray &comments, int count = 12)
    {
        answer(query, {{"IsSuccess", true}, {"NewsInfoDTOs", comments}, {"CommentCount", count}});
    }
    void accept(const QJsonObject &stored) { answer(sending, {{"IsSuccess", true}, {"Data", stored}}); }

    // The body of the latest call, once there were so many; without the keys that all calls share.
    QJsonObject asked(const QString &function, int calls = 1)
    {
        if (!QTest::qWaitFor([&] { return platform.requests(function).size() >= calls; })) return {};
        QJsonObject body = QJsonDocument::fromJson(platform.requests(function).last().body).object();
        const bool own = body.take("appId") == NetEngine::appId() &&
                         body.take(function == query ? "newsId" : "newId") == news.newsId;
        return own ? body : QJsonObject();
    }
    // The toasts that are shown; they go then.
    static QStringList toasts()
    {
        const QStringList shown = Hud::texts();
        Hud::hideAll();
        return shown;
    }

    static void send(InputBoxView *bar, const QString &text)
    {
        bar->setText(text);
        bar->sendBtn()->press();
    }

    platform::Platform platform{QString()};
    News news;
    NavigationController *navigation = new NavigationController(new ViewController);
    Phone phone{navigation};
};
