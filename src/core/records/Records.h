#pragma once

#include <QJsonArray>
#include <QJsonObject>
#include <QList>
#include <QMetaObject>
#include <algorithm>
#include <limits>

// One record for each element of an array, in its order; anything but an array gives none. A service can send
// any number: who has asked for so many, or can show no more, says so.
template <class Record>
QList<Record> recordList(const QJsonValue &array, qsizetype most = std::numeric_limits<qsizetype>::max())
{
    const QJsonArray elements = array.toArray();
    QList<Record> records(qMin(elements.size(), most));
    std::transform(elements.begin(), elements.begin() + records.size(), records.begin(), Record::from);
    return records;
}

QString recordDescription(const QMetaObject &type, const void *record);

// For logs: the record's fields with their values, a line each, between braces.
template <class Record>
QString recordDescription(const Record &record)
{
    return recordDescription(Record::staticMetaObject, &record);
}
