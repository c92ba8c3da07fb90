#pragma once

#include <QColor>
#include <QPointF>
#include <QQmlEngine>
#include <core/doors/SharingDoors.h>
#include <kit/screens/RecordList.h>

// A target's button in a grid.
struct TargetPlace
{
    Q_GADGET
    QML_VALUE_TYPE(targetPlace)
    Q_PROPERTY(int tag MEMBER tag)
    Q_PROPERTY(QString title MEMBER title)
    Q_PROPERTY(QString icon MEMBER icon)
    Q_PROPERTY(QPointF position MEMBER position)

public:
    bool operator==(const TargetPlace &) const = default;

    int tag = 0;
    QString title;
    QString icon;
    QPointF position;
};

// What tells one grid of targets from another.
struct TargetGridStyle
{
    // The text message comes first, and no gaps are left.
    static TargetGridStyle closedUp() { return {21, Qt::black, true, true, u"QQ"_s}; }
    // Each target has its own place.
    static TargetGridStyle fixed() { return {28.75, QColor(0x666666), false, false, u"QQ_"_s}; }

    double firstColumn;
    QColor captionColor;
    bool swapsFirstTwo;
    bool closesUp;
    QString unsetQQPrefix; // QQ and Qzone are left out when their scheme begins so
};

// The targets for which the app has keys, three in a row.
class TargetGrid : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
    Q_PROPERTY(QAbstractItemModel *places READ places CONSTANT)
    Q_PROPERTY(QColor captionColor MEMBER m_captionColor CONSTANT)
public:
    TargetGrid(const TargetGridStyle &style, SharingDoors::Chosen chosen, QObject *parent);

    RecordList<TargetPlace> *places() { return &m_places; }
    bool hasSecondRow() const;

    Q_INVOKABLE void shareButtonClick(int tag);

private:
    RecordList<TargetPlace> m_places;
    QColor m_captionColor;
    SharingDoors::Chosen m_chosen;
};
