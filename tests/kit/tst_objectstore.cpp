/*
 * Tests an object store that keeps changes in memory and writes them to a database file at save
 * points. A test opens a store on a path of its own, inserts, changes and removes objects, and
 * compares what the store answers with what a second store or a plain database connection finds in
 * the same file. Inner blocks matter, because a store also writes when it is destroyed, and what
 * follows the block reads the result. Later tests put the file itself in trouble, with damage,
 * locks, a read-only format or a full disk, and check what the store still answers and when it can
 * write again.
 */
#include "FullDisk.h"
#include "TestMain.h"

#include <QSignalSpy>
#include <QTemporaryDir>
#include <kit/device/AppState.h>
#include <kit/storage/Database.h>
#include <kit/storage/Files.h>
#include <kit/storage/ObjectStore.h>

namespace {

// Keeps the order of the fetch, so comparing the result checks sorting too. An object without a
// name gives an empty string.
QStringList names(const ObjectStore::Objects &objects)
{
    QStringList names;
    for (const StoredObject &object : objects) names.append(object["name"].toString());
    return names;
}

// Opens a second store just for this read, so it sees what has reached the file and not the
// pending changes of the store under test.
QStringList savedPosts(const QString &path) { return names(ObjectStore(path).fetch({"Post"})); }

const QList<ObjectIndex> indexes{{"Message", "time", ObjectIndex::WithinOwner},
                                 {"Message", "kind", ObjectIndex::WithinOwner},
                                 {"Message", "time"},
                                 {"Message", "name"},
                                 {"Post", "name"}};

// Has no call to save(): the post is written when the store is destroyed at the end of the
// function.
void savePost(const QString &path)
{
    ObjectStore store(path);
    store.insert({"Post", {{"name", "a"}}});
}

} // namespace

class TestObjectStore : public NewsTest
{
    Q_OBJECT
    QString path() const { return m_folder.filePath(QTest::currentTestFunction()); }
    // Shared by the tests, while path() adds the name of the running function and so gives each
    // its own file. Rows of one data-driven test get the same path and must add their tag.
    QTemporaryDir m_folder;

private Q_SLOTS:
    void changesAreSeenAtOnceAndWrittenAtSavePoints();
    void queriesChooseAndSortSavedAndUnsavedAlike();
    void belongingsGoWithTheirOwnerAndNothingComesBack();
    void followersHearOnceOfManyChanges();
    void failedSaveKeepsEverythingForTheNext();
    void equalityOrderAndLimit_data();
    void equalityOrderAndLimit();
    void singleAttributesChangeAndLeaveTheOthers();
    void ownersObjectsGoAtOnceButTheSparedOne();
    void removedObjectsLeaveTheFileAlsoAfterARestart();
    void reportsNameWhatHappened();
    void damagedFileIsSetAside();
    void damageMetLaterFailsTheSaveAndEmptiesTheStore();
    void lockedFileIsLeftAlone();
    void readOnlyFileIsReadAndLeftAlone();
    void fullDiskHidesNothingAndIsWrittenOnceItHasRoom();
    void storeGetsItsFileOnceTheDiskHasRoom();
};

void TestObjectStore::changesAreSeenAtOnceAndWrittenAtSavePoints()
{
    // Quotes, a line break, non-Latin text, a number beyond 32 bits and a boolean all have to come
    // back equal from the file.
    const QVariantMap attributes{{"name", "老街'\"\n"}, {"time", 1'798'000'000'123LL}, {"public", true}};
    qint64 id = 0;
    {
        ObjectStore store(path());
        id = store.insert({"Post", attributes}).id;
        QCOMPARE(store.fetch({"Post"}).size(), 1);
        QCOMPARE(savedPosts(path()).size(), 0);
        // Going from Active to Background makes the store write without save(): the file holds no
        // post before these two lines and one after them.
        AppState::pretend(AppState::State::Active);
        AppState::pretend(AppState::State::Background);
        QCOMPARE(savedPosts(path()).size(), 1);
        // Left unsaved, so finding two posts below shows that the destructor writes as well.
        store.insert({"Post", {{"name", "last"}}});
    }
    ObjectStore store(path());
    QCOMPARE(store.fetch({"Post"}).size(), 2);
    // Writing an object back as it was succeeds, but leaves nothing to save.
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
    // Only the unsaved copy has "9" while the file still has "0", so sorting must go by the newer
    // value.
    moved.attributes["time"] = "9";
    store.update(moved);
    store.insert({"Post", {{"name", "c"}, {"time", "10"}, {"level", 9}}});
    store.insert({"Post", {{"name", "d"}}});

    // The times are text and compare as text: d has none and comes first, then "10", "10.000000"
    // and "9". With the saved "0", b would come before c.
    QCOMPARE(names(store.fetch({.entity = "Post", .sortedBy = "time"})), QStringList({"d", "c", "a", "b"}));
    // The order is turned round for the values only: b and c both have level 9 and stay in the
    // order of insertion. d has no level and goes last.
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
        // In the file this comment still belongs to the post. Removing the post must follow the
        // unsaved owner, and so leave "moved" alone.
        moved.owner = other;
        store.update(moved);
        store.insert({"Comment", {{"name", "unsaved"}}, post.id});
        QCOMPARE(names(store.fetch({"Comment", post.id})), QStringList({"saved", "unsaved"}));

        // Takes along the saved comment, the reply below that comment and the comment that was
        // never saved.
        store.remove(post.id);
        QCOMPARE(names(store.fetch({"Comment"})), QStringList{"moved"});
        // A copy held from before the removal cannot bring the object back: update() refuses it.
        QVERIFY(!store.update(reply));
    }
    ObjectStore store(path());
    QVERIFY(store.fetch({"Reply"}).isEmpty());
    // The id of a saved object is not given out again after its removal and a restart, so the old
    // copy in the next check cannot hit a new post.
    QVERIFY(store.insert({"Post"}).id > reply.id);
    QVERIFY(!store.update(post));
}

void TestObjectStore::followersHearOnceOfManyChanges()
{
    ObjectStore store(path());
    QList<QStringList> heard;
    auto screen = std::make_unique<QObject>();
    // The follower hears the current result at once, here an empty list, and later one list for
    // the two inserts made before events are processed.
    store.follow({"Post"}, screen.get(), [&](const auto &posts) { heard.append(names(posts)); });
    store.insert({"Post", {{"name", "a"}}});
    store.insert({"Post", {{"name", "b"}}});
    QCoreApplication::processEvents();
    store.insert({"Post", {{"name", "c"}}});
    // The third insert has not been reported yet. Destroying the context object first must cancel
    // that report.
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
    // In a new file the posts get ids 1 and 2, so the save fails after its first row. Finding no
    // post afterwards shows that a save is written whole or not at all.
    QVERIFY(file.execute("create trigger full before insert on objects when new.id = 2 "
                         "begin select raise(abort, 'the disk is full'); end"));
    QVERIFY(!store.save());
    QCOMPARE(savedPosts(path()), QStringList());

    QVERIFY(file.execute("drop trigger full"));
    // Nothing is inserted again: the failed save has kept both posts as pending.
    QVERIFY(store.save());
    QCOMPARE(savedPosts(path()), QStringList({"a", "b"}));
}

void TestObjectStore::equalityOrderAndLimit_data()
{
    QTest::addColumn<bool>("indexed");
    QTest::addColumn<bool>("saved");
    // In the half saved rows the later inserts, the change and the removal exist only in memory.
    // All three rows expect the same answers, so neither indexes nor saving may alter a result.
    QTest::newRow("indexed, half saved") << true << false;
    QTest::newRow("indexed, saved") << true << true;
    QTest::newRow("without indexes, half saved") << false << false;
}

void TestObjectStore::equalityOrderAndLimit()
{
    QFETCH(bool, indexed);
    QFETCH(bool, saved);
    // The tag keeps the rows of this test from opening one another's file.
    ObjectStore store(path() + QTest::currentDataTag(), indexed ? indexes : QList<ObjectIndex>());
    const qint64 talk = store.insert({"Talk"}).id, other = store.insert({"Talk"}).id;
    const auto say = [&](const QString &name, const char *time, const QVariant &kind) {
        return store.insert({"Message", {{"name", name}, {"time", time}, {"kind", kind}}, talk}).id;
    };
    // Characters that mean something in SQL or in placeholders must be treated as plain data.
    const QString odd = u"'\"%1?😀\n"_s;
    const qint64 moved = say("a", "1", "60"), removed = say("gone", "9", "60");
    say("b", "5", 60);
    say("c", "5", true);
    store.insert({"Message", {{"name", odd}, {"time", "8"}}, other});
    QVERIFY(store.save());
    say("d", "5", "60");
    say("e", "2", {});
    // Moves "a" from the first place by time to the last of its talk, so a stale saved value would
    // show in the queries below.
    store.change(moved, {{"time", "7"}});
    store.remove(removed);
    if (saved) QVERIFY(store.save());

    const auto found = [&](const ObjectQuery &query) { return names(store.fetch(query)).join(u' '); };
    ObjectQuery window{.entity = "Message", .owner = talk, .sortedBy = "time"};
    // The times are 2, 5, 5, 5 and 7. The three equal ones keep the order of insertion.
    QCOMPARE(found(window), "e b c d a");
    window.limit = 3;
    QCOMPARE(found(window), "e b c");
    // Takes the last three but still lists them in ascending order.
    window.fromEnd = true;
    QCOMPARE(found(window), "c d a");
    // The condition is applied before the limit: without d, the last three of e, b, c, a are b, c,
    // a. Limiting first would leave only c and a.
    window.condition = [](const StoredObject &message) { return message["name"] != "d"; };
    QCOMPARE(found(window), "b c a");
    // Without an owner both talks count: 8, then 7, then the first two of the messages at 5.
    QCOMPARE(found({.entity = "Message", .sortedBy = "time", .order = Qt::DescendingOrder, .limit = 4}),
             odd + " a b c");

    // Equality minds the type: the text "60", the number 60 and true each find different messages,
    // and an empty value finds the one without a kind.
    QCOMPARE(found({"Message", talk, {{"kind", "60"}}}), "a d");
    QCOMPARE(found({"Message", talk, {{"kind", 60}}}), "b");
    QCOMPARE(found({"Message", talk, {{"kind", true}}}), "c");
    QCOMPARE(found({"Message", talk, {{"kind", {}}}}), "e");
    QCOMPARE(found({"Message", talk, {{"kind", "60"}, {"time", "5"}}}), "d");
    QCOMPARE(store.first({.entity = "Message", .equal = {{"name", odd}}}).value().owner, other);
    QVERIFY(!store.first({"Message", talk, {{"name", odd}}}));
    // Time "1" was the old value of "a". In the half saved rows it is still in the file and must
    // not be found there.
    QVERIFY(!store.first({.entity = "Message", .equal = {{"time", "1"}}}));
}

void TestObjectStore::singleAttributesChangeAndLeaveTheOthers()
{
    ObjectStore store(path());
    const qint64 talk = store.insert({"Talk", {{"name", "a"}, {"time", "1"}}}).id;
    QVERIFY(store.change(talk, {{"pinned", "2"}}));
    // An empty value takes the attribute away, so "time" is missing from the map expected below.
    QVERIFY(store.change(talk, {{"preview", "好"}, {"time", {}}}));
    QCOMPARE(store.object(talk)->attributes,
             QVariantMap({{"name", "a"}, {"pinned", "2"}, {"preview", "好"}}));
    // Setting an equal value, or emptying an attribute that is already gone, succeeds without
    // creating a change.
    QVERIFY(store.save() && store.change(talk, {{"name", "a"}, {"time", {}}}));
    QVERIFY(!store.hasChanges());

    store.remove(talk);
    QVERIFY(!store.change(talk, {{"name", "late"}}));
    // An object cannot be inserted under a removed owner. The refusal shows as id 0.
    QCOMPARE(store.insert({"Message", {}, talk}).id, 0);
    QVERIFY(store.fetch({"Talk"}).isEmpty() && store.fetch({"Message"}).isEmpty());
}

void TestObjectStore::ownersObjectsGoAtOnceButTheSparedOne()
{
    ObjectStore store(path(), indexes);
    const qint64 talk = store.insert({"Talk"}).id, other = store.insert({"Talk"}).id;
    const qint64 welcome = store.insert({"Message", {{"name", "welcome"}}, talk}).id;
    // The inner insert runs first and gives the picture its owner, a message that is removed
    // below. The picture has to go with it.
    store.insert({"Picture", {}, store.insert({"Message", {{"name", "saved"}}, talk}).id});
    store.insert({"Message", {{"name", "other"}}, other});
    store.insert({"Member", {}, talk});
    QVERIFY(store.save());
    store.insert({"Message", {{"name", "unsaved"}}, talk});

    // Spares the object with the given id and leaves the other talk and the Member alone.
    store.removeAll({"Message", talk}, welcome);
    // Inserted before the removal is saved, this message matches the same query and must still
    // survive it.
    store.insert({"Message", {{"name", "later"}}, talk});
    const QStringList left{"welcome", "other", "later"};
    QCOMPARE(names(store.fetch({"Message"})), left);
    QVERIFY(store.fetch({"Picture"}).isEmpty() && store.first({"Member"}));
    QVERIFY(store.save());
    QCOMPARE(names(ObjectStore(path()).fetch({"Message"})), left);
}

void TestObjectStore::removedObjectsLeaveTheFileAlsoAfterARestart()
{
    {
        ObjectStore store(path());
        for (int number = 0; number < 250; ++number) store.insert({"Post"});
        QVERIFY(store.save());
        store.insert({"Post"}); // its id is given out again
        // The removal is written as the block ends, and the next store has to respect it from the
        // start.
        store.removeAll({"Post"});
    }
    ObjectStore store(path());
    store.insert({"Post", {{"name", "a"}}});
    QVERIFY(store.save());
    QCOMPARE(savedPosts(path()), QStringList{"a"});
    Database file(path());
    // Counts rows directly, since a store would not show removed objects whose rows are still in
    // the file. A query without a result gives -1, which cannot pass for an empty table.
    const auto rows = [&] {
        DatabaseRows counted = file.query("select count(*) as number from objects");
        return counted.next() ? counted.integer("number") : -1;
    };
    // The rows may leave the file some time after the save, so this waits with events running. The
    // check after it shows that the clean-up has spared the new post.
    QTRY_COMPARE(rows(), 1);
    QCOMPARE(savedPosts(path()), QStringList{"a"});
}

void TestObjectStore::reportsNameWhatHappened()
{
    using enum ObjectChange::Kind;
    using Report = QList<ObjectChange>;
    ObjectStore store(path());
    QList<Report> reports;
    connect(&store, &ObjectStore::changed, [&](const Report &changes) { reports.append(changes); });
    // Delivers what is pending and empties the list, so that each comparison sees only the reports
    // since the last one.
    const auto nextReports = [&] {
        QCoreApplication::processEvents();
        return std::exchange(reports, {});
    };
    const qint64 post = store.insert({"Post"}).id, praise = store.insert({"Praise", {}, post}).id;
    store.change(post, {{"name", "a"}});
    store.remove(store.insert({"Post"}).id);
    // The change melts into the insert of the same post, and the post that was inserted and
    // removed in between is not mentioned at all.
    QVERIFY(nextReports() ==
            QList<Report>({{{Inserted, "Post", post, 0}, {Inserted, "Praise", praise, post}}}));

    store.change(post, {{"name", "a"}});
    store.change(praise, {{"name", "b"}});
    QVERIFY(store.save());
    // Setting the name to "a" again is no change, and saving adds no report of its own.
    QVERIFY(nextReports() == QList<Report>({Report{{Changed, "Praise", praise, post}}}));

    store.change(post, {{"name", "c"}});
    store.removeAll({"Post"});
    // The change before the removal is dropped. The praise is reported too, after its owner,
    // though only posts were asked to go.
    QVERIFY(nextReports() ==
            QList<Report>({{{Removed, "Post", post, 0}, {Removed, "Praise", praise, post}}}));
}

void TestObjectStore::damagedFileIsSetAside()
{
    // Both rounds use the same path. In the second, ".damaged" is already taken, so the file must
    // move to ".2.damaged". The contents differ by round, which shows that the right file was
    // kept.
    for (const QString &ending : {u".damaged"_s, u".2.damaged"_s}) {
        const QByteArray letter = ending.toUtf8().repeated(500);
        QVERIFY(Files::replace(path(), letter));
        ObjectStore store(path());
        QSignalSpy told(&store, &ObjectStore::damagedFileSetAside);
        store.insert({"Post", {{"name", "a"}}});
        QVERIFY(store.save());
        // The signal comes after the constructor has returned, so a spy connected here is in time,
        // and the wait lets it arrive.
        QTRY_COMPARE(told.size(), 1);
        QCOMPARE(savedPosts(path()), QStringList{"a"});
        QCOMPARE(Files::read(path() + ending), letter);
    }
}

void TestObjectStore::damageMetLaterFailsTheSaveAndEmptiesTheStore()
{
    {
        ObjectStore store(path());
        // 500 names of 500 characters need far more than the 33 pages that the damage below
        // reaches into.
        for (int number = 0; number < 500; ++number) store.insert({"Post", {{"name", QString(500, u'x')}}});
    }
    QByteArray bytes = Files::read(path());
    constexpr int page = 4096;
    // Overwrites pages 30 to 32, counted from 0, and leaves the start intact, so the file still
    // opens. replace() also alters bytes itself, which is then what the set-aside file must equal.
    QVERIFY(Files::replace(path(), bytes.replace(30 * page, 3 * page, QByteArray(3 * page, '\xee'))));

    ObjectStore store(path());
    QSignalSpy told(&store, &ObjectStore::damagedFileSetAside);
    // Reading a single post does not touch the damage, but fetching all of them does, and gives
    // nothing rather than a part.
    const qint64 post = store.first({"Post"}).value().id;
    QVERIFY(store.fetch({"Post"}).isEmpty());
    store.insert({"Comment", {}, post});
    QVERIFY(!store.save());
    QTRY_COMPARE(told.size(), 1);
    QCOMPARE(Files::read(path() + ".damaged"), bytes);
    // The unsaved comment goes as well, since its owner was in the file that was set aside.
    QVERIFY(!store.first({"Post"}) && !store.first({"Comment"}));
    // The new file does not start its ids over, so the id held from before does not come to name
    // another post.
    QVERIFY(store.insert({"Post", {{"name", "a"}}}).id > post);
    QVERIFY(store.save());
    QCOMPARE(savedPosts(path()), QStringList{"a"});
}

void TestObjectStore::lockedFileIsLeftAlone()
{
    savePost(path());
    {
        Database writer(path());
        // Holds the write lock only: the store can still read "a" but cannot save, and keeps "b"
        // until the commit.
        QVERIFY(writer.execute("begin immediate"));
        ObjectStore store(path());
        store.insert({"Post", {{"name", "b"}}});
        QVERIFY(!store.save());
        QCOMPARE(names(store.fetch({"Post"})), QStringList({"a", "b"}));
        QVERIFY(writer.execute("commit") && store.save());
    }
    {
        Database hoarder(path());
        // Shuts out readers too, so the store shows only its own unsaved post. It is declared
        // after the hoarder and thus destroyed before it, so its last attempt to write still meets
        // the lock and "c" is lost.
        QVERIFY(hoarder.execute("pragma locking_mode = exclusive") && hoarder.execute("begin exclusive"));
        ObjectStore store(path());
        store.insert({"Post", {{"name", "c"}}});
        QCOMPARE(names(store.fetch({"Post"})), QStringList{"c"});
        QVERIFY(!store.save());
    }
    QCOMPARE(savedPosts(path()), QStringList({"a", "b"}));
}

void TestObjectStore::readOnlyFileIsReadAndLeftAlone()
{
    savePost(path());
    QByteArray bytes = Files::read(path());
    bytes[18] = 9; // a format that may only be read: unlike permissions, it binds the superuser too
    QVERIFY(Files::replace(path(), bytes));
    {
        ObjectStore store(path(), indexes);
        store.insert({"Post", {{"name", "a"}}});
        // Finds the saved and the unsaved post, although the indexes asked for cannot be added to
        // this file.
        QCOMPARE(store.fetch({.entity = "Post", .equal = {{"name", "a"}}}).size(), 2);
        QVERIFY(!store.save());
    }
    // Compared after the store is gone, so its final attempt to write is covered as well.
    QCOMPARE(Files::read(path()), bytes);
}

void TestObjectStore::fullDiskHidesNothingAndIsWrittenOnceItHasRoom()
{
    savePost(path());
    // The disk is full for as long as this holds a value: reset() makes room and emplace() fills
    // it again.
    std::optional<FullDisk> disk(std::in_place);
    // The file was made without indexes, so the store opens it at a moment when they cannot be
    // written.
    ObjectStore store(path(), indexes);
    for (const QString &name : {u"b"_s, u"c"_s}) { // the disk fills again
        store.insert({"Post", {{"name", name}}});
        QVERIFY(!store.save());
        disk.reset();
        QVERIFY(store.save());
        disk.emplace();
    }
    QCOMPARE(names(store.fetch({"Post"})), QStringList({"a", "b", "c"}));
    store.insert({"Post", {{"name", "d"}}});
    disk.reset();
    // Leaving for the background is enough to write "d" once there is room, even after failed
    // saves.
    AppState::pretend(AppState::State::Active);
    AppState::pretend(AppState::State::Background);
    QVERIFY(!store.hasChanges());
}

void TestObjectStore::storeGetsItsFileOnceTheDiskHasRoom()
{
    // The disk is full before there is any file, so the store has to begin in memory alone.
    std::optional<FullDisk> disk(std::in_place);
    auto store = std::make_unique<ObjectStore>(path(), indexes);
    const qint64 removed = store->insert({"Post", {{"name", "gone"}}}).id;
    const qint64 post = store->insert({"Post", {{"name", "a"}}}).id;
    store->insert({"Comment", {{"name", "b"}}, post});
    store->remove(removed);
    QVERIFY(!store->save());
    disk.reset();
    // The id given out before the file existed must still name the same post after the save.
    QVERIFY(store->save() && store->change(post, {{"name", "c"}}));
    const qint64 next = store->insert({"Post", {{"name", "d"}}}).id;

    // Writes the new name and the last post, neither of which was saved explicitly.
    store.reset();
    ObjectStore later(path(), indexes);
    QCOMPARE(names(later.fetch({"Post"})), QStringList({"c", "d"}));
    // Owners and ids given out without a file hold after a restart too.
    QCOMPARE(names(later.fetch({"Comment", post})), QStringList{"b"});
    QCOMPARE(later.object(next).value()["name"], "d");
}

NEWS_TEST(TestObjectStore)
#include "tst_objectstore.moc"
