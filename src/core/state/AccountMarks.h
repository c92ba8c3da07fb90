#pragma once

#include <QVariant>

// Small values that are kept in the user defaults under an account's name or a user's id. Both come from
// outside, and a name that the app itself uses as a key has no mark: it reads as absent, and storing one does
// nothing.
namespace AccountMarks {

bool canMark(const QString &name);
// Invalid when there is none.
QVariant mark(const QString &name);
// An invalid value removes the mark.
void setMark(const QString &name, const QVariant &value);

} // namespace AccountMarks
