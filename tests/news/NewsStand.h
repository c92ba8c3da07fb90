#pragma once

#include "Phone.h"

#include <QAbstractItemModelTester>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QTemporaryDir>
#include <QTest>
#include <core/database/DatabaseOperation.h>
#include <core/doors/ReadingDoors.h>
#include <core/files/FileManagement.h>
#include <core/state/UserControl.h>
#include <kit/dialogs/Hud.h>
#include <kit/screens/NavigationController.h>
#include <kit/storage/UserDefaults.h>
#include <news/pager/CenterViewController.h>
#include <news/pages/ColumnPage.h>
#include <platform/Platform.h>
#include <platform/news/Content.h>
#include <session/Endpoints.h>

// The column pager on a new installation beside a platform of its own, without a window unless the test
// brings one. Behind the door for articles stands somebody who notes what was opened.
class NewsStand
{
    QTemporaryDir m_home;
    platform::Platform m_platform{QString()};

public:
    NewsStand()
    {
        qputenv("ZENVORNEWS_HOME", m_home.path().toUtf8());
        UserDefaults::standard().reload();
        UserControl::loadNetDataStatusDictionary().clear();
        if (!FileManagement::copyResourceFileToCachesDirectory("ZenvorNews.db") || !m_platform.listen())
            qFatal("nothing to stand on");
        DatabaseOperation::executeSQLDBUpdate();
        Endpoints::setLocalPorts(m_platform.port());
        Doors::closeAll();
        ReadingDoors::open().article = [this](const Reading &reading) {
            opened.append(reading);
            return new ViewController;
        };
        window.setRoot(navigation);
        window.makeKeyAndVisible();
    }
    ~NewsStand() { UserDefaults::standard().synchronize(); }

    platform::Platform *operator->() { return &m_platform; }

    // A column of the platform's content, by its key there.
    static Part column(const QString &key, int layout = 0)
    {
        return Part(QJsonObject{{"PartId", idOf(key)}, {"PartName", key}, {"OrderStatus", layout}});
    }
    static QString idOf(const QString &key) { return platform::idOf("column " + key); }
    static bool isQuiet()
    {
        return QTest::qWaitFor([] { return NetEngine::sharedInstance()->pendingRequests() == 0; }, 15'000);
    }

    // Shows one of the columns of a first-level column, with all its answers in.
    ColumnPage *show(const QString &firstLevel, int index = 0)
    {
        pager->showColumn(column(firstLevel));
        if (!isQuiet()) return nullptr;
        pager->setCurIndex(index);
        if (!isQuiet() || !page()) return nullptr;
        new QAbstractItemModelTester(page()->rows(), page());
        return page();
    }
    ColumnPage *page() const { return qobject_cast<ColumnPage *>(pager->currentPage()); }

    // The next call of the function is answered with these members.
    void answer(const QString &function, QJsonObject reply)
    {
        reply["IsSuccess"] = true;
        m_platform.fail(function, {platform::Failure::Body, 200, QJsonDocument(reply).toJson()}, 1);
    }
    QJsonObject lastBody(const QString &function) const
    {
        const auto requests = m_platform.requests(function);
        return requests.isEmpty() ? QJsonObject() : QJsonDocument::fromJson(requests.last().body).object();
    }

    QList<Reading> opened;
    PhoneWindow window;
    CenterViewController *pager = new CenterViewController;
    NavigationController *navigation = new NavigationController(pager);
};

inline QStringList titles(NewsListPage *page)
{
    QStringList all;
    for (const NewsRow &row : page->rows()->records()) all.append(row.title);
    return all;
}
