#pragma once

#include "TextCut.h"

#include <QObject>
#include <QtQmlIntegration/qqmlintegration.h>

// What labels in QML show of long texts.
class LabelWords : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
public:
    Q_INVOKABLE static QString fitting(const QString &words, int lines)
    {
        return TextCut::forLines(words, lines);
    }
};
