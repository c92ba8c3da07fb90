/*
 * Opens the database file for each thread and brings its tables to the present layout. db() keeps
 * one connection per thread and replaces it when the path or the file behind it has changed.
 * executeSQLDBUpdate first checks whether the file is usable, starts again from the seed if not,
 * and then lets Upgrade take the missing steps in order. Each step changes its table and the
 * stored version in one transaction, so the version tells where to go on after a failure.
 */
#include "DatabaseOperation.h"

#include <QFile>
#include <QThreadStorage>
#include <core/files/FileManagement.h>
#include <kit/Clock.h>
#include <kit/storage/DatabaseRescue.h>
#include <sys/stat.h>

namespace {

// A database without a stored version counts as 1000 and therefore takes every step.
constexpr int firstVersion = 1000;

// One step of the layout: it runs on databases up to a version and leads to the next. The table that it
// replaces is set aside with its rows.
struct Step
{
    // The highest version that still needs this step. It can lie above the version the step before
    // leads to: a database at 1005 takes the step up to 1006, since 1005 <= 1006.
    int upTo;
    int version;
    QString table;
    // Left empty where the step brings in a table for which no set-aside name is planned.
    QString asideAs;
    QString columns;
};

// The steps must stay in rising order and new ones belong at the end, because run() walks the list
// once from front to back. A released step should not be edited: databases already past it will
// not take it again.
const QList<Step> &steps()
{
    static const QList<Step> all = {
        {1000, 1001, "Part", "_Part_old_20120408",
         "(parentId text, partId text, partName text, partOrder integer, orderStatus integer)"},
        {1001, 1002, "Revelation", "_Revelation_old_20120425",
         "(updateProgress real, relId text, status integer, isUserSend integer,relSize real,"
         "sendId text,relContent text,createDate text,sendName text,postTime text,"
         " isFinishUpload integer)"},
        {1002,
         1003,
         "delRevelation",
         {},
         "(updateProgress real, relId text, status integer, isUserSend integer,relSize real,"
         "sendId text,relContent text,createDate text,sendName text,postTime text,"
         " isFinishUpload integer)"},
        {1003, 1004, "Revelation", "_Revelation_old_20130429",
         "(updateProgress real, relId text, status integer, isUserSend integer,relSize real,"
         "sendId text,relContent text,createDate text,sendName text,postTime text,"
         " isFinishUpload integer, isItemFailUpLoad integer)"},
        {1004, 1005, "Attachment", "_Attachment_old_20130512",
         "(newsId text, linkAddress text, status integer,fileName text)"},
        {1006, 1007, "News", "_News_old_20130611",
         "(partId text, newsId text, modifiedOn text,newsTitle text,content text,publishMethod int,"
         "newsUrl text,newsPhoto text,createdDate text,onTop int,commentCount int,viewCount int,"
         "picCount int,praisesCount int,photos text)"},
        {1007, 1008, "NewsDetail", "_NewsDetail_old_20130625",
         "(newsId text, newsTitle text, content text,newsUrl text,newsPhoto text,isPraises integer,"
         "publishMethod integer,isFavorites integer,createDate text,viewCount integer,modifiedOn text,"
         "contentSourse text)"},
        {1008, 1009, "AdNews", "_AdNews_old_20140826",
         "(adType integer, ADId text, imageUrl text,URL text,content text,IsPublicAd default 0)"},
        {1009, 1010, "News", "_News_old_20130902",
         "(partId text, newsId text, modifiedOn text,newsTitle text,content text,publishMethod int,"
         "newsUrl text,newsPhoto text,createdDate text,onTop int,commentCount int,viewCount int,"
         "picCount int,praisesCount int,photos text,picMinMore text)"},
        {1011, 1012, "News", "_News_old_20130922",
         "(partId text, newsId text, modifiedOn text,newsTitle text,content text,publishMethod int,"
         "newsUrl text,newsPhoto text,createdDate text,onTop int,commentCount int,viewCount int,"
         "picCount int,praisesCount int,photos text,picMinMore text,glods text,AuthorityGroup text,"
         "glodsArr text)"},
        {1012,
         1013,
         "NewsAdditionalInfo",
         {},
         "(newsId text, userId text, isPraises integer, isFavorites integer)"},
        {1013, 1014, "HotSpot", "_HotSpot_old_20130929",
         "(partId text, newsId text, imageUrl text,newsUrl text,aDId text,content int,newsTitle text,"
         "hotSpotPhoto text,URL text,AuthorityGroup text,glodsArr text, primary key (partId,newsId))"},
        {1014,
         1015,
         "ImageCache",
         {},
         "(newsId text, imageURL text, imageFilePath text, primary key (newsId,imageURL))"},
        {1015, 1016, "NewsWebInfo", {}, "(newsId text, wblength text)"},
        {1016, 1017, "NewsAdditionalInfo", "_NewsAdditionalInfo_old_20141015",
         "(newsId text, userId text, isPraises integer, isFavorites integer,"
         " praisesOrStep text default 0)"},
        {1017, 1018, "Part", "_Part_old_20141217",
         "(parentId text, partId text, partName text, partOrder integer, orderStatus integer,"
         "icon text,image text,bgColor text,wordColor text)"},
        {1018, 1019, "Part", "_Part_old_20141226",
         "(parentId text, partId text, partName text, partOrder integer, orderStatus integer,"
         "icon text,image text,bgColor text,wordColor text, partStyle integer)"},
        {1019, 1020, "Part", "_Part_old_20150130",
         "(parentId text, partId text, partName text, partOrder integer, orderStatus integer,"
         "icon text,image text,bgColor text,wordColor text, partStyle integer,"
         " isContributor integer default 0, linkUrl text)"},
        {1020, 1021, "News", "_News_old_20150203",
         "(partId text, newsId text, modifiedOn text,newsTitle text,content text,publishMethod int,"
         "newsUrl text,newsPhoto text,createdDate text,onTop int,commentCount int,viewCount int,"
         "picCount int,praisesCount int,photos text,picMinMore text,glods text,AuthorityGroup text,"
         "glodsArr text, contributorId text)"},
    };
    return all;
}

// Takes the steps that a database still lacks.
class Upgrade
{
public:
    explicit Upgrade(Database &database) : m_database(database) {}

    void run()
    {
        const std::optional<int> version = storedVersion();
        if (!version) return;
        // The version is read once, before the first step. As upTo rises along the list, every
        // step after the first match matches too: from 1018 the steps up to 1018, 1019 and 1020
        // are taken. A step that fails ends the run, since later ones build on it.
        for (const Step &step : steps())
            if (*version <= step.upTo && !m_database.transaction([&] { return take(step); })) return;
    }

private:
    // None when the database does not answer.
    std::optional<int> storedVersion()
    {
        if (!m_database.execute("CREATE TABLE IF NOT EXISTS versionConfig(version integer)")) return {};
        DatabaseRows rows = m_database.query("select version from versionConfig");
        if (rows.next()) return rows.int32("version");
        // No row can mean an empty table or a failed read. Only the empty table gets the first
        // version; after a failed read, an insert could add a second row beside the real one.
        const bool begun =
            !rows.failed() &&
            m_database.execute("INSERT INTO versionConfig (version) VALUES (?)", {firstVersion});
        return begun ? std::optional(firstVersion) : std::nullopt;
    }

    bool take(const Step &step)
    {
        if (!makeRoom(step)) return false;
        const QString creation = "CREATE TABLE " + step.table + step.columns;
        // A table still under its name has passed the check in makeRoom and is kept. The version
        // is written last, so it moves on only once the table is there.
        return (m_database.hasTable(step.table) || m_database.execute(creation)) &&
               m_database.execute("update versionConfig set version=?", {step.version});
    }

    // Afterwards the table is either gone from its name or has the columns wanted.
    bool makeRoom(const Step &step)
    {
        if (!m_database.hasTable(step.table)) return true;
        // The planned name is used if it is still free, without looking at the columns. If it is
        // taken, the present table stays when its columns fit and otherwise moves to a dated name,
        // so nothing set aside earlier is overwritten.
        if (!step.asideAs.isEmpty() && !m_database.hasTable(step.asideAs))
            return rename(step.table, step.asideAs);
        return hasColumns(step) || rename(step.table, freeName(step.table));
    }

    bool hasColumns(const Step &step)
    {
        // SQLite keeps the text of the CREATE statement. Cutting it at the first bracket drops the
        // table name, and removing spaces and case makes "(newsId text, wblength text)" into
        // "(newsidtext,wblengthtext)". Order, types and defaults still count, and so does a line
        // break.
        const auto plain = [](QString text) { return text.mid(text.indexOf(u'(')).remove(u' ').toLower(); };
        DatabaseRows rows = m_database.query(
            "select sql from sqlite_master where type = 'table' and lower(name) = lower(?)", {step.table});
        return rows.next() && plain(rows.text("sql")) == plain(step.columns);
    }

    QString freeName(const QString &table)
    {
        const QString name = u'_' + table + "_old_" + Clock::now().toString("yyyyMMdd");
        QString candidate = name;
        // The first name has no number; if it is taken, the endings _2, _3 and so on are tried
        // until one is free.
        for (int number = 2; m_database.hasTable(candidate); ++number)
            candidate = name + u'_' + QString::number(number);
        return candidate;
    }

    bool rename(const QString &table, const QString &name)
    {
        // Table names cannot be bound as values, so they are put into the text; pass only names
        // from the steps or from freeName.
        return m_database.execute(u"ALTER TABLE main.\"%1\" RENAME TO \"%2\""_s.arg(table, name));
    }

    Database &m_database;
};

// Tells a file from another that takes its place under the same name.
std::pair<dev_t, ino_t> identity(const QString &path)
{
    // The zeros stay when stat fails, as it does for the in-memory path. Two such calls then
    // compare equal, and the in-memory connection is not reopened on each use.
    struct stat file = {};
    stat(path.toLocal8Bit().constData(), &file);
    return {file.st_dev, file.st_ino};
}

// Holds a connection with what is needed to notice that it is outdated. The callback keeps the
// address of this object, so it must not be copied or moved.
struct KeptConnection
{
    explicit KeptConnection(const QString &path)
        : database(path, patience, [this] { isDamaged = true; }), path(path), file(identity(path))
    {
    }

    static constexpr int patience = 5'000; // milliseconds
    // Must be declared before database: members are set up in this order, and a callback during
    // opening would otherwise have its true overwritten by this false.
    bool isDamaged = false;
    Database database;
    QString path;
    // Set up after database, so the identity is taken once the file has been opened.
    std::pair<dev_t, ino_t> file;
};

const QString fileName = u"ZenvorNews.db"_s;

QString filePath() { return FileManagement::getCachesDirectory() + u'/' + fileName; }

// Unlike a thread_local, it ends before its thread counts as finished: at the app's end, Qt's list of
// connections would already be gone.
QThreadStorage<KeptConnection *> &connections()
{
    static QThreadStorage<KeptConnection *> all;
    return all;
}

// No step makes the table of the settings: without it, the file was made while somebody emptied the caches.
bool isOfUse()
{
    DatabaseRows rows = DatabaseOperation::db().query(
        "select count(*) as number from sqlite_master where lower(name) = 'systemconfiguration'");
    // Only an answer of 0 counts as lacking the settings; a query without a row does not. The
    // damage flag is read after the query, so damage met by that query is included.
    const bool lacksSettings = rows.next() && rows.int32("number") == 0;
    return !lacksSettings && !connections().localData()->isDamaged;
}

void startAnew()
{
    // The connection is deleted first, so this thread no longer has the file open when it is set
    // aside. The next db() copies the seed if the path is free.
    connections().setLocalData(nullptr);
    setDatabaseAside(filePath());
}

} // namespace

// The reference lasts only until a later call on this thread replaces the connection, so ask again
// instead of keeping it.
Database &DatabaseOperation::db()
{
    QString path = filePath();
    // Where the disk has no room for the seed, no other file may take its place.
    if (!QFile::exists(path) && !FileManagement::copyResourceFileToCachesDirectory(fileName))
        path = u":memory:"_s;
    const KeptConnection *kept = connections().localData();
    if (!kept || !kept->database.isOpen() || kept->path != path || kept->file != identity(path)) {
        // Deletes the old connection before the new one is built; the next line alone would open
        // the second while the first still existed.
        connections().setLocalData(nullptr);
        connections().setLocalData(new KeptConnection(path));
    }
    return connections().localData()->database;
}

void DatabaseOperation::executeSQLDBUpdate()
{
    if (!isOfUse()) startAnew();
    // db() has to be called anew here, because startAnew may have deleted the connection used for
    // the check.
    Upgrade(db()).run();
}
