#pragma once

#include "GroupedTable.h"

#include <core/widgets/bar/WayBack.h>
#include <kit/screens/ViewController.h>

// A pushed screen that is a bar with a way back, and a grouped table.
class TableScreen : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(GroupedTable *tableView READ tableView CONSTANT)
public:
    TableScreen(const QString &title, const TableStyle &style);

    CustomNav *nav() const { return m_nav; }
    GroupedTable *tableView() { return &m_table; }

private:
    CustomNav *m_nav;
    GroupedTable m_table;
};
