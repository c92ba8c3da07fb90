#pragma once

#include <QDateTime>
#include <QString>

namespace platform {

// The same name always gives the same id, so that stored articles and marks stay valid.
QString idOf(const QString &name);
// An id that nobody has had or can guess.
QString newId();
// "/Date(1413463878483+0800)/"
QString dateText(const QDateTime &moment);
// The milliseconds of such a text; -1 when it holds none.
qint64 dateNumber(const QString &text);
// Numbers that vary from item to item and stay the same.
int spread(int number, int below);

} // namespace platform
