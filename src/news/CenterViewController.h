#pragma once

#include "FullScreenReading.h"
#include "SegmentView.h"

#include <core/CustomNav.h>
#include <core/Doors.h>

class ColumnPage;
struct BSAPIResponse;
struct Notification;

// The column pager: the columns of one first-level column side by side, with their names above.
class CenterViewController : public ColumnPager
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(SegmentView *segment READ segment CONSTANT)
    Q_PROPERTY(QQmlListProperty<ViewController> pages READ pages NOTIFY pagesChanged)
    Q_PROPERTY(int curIndex READ curIndex WRITE setCurIndex NOTIFY curIndexChanged)
    Q_PROPERTY(bool contributor READ isContributor NOTIFY columnChanged)
    Q_PROPERTY(bool barsHidden READ areBarsHidden NOTIFY barsHiddenChanged)
    Q_PROPERTY(bool pushed READ isPushed NOTIFY columnChanged)
public:
    CenterViewController();

    void showColumn(const Part &firstLevel) override;

    CustomNav *nav() const { return m_nav; }
    SegmentView *segment() { return &m_segment; }
    QQmlListProperty<ViewController> pages() { return {this, &m_pages}; }
    int curIndex() const { return m_curIndex; }
    void setCurIndex(int index);
    // Readers can send in something for the column that is shown.
    bool isContributor() const { return m_columns.value(m_curIndex).isContributor != 0; }
    bool areBarsHidden() const { return m_reading.isHidden(); }
    // It lies on another screen, so there is a way back in place of the drawer.
    bool isPushed() const;

    // A swipe to the right on the first page asks for the drawer.
    Q_INVOKABLE void pulledBeyondStart() { leave(); }
    // The button at the left of the bar: the drawer, or back.
    Q_INVOKABLE void leave();
    Q_INVOKABLE void search();
    Q_INVOKABLE void contribute();

Q_SIGNALS:
    void pagesChanged();
    void curIndexChanged();
    void columnChanged();
    void barsHiddenChanged();

protected:
    QList<ViewController *> shownScreens() const override;
    void viewWillAppear() override { Q_EMIT columnChanged(); }

private:
    void askForColumns();
    void columnsArrived(const Part &firstLevel, const BSAPIResponse &response);
    void show(const QList<Part> &columns);
    void replacePages(const QList<Part> &columns);
    void updatePages();
    ViewController *makePage(const Part &column);
    void watch(ColumnPage *page);
    void showPoints();
    void newsCame(const Notification &notification);

    CustomNav *m_nav;
    SegmentView m_segment;
    FullScreenReading m_reading;
    Part m_firstLevel;
    QList<Part> m_columns;
    QList<ViewController *> m_pages;
    int m_curIndex = 0;
};
