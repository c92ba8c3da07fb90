#pragma once

#include "EarnTask.h"

#include <QtQmlIntegration/qqmlintegration.h>

// One tile of the tasks' grid, ready to show.
struct EarnTile
{
    Q_GADGET
    QML_VALUE_TYPE(earnTile)
    Q_PROPERTY(QString title READ title)
    Q_PROPERTY(QString picture MEMBER picture)
    Q_PROPERTY(bool isNew MEMBER isNew)
    Q_PROPERTY(bool isLast MEMBER isLast)
public:
    QString title() const { return task.m_Item2; }
    bool operator==(const EarnTile &) const = default;

    EarnTask task;
    QString picture; // its file
    bool isNew = false;
    bool isLast = false; // stands for the tasks to come, and opens none
};
