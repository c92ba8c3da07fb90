#pragma once

#include <QJsonArray>
#include <QJsonObject>
#include <QList>

// One record for each object of an array, in its order. Other elements are skipped, and anything but an array
// gives none.
template <typename Record>
QList<Record> objectList(const QJsonValue &array, Record (*read)(const QJsonObject &))
{
    QList<Record> records;
    for (const QJsonValue &element : array.toArray())
        if (element.isObject()) records += read(element.toObject());
    return records;
}
