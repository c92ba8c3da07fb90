#pragma once

#include <QStringList>

// Which columns have news that nobody has seen, kept across runs of the app.
namespace RedPoints {

void count(const QString &partId, const QString &firstPartId);
// The first-level columns with such news in or below them.
QStringList pointedColumns();
// The reader has seen one column, or opened a first-level column with all below it.
void forget(const QString &partId);
void forgetAllBelow(const QString &firstPartId);

} // namespace RedPoints
