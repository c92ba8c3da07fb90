/*
 * Moves screens on and off a stack and hands each change on in a fixed order: first the list, then
 * the signal for the view, then the appearance calls for the screens before and after. With an
 * animation and a built view, the second half of those calls waits until transitionEnded is
 * called.
 */
#include "NavigationController.h"

NavigationController::NavigationController(ViewController *root, QObject *parent)
    : ViewController(u"News/Kit/NavigationView.qml"_s, parent)
{
    root->takenBy(this, this);
    m_screens.append(root);
}

NavigationController::~NavigationController()
{
    const auto screens = std::exchange(m_screens, {});
    for (ViewController *screen : screens) screen->givenUpBy(this);
}

void NavigationController::push(ViewController *screen, bool animated)
{
    if (m_screens.contains(screen)) return;
    screen->takenBy(this, this);
    ViewController *before = top();
    m_screens.append(screen);
    Q_EMIT pushed(screen, animated);
    changeTop(before, screen, animated);
}

void NavigationController::pop(bool animated)
{
    if (m_screens.size() > 1) popTo(m_screens[m_screens.size() - 2], animated);
}

void NavigationController::popTo(ViewController *screen, bool animated)
{
    // An unknown screen has index -1 and so depth 0. With four screens and the second as the
    // target, depth is 2 and the last two go.
    const qsizetype depth = m_screens.indexOf(screen) + 1;
    if (depth == 0 || depth == m_screens.size()) return;
    const QPointer<ViewController> before = top();
    const QList<ViewController *> gone = m_screens.mid(depth);
    m_screens.resize(depth);
    Q_EMIT popped(int(depth), animated);
    changeTop(before, screen, animated);
    for (ViewController *former : gone) former->givenUpBy(this);
}

void NavigationController::letGo(ViewController *screen)
{
    const qsizetype at = m_screens.indexOf(screen);
    // A screen that is not on the stack may still lie over this controller as a child.
    if (at < 0) return removeChild(screen);
    if (at > 0 && screen == top()) return pop(false);
    m_screens.removeAt(at);
    screen->givenUpBy(this);
}

void NavigationController::changeTop(ViewController *before, ViewController *now, bool animated)
{
    // A transition still under way is ended first; its two screens would otherwise be overwritten
    // below and miss their endAppearance.
    transitionEnded();
    if (!hasAppeared()) return;
    m_leaving = before;
    m_arriving = now;
    before->beginAppearance(false);
    now->beginAppearance(true);
    // Without an animation or a view there is no sliding to wait for.
    if (!animated || !existingItem()) transitionEnded();
}

void NavigationController::transitionEnded()
{
    // Both pointers are emptied before the calls, so a transitionEnded that comes from within them
    // finds nothing to end again.
    const auto leaving = std::exchange(m_leaving, nullptr), arriving = std::exchange(m_arriving, nullptr);
    if (leaving) leaving->endAppearance();
    if (arriving) arriving->endAppearance();
}

QList<ViewController *> NavigationController::shownScreens() const
{
    QList<ViewController *> shown = childControllers();
    if (top()) shown.prepend(top());
    return shown;
}

QQmlListProperty<ViewController> NavigationController::stack()
{
    return {
        this, &m_screens,
        [](auto *list) { return static_cast<QList<ViewController *> *>(list->data)->size(); },
        [](auto *list, qsizetype at) { return static_cast<QList<ViewController *> *>(list->data)->at(at); }};
}
