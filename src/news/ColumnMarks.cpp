/*
 * Keeps the marks for unseen news in the dictionary that UserControl hands out by reference, so a
 * change here acts on the shared state. For has() the presence of a key counts, not its value.
 */
#include "ColumnMarks.h"

#include <core/UserControl.h>
#include <kit/NotificationCenter.h>

namespace {

QString key(const QString &partId) { return QStringLiteral("KeyPart") + partId; }

QVariantMap &marks() { return UserControl::loadNetDataStatusDictionary(); }

} // namespace

namespace ColumnMarks {

void set(const QString &partId, const QString &firstPartId)
{
    if (!firstPartId.isEmpty()) marks()[key(firstPartId)] = QStringLiteral("2");
    if (!partId.isEmpty()) marks()[key(partId)] = QStringLiteral("1");
}

bool has(const QString &partId) { return marks().contains(key(partId)); }

void clear(const QString &partId)
{
    marks().remove(key(partId));
    NotificationCenter::instance().post(QStringLiteral("RemoveUpdatePart"), partId);
}

void settle(const QString &firstPartId, const QStringList &partIds)
{
    // An empty list counts as no marks left, so the first part's mark goes then too.
    if (std::none_of(partIds.begin(), partIds.end(), has)) marks().remove(key(firstPartId));
}

} // namespace ColumnMarks
