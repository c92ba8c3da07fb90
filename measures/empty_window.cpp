// What the app's start is measured against: Qt Quick and nothing else. Ends with its first frame.
#include <QGuiApplication>
#include <QQmlApplicationEngine>
#include <QQuickWindow>
#include <cstdio>

int main(int argc, char **argv)
{
    QGuiApplication application(argc, argv);
    QQmlApplicationEngine engine;
    engine.loadData("import QtQuick\nWindow { width: 320; height: 568; visible: true }");
    const auto *window = qobject_cast<QQuickWindow *>(engine.rootObjects().value(0));
    if (!window) return 1;
    QObject::connect(window, &QQuickWindow::frameSwapped, &application, [] {
        std::puts("frame");
        std::fflush(stdout);
        std::_Exit(0);
    });
    return QGuiApplication::exec();
}
