#include "KeyGuard.h"

#include "PhoneWindow.h"

#include <QQuickView>
#include <algorithm>

namespace {

bool liesOver(const QQuickItem *sibling, const QQuickItem *item)
{
    if (sibling->z() != item->z()) return sibling->z() > item->z();
    const auto siblings = item->parentItem()->childItems();
    return std::ranges::find(siblings, sibling) > std::ranges::find(siblings, item);
}

// Whether the item is a screen that stands at this place, or has one.
bool hasScreenAt(const QQuickItem *item, const QPointF &place)
{
    const bool isThere = item->contains(item->mapFromScene(place));
    if (!item->isVisible() || (item->clip() && !isThere)) return false;
    const auto *host = qobject_cast<const ViewHost *>(item);
    if (isThere && host && host->controller() && host->controller()->existingItem()) return true;
    return std::ranges::any_of(item->childItems(),
                               [&](const QQuickItem *child) { return hasScreenAt(child, place); });
}

// Of the part that is not clipped away. What is scrolled out of sight counts as a whole: it comes back when
// somebody writes there.
QPointF middleOf(const QQuickItem *item)
{
    while (item->size().isEmpty() && item->parentItem()) item = item->parentItem();
    const QRectF whole = item->mapRectToScene(item->boundingRect());
    QRectF shown = whole;
    for (const QQuickItem *around = item->parentItem(); around; around = around->parentItem())
        if (around->clip() || !around->parentItem()) shown &= around->mapRectToScene(around->boundingRect());
    return shown.isEmpty() ? whole.center() : shown.center();
}

bool isInSight(const QQuickItem *item)
{
    const QPointF middle = middleOf(item);
    for (const QQuickItem *part = item; part->parentItem(); part = part->parentItem())
        for (const QQuickItem *sibling : part->parentItem()->childItems())
            if (sibling != part && liesOver(sibling, part) && hasScreenAt(sibling, middle)) return false;
    return item->isVisible();
}

bool isInAnAlert(const QQuickItem *item)
{
    while (item && item->objectName() != u"alerts") item = item->parentItem();
    return item;
}

} // namespace

KeyGuard::KeyGuard(QQuickView *window, const PhoneWindow *phone) : QObject(window), m_phone(phone)
{
    window->installEventFilter(this);
    connect(window, &QQuickView::activeFocusItemChanged, this,
            [this, window] { follow(window->activeFocusItem()); });
}

void KeyGuard::follow(QQuickItem *focus)
{
    if (m_focus) m_focus->removeEventFilter(this);
    m_focus = focus;
    if (focus) focus->installEventFilter(this);
}

bool KeyGuard::mayWrite() const
{
    if (const Alert *alert = Alert::current()) return alert->fieldCount() > 0 && isInAnAlert(m_focus);
    return !m_focus || (!m_phone->isHeldAt(middleOf(m_focus)) && isInSight(m_focus));
}

// Tab leads out from under a screen, and from an alert's field to the next one.
bool KeyGuard::holdsBack(const QKeyEvent &key) const
{
    const bool movesOn = key.key() == Qt::Key_Tab || key.key() == Qt::Key_Backtab;
    if (!movesOn) return !mayWrite();
    if (const Alert *alert = Alert::current()) return alert->fieldCount() == 0;
    return m_focus && m_phone->isHeldAt(middleOf(m_focus));
}

// An input method goes straight to the field; what it has begun there in sight it may end.
bool KeyGuard::eventFilter(QObject *receiver, QEvent *event)
{
    if (event->type() == QEvent::InputMethod)
        return receiver->property("preeditText").toString().isEmpty() && !mayWrite();
    if (event->type() != QEvent::KeyPress || receiver == m_focus) return false;
    const auto &key = *static_cast<QKeyEvent *>(event);
    const bool isHeldBack = holdsBack(key);
    const bool confirms = key.key() == Qt::Key_Return || key.key() == Qt::Key_Enter;
    // Return answers an alert that leaves no choice.
    if (Alert *alert = Alert::current(); alert && alert->fieldCount() == 0 && alert->buttons().size() == 1)
        if (confirms && !key.isAutoRepeat()) alert->press(0);
    return isHeldBack;
}
