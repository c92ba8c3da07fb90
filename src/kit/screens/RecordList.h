/*
 * Holds records as rows of a list model and tells the view about each change by the rows
 * concerned, never by a reset. All changes go through set, cut and paste, where the last two wrap
 * theirs in the begin and end calls that the model requires. Callers of set, insert and remove
 * answer for the row being in range.
 */
#pragma once

#include <QAbstractListModel>

// Rows for QML, each a record ready to show under the one role `record`. Only rows that differ are told to
// the view, so a list stays where the reader left it.
template <typename Record>
class RecordList : public QAbstractListModel
{
public:
    using QAbstractListModel::QAbstractListModel;

    const QList<Record> &records() const { return m_records; }
    const Record &at(int row) const { return m_records.at(row); }
    int count() const { return int(m_records.size()); }

    void replace(const QList<Record> &records)
    {
        // Counts the equal records at both ends; only what lies between is touched. From A B C D
        // to A X D, same and tail are 1 and changed is 3 - 1 - 1 = 1: B becomes X, cut(2, 3)
        // removes C and nothing is left to paste. The tail stops at most - same, so that no record
        // is counted from both ends.
        int same = 0, tail = 0;
        const int before = count(), after = int(records.size()), most = qMin(before, after);
        while (same < most && m_records[same] == records[same]) ++same;
        while (tail < most - same && m_records[before - 1 - tail] == records[after - 1 - tail]) ++tail;
        const int changed = qMin(before, after) - same - tail;
        for (int row = same; row < same + changed; ++row) set(row, records[row]);
        cut(same + changed, before - tail);
        paste(same + changed, records.mid(same + changed, after - tail - same - changed));
    }
    void append(const QList<Record> &records) { paste(count(), records); }
    void insert(int row, const Record &record) { paste(row, {record}); }
    void remove(int row) { cut(row, row + 1); }
    void set(int row, const Record &record)
    {
        m_records[row] = record;
        Q_EMIT dataChanged(index(row), index(row));
    }

    int rowCount(const QModelIndex &parent = {}) const override { return parent.isValid() ? 0 : count(); }
    QVariant data(const QModelIndex &index, int role) const override
    {
        const bool known = index.isValid() && index.row() < count() && role == Qt::UserRole;
        return known ? QVariant::fromValue(m_records[index.row()]) : QVariant();
    }
    QHash<int, QByteArray> roleNames() const override { return {{Qt::UserRole, "record"}}; }

private:
    void cut(int from, int to)
    {
        if (from >= to) return;
        beginRemoveRows({}, from, to - 1);
        m_records.remove(from, to - from);
        endRemoveRows();
    }
    void paste(int row, const QList<Record> &records)
    {
        // An empty range would give beginInsertRows a last row before its first.
        if (records.isEmpty()) return;
        beginInsertRows({}, row, row + int(records.size()) - 1);
        if (row > 0 && row == count())
            m_records += records; // in place: a long list would be copied for each row that it gains
        else
            m_records = m_records.isEmpty() ? records : m_records.mid(0, row) + records + m_records.mid(row);
        endInsertRows();
    }

    QList<Record> m_records;
};
