#pragma once

#include <QString>

// Which columns have news that the reader has not seen. The marks last for this run of the app; the red
// points behind them are kept.
namespace ColumnMarks {

void set(const QString &partId, const QString &firstPartId);
bool has(const QString &partId);
// The reader has the column's present items before him: its mark and its red point go, and everybody who
// shows one is told.
void clear(const QString &partId, const QString &firstPartId);

} // namespace ColumnMarks
