#include "PagePlaces.h"
#include "Peer.h"
#include "TestMain.h"

#include <QDir>
#include <kit/storage/Files.h>
#include <kit/web/WebProfile.h>

namespace {

QString cached() { return WebProfile::cacheFolder() + u"/address?sessionId=1"_s; }
QString cookies() { return WebProfile::storageFolder() + u"/Cookies"_s; }

bool isLeftBehind()
{
    return QDir().mkpath(WebProfile::cacheFolder()) && QDir().mkpath(WebProfile::storageFolder()) &&
           Files::replace(cached(), "page") && (QFile::exists(cookies()) || Files::replace(cookies(), ""));
}

} // namespace

// What a reader who has logged out leaves in the web engine's cache. The engine starts once in a program, so
// the order counts.
class TestPageCache : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void formerSessionGoesBeforeTheEngineRuns();
    void runningEngineKeepsItsCache();
};

void TestPageCache::formerSessionGoesBeforeTheEngineRuns()
{
    QVERIFY(isLeftBehind());
    WebProfile::preload();
    QVERIFY(QFile::exists(cached())); // nobody has logged out
    for (const auto start : {&WebProfile::preload, &WebProfile::prepare}) {
        QVERIFY(isLeftBehind());
        WebProfile::deleteCookiesOf({u"home.localhost"_s});
        start();
        QVERIFY(!QFile::exists(cached()) && QFile::exists(cookies()));
    }
}

void TestPageCache::runningEngineKeepsItsCache()
{
    Peer peer;
    WebPage page;
    Places places;
    places.first()->setController(&page);
    page.load({.address = peer.address()});
    QVERIFY(Phone::waitFor([&] { return ask(page, u"document.body.innerText"_s) == u"hello"_s; }));
    QVERIFY(isLeftBehind());
    WebProfile::deleteCookiesOf({u"home.localhost"_s});
    WebProfile::preload();
    WebProfile::prepare();
    QVERIFY(QFile::exists(cached()));
}

NEWS_TEST(TestPageCache)
#include "tst_pagecache.moc"
