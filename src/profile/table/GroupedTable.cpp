/*
 * Keeps all rows in one flat list, where a section is no more than a mark on its first and last
 * row. Rows are found by title, and a change is made on a copy that set() puts back.
 */
#include "GroupedTable.h"

#include <kit/storage/UserDefaults.h>

GroupedTable::GroupedTable(const TableStyle &style, QObject *owner)
    : QObject(owner), m_style(style), m_rows(this)
{
}

void GroupedTable::addSection(QList<TableRow> rows)
{
    for (TableRow &row : rows) row.on = row.hasSwitch() && UserDefaults::standard().flag(row.setting);
    // A section needs at least one row; a single row gets both marks.
    rows.first().beginsSection = true;
    rows.last().endsSection = true;
    m_rows.append(rows);
}

// The first match wins, so titles must differ within a table. An unknown title ends the program.
int GroupedTable::placeOf(const QString &title) const
{
    const QList<TableRow> &rows = m_rows.records();
    const auto found = std::ranges::find(rows, title, &TableRow::title);
    if (found == rows.end()) qFatal("the table has no row %s", qPrintable(title));
    return int(found - rows.begin());
}

QString GroupedTable::detail(const QString &title) const { return m_rows.at(placeOf(title)).detail; }

void GroupedTable::setDetail(const QString &title, const QString &detail)
{
    TableRow row = m_rows.at(placeOf(title));
    row.detail = detail;
    m_rows.set(placeOf(title), row);
}

void GroupedTable::choose(const QString &title)
{
    // The copy keeps the action alive even if it changes the rows while it runs.
    if (const TableRow::Action action = m_rows.at(placeOf(title)).action) action();
}

void GroupedTable::toggle(const QString &title)
{
    TableRow row = m_rows.at(placeOf(title));
    row.on = !row.on;
    UserDefaults::standard().set(row.setting, row.on ? u"1"_s : u"0"_s);
    UserDefaults::standard().synchronize();
    m_rows.set(placeOf(title), row);
}
