// How fast the app starts with a full list, what it holds then, and how fast a page of items is read.
#include "EmptyWindow.h"
#include "Measure.h"

#include <QGuiApplication>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QProcess>
#include <QQuickItem>
#include <QQuickView>
#include <QTemporaryDir>
#include <app/AppDelegate.h>
#include <app/Wiring.h>
#include <core/database/DatabaseOperation.h>
#include <core/files/FileManagement.h>
#include <kit/AppSetup.h>
#include <kit/storage/Secrets.h>
#include <session/Endpoints.h>

namespace {

constexpr int storedItems = 2'000;
constexpr quint16 closedPort = 9;

QJsonObject item(int number)
{
    return {{"NewsId", QString::number(number)},
            {"Title", u"第%1条：老街的灯光重新亮了起来"_s.arg(number)},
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

void storeNews()
{
    FileManagement::copyResourceFileToCachesDirectory("ZenvorNews.db");
    DatabaseOperation::executeSQLDBUpdate();
    QList<News> items;
    for (int number = 0; number < storedItems; ++number) items.append(News(item(number)));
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

// The thing with this text, when a person can see it.
QQuickItem *shown(QQuickItem *item, const QString &text)
{
    if (!item->isVisible() || item->opacity() == 0) return nullptr;
    if (item->property("text") == text) return item;
    for (QQuickItem *child : item->childItems())
        if (QQuickItem *found = shown(child, text)) return found;
    return nullptr;
}

// The newest item stands in the window, in a list that has them all.
bool showsStoredList(const QQuickWindow &window)
{
    const QQuickItem *thing = shown(window.contentItem(), item(storedItems - 1).value("Title").toString());
    if (!thing || !window.contentItem()->contains(thing->mapToScene({0, 0}))) return false;
    while (thing && !thing->inherits("QQuickListView")) thing = thing->parentItem();
    return thing && thing->property("count").toInt() >= storedItems;
}

// The app in a process of its own, without a platform. Ends with its first frame, which shows the launch
// image, or with the first that has the list in it.
int showApp(int argc, char **argv, bool untilList)
{
    AppSetup::beforeApplication();
    QGuiApplication application(argc, argv);
    AppSetup::afterApplication();
    Secrets::instance().useKeyFileOnly();
    Endpoints::setLocalPorts(closedPort, closedPort);
    wireModules();
    AppDelegate app;
    app.didFinishLaunching();
    const std::unique_ptr<QQuickView> view(app.window()->makeView());
    bool hasList = false;
    QObject::connect(view.get(), &QQuickWindow::afterAnimating, [&] { hasList = showsStoredList(*view); });
    QObject::connect(view.get(), &QQuickWindow::frameSwapped, &application, [&] {
        if (untilList && !hasList) return;
        std::printf("frame %.0f\n", Measure::memory());
        std::fflush(stdout);
        std::_Exit(0);
    });
    view->show();
    app.window()->makeKeyAndVisible();
    return QGuiApplication::exec();
}

// The same program with all its libraries, the web engine among them, and nothing in its window.
int showNothing(int argc, char **argv)
{
    AppSetup::beforeApplication();
    return EmptyWindow::show(argc, argv);
}

struct Start
{
    double time;   // milliseconds from the start of the process to the frame
    double memory; // then, in MB
};

Start start(const QString &program, const QStringList &arguments = {})
{
    QProcess process;
    process.setProcessChannelMode(QProcess::ForwardedErrorChannel);
    QElapsedTimer timer;
    timer.start();
    process.start(program, arguments);
    if (!process.waitForReadyRead(20'000)) qFatal("%s never shows its frame", qPrintable(program));
    const double time = double(timer.nsecsElapsed()) / 1e6;
    const double memory = process.readAllStandardOutput().mid(6).trimmed().toDouble();
    process.waitForFinished();
    return {time, memory};
}

double middle(std::vector<double> values)
{
    std::sort(values.begin(), values.end());
    return values[values.size() / 2];
}

bool startKeepsUp()
{
    constexpr int runs = 9;
    constexpr double limit = 2.5;
    const QString program = QCoreApplication::applicationFilePath();
    std::vector<double> bare, empty, first, list, memories;
    for (int run = 0; run < runs; ++run) {
        bare.push_back(start(QCoreApplication::applicationDirPath() + "/empty_window").time);
        empty.push_back(start(program, {"nothing"}).time);
        first.push_back(start(program, {"first"}).time);
        const Start withList = start(program, {"list"});
        list.push_back(withList.time);
        memories.push_back(withList.memory);
    }
    const bool quick =
        Measure::keeps("2,000 stored items: the first frame, against this program's empty window",
                       middle(first) / middle(empty), limit);
    Measure::tells("  against a program that links Qt Quick only", middle(first) / middle(bare));
    Measure::tells("the first frame with their list, against this program's empty window",
                   middle(list) / middle(empty));
    Measure::tells("  against a program that links Qt Quick only", middle(list) / middle(bare));
    return Measure::keeps("memory when the list stands", middle(memories), 120, "MB") && quick;
}

bool readingKeepsUp()
{
    QJsonArray items;
    for (int number = 0; number < 1'000; ++number) items.append(item(number));
    const QByteArray bytes =
        QJsonDocument(QJsonObject{{"IsSuccess", true}, {"NewsInfoDTOs", items}}).toJson();
    const double parser = Measure::median(30, [&] { QJsonDocument::fromJson(bytes); });
    const double records = Measure::median(30, [&] {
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
    const QByteArray until = argc > 1 ? argv[1] : "";
    if (until == "nothing") return showNothing(argc, argv);
    if (!until.isEmpty()) return showApp(argc, argv, until == "list");
    const QTemporaryDir home;
    qputenv("ZENVORNEWS_HOME", home.path().toUtf8());
    const QCoreApplication application(argc, argv);
    storeNews();
    const bool reading = readingKeepsUp();
    return startKeepsUp() && reading ? 0 : 1;
}
