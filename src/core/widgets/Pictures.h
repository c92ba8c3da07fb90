#pragma once

#include <QColor>
#include <QObject>
#include <QtQmlIntegration/qqmlintegration.h>

// The app's own small pictures: each name stands for a glyph of the icon font and its colour.
class Pictures : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
public:
    Q_INVOKABLE static QString glyph(const QString &name);
    Q_INVOKABLE static QColor color(const QString &name);
    // For whoever takes a picture as bytes, such as another app: a square of 114 pixels.
    static QByteArray png(const QString &name);
};
