// How fast the real app starts with a full list, what it holds then, how fast its first article opens, and
// how fast a page of items is read. `bench_start PROGRAM` starts another build of the app, for comparing.
#include "Measure.h"
#include "StoredList.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QProcess>
#include <QTemporaryDir>
#include <core/database/DatabaseOperation.h>
#include <core/files/FileManagement.h>
#include <core/service/BSAPIResponse.h>
#include <sched.h>

namespace {

// Odd, so that middle() has as many values below its result as above it.
constexpr int runs = 15;

// One news item as the platform would send it. Each number is a minute newer than the one before,
// so the highest is the newest.
QJsonObject item(int number)
{
    return {{"NewsId", QString::number(number)},
            {"Title", StoredList::title(number)},
            {"Content", u"修缮工程今天完成，街坊们在灯下吃了第一顿晚饭。"_s},
            {"CreatedDate", u"/Date(%1+0800)/"_s.arg(1'700'000'000'000 + number * 60'000LL)},
            {"ModifiedOn", u"/Date(%1+0800)/"_s.arg(1'700'000'000'000 + number * 60'000LL)},
            {"NewsPhoto", u"http://news.localhost:9/picture/%1/160x120.jpg"_s.arg(number)},
            {"PublishMethod", 0},
            {"ViewCount", number * 7},
            {"CommentCount", number % 90},
            {"OnTop", 0},
            {"Photos", QJsonObject()}};
}

// The database file has to be in place and brought up to date before anything is inserted. The
// root part goes in before its column, which carries the items and names the root as its parent.
void storeNews()
{
    FileManagement::copyResourceFileToCachesDirectory("ZenvorNews.db");
    DatabaseOperation::executeSQLDBUpdate();
    QList<News> items;
    for (int number = 0; number < StoredList::count; ++number) items.append(News(item(number)));
    Part first;
    first.partId = "1";
    first.partName = "今日";
    first.parentId = Part::firstLevel();
    Part column = first;
    column.partId = "11";
    column.partName = "头条";
    column.arrDefaultNews = items;
    DatabaseOperation::insertRootParts({first});
    DatabaseOperation::insertParts({column}, first.partId);
}

// The article belongs to the newest item, the one whose title start_watcher taps. With paintWatch
// behind the text, the watcher can wait for the page's title to become "painted".
void storeArticle()
{
    const QString text = u"<p>修缮工程今天完成，街坊们在灯下吃了第一顿晚饭。</p>"_s.repeated(40);
    DatabaseOperation::newInsertNewsDetail(
        NewsDetail(QJsonObject{{"NewsId", QString::number(StoredList::newest)},
                               {"ContentSourse", "<!DOCTYPE html>" + text + Measure::paintWatch}}));
}

// Needs the application object, so it may be called only once main has made it.
QString beside(const QString &file) { return QCoreApplication::applicationDirPath() + u'/' + file; }

// One run of a program that tells numbers, a line each, and then ends.
class Run
{
public:
    Run(const QString &program, const QStringList &arguments = {}, const QStringList &settings = {})
    {
        m_process.setProcessChannelMode(QProcess::ForwardedErrorChannel);
        m_process.setEnvironment(QProcess::systemEnvironment() + settings);
        // The clock starts before the program does, so creating the process and loading its
        // libraries count as part of the start.
        m_timer.start();
        m_process.start(program, arguments);
    }
    // Waits for the program's end, so that one run does not take time from the next.
    ~Run() { m_process.waitForFinished(); }

    // Blocks until a whole line is there. A program that ends or stays silent too long makes
    // waitForReadyRead fail, which stops the bench rather than yielding a false number. A line
    // that is no number, such as "frame" from empty_window, reads as 0.
    double next()
    {
        while (!m_process.canReadLine())
            if (!m_process.waitForReadyRead()) qFatal("%s tells nothing", qPrintable(m_process.program()));
        return m_process.readLine().trimmed().toDouble();
    }
    double milliseconds() const { return double(m_timer.nsecsElapsed()) / 1e6; }

private:
    QProcess m_process;
    QElapsedTimer m_timer;
};

// The app without a platform, under its watcher.
Run watched(const QString &app, const QStringList &settings = {})
{
    // The braces build the Run directly in the caller's place. A QProcess can be neither copied
    // nor moved, so a named Run could not be returned.
    return {app,
            {"--platform-port", "9", "--push-port", "9"},
            settings + QStringList{"LD_PRELOAD=" + beside("../lib/libstart_watcher.so")}};
}

// Holds the programs that are started meanwhile to one processor. The app lays its start on several threads,
// and so a machine with idle processors shows its first frame sooner, and Qt Quick's not: on one, each does
// all of its work.
class OneProcessor
{
public:
    OneProcessor()
    {
        cpu_set_t one;
        CPU_ZERO(&one);
        // The processor this thread is on now is one it is allowed to use. The old set is read
        // before the new one is laid down, or the destructor would have nothing to restore.
        CPU_SET(sched_getcpu(), &one);
        sched_getaffinity(0, sizeof m_all, &m_all);
        // A process id of 0 means the calling thread, and the programs it starts inherit its set.
        sched_setaffinity(0, sizeof one, &one);
    }
    ~OneProcessor() { sched_setaffinity(0, sizeof m_all, &m_all); }

private:
    cpu_set_t m_all;
};

double emptyWindow()
{
    Run run(beside("empty_window"));
    // The line's content does not matter, only the moment it arrives.
    run.next();
    return run.milliseconds();
}

double firstArticle(const QString &app)
{
    Run run = watched(app, {StoredList::articleWanted + u"=1"_s});
    // The first line is the memory and is passed over; the second is the time from the tap to the
    // painted page.
    run.next();
    return run.next();
}

// Takes a copy on purpose: startKeepsUp reads list.front() after calling this, and sorting the
// caller's vector would lose which start came first. The values must not be empty.
double middle(std::vector<double> values)
{
    std::sort(values.begin(), values.end());
    return values[values.size() / 2];
}

bool startKeepsUp(const QString &app)
{
    std::vector<double> empty, list, emptyOnOne, listOnOne, memories, article;
    // The empty window runs right before the app, so that both meet much the same load. Both calls
    // in a turn add to memories, which ends up with 30 values.
    const auto start = [&](std::vector<double> &window, std::vector<double> &standing) {
        window.push_back(emptyWindow());
        Run run = watched(app);
        memories.push_back(run.next());
        standing.push_back(run.milliseconds());
    };
    for (int turn = 0; turn < runs; ++turn) {
        start(empty, list);
        // Holds until the end of the turn, so only the second pair runs on one processor and the
        // next turn begins with all of them again.
        const OneProcessor held;
        start(emptyOnOne, listOnOne);
    }
    for (int turn = 0; turn < runs; ++turn) article.push_back(firstArticle(app));
    const bool quick = Measure::keeps("the first frame with 2,000 stored items, against Qt Quick alone",
                                      middle(listOnOne) / middle(emptyOnOne), 4);
    Measure::tells("  with all processors", middle(list) / middle(empty));
    // The QML cache lies in the fresh temporary directory, so only the first start finds it empty.
    // No other run of the app may come before that one.
    Measure::tells("  the very first time, when the screens are compiled", list.front() / middle(empty));
    Measure::tells("the first article, tapped a second later, against Qt Quick's start",
                   middle(article) / middle(empty));
    // The memory is measured against its limit before quick is looked at, so its result is
    // reported even when the first frame was too slow.
    return Measure::keeps("memory when the list stands", middle(memories), 90, "MB") && quick;
}

bool readingKeepsUp()
{
    QJsonArray items;
    for (int number = 0; number < 1'000; ++number) items.append(item(number));
    const QByteArray bytes =
        QJsonDocument(QJsonObject{{"IsSuccess", true}, {"NewsInfoDTOs", items}}).toJson();
    // The parser is the yardstick, which makes the limit independent of the machine's speed: if it
    // takes 5 ms, the records may take 20, their own parsing included.
    const double parser = Measure::median(30, [&] { QJsonDocument::fromJson(bytes); });
    const double records = Measure::median(30, [&] {
        // A new response and a new column each time, so that no run finds items from the one
        // before.
        BSAPIResponse response;
        response.read(bytes);
        Part column;
        column.updatePartNewsWithDictionay(response.jsonResponse.toObject(), true);
    });
    return Measure::keeps("1,000 items from bytes to records, against the parser alone", records / parser, 4);
}

} // namespace

int main(int argc, char **argv)
{
    const QTemporaryDir home;
    // These are set before the application exists and before any program starts, since the app and
    // the empty window inherit them. The shared home is how the app finds the list stored here.
    qputenv("ZENVORNEWS_HOME", home.path().toUtf8());
    qputenv("QML_DISK_CACHE_PATH", home.filePath("qml").toUtf8());
    qputenv("DBUS_SESSION_BUS_ADDRESS", "disabled:"); // the developer's key store is left alone
    qputenv("QT_QPA_PLATFORM", "offscreen");
    qputenv("QT_QUICK_BACKEND", "software");
    const QCoreApplication application(argc, argv);
    storeNews();
    storeArticle();
    const bool reading = readingKeepsUp();
    // startKeepsUp stands to the left of &&, so it runs even when reading was too slow.
    return startKeepsUp(application.arguments().value(1, beside("../app/zenvornews"))) && reading ? 0 : 1;
}
