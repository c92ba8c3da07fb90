#pragma once

#include <QMap>
#include <QObject>
#include <QtQmlIntegration/qqmlintegration.h>

// A user's level as icons: four stars are a moon, four moons a sun, four suns a crown. LevelStrip shows them.
class LevelIcons : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
public:
    // The counts of "star", "moon", "sun" and "king", up to the highest kind that is needed; none from level
    // 256 on. The level is the number that the text begins with.
    static QMap<QString, int> getLevelIconsFromLevel(const QString &level);
    // The names of the pictures, from the left.
    Q_INVOKABLE static QStringList pictures(const QString &level);
    // The character that shows a picture: the icon font has no crown.
    Q_INVOKABLE static QString sign(const QString &picture);
};
