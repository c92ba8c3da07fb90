/*
 * Collects a reset callback from each theme whose doors are first opened; closing runs them all.
 */
#include "Doors.h"

namespace {

QList<std::function<void()>> &emptiers()
{
    static QList<std::function<void()>> ofEachTheme;
    return ofEachTheme;
}

} // namespace

void Doors::whenClosed(std::function<void()> empty) { emptiers().append(std::move(empty)); }

void Doors::closeAll()
{
    for (const auto &empty : std::as_const(emptiers())) empty();
}
