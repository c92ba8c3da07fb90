#pragma once

#include <core/Doors.h>

// The tab root: holds the pages of the first-level column that was chosen.
class RootViewController : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
public:
    RootViewController();

    void showColumn(const Part &firstLevel);

private:
    QPointer<ColumnPager> m_pager;
};
