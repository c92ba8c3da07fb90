/*
 * Holds a centre screen and an optional left one, and tells which of them are on show. Both are
 * taken over in the constructor and given up in the destructor or through letGo().
 */
#include "DrawerController.h"

DrawerController::DrawerController(ViewController *center, ViewController *left, QObject *parent)
    : ViewController(u"News/Kit/DrawerView.qml"_s, parent), m_center(center), m_left(left)
{
    center->takenBy(this, this);
    if (left) left->takenBy(this, this);
}

DrawerController::~DrawerController()
{
    // Both members are emptied before either screen is told, so a call back into the drawer finds
    // neither.
    for (const auto &screen : {std::exchange(m_center, nullptr), std::exchange(m_left, nullptr)})
        if (screen) screen->givenUpBy(this);
}

void DrawerController::setLeftWidth(int width)
{
    if (std::exchange(m_leftWidth, width) != width) Q_EMIT widthChanged();
}

void DrawerController::setOpen(bool open)
{
    if (!m_left || m_open == open) return;
    m_open = open;
    Q_EMIT openChanged();
    // An open drawer that has not itself appeared does not make its left screen appear.
    m_left->setAppeared(open && hasAppeared());
}

void DrawerController::letGo(ViewController *screen)
{
    if (screen == m_center)
        m_center = nullptr;
    else if (screen == m_left)
        m_left = nullptr;
    else
        return removeChild(screen);
    // The member is already empty by now, so the drawer no longer counts the screen as its own.
    screen->givenUpBy(this);
}

QList<ViewController *> DrawerController::shownScreens() const
{
    QList<ViewController *> shown = childControllers();
    if (m_center) shown.prepend(m_center);
    if (m_left && m_open) shown.append(m_left);
    return shown;
}
