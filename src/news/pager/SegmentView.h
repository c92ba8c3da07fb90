/*
 * Holds the names and red points that the strip shows, and signals when either really changes.
 * They have separate signals, so a new point does not make the view read names and height again.
 */
#pragma once

#include <QObject>
#include <QStringList>
#include <QtQmlIntegration/qqmlintegration.h>

// The strip of column names above the pages; those with unseen news have a red point.
class SegmentView : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
    Q_PROPERTY(QStringList partDataSoureArray READ partDataSoureArray NOTIFY changed)
    Q_PROPERTY(double height READ height NOTIFY changed)
    Q_PROPERTY(QList<bool> points READ points NOTIFY pointsChanged)
public:
    using QObject::QObject;

    QStringList partDataSoureArray() const { return m_names; }
    void setPartDataSoureArray(const QStringList &names)
    {
        // m_names already has the new value when the signal goes out, so a reader of height() gets
        // the matching one.
        if (std::exchange(m_names, names) != names) Q_EMIT changed();
    }
    // One column needs no strip.
    double height() const { return m_names.size() > 1 ? fullHeight : 0; }
    QList<bool> points() const { return m_points; }
    void setPoints(const QList<bool> &points)
    {
        if (std::exchange(m_points, points) != points) Q_EMIT pointsChanged();
    }

Q_SIGNALS:
    void changed();
    void pointsChanged();

private:
    // Used from two names on; none or one gives a height of 0.
    static constexpr double fullHeight = 36;

    QStringList m_names;
    QList<bool> m_points;
};
