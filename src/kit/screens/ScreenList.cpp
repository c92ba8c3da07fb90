/*
 * Keeps the screens as rows, where a row can stay longer than its screen counts. A removal with a
 * slide only marks the row and drops it after slideTime, so screens() leaves out marked rows while
 * the model still shows them to the view.
 */
#include "ScreenList.h"

#include "ViewController.h"

#include <kit/Clock.h>

void ScreenList::append(ViewController *screen, Slide slide)
{
    // Keeps one row for each screen, even when it comes back while its old row is still sliding
    // out.
    drop(screen, false);
    const int row = int(m_rows.size());
    beginInsertRows({}, row, row);
    m_rows.append({screen, slide, Slide::None, false});
    endInsertRows();
}

void ScreenList::remove(ViewController *screen, Slide slide)
{
    const int row = rowOf(screen);
    if (row < 0) return;
    if (slide == Slide::None) return drop(screen, false);
    m_rows[row].left = true;
    m_rows[row].leaving = slide;
    Q_EMIT dataChanged(index(row), index(row));
    // If the screen is appended again within the 500 milliseconds, its new row is not marked as
    // left and this call passes it by.
    Clock::after(slideTime, this, [this, screen] { drop(screen, true); });
}

void ScreenList::raise(ViewController *screen)
{
    const int row = rowOf(screen), top = int(m_rows.size()) - 1;
    if (row < 0 || row == top) return;
    // The model wants the destination as counted before the move, the list wants the final index:
    // raising row 0 of three takes 3 here and 2 in the next line.
    beginMoveRows({}, row, row, {}, top + 1);
    m_rows.move(row, top);
    endMoveRows();
}

QList<ViewController *> ScreenList::screens() const
{
    QList<ViewController *> screens;
    for (const Row &row : m_rows)
        if (row.screen && !row.left) screens.append(row.screen);
    return screens;
}

int ScreenList::rowOf(const ViewController *screen) const
{
    for (int row = 0; row < m_rows.size(); ++row)
        if (m_rows[row].screen == screen) return row;
    return -1;
}

void ScreenList::drop(const ViewController *screen, bool onlyIfLeft)
{
    const int row = rowOf(screen);
    if (row < 0 || (onlyIfLeft && !m_rows[row].left)) return;
    beginRemoveRows({}, row, row);
    m_rows.removeAt(row);
    endRemoveRows();
}

QVariant ScreenList::data(const QModelIndex &index, int role) const
{
    if (!index.isValid() || index.row() >= m_rows.size()) return {};
    const Row &row = m_rows[index.row()];
    switch (role) {
    case Screen:
        return QVariant::fromValue(row.screen.data());
    case Entering:
        return int(row.entering);
    case Leaving:
        return int(row.leaving);
    default:
        return {};
    }
}

QHash<int, QByteArray> ScreenList::roleNames() const
{
    return {{Screen, "screen"}, {Entering, "entering"}, {Leaving, "leaving"}};
}
