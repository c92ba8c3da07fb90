/*
 * Holds the column names and the red points for the QML strip. The two lists are set separately
 * but belong together by index, so whoever sets them has to keep them in the same order.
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
    Q_PROPERTY(QList<bool> points READ points NOTIFY pointsChanged)
public:
    using QObject::QObject;

    QStringList partDataSoureArray() const { return m_names; }
    void setPartDataSoureArray(const QStringList &names)
    {
        // The old list comes back from exchange(), so setting equal names emits nothing and the
        // view is left alone.
        if (std::exchange(m_names, names) != names) Q_EMIT changed();
    }
    QList<bool> points() const { return m_points; }
    void setPoints(const QList<bool> &points)
    {
        if (std::exchange(m_points, points) != points) Q_EMIT pointsChanged();
    }

Q_SIGNALS:
    void changed();
    void pointsChanged();

private:
    QStringList m_names;
    QList<bool> m_points;
};
