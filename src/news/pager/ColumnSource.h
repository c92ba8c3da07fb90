#pragma once

#include <QObject>
#include <core/lists/RefreshList.h>
#include <core/records/Part.h>

struct BSAPIResponse;

// The columns below one first-level column: the kept ones at once, then those that the service names. A
// first-level column with nothing below it, and a link, is its own only column.
class ColumnSource : public QObject
{
    Q_OBJECT
public:
    ColumnSource();

    const Part &firstLevel() const { return m_firstLevel; }
    const QList<Part> &columns() const { return m_columns; }
    // Whether the columns are being asked for, and whether that failed.
    RefreshList *loading() { return &m_loading; }

    void open(const Part &firstLevel);
    void ask() { m_loading.startReloading(); }
    // Kept columns lack some of their facts.
    void askAgainIfFailed();

Q_SIGNALS:
    void changed();
    // There are no columns, and why.
    void complained(const QString &words);

private:
    void send();
    void arrived(const Part &firstLevel, BSAPIResponse response);
    void failed(const BSAPIResponse &response);
    void take(const QList<Part> &columns);

    Part m_firstLevel;
    QList<Part> m_columns;
    RefreshList m_loading;
};
