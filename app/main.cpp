#include "AppDelegate.h"
#include "QuitSignals.h"
#include "Wiring.h"

#include <QCommandLineParser>
#include <QGuiApplication>
#include <QQuickView>
#include <cstdio>
#include <kit/AppSetup.h>
#include <kit/device/Camera.h>
#include <kit/device/Microphone.h>
#include <kit/device/RemoteNotifications.h>
#include <kit/look/Photos.h>
#include <kit/storage/Bundle.h>
#include <kit/storage/Files.h>
#include <session/Endpoints.h>

int main(int argc, char **argv)
{
    AppSetup::beforeApplication();
    QGuiApplication application(argc, argv);
    AppSetup::afterApplication();
    // Needs the application object, which becomes the parent of the notifier that listens for the
    // signals.
    quitOnSignals();
    QGuiApplication::setApplicationName(u"zenvornews"_s);

    QCommandLineParser options;
    const QCommandLineOption port(u"platform-port"_s, u"The port of the local platform."_s, u"port"_s,
                                  u"8088"_s);
    const QCommandLineOption pushPort(u"push-port"_s, u"The port of its push channel."_s, u"port"_s,
                                      u"8089"_s);
    const QCommandLineOption notification(
        u"notification"_s, u"Starts as if this notification (a JSON file) had been tapped."_s, u"file"_s);
    const QCommandLineOption layout(
        u"layout"_s, u"The home for this run: 0 with a drawer, 1 a grid, 2 the community home."_s,
        u"number"_s);
    const QCommandLineOption camera(u"camera"_s, u"The camera sees this picture."_s, u"file"_s);
    const QCommandLineOption microphone(u"microphone"_s, u"The microphone hears this WAVE file."_s,
                                        u"file"_s);
    const QCommandLineOption dataFolder(u"data-folder"_s, u"Tells where the app keeps its data, and ends."_s);
    options.addOptions({port, pushPort, notification, layout, camera, microphone, dataFolder});
    options.addHelpOption();
    // Ends the program itself after --help or an unknown option.
    options.process(application);
    // puts answers a negative number on failure, so the exit code is 0 when the path was written
    // and 1 when not.
    if (options.isSet(dataFolder)) return std::puts(qPrintable(Files::home())) < 0;
    // toUShort gives 0 for text that is no number or lies above 65535.
    Endpoints::setLocalPorts(options.value(port).toUShort(), options.value(pushPort).toUShort());
    if (options.isSet(layout)) Bundle::setInfo(Bundle::layoutType, options.value(layout));
    if (options.isSet(camera)) {
        if (Photos::sizeOf(options.value(camera)).isEmpty()) {
            qCritical("--camera needs a picture file, and %s is none.", qPrintable(options.value(camera)));
            return 2;
        }
        Camera::playFile(options.value(camera));
    }
    // The file is tried only when the option is given, and playFile itself tells whether it could
    // be used.
    if (options.isSet(microphone) && !Microphone::playFile(options.value(microphone))) {
        qCritical("--microphone needs a WAVE file, and %s is none.", qPrintable(options.value(microphone)));
        return 2;
    }

    // The doors must be filled before the AppDelegate exists, as its screens may open others
    // through them.
    wireModules();
    AppDelegate app;
    const QVariantMap tapped = RemoteNotifications::payloadIn(options.value(notification)).toVariantMap();
    AppSetup::whilePreparingScreens([&] { app.didFinishLaunching(tapped); });
    // Declared after app and so destroyed before it: the view never outlives the window it was
    // made from.
    const std::unique_ptr<QQuickView> view(app.window()->makeView());
    view->show();
    app.window()->makeKeyAndVisible();
    return QGuiApplication::exec();
}
