#include "TestMain.h"

#include <QGuiApplication>
#include <QTemporaryDir>
#include <kit/storage/Files.h>
#include <kit/storage/ObjectStore.h>

namespace {

QStringList names(const ObjectStore::Objects &objects)
{
    QStringList names;
    for (const StoredObject &object : objects) names.append(object["name"].toString());
    return names;
}

QStringList savedPosts(const QString &path) { return names(ObjectStore(path).fetch({"Post"})); }

} // namespace

class TestObjectStore : public QObject
{
    Q_OBJECT
    QString path() const { return m_folder.filePath(QTest::currentTestFunction()); }
    QTemporaryDir m_folder;

private Q_SLOTS:
    void changesAreSeenAtOnceAndWrittenAtSavePoints();
    void queriesChooseAndSortSavedAndUnsavedAlike();
    void belongingsGoWithTheirOwnerAndNothingComesBack();
    void followersHearOnceOfManyChanges();
    void failedSaveKeepsEverythingForTheNext();
    void foreignFileIsLeftAlone();
};

void TestObjectStore::changesAreSeenAtOnceAndWrittenAtSavePoints()
{
    const QVariantMap attributes{{"name", "老街'\"\n"}, {"time", 1'798'000'000'123LL}, {"public", true}};
    qint64 id = 0;
    {
        ObjectStore store(path());
        id = store.insert({"Post", attributes}).id;
        QCOMPARE(store.fetch({"Post"}).size(), 1);
        QCOMPARE(savedPosts(path()).size(), 0);
        Q_EMIT qGuiApp->applicationStateChanged(Qt::ApplicationInactive);
        QCOMPARE(savedPosts(path()).size(), 1);
        store.insert({"Post", {{"name", "last"}}});
    }
    ObjectStore store(path());
    QCOMPARE(store.fetch({"Post"}).size(), 2);
    QVERIFY(store.update(*store.object(id)));
    QVERIFY(!store.hasChanges());
    QCOMPARE(store.object(id)->attributes, attributes);
}

void TestObjectStore::queriesChooseAndSortSavedAndUnsavedAlike()
{
    ObjectStore store(path());
    store.insert({"Post", {{"name", "a"}, {"time", "10.000000"}, {"level", 10}}});
    StoredObject moved = store.insert({"Post", {{"name", "b"}, {"time", "0"}, {"level", 9}}});
    store.insert({"Comment", {{"name", "other"}}});
    QVERIFY(store.save());
    moved.attributes["time"] = "9";
    store.update(moved);
    store.insert({"Post", {{"name", "c"}, {"time", "10"}, {"level", 9}}});
    store.insert({"Post", {{"name", "d"}}});

    QCOMPARE(names(store.fetch({.entity = "Post", .sortedBy = "time"})), QStringList({"d", "c", "a", "b"}));
    QCOMPARE(names(store.fetch({.entity = "Post", .sortedBy = "level", .order = Qt::DescendingOrder})),
             QStringList({"a", "b", "c", "d"}));
    const auto isNine = [](const StoredObject &post) { return post["level"] == 9; };
    QCOMPARE(names(store.fetch({.entity = "Post", .condition = isNine})), QStringList({"b", "c"}));
}

void TestObjectStore::belongingsGoWithTheirOwnerAndNothingComesBack()
{
    StoredObject post, reply;
    {
        ObjectStore store(path());
        const qint64 other = store.insert({"Post"}).id;
        post = store.insert({"Post"});
        StoredObject moved = store.insert({"Comment", {{"name", "moved"}}, post.id});
        const qint64 comment = store.insert({"Comment", {{"name", "saved"}}, post.id}).id;
        reply = store.insert({"Reply", {}, comment});
        QVERIFY(store.save());
        moved.owner = other;
        store.update(moved);
        store.insert({"Comment", {{"name", "unsaved"}}, post.id});
        QCOMPARE(names(store.fetch({"Comment", post.id})), QStringList({"saved", "unsaved"}));

        store.remove(post.id);
        QCOMPARE(names(store.fetch({"Comment"})), QStringList{"moved"});
        QVERIFY(!store.update(reply));
    }
    ObjectStore store(path());
    QVERIFY(store.fetch({"Reply"}).isEmpty());
    QVERIFY(store.insert({"Post"}).id > reply.id);
    QVERIFY(!store.update(post));
}

void TestObjectStore::followersHearOnceOfManyChanges()
{
    ObjectStore store(path());
    QList<QStringList> heard;
    auto screen = std::make_unique<QObject>();
    store.follow({"Post"}, screen.get(), [&](const auto &posts) { heard.append(names(posts)); });
    store.insert({"Post", {{"name", "a"}}});
    store.insert({"Post", {{"name", "b"}}});
    QCoreApplication::processEvents();
    store.insert({"Post", {{"name", "c"}}});
    screen.reset();
    QCoreApplication::processEvents();
    QCOMPARE(heard, QList<QStringList>({{}, {"a", "b"}}));
}

void TestObjectStore::failedSaveKeepsEverythingForTheNext()
{
    ObjectStore store(path());
    store.insert({"Post", {{"name", "a"}}});
    store.insert({"Post", {{"name", "b"}}});
    Database file(path());
    QVERIFY(file.execute("create trigger full before insert on objects when new.id = 2 "
                         "begin select raise(abort, 'the disk is full'); end"));
    QVERIFY(!store.save());
    QCOMPARE(savedPosts(path()), QStringList());

    QVERIFY(file.execute("drop trigger full"));
    QVERIFY(store.save());
    QCOMPARE(savedPosts(path()), QStringList({"a", "b"}));
}

void TestObjectStore::foreignFileIsLeftAlone()
{
    const QByteArray letter(4096, 'x');
    QVERIFY(Files::replace(path(), letter));
    ObjectStore store(path());
    store.insert({"Post", {{"name", "a"}}});
    QCOMPARE(names(store.fetch({"Post"})), QStringList{"a"});
    QVERIFY(!store.save());
    QCOMPARE(Files::read(path()), letter);
}

NEWS_TEST(TestObjectStore)
#include "tst_objectstore.moc"
