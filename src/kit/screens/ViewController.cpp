/*
 * Settles who carries a screen, who owns it and whether it is seen. Carriers hand it over with
 * takenBy and givenUpBy, which change the owner only if the screen was free to be owned.
 * Appearance runs in two passes, beginAppearance and endAppearance, each going from a screen down
 * to those it shows; setAppeared does both at once, while a sliding transition lets time pass
 * between them.
 */
#include "ViewController.h"

#include "NavigationController.h"

#include <kit/Log.h>

ViewController::ViewController(const QString &viewFile, QObject *parent) : Viewable(viewFile, parent)
{
    QJSEngine::setObjectOwnership(&m_children, QJSEngine::CppOwnership);
}

ViewController::~ViewController()
{
    // The carrier strikes the screen from its list while this object can still answer givenUpBy.
    if (m_carrier) m_carrier->letGo(this);
    // Also those that a subclass carries in its own way: they are deleted when nothing is left of it to ask.
    const auto carried = childControllers() + findChildren<ViewController *>(Qt::FindDirectChildrenOnly);
    for (ViewController *screen : carried)
        if (screen->m_carrier == this) screen->m_carrier = nullptr;
}

void ViewController::setTitle(const QString &title)
{
    // The new value is stored before the comparison, so whoever hears the signal already reads it.
    if (std::exchange(m_title, title) != title) Q_EMIT titleChanged();
}

void ViewController::setFrame(const QRectF &frame)
{
    if (std::exchange(m_frame, frame) != frame) Q_EMIT frameChanged();
}

void ViewController::setHidden(bool hidden)
{
    if (std::exchange(m_hidden, hidden) != hidden) Q_EMIT hiddenChanged();
}

// Null also for a screen that the window carries, since PhoneWindow is a carrier but no
// ViewController.
ViewController *ViewController::parentController() const { return dynamic_cast<ViewController *>(m_carrier); }

NavigationController *ViewController::navigationController() const
{
    for (ViewController *carrier = parentController(); carrier; carrier = carrier->parentController())
        if (auto *navigation = qobject_cast<NavigationController *>(carrier)) return navigation;
    return nullptr;
}

bool ViewController::isOnTop() const
{
    const NavigationController *navigation = navigationController();
    return navigation && navigation->top() == this;
}

bool ViewController::isInFront() const
{
    // Climbs to the screen that the navigation controller carries itself, so a child counts as in
    // front when the screen it lies on is on top. Without a navigation controller the climb ends
    // at the outermost screen, and isOnTop is false there.
    const ViewController *screen = this, *navigation = navigationController();
    while (screen && screen->parentController() != navigation) screen = screen->parentController();
    return screen && screen->isOnTop();
}

void ViewController::takenBy(ScreenCarrier *carrier, QObject *owner)
{
    // A screen is free if it has no parent, or if its parent is only the carrier that owned it so
    // far. Clearing m_owned here also keeps the former carrier's givenUpBy, reached through letGo,
    // from finishing a screen that is just moving.
    const bool free = std::exchange(m_owned, false) || !parent();
    if (m_carrier && m_carrier != carrier) m_carrier->letGo(this);
    m_carrier = carrier;
    keep();
    // A screen with a parent of its own is carried but stays with that parent.
    if (!free) return;
    setParent(owner);
    m_owned = true;
}

void ViewController::givenUpBy(ScreenCarrier *carrier)
{
    if (m_carrier != carrier) return;
    m_carrier = nullptr;
    if (!std::exchange(m_owned, false)) return;
    setParent(nullptr);
    finish();
}

void ViewController::leaveCarrier()
{
    if (m_carrier) m_carrier->letGo(this);
}

void ViewController::addChild(ViewController *child, ScreenList::Slide slide)
{
    child->takenBy(this, this);
    m_children.append(child, slide);
    showChildren();
    // The child starts in the state of its parent; under one that has not appeared it waits for
    // the parent's own calls.
    child->setAppeared(m_appeared);
}

// A view that has no place for children of its own gets one over all that it shows.
void ViewController::showChildren()
{
    QQuickItem *view = existingItem();
    if (!view || m_children.rowCount() == 0) return;
    const auto items = view->childItems();
    for (const QQuickItem *item : items)
        if (item->objectName() == u"children") return;
    QQmlComponent component(qmlEngine(view), QUrl(u"qrc:/qml/News/Kit/ChildLayer.qml"_s));
    const QVariantMap properties{{u"screens"_s, QVariant::fromValue(&m_children)},
                                 {u"parent"_s, QVariant::fromValue(view)},
                                 {u"z"_s, 1000}};
    // The parent property places the layer in the scene; setParent makes the view its owner.
    if (QObject *layer = component.createWithInitialProperties(properties))
        layer->setParent(view);
    else
        qCWarning(moduleLog, "%s", qPrintable(component.errorString()));
}

void ViewController::removeChild(ViewController *child, ScreenList::Slide slide)
{
    if (!m_children.contains(child)) return;
    m_children.remove(child, slide);
    child->setAppeared(false);
    child->givenUpBy(this);
}

void ViewController::loadView()
{
    // The mark is set before the call, so viewDidLoad runs once even if it leads back here.
    if (!std::exchange(m_loaded, true)) viewDidLoad();
}

void ViewController::readAhead(QQmlEngine *engine) const
{
    Viewable::readAhead(engine);
    const auto shown = shownScreens();
    for (const ViewController *screen : shown) screen->readAhead(engine);
}

void ViewController::beginAppearance(bool appearing)
{
    if (std::exchange(m_appearing, appearing) == appearing) return;
    if (appearing) loadView();
    appearing ? viewWillAppear() : viewWillDisappear();
    // Asked after the hook, so that a screen which viewWillAppear has just added is told as well.
    const auto shown = shownScreens();
    for (ViewController *screen : shown) screen->beginAppearance(appearing);
}

void ViewController::endAppearance()
{
    // Catches up with the last beginAppearance. If an unseen screen is told true and then false
    // before this call, both flags are false and neither viewDidAppear nor viewDidDisappear runs.
    if (std::exchange(m_appeared, m_appearing) == m_appearing) return;
    m_appeared ? viewDidAppear() : viewDidDisappear();
    Q_EMIT appearedChanged();
    const auto shown = shownScreens();
    for (ViewController *screen : shown) screen->endAppearance();
}

void ViewController::setAppeared(bool appeared)
{
    beginAppearance(appeared);
    endAppearance();
}
