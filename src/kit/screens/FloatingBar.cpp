/*
 * Keeps a small screen floating just above whatever bars stand at the foot of the window. Once the
 * screen has appeared, watch() ties look() to the window's frames. look() climbs over the bars to
 * find the floor, decides whether the screen must hide, and lets sitOn() move it there. It also
 * gives Foot a function that tells how much room an item must leave for the floating screen.
 */
#include "FloatingBar.h"
#include "Foot.h"
#include "PhoneWindow.h"

#include <QQuickWindow>
#include <kit/device/Device.h>

namespace {

constexpr double floatingGap = 6;
constexpr int floatingMoveTime = 200;

bool hasFoot(const QQuickItem *item, bool (Foot::*role)() const)
{
    const Foot *foot = Foot::of(item);
    return foot && (foot->*role)();
}

// The item itself, or the nearest one that holds it.
const QQuickItem *holderWithFoot(const QQuickItem *item, bool (Foot::*role)() const)
{
    while (item && !hasFoot(item, role)) item = item->parentItem();
    return item;
}

// Centred across the device's screen, with the gap below: a height of 50 on a floor at 800 gives a
// top edge at 744.
QRectF frameOn(double floor, const QSizeF &size)
{
    return {
        QPointF((Device::values().screen.width() - size.width()) / 2, floor - floatingGap - size.height()),
        size};
}

} // namespace

FloatingBar::FloatingBar(ViewController *screen, const QSizeF &size) : m_screen(screen), m_size(size)
{
    m_move.setDuration(floatingMoveTime);
    m_move.setEasingCurve(QEasingCurve::OutCubic);
    connect(&m_move, &QVariantAnimation::valueChanged, screen,
            [screen](const QVariant &frame) { screen->setFrame(frame.toRectF()); });
    connect(screen, &ViewController::appearedChanged, this, &FloatingBar::watch);
    connect(screen, &QObject::destroyed, this, &FloatingBar::watch);
}

void FloatingBar::show(PhoneWindow *window)
{
    if (!m_screen || m_screen->carrier()) return;
    m_window = window;
    // Without a former floor, the first one found is taken at once instead of being glided to.
    m_floor.reset();
    m_move.stop();
    m_screen->setFrame(frameOn(Device::values().screen.height(), m_size));
    window->lay(m_screen, ScreenList::Slide::Fade);
}

void FloatingBar::setAside(bool aside)
{
    m_aside = aside;
    if (m_screen) m_screen->setHidden(m_aside || m_keptOut);
}

// Whatever changes at the foot is drawn, so a look before each frame misses nothing and costs nothing at
// rest.
void FloatingBar::watch()
{
    // This runs at each change of appearance, so the former connection must go first, or look()
    // would run several times a frame.
    disconnect(m_frames);
    const QQuickItem *item = m_screen && m_screen->hasAppeared() ? m_screen->existingItem() : nullptr;
    if (!item || !item->window()) return Foot::leaveRoom([](const QQuickItem *) { return 0; });
    m_frames = connect(item->window(), &QQuickWindow::afterAnimating, this, &FloatingBar::look);
    look();
}

void FloatingBar::look()
{
    const QQuickItem *own = m_screen ? m_screen->existingItem() : nullptr;
    if (!own || !own->window()) return;
    Foot::leaveRoom([this](const QQuickItem *item) { return roomIn(item); });

    QQuickItem *all = own->window()->contentItem();
    double floor = all->height();
    const auto seenAboveFloor = [&] { return topmostAt(all, {all->width() / 2, floor - 1}); };
    const QQuickItem *seen = seenAboveFloor();
    // Bars may be stacked: with one whose top is at 750 the floor becomes 750, and the next look
    // is at 749. Going up by at least one each round keeps the loop from standing still on a bar
    // that reports a lower top.
    while (const QQuickItem *bar = holderWithFoot(seen, &Foot::isBar)) {
        floor = qMin(floor - 1, bar->mapToScene({0, 0}).y());
        seen = seenAboveFloor();
    }
    // Under a later overlay, what is seen says nothing about the foot beneath, so place and
    // visibility stay as they were.
    if (!floatsOver(seen)) return;
    m_keptOut = holderWithFoot(seen, &Foot::isKeptFree);
    // Passing the present value again applies the new m_keptOut without changing what the caller
    // of setAside() wanted.
    setAside(m_aside);
    if (!m_screen->isHidden()) sitOn(floor);
}

void FloatingBar::sitOn(double floor)
{
    const std::optional<double> before = std::exchange(m_floor, floor);
    // look() comes here with each frame, and an unchanged floor must not restart a move under way.
    if (before == floor) return;
    if (!before) return m_screen->setFrame(frameOn(floor, m_size));
    // Starting from the present frame lets a floor that changes in mid-move be followed without a
    // jump.
    const QRectF now = m_screen->frame();
    m_move.stop();
    m_move.setKeyValues({{0, now}, {1, frameOn(floor, m_size)}});
    m_move.start();
}

// The bar or the screen that is seen at a point of the window.
QQuickItem *FloatingBar::topmostAt(QQuickItem *item, const QPointF &point) const
{
    const auto *host = qobject_cast<const ViewHost *>(item);
    // The floating screen itself is skipped, or it would hide what lies beneath it from the
    // search.
    if (!item->isVisible() || (host && host->controller() == m_screen)) return nullptr;
    const bool within = item->contains(item->mapFromScene(point));
    // Children of a plain item may reach beyond it, so only a screen or a clipping item ends the
    // search here.
    if (!within && (host || item->clip())) return nullptr;
    QList<QQuickItem *> children = item->childItems();
    // Siblings are painted by z and, where that is equal, in their own order. The stable sort
    // keeps this, and walking backwards meets the topmost first.
    if (!std::ranges::is_sorted(std::as_const(children), {}, &QQuickItem::z))
        std::ranges::stable_sort(children, {}, &QQuickItem::z);
    for (auto child = children.crbegin(); child != children.crend(); ++child)
        if (QQuickItem *found = topmostAt(*child, point)) return found;
    // An item that is neither a screen nor marked with a Foot is seen through, and the search goes
    // on behind it.
    return within && (host || Foot::of(item)) ? item : nullptr;
}

bool FloatingBar::floatsOver(const QQuickItem *item) const
{
    const QList<ViewController *> overlays = m_window->overlays();
    // If the screen is not among the overlays, the index is -1 and the list is taken from 0, so
    // each overlay counts as later.
    for (const ViewController *later : overlays.mid(overlays.indexOf(m_screen) + 1)) {
        const QQuickItem *view = later->existingItem();
        if (view && view->parentItem() &&
            (item == view->parentItem() || view->parentItem()->isAncestorOf(item)))
            return false;
    }
    return true;
}

double FloatingBar::roomIn(const QQuickItem *item) const
{
    // The search for a cleared holder begins at the parent, so an item's own mark does not take
    // away its room. Otherwise a height of 50 asks for 62, a gap above and one below.
    if (!item || !floatsOver(item) || holderWithFoot(item->parentItem(), &Foot::isCleared)) return 0;
    return m_size.height() + 2 * floatingGap;
}
