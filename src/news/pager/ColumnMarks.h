#pragma once

#include <QStringList>

// Which columns have news that the reader has not seen. The marks last for this run of the app.
namespace ColumnMarks {

void set(const QString &partId, const QString &firstPartId);
bool has(const QString &partId);
// The reader has the column's present items before him: its mark goes, and whoever keeps a red point for it
// is told.
void clear(const QString &partId);
// Takes a first-level column's mark when none of the columns below it has one any more.
void settle(const QString &firstPartId, const QStringList &partIds);

} // namespace ColumnMarks
