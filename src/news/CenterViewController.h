#pragma once

#include <core/CustomNav.h>
#include <core/Doors.h>

struct BSAPIResponse;

// The column pager: the columns of one first-level column side by side, with their names above.
class CenterViewController : public ColumnPager
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(QStringList names READ names NOTIFY pagesChanged)
    Q_PROPERTY(QQmlListProperty<ViewController> pages READ pages NOTIFY pagesChanged)
    Q_PROPERTY(int curIndex READ curIndex WRITE setCurIndex NOTIFY curIndexChanged)
public:
    CenterViewController();

    void showColumn(const Part &firstLevel) override;

    CustomNav *nav() const { return m_nav; }
    QStringList names() const;
    QQmlListProperty<ViewController> pages() { return {this, &m_pages}; }
    int curIndex() const { return m_curIndex; }
    void setCurIndex(int index);
    // A swipe to the right on the first page asks for the drawer.
    Q_INVOKABLE void pulledBeyondStart();

Q_SIGNALS:
    void pagesChanged();
    void curIndexChanged();

protected:
    QList<ViewController *> shownScreens() const override;

private:
    void columnsArrived(const Part &firstLevel, const BSAPIResponse &response);
    void show(const QList<Part> &columns);

    CustomNav *m_nav;
    Part m_firstLevel;
    QList<Part> m_columns;
    QList<ViewController *> m_pages;
    int m_curIndex = 0;
};
