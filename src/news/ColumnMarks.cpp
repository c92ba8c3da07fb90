#include "ColumnMarks.h"

#include <core/UserControl.h>
#include <kit/NotificationCenter.h>

namespace {

QString key(const QString &partId) { return QStringLiteral("KeyPart") + partId; }

// Takes the column out of the kept red points; answers whether it was among them.
bool clearRedPoint(const QString &partId, const QString &firstPartId)
{
    QVariantMap points = UserControl::getAddRedNoti().value_or(QVariantMap());
    QVariantMap counts = points.value(QStringLiteral("PartId")).toMap();
    QVariantMap firsts = points.value(QStringLiteral("FirstPartId")).toMap();
    QVariantList unseen = firsts.value(firstPartId).toList();
    if (counts.remove(partId) + unseen.removeAll(partId) == 0) return false;
    if (unseen.isEmpty())
        firsts.remove(firstPartId);
    else
        firsts[firstPartId] = unseen;
    points[QStringLiteral("PartId")] = counts;
    points[QStringLiteral("FirstPartId")] = firsts;
    return UserControl::saveUserInfoToFile(points);
}

} // namespace

namespace ColumnMarks {

void set(const QString &partId, const QString &firstPartId)
{
    QVariantMap &status = UserControl::loadNetDataStatusDictionary();
    status[key(firstPartId)] = QStringLiteral("2");
    status[key(partId)] = QStringLiteral("1");
}

bool has(const QString &partId) { return UserControl::loadNetDataStatusDictionary().contains(key(partId)); }

void clear(const QString &partId, const QString &firstPartId)
{
    const bool marked = UserControl::loadNetDataStatusDictionary().remove(key(partId)) > 0;
    const bool counted = clearRedPoint(partId, firstPartId);
    if (!marked && !counted) return;
    const QVariantMap column{{QStringLiteral("PartId"), partId},
                             {QStringLiteral("FirstPartId"), firstPartId}};
    NotificationCenter::instance().post(QStringLiteral("RemoveUpdatePart"), column);
}

} // namespace ColumnMarks
