#pragma once

#include <QObject>
#include <QSet>
#include <core/lists/NewsRow.h>
#include <core/records/HotSpot.h>
#include <optional>

class HeadlineBanner;
class ViewController;

// The advertisements of one column page: among its headlines, as a row like an item's, and as a row of the
// whole width. Each is reported once, when the reader first sees it. There are none while nobody stands
// behind the door for advertisements.
class ColumnAdvertisements : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
public:
    ColumnAdvertisements(const ViewController &page, const HeadlineBanner &banner);

    void ask();
    // The kept ones until new ones come. A column without headlines gets none: its rows would jump.
    QList<HotSpot> among(QList<HotSpot> headlines) const;
    // Puts them between the rows; a short list gets none.
    QList<NewsRow> between(QList<NewsRow> rows) const;

    void open(const HotSpot &headline) const;
    static void open(const QString &place, const AdNews &offer, const ViewController &page);

    // So many rows stand in or above the view: a new advertisement goes below them.
    Q_INVOKABLE void setRowsInReach(int count) { m_rowsInReach = count; }
    // The rows that would be reported now, if half of one were in view.
    Q_INVOKABLE QList<int> unseenRows() const;
    Q_INVOKABLE void rowIsSeen(int row);

Q_SIGNALS:
    void changed();
    // The view is to tell again which rows are seen.
    void glanceWanted();

private:
    void askForRow(const QString &place, int row, bool wide);
    void glance();

    const ViewController &m_page;
    const HeadlineBanner &m_banner;
    QMap<int, NewsRow> m_rows; // by their places in the list
    QList<int> m_unseenRows;
    std::optional<QList<AdNews>> m_headlines; // its own: other columns replace the kept ones
    QSet<QString> m_seenHeadlines;
    int m_rowsInReach = 0;
};
