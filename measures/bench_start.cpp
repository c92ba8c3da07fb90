// How fast the app starts with a full list, what it holds then, and how fast a page of items is read.
#include "Measure.h"

#include <QGuiApplication>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QProcess>
#include <QQuickView>
#include <QTemporaryDir>
#include <app/AppDelegate.h>
#include <app/Wiring.h>
#include <core/DatabaseOperation.h>
#include <core/FileManagement.h>
#include <kit/AppSetup.h>
#include <kit/Secrets.h>

namespace {

constexpr int storedItems = 2'000;

QJsonObject item(int number)
{
    return {{"NewsId", QString::number(number)},
            {"Title", QStringLiteral("第%1条：老街的灯光重新亮了起来").arg(number)},
            {"Content", QStringLiteral("修缮工程今天完成，街坊们在灯下吃了第一顿晚饭。")},
            {"CreatedDate", QStringLiteral("/Date(%1+0800)/").arg(1'700'000'000'000 + number * 60'000LL)},
            {"ModifiedOn", QStringLiteral("/Date(%1+0800)/").arg(1'700'000'000'000 + number * 60'000LL)},
            {"NewsPhoto", QStringLiteral("http://news.localhost/picture/%1/160x120.jpg").arg(number)},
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

// A window of its own process; it tells when its first frame has been drawn, and ends.
int show(int argc, char **argv, bool wholeApp)
{
    AppSetup::beforeApplication();
    QGuiApplication application(argc, argv);
    std::unique_ptr<AppDelegate> app;
    std::unique_ptr<QQuickView> view;
    if (wholeApp) {
        AppSetup::afterApplication();
        Secrets::instance().useKeyFileOnly();
        wireModules();
        app = std::make_unique<AppDelegate>();
        app->didFinishLaunching();
        view.reset(app->window()->makeView());
    } else {
        view = std::make_unique<QQuickView>();
        view->resize(320, 568);
    }
    QObject::connect(view.get(), &QQuickWindow::frameSwapped, &application, [] {
        std::printf("frame %.0f\n", Measure::memory());
        std::fflush(stdout);
        _exit(0);
    });
    view->show();
    if (app) app->window()->makeKeyAndVisible();
    return QGuiApplication::exec();
}

// Milliseconds from the start of the process to its first frame; its memory comes along.
double start(const char *program, const char *what, double *memory = nullptr)
{
    QProcess process;
    process.setProcessChannelMode(QProcess::ForwardedErrorChannel);
    QElapsedTimer timer;
    timer.start();
    process.start(program, {what});
    process.waitForReadyRead(60'000);
    const double time = double(timer.nsecsElapsed()) / 1e6;
    if (memory) *memory = process.readAllStandardOutput().mid(6).trimmed().toDouble();
    process.waitForFinished();
    return time;
}

bool startKeepsUp(const char *program)
{
    std::vector<double> ratios, memories;
    for (int run = 0; run < 7; ++run) {
        double memory = 0;
        const double empty = start(program, "empty");
        ratios.push_back(start(program, "app", &memory) / empty);
        memories.push_back(memory);
    }
    std::sort(ratios.begin(), ratios.end());
    std::sort(memories.begin(), memories.end());
    const bool quick =
        Measure::keeps("first frame with 2,000 stored items, against an empty window", ratios[3], 2.5);
    return Measure::keeps("memory at that moment", memories[3], 120, "MB") && quick;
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
    if (argc > 1) return show(argc, argv, qstrcmp(argv[1], "app") == 0);
    const QTemporaryDir home;
    qputenv("ZENVORNEWS_HOME", home.path().toUtf8());
    const QCoreApplication application(argc, argv);
    storeNews();
    const bool reading = readingKeepsUp();
    return startKeepsUp(argv[0]) && reading ? 0 : 1;
}
