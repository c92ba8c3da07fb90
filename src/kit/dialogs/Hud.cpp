/*
 * Shows short messages and waiting signs as rows of a list model that belongs to the key window.
 * show() makes a Hud, lets an earlier message at the same place give way and then appends the new
 * one. hide() emits hidden(), on which the list drops the row, and leaves the deletion to the
 * event loop. The host is held weakly, so a flag set at the start remembers whether there was one.
 */
#include "Hud.h"

#include <kit/Clock.h>
#include <kit/screens/OnDisplay.h>

namespace {

HudList *keyList() { return PhoneWindow::key() ? PhoneWindow::key()->huds() : nullptr; }

// Of two messages at one place nobody could read either.
void makeRoomFor(const Hud &hud, const HudList &list)
{
    const auto isMessage = [](const Hud &shown) { return !shown.isWaiting() && shown.view().isEmpty(); };
    // A copy, for hide() takes the Hud out of the very list that is walked here.
    const auto earlier = list.huds();
    // Hosts play no part: a message at offset 0 removes another at 0 over a different screen,
    // while one at 40 stays.
    for (Hud *shown : earlier)
        if (isMessage(hud) && isMessage(*shown) && shown->offsetY() == hud.offsetY()) shown->hide();
}

} // namespace

Hud::Hud(const HudLook &look, ViewController *host) : m_look(look), m_host(host), m_hasHost(host)
{
    QJSEngine::setObjectOwnership(this, QJSEngine::CppOwnership);
}

Hud *Hud::show(const HudLook &look, ViewController *host)
{
    auto *hud = new Hud(look, host);
    if (host) hud->follow(host);
    if (HudList *list = keyList()) {
        // Before the append, else the new message would find itself in the list, at its own
        // offset, and hide.
        makeRoomFor(*hud, *list);
        list->append(hud);
    }
    if (look.lifetime > 0) hud->hideAfter(look.lifetime);
    return hud;
}

bool Hud::hideAll(ViewController *host)
{
    HudList *list = keyList();
    if (!list) return false;
    const auto huds = list->huds();
    bool any = false;
    for (Hud *hud : huds) {
        // m_host turns null when its screen is destroyed; m_hasHost still tells such a Hud from
        // one over the window.
        if (host ? hud->m_host != host : hud->m_hasHost) continue;
        if (!hud->view().isEmpty()) continue;
        hud->hide();
        any = true;
    }
    return any;
}

QStringList Hud::texts()
{
    QStringList texts;
    if (HudList *list = keyList())
        for (const Hud *hud : list->huds()) texts.append(hud->text());
    return texts;
}

ViewController *Hud::host() const { return m_host; }

// Queued, for a screen gets its place just after it is laid.
void Hud::follow(const ViewController *host)
{
    connect(host, &QObject::destroyed, this, &Hud::hide);
    connect(host, &ViewController::appearedChanged, this, &Hud::inSightChanged);
    if (!PhoneWindow::key()) return;
    const ScreenList *overlays = PhoneWindow::key()->overlayList();
    connect(overlays, &ScreenList::rowsInserted, this, &Hud::inSightChanged, Qt::QueuedConnection);
    connect(overlays, &ScreenList::rowsRemoved, this, &Hud::inSightChanged, Qt::QueuedConnection);
}

// A message is also read over a panel that covers its screen.
bool Hud::isInSight() const
{
    return !m_host || (m_look.waiting ? isOnDisplay(m_host) : m_host->hasAppeared());
}

bool Hud::holdsTapAt(const QPointF &place) const
{
    constexpr QRectF wayBack(0, 0, 50, 64);
    const QQuickItem *view = m_host ? m_host->existingItem() : nullptr;
    if (!m_look.canBeLeft) return true;
    if (wayBack.contains(place) || !isInSight()) return false;
    if (!view) return true;
    if (!view->isEnabled()) return false; // it has made room for a drawer
    const QPointF own = view->mapFromScene(place);
    const auto lies = [&](const ViewController *screen) {
        return !screen->isHidden() && screen->frame().contains(own);
    };
    // Held on the bare screen alone: a tap beside it, or within the frame of a child that is not
    // hidden, goes through.
    return view->contains(own) && std::ranges::none_of(m_host->childControllers(), lies);
}

void Hud::setText(const QString &text)
{
    if (std::exchange(m_look.text, text) != text) Q_EMIT textChanged();
}

void Hud::hide()
{
    // The signal comes first, so that the row is gone before the object is. On a second call
    // remove() finds no row and returns.
    Q_EMIT hidden();
    deleteLater();
}

void Hud::hideAfter(int milliseconds)
{
    Clock::after(milliseconds, this, [this] { hide(); });
}

void HudList::append(Hud *hud)
{
    hud->setParent(this);
    // First and last new row are the same: with two entries in the list, both are 2.
    beginInsertRows({}, int(m_huds.size()), int(m_huds.size()));
    m_huds.append(hud);
    endInsertRows();
    connect(hud, &Hud::hidden, this, [this, hud] { remove(hud); });
}

void HudList::remove(Hud *hud)
{
    const int row = int(m_huds.indexOf(hud));
    if (row < 0) return;
    beginRemoveRows({}, row, row);
    m_huds.removeAt(row);
    endRemoveRows();
}

QVariant HudList::data(const QModelIndex &index, int role) const
{
    const bool known = index.isValid() && index.row() < m_huds.size() && role == Qt::UserRole;
    return known ? QVariant::fromValue(m_huds[index.row()]) : QVariant();
}
