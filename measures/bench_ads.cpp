// What the cover of the start advertisement costs the app's first frame. The program starts itself as the
// app, with advertising and without.
#include "Measure.h"

#include <QProcess>
#include <QQuickView>
#include <QTemporaryDir>
#include <app/AppDelegate.h>
#include <app/Wiring.h>
#include <core/doors/AdvertisingDoors.h>
#include <platform/Platform.h>
#include <session/Endpoints.h>
#include <session/LoginAndRegister.h>

namespace {

constexpr int runs = 21;

// Starts as the app does and writes a line at its first frame. It ends when the session is there, so that all
// starts but the first are those of a known reader.
int beTheApp(int argc, char **argv)
{
    const auto application = Measure::softwareApplication(argc, argv);
    const bool advertises = argv[1] == "with"_L1;
    Endpoints::setLocalPorts(QByteArray(argv[2]).toUShort(), 9);
    wireModules();
    if (!advertises) AdvertisingDoors::open() = {};
    AppDelegate app;
    AppSetup::whilePreparingScreens([&] { app.didFinishLaunching(); });
    const std::unique_ptr<QQuickView> view(app.window()->makeView());
    const auto tell = [&] {
        if (app.window()->overlays().isEmpty() == advertises) qFatal("the cover is not as it should be");
        std::puts("frame");
        std::fflush(stdout);
        session()->afterLaunchLogin(&app, [] { std::_Exit(0); });
    };
    QObject::connect(view.get(), &QQuickWindow::frameSwapped, &app, tell, Qt::SingleShotConnection);
    view->show();
    app.window()->makeKeyAndVisible();
    return QGuiApplication::exec();
}

double firstFrame(const QString &manner, quint16 port)
{
    QProcess app;
    QElapsedTimer timer;
    double time = 0;
    QEventLoop running; // the platform answers meanwhile
    QObject::connect(&app, &QProcess::readyReadStandardOutput, [&] { time = double(timer.nsecsElapsed()); });
    QObject::connect(&app, &QProcess::finished, &running, &QEventLoop::quit);
    timer.start();
    app.start(QCoreApplication::applicationFilePath(), {manner, QString::number(port)});
    running.exec();
    if (time == 0) qFatal("the app shows nothing: %s", app.readAllStandardError().constData());
    return time;
}

} // namespace

int main(int argc, char **argv)
{
    if (argc == 3) return beTheApp(argc, argv);
    const QTemporaryDir home;
    qputenv("ZENVORNEWS_HOME", home.path().toUtf8());
    qputenv("QML_DISK_CACHE_PATH", home.filePath("qml").toUtf8());
    const auto application = Measure::softwareApplication(argc, argv);
    platform::Platform platform{QString()};
    platform.console("ads on");
    if (!platform.listen()) qFatal("the platform does not start");
    std::vector<double> with, without;
    for (int run = 0; run < runs; ++run) {
        with.push_back(firstFrame("with", platform.port()));
        without.push_back(firstFrame("without", platform.port()));
    }
    for (auto *times : {&with, &without}) std::ranges::sort(*times);
    const double ratio = with[runs / 2] / without[runs / 2];
    return Measure::keeps("the first frame under the cover, against a start without advertising", ratio, 1.1)
               ? 0
               : 1;
}
