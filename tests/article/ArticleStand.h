/*
 * Gives article tests an application in a fresh home directory, with a local platform to talk to
 * and doors that either write to `calls` or return a plain page. An item found by news(), or
 * written by the test in readText(), is pushed above the list page, which lends the article its
 * web view. read() waits until page and comments stand, and leave() until the article is
 * destroyed. The log in `calls` grows over the whole life of the stand, so waits compare counts
 * instead of looking for a single entry.
 */
#pragma once

#include "Elsewhere.h"
#include "PageReader.h"

#include <QJsonArray>
#include <QJsonObject>
#include <QTemporaryDir>
#include <QThreadPool>
#include <article/ListAndCardNewDetailViewController.h>
#include <core/database/DatabaseOperation.h>
#include <core/doors/AccountDoors.h>
#include <core/doors/FrameDoors.h>
#include <core/doors/ReadingDoors.h>
#include <core/doors/SharingDoors.h>
#include <core/doors/ShopDoors.h>
#include <core/files/FileManagement.h>
#include <core/service/NetEngine.h>
#include <core/state/SystemConfiguration.h>
#include <kit/device/Device.h>
#include <kit/network/Reachability.h>
#include <kit/screens/NavigationController.h>
#include <kit/storage/UserDefaults.h>
#include <platform/Platform.h>
#include <session/Endpoints.h>
#include <session/FileUtil.h>
#include <session/LoginAndRegister.h>

// Stands for whoever opens articles: lends them a web page and is told about its rows.
class ListStandIn : public ViewController, public ReadingOpener
{
public:
    void rowsChanged() override { ++told; }
    QString columnName() const override { return "本地"; }

    // Belongs to the list and is only lent, so one view serves the articles opened one after
    // another.
    QPointer<WebPage> page = new WebPage(this);
    int told = 0;
};

// Stands for the comments: 600 points of them.
class CommentsStandIn : public ArticleComments
{
public:
    // Keeps a reference to the stand's log, which therefore has to outlive the comments.
    CommentsStandIn(QStringList &calls, InputBoxView *bar) : m_calls(calls), m_bar(bar) {}

    qreal contentHeight() const override { return 600; }
    // The entry is also a signal: read() takes an article as complete once a new one appears.
    void addComment() override
    {
        m_calls << "addComment";
        m_bar->commentBut()->setTitle("12");
    }
    void sendMessage(const QString &text) override { m_calls << "send " + text; }
    void hiddenKeyBoard() override {}
    void readAllComment() override { m_calls << "all comments"; }

private:
    QStringList &m_calls;
    InputBoxView *m_bar;
};

// A newly installed phone with a list page, beside a platform of its own. The doors note who passes them.
class ArticleStand
{
    // Declared first and so destroyed last, after the platform and the log.
    QTemporaryDir m_home;
    platform::Platform m_platform{QString()};

public:
    using Article = ListAndCardNewDetailViewController;

    // The steps build on each other: the home is set before the database is copied, the copy is
    // there before it is updated and read, and the platform listens before its port is passed on.
    // Device, reachability and defaults are shared by the process and are reset from the stand
    // before. A launch login that does not end only warns, leaving the verdict to the test.
    ArticleStand()
    {
        qputenv("ZENVORNEWS_HOME", m_home.path().toUtf8());
        if (!FileManagement::copyResourceFileToCachesDirectory("ZenvorNews.db") || !m_platform.listen())
            qFatal("nothing to stand on");
        DatabaseOperation::executeSQLDBUpdate();
        Endpoints::setLocalPorts(m_platform.port());
        Device::values() = {};
        Reachability::instance().forget();
        SystemConfiguration::sharedInstance().readConfigurationFromDB();
        UserDefaults::standard().reload();
        UserDefaults::standard().set("ZV_CONTENTFULLSCREEN", "1");
        bool launched = false;
        session()->readyOnApplicationRun();
        session()->afterLaunchLogin(&m_platform, [&] { launched = true; });
        if (!Phone::waitFor([&] { return launched; })) qWarning("the launch login does not end");
        fillDoors();
    }
    // Work still in the thread pool could use files below the home directory, so it has to finish
    // before the members go. The doors are closed because their handlers hold `this`.
    ~ArticleStand()
    {
        QThreadPool::globalInstance()->waitForDone();
        Doors::closeAll();
    }

    // Lets a test write stand->fail(...) while the platform itself stays private.
    platform::Platform *operator->() { return &m_platform; }

    bool logIn()
    {
        FileUtil::changeUserInfo({{"USERNAME", "ashu"},
                                  {"PASSWORD", "lanwan3"},
                                  {"LOGINSTATUS", "YES"},
                                  {"LOGINUSERID", "reader"}});
        bool done = false;
        // A refusal leaves `done` false just as silence does, so both give false once the wait
        // runs out.
        session()->refreshAuthenticationInfo(&m_platform, [&](bool ok) { done = ok; });
        return Phone::waitFor([&] { return done; });
    }

    // The item of that headline, as the search finds it.
    News news(const QString &title = "望潮大桥今晨通车")
    {
        // No hit and no answer both leave this list empty; the caller then gets an empty item
        // after the wait.
        QList<News> found;
        QObject asker;
        NetEngine::sharedInstance()->searchNewsInfos(title, 0, &asker, [&](const BSAPIResponse &response) {
            for (const QJsonValue item : response.jsonResponse["NewsInfoDTOs"].toArray())
                found.append(News(item.toObject()));
        });
        return Phone::waitFor([&] { return !found.isEmpty(); }) ? found.first() : News();
    }

    // Opens it above the list page.
    Article *open(const News &news)
    {
        // The list has two parts here: it lends its web page, and as the opener it is told about
        // changed rows.
        auto *article =
            new Article({.news = news, .navTitle = "头条", .contentWebView = list->page, .opener = list});
        navigation->push(article, false);
        return article;
    }
    // The same, and waits until the page and the rows below it stand; none when they do not.
    Article *read(const News &news)
    {
        // Counted before opening, because the comments may already come while the article is
        // pushed. After one article the count is 1, so the next has to bring it to 2. An article
        // without comments needs only its page.
        const qsizetype before = calls.count("addComment");
        Article *article = open(news);
        const auto isWhole = [&] { return !article->comments() || calls.count("addComment") > before; };
        return page.stands() && Phone::waitFor(isWhole) ? article : nullptr;
    }
    // An article that the test has written.
    Article *readText(const QString &body)
    {
        // The staged failure serves as a normal reply with status 200, whose body is the test's
        // own text. The id is a hash of that text, so the same text gives the same id again.
        m_platform.fail("GetNews",
                        {platform::Failure::Body, 200, "<!DOCTYPE html><body style='margin: 0'>" + body}, 1);
        News written;
        written.newsId = QString::number(qHash(body));
        return read(written);
    }
    // Goes back, and waits until the article is gone.
    bool leave()
    {
        // Watches the controller on top; if somebody still holds it after the way back, the wait
        // runs out and the result is false.
        const QPointer<ViewController> article = navigation->top();
        QThreadPool::globalInstance()->waitForDone(); // it is stored
        return phone.tap("back") && Phone::waitFor([&] { return !article; });
    }

    QStringList calls;
    // From here each member is built from the one before it, so their order must stay. They
    // already exist when the constructor's body runs.
    ListStandIn *list = new ListStandIn;
    NavigationController *navigation = new NavigationController(list);
    Phone phone{navigation};
    PageReader page{&phone};

private:
    void fillDoors()
    {
        ReadingDoors::open().articleComments = [this](const News &, InputBoxView *bar) {
            return new CommentsStandIn(calls, bar);
        };
        AccountDoors::open().login = [this](ViewController *) { calls << "login"; };
        FrameDoors::open().backToHome = [this] { calls << "home"; };
        SharingDoors::open().share = [this](const News &news, SharedKind, ViewController *) {
            calls << "share " + news.newsId;
        };
        ReadingDoors::open().tagSearch = [](const QString &tag) { return elsewhere("tag " + tag); };
        ShopDoors::open().shopPage = [](const QString &address) {
            // Takes what follows the last equals sign: an address ending in "commodityId=1001"
            // opens a page called "shop 1001".
            return elsewhere("shop " + address.section(u'=', -1));
        };
    }
};
