/*
 * Keeps the marks in a dictionary that UserControl hands out by reference, so changes here go
 * straight into it. has() looks for the key alone, whatever its value.
 */
#include "ColumnMarks.h"

#include <core/state/Notifications.h>
#include <core/state/UserControl.h>
#include <kit/NotificationCenter.h>

namespace {

QString key(const QString &partId) { return u"KeyPart"_s + partId; }

QVariantMap &marks() { return UserControl::loadNetDataStatusDictionary(); }

} // namespace

namespace ColumnMarks {

void set(const QString &partId, const QString &firstPartId)
{
    if (!firstPartId.isEmpty()) marks()[key(firstPartId)] = u"2"_s;
    // Written second, so "1" stands when both ids are the same.
    if (!partId.isEmpty()) marks()[key(partId)] = u"1"_s;
}

bool has(const QString &partId) { return marks().contains(key(partId)); }

void clear(const QString &partId)
{
    marks().remove(key(partId));
    NotificationCenter::instance().post(Notifications::removeUpdatePart, partId);
}

void settle(const QString &firstPartId, const QStringList &partIds)
{
    // An empty list counts as no marks left.
    if (std::none_of(partIds.begin(), partIds.end(), has)) marks().remove(key(firstPartId));
}

} // namespace ColumnMarks
