#pragma once

#include "ColumnSource.h"
#include "FullScreenReading.h"
#include "SegmentView.h"

#include <core/doors/ReadingDoors.h>
#include <core/widgets/bar/CustomNav.h>
#include <kit/screens/RecordList.h>

struct Notification;

// The column pager: the columns of one first-level column side by side, with their names above.
class CenterViewController : public ColumnPager
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(SegmentView *segment READ segment CONSTANT)
    Q_PROPERTY(RefreshList *loading READ loading CONSTANT)
    Q_PROPERTY(QAbstractItemModel *pages READ pages CONSTANT)
    Q_PROPERTY(int curIndex READ curIndex WRITE setCurIndex NOTIFY shownChanged)
    Q_PROPERTY(bool contributor READ isContributor NOTIFY shownChanged)
    Q_PROPERTY(bool pushed READ isPushed NOTIFY shownChanged)
    Q_PROPERTY(bool barsHidden READ areBarsHidden NOTIFY barsHiddenChanged)
public:
    CenterViewController();

    void showColumn(const Part &firstLevel) override { m_source.open(firstLevel); }

    CustomNav *nav() const { return m_nav; }
    SegmentView *segment() { return &m_segment; }
    RefreshList *loading() { return m_source.loading(); }
    RecordList<ViewController *> *pages() { return &m_pages; }
    // None while the columns are not known.
    ViewController *currentPage() const { return m_pages.records().value(m_curIndex); }
    int curIndex() const { return m_curIndex; }
    void setCurIndex(int index);
    // Readers can send in something for the column that is shown.
    bool isContributor() const;
    bool areBarsHidden() const { return m_reading.isHidden(); }
    // It lies on another screen, so there is a way back in place of the drawer.
    bool isPushed() const;

    // A tap on a column's name; on that of the shown one it brings the newest items.
    Q_INVOKABLE void choose(int index);
    // The button at the left of the bar, and a swipe beyond the first page: the drawer, or back.
    Q_INVOKABLE void leave();
    // The page that a swipe brings in has left room for them.
    Q_INVOKABLE void showBars() { m_reading.showBars(); }
    Q_INVOKABLE void search();
    Q_INVOKABLE void contribute();

Q_SIGNALS:
    void shownChanged();
    void barsHiddenChanged();

protected:
    QList<ViewController *> shownScreens() const override;
    void viewWillAppear() override;
    void viewWillDisappear() override { m_isSeen = false; }

private:
    void showColumns();
    ViewController *pageFor(const Part &column, double barsHeight);
    ViewController *makePage(const Part &column);
    void loadWhatFailed();
    void turnFrom(ViewController *former);
    void refreshCurrentPage();
    void showPoints();
    void newsCame(const Notification &notification);

    CustomNav *m_nav;
    WebPage *m_contentWebView; // for the articles of all pages
    SegmentView m_segment;
    FullScreenReading m_reading;
    ColumnSource m_source;
    QList<Part> m_columns; // those that the pages show
    RecordList<ViewController *> m_pages;
    int m_curIndex = 0;
    bool m_isSeen = false; // also while it slides in
};
