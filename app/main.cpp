#include "AppDelegate.h"
#include "Wiring.h"

#include <QCommandLineParser>
#include <QGuiApplication>
#include <QQuickView>
#include <kit/AppSetup.h>
#include <session/Endpoints.h>

int main(int argc, char **argv)
{
    AppSetup::beforeApplication();
    QGuiApplication application(argc, argv);
    AppSetup::afterApplication();
    QGuiApplication::setApplicationName(QStringLiteral("zenvornews"));

    QCommandLineParser options;
    const QCommandLineOption port(QStringLiteral("platform-port"),
                                  QStringLiteral("The port of the local platform."), QStringLiteral("port"),
                                  QStringLiteral("8088"));
    options.addOption(port);
    options.addHelpOption();
    options.process(application);
    Endpoints::setLocalPorts(options.value(port).toUShort());

    wireModules();
    AppDelegate app;
    app.didFinishLaunching();
    const std::unique_ptr<QQuickView> view(app.window()->makeView());
    view->show();
    app.window()->makeKeyAndVisible();
    return QGuiApplication::exec();
}
