/*
 * Starts the platform as a console program. The options either have an album painted, which ends
 * the program, or lead to a Platform that gets its usual settings, has its signals connected to
 * the output and starts listening. After that, console lines and services share one event loop.
 */
#include "platform/Platform.h"
#include "platform/painters/Album.h"

#include <QCommandLineParser>
#include <QGuiApplication>
#include <QSocketNotifier>
#include <QStandardPaths>
#include <QTextStream>
#include <QTime>

#include <unistd.h>

namespace {

void say(const QString &line)
{
    QTextStream out(stdout);
    out << line << Qt::endl;
}

// Reads whole console lines as they come; the end of the input only ends the reading.
void readConsole(platform::Platform &services)
{
    auto *input = new QSocketNotifier(STDIN_FILENO, QSocketNotifier::Read, &services);
    QObject::connect(input, &QSocketNotifier::activated, &services,
                     [&services, input, typed = QByteArray()]() mutable {
                         char piece[4096];
                         const auto size = read(STDIN_FILENO, piece, sizeof piece);
                         // Zero is the end of the input, a negative size an error. The notifier
                         // must be switched off then, or it would keep firing at the ended input.
                         if (size <= 0) return input->setEnabled(false);
                         // A piece may end anywhere, so the rest waits in typed: "ads on\nqu" runs
                         // "ads on", and a following "it\n" completes "quit". Decoding whole lines
                         // also keeps characters of several bytes together.
                         typed.append(piece, size);
                         for (qsizetype end; (end = typed.indexOf('\n')) >= 0; typed.remove(0, end + 1))
                             if (const QByteArray line = typed.left(end).trimmed(); !line.isEmpty())
                                 say(services.console(QString::fromUtf8(line)));
                     });
}

} // namespace

int main(int count, char **arguments)
{
    // Qt picks its platform plugin while the application object is built, so this must come first;
    // painting then needs no display.
    qputenv("QT_QPA_PLATFORM", "offscreen");
    QGuiApplication application(count, arguments);
    QCommandLineParser options;
    const QString folder =
        QStandardPaths::writableLocation(QStandardPaths::GenericDataLocation) + "/ZenvorNews-platform";
    options.addHelpOption();
    options.addOptions({{"port", "The port of all services.", "port", "8088"},
                        {"push-port", "The port of the push channel.", "port", "8089"},
                        {"data", "Where accounts and what people wrote are kept.", "folder", folder},
                        {"fill-album", "Only paints a dozen photos into this folder.", "folder"}});
    options.process(application);
    // Returns before a Platform exists, so no port is opened for painting.
    if (options.isSet("fill-album")) return platform::fillAlbum(options.value("fill-album")) ? 0 : 1;

    platform::Platform services(options.value("data"));
    for (const char *usual : {"ads on", "greetings on", "lucky official", "answers slow"})
        services.beginWith(usual);
    QObject::connect(&services, &platform::Platform::noticed, say);
    QObject::connect(&services, &platform::Platform::logged,
                     [](const QString &line) { say(QTime::currentTime().toString("HH:mm:ss ") + line); });
    QObject::connect(&services, &platform::Platform::quitWanted, QCoreApplication::quit);
    // toUShort gives 0 for text that is not a number from 0 to 65535.
    if (!services.listen(options.value("port").toUShort(), options.value("push-port").toUShort())) {
        say("port " + options.value("port") + " or " + options.value("push-port") + " is taken");
        return 1;
    }
    say(u"the platform answers on port %1; help names the console's commands, quit ends it"_s.arg(
        services.port()));
    readConsole(services);
    return QGuiApplication::exec();
}
