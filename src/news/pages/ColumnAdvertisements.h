#pragma once

#include <QObject>
#include <core/lists/NewsRow.h>
#include <core/records/HotSpot.h>

// The advertisements of one column page: among its headlines, as a row like an item's, and as a row of the
// whole width. There are none while nobody stands behind the door for advertisements.
class ColumnAdvertisements : public QObject
{
    Q_OBJECT
public:
    void ask();
    // The kept ones until new ones come.
    QList<HotSpot> headlines() const;
    // Puts them between the rows; a short list gets none.
    QList<NewsRow> between(QList<NewsRow> rows) const;

Q_SIGNALS:
    void changed();

private:
    void askForRow(const QString &place, int row, bool wide);

    QMap<int, NewsRow> m_rows; // by their places in the list
};
