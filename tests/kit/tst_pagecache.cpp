/*
 * Checks when WebProfile deletes the files that pages have left in its cache and storage folders.
 * The helpers lay down such files and ask whether they have gone. The first two tests call
 * preload() and prepare() while no page has been loaded yet; the last one loads a page, and from
 * then on the files must stay.
 */
#include "PagePlaces.h"
#include "Peer.h"
#include "TestMain.h"

#include <QDir>
#include <kit/storage/Files.h>
#include <kit/web/WebProfile.h>

namespace {

QString cached() { return WebProfile::cacheFolder() + u"/address?sessionId=1"_s; }
QString stored() { return WebProfile::storageFolder() + u"/IndexedDB/http_home.localhost_0/log"_s; }
QString cookies() { return WebProfile::storageFolder() + u"/Cookies"_s; }

// Writes the files and returns whether that worked, so a test calls it to set the scene. A cookie
// file that exists already is not overwritten.
bool isLeftBehind()
{
    return QDir().mkpath(WebProfile::cacheFolder()) && QDir().mkpath(QFileInfo(stored()).path()) &&
           Files::replace(cached(), "page") && Files::replace(stored(), "reader") &&
           (QFile::exists(cookies()) || Files::replace(cookies(), ""));
}

// The cookie file must still be there, so wiping the whole storage folder does not pass.
bool isGone() { return !QFile::exists(cached()) && !QFile::exists(stored()) && QFile::exists(cookies()); }

} // namespace

// What pages leave on the disk. The engine starts once in a program, so the order counts.
class TestPageCache : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void diskIsNotFilledForGood();
    void formerSessionGoesBeforeTheEngineRuns();
    void runningEngineKeepsItsFiles();
};

void TestPageCache::diskIsNotFilledForGood()
{
    QVERIFY(isLeftBehind());
    QFile large(stored());
    // The limit lies between the two sizes: a store of 100'000'000 bytes outlives preload(), one
    // of 300'000'000 bytes takes the cache with it.
    QVERIFY(large.resize(100'000'000));
    WebProfile::preload();
    QVERIFY(large.exists() && large.resize(300'000'000));
    WebProfile::preload();
    QVERIFY(isGone());
}

void TestPageCache::formerSessionGoesBeforeTheEngineRuns()
{
    QVERIFY(isLeftBehind());
    WebProfile::preload();
    QVERIFY(QFile::exists(cached()) && QFile::exists(stored())); // nobody has logged out
    // Either function may be the first to run, so both must carry out the deletion. The files are
    // laid down anew for the second turn.
    for (const auto start : {&WebProfile::preload, &WebProfile::prepare}) {
        QVERIFY(isLeftBehind());
        WebProfile::deleteCookiesOf({u"home.localhost"_s});
        start();
        QVERIFY(isGone());
    }
}

void TestPageCache::runningEngineKeepsItsFiles()
{
    Peer peer;
    WebPage page;
    Places places;
    places.first()->setController(&page);
    page.load({.address = peer.address()});
    QVERIFY(Phone::waitFor([&] { return ask(page, u"document.body.innerText"_s) == u"hello"_s; }));
    QVERIFY(isLeftBehind() && !WebProfile::stores().isEmpty());
    WebProfile::discardStores();
    WebProfile::preload();
    WebProfile::prepare();
    QVERIFY(QFile::exists(cached()) && QFile::exists(stored()));
    QVERIFY(WebProfile::stores().isEmpty()); // they go with the next start
}

NEWS_TEST(TestPageCache)
#include "tst_pagecache.moc"
