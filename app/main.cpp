#include "AppDelegate.h"
#include "Wiring.h"

#include <QCommandLineParser>
#include <QGuiApplication>
#include <QQuickView>
#include <kit/AppSetup.h>
#include <kit/Bundle.h>
#include <kit/RemoteNotifications.h>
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
    const QCommandLineOption pushPort(QStringLiteral("push-port"),
                                      QStringLiteral("The port of its push channel."), QStringLiteral("port"),
                                      QStringLiteral("8089"));
    const QCommandLineOption notification(
        QStringLiteral("notification"),
        QStringLiteral("Starts as if this notification (a JSON file) had been tapped."),
        QStringLiteral("file"));
    const QCommandLineOption layout(
        QStringLiteral("layout"),
        QStringLiteral("The home for this run: 0 with a drawer, 1 a grid, 2 the community home."),
        QStringLiteral("number"));
    options.addOptions({port, pushPort, notification, layout});
    options.addHelpOption();
    options.process(application);
    Endpoints::setLocalPorts(options.value(port).toUShort(), options.value(pushPort).toUShort());
    if (options.isSet(layout)) Bundle::setInfo(QStringLiteral("layoutType"), options.value(layout));

    wireModules();
    AppDelegate app;
    app.didFinishLaunching(RemoteNotifications::payloadIn(options.value(notification)).toVariantMap());
    const std::unique_ptr<QQuickView> view(app.window()->makeView());
    view->show();
    app.window()->makeKeyAndVisible();
    return QGuiApplication::exec();
}
