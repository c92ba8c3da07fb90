#pragma once

#include "Phone.h"

#include <QJsonArray>
#include <QJsonObject>
#include <QTemporaryDir>
#include <QTest>
#include <article/ListAndCardNewDetailViewController.h>
#include <core/DatabaseOperation.h>
#include <core/FileManagement.h>
#include <core/NetEngine.h>
#include <kit/NavigationController.h>
#include <kit/UserDefaults.h>
#include <platform/Platform.h>
#include <session/Endpoints.h>

// A list page stands for whoever opens articles: it lends them its web page and is told about its rows.
class Opener : public ViewController, public ReadingOpener
{
public:
    void rowsChanged() override { ++told; }

    WebPage page;
    int told = 0;
};

// An article on a phone, beside a platform of its own, on a new installation.
class ArticleStand
{
    platform::Platform m_platform{QString()};

public:
    ArticleStand()
    {
        QFile::remove(FileManagement::getCachesDirectory() + "/ZenvorNews.db");
        if (!FileManagement::copyResourceFileToCachesDirectory("ZenvorNews.db") || !m_platform.listen())
            qFatal("nothing to stand on");
        Endpoints::setLocalPorts(m_platform.port());
        UserDefaults::standard().remove("fontSize");
        UserDefaults::standard().set("ZV_CONTENTFULLSCREEN", "1");
    }

    platform::Platform *operator->() { return &m_platform; }

    // The item of that headline, as the search finds it.
    News news(const QString &title)
    {
        QList<News> found;
        QObject asker;
        NetEngine::sharedInstance()->searchNewsInfos(title, 0, &asker, [&](const BSAPIResponse &response) {
            for (const QJsonValue item : response.jsonResponse["NewsInfoDTOs"].toArray())
                found.append(News(item.toObject()));
        });
        const bool isThere = QTest::qWaitFor([&] { return !found.isEmpty(); });
        return isThere ? found.first() : News();
    }

    // Opens it above the list page, and waits until the page stands.
    ListAndCardNewDetailViewController *open(const News &news)
    {
        auto *article = new ListAndCardNewDetailViewController(
            {.news = news, .navTitle = "头条", .contentWebView = &opener->page, .opener = opener});
        navigation->push(article, false);
        return article;
    }
    ListAndCardNewDetailViewController *read(const QString &title)
    {
        auto *article = open(news(title));
        return QTest::qWaitFor([&] { return article->page()->stands(); }, 15'000) ? article : nullptr;
    }

    Opener *opener = new Opener;
    NavigationController *navigation = new NavigationController(opener);
    Phone phone{navigation};
};
