#pragma once

#include <QColor>
#include <QObject>
#include <QRectF>
#include <QtQmlIntegration/qqmlintegration.h>
#include <core/writing/text/Emoticons.h>

// All that tells one emoticon pad from another. Places are in points, from the pad's upper left corner; what
// has an empty frame is not there.
struct PadStyle
{
    Q_GADGET
    QML_VALUE_TYPE(padStyle)
    Q_PROPERTY(double pagesHeight MEMBER pagesHeight)
    Q_PROPERTY(QRectF deleteKey MEMBER deleteKey)
    Q_PROPERTY(double dotsMiddle MEMBER dotsMiddle)
    Q_PROPERTY(QColor dot MEMBER dot)
    Q_PROPERTY(QColor currentDot MEMBER currentDot)
    Q_PROPERTY(QRectF tabs MEMBER tabs)
    Q_PROPERTY(QRectF sendButton MEMBER sendButton)
    Q_PROPERTY(bool tips MEMBER tips)
public:
    enum class LastPage {
        AsNeeded,
        NeverFull, // behind a full one comes an empty one
        OnlyFull   // what does not fill a page is left out
    };

    QList<EmoticonTable> tables = {};
    double height = 216;
    double pagesHeight = 180;
    int onPage = 20, columns = 7;
    QRectF firstKey = {11, 11, 30, 30};
    QSizeF step = {45, 50}; // to the next column and row
    LastPage lastPage = LastPage::AsNeeded;
    QRectF deleteKey = {}; // on every page
    double dotsMiddle = 185;
    QColor dot = QColor(0x948f8f), currentDot = QColor(0xe6bf06);
    QRectF tabs = {}; // the recent emoticons, each table, and a delete key
    // Where the recent emoticons are kept, in the documents folder; without it none are.
    QString recentsFile = {};
    QRectF sendButton = {};
    bool tips = false; // a held emoticon shows itself large, with its name
};
