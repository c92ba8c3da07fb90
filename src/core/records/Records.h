#pragma once

#include <QJsonArray>
#include <QJsonObject>
#include <QList>
#include <QMetaObject>
#include <algorithm>

// One record for each element of an array, in its order; anything but an array gives none.
template <class Record>
QList<Record> recordList(const QJsonValue &array)
{
    const QJsonArray elements = array.toArray();
    QList<Record> records(elements.size());
    std::transform(elements.begin(), elements.end(), records.begin(), Record::from);
    return records;
}

QString recordDescription(const QMetaObject &type, const void *record);

// For logs: the record's fields with their values, a line each, between braces.
template <class Record>
QString recordDescription(const Record &record)
{
    return recordDescription(Record::staticMetaObject, &record);
}
