/*
 * Keeps a map from each item to the Foot attached to it, so that C++ can look one up without
 * creating it.
 */
#include "Foot.h"

#include <QHash>

namespace {

QHash<const QObject *, Foot *> &feet()
{
    static QHash<const QObject *, Foot *> byItem;
    return byItem;
}

} // namespace

Foot::Foot(QObject *item) : QObject(item) { feet().insert(item, this); }

Foot::~Foot() { feet().remove(parent()); }

const Foot *Foot::of(const QQuickItem *item) { return feet().value(item); }

void Foot::leaveRoom(const std::function<double(const QQuickItem *)> &roomFor)
{
    // Items come and go while their lists make room.
    const QList<const QObject *> items = feet().keys();
    for (const QObject *item : items) {
        Foot *foot = feet().value(item);
        // An item destroyed meanwhile has taken its Foot out of the map, so its stale pointer is
        // skipped before the cast.
        if (!foot) continue;
        const double room = roomFor(qobject_cast<const QQuickItem *>(item));
        if (std::exchange(foot->m_room, room) != room) Q_EMIT foot->roomChanged();
    }
}
