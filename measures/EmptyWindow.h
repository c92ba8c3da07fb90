#pragma once

#include <QGuiApplication>
#include <QQmlApplicationEngine>
#include <QQuickWindow>
#include <cstdio>

namespace EmptyWindow {

// The whole run of a program that shows an empty window. Ends with its first frame.
inline int show(int argc, char **argv)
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

} // namespace EmptyWindow
