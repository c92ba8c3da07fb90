/*
 * Carries one root and a list of overlays and passes the window's own visibility on to them. A
 * screen that comes in is taken, stored and then told whether it is seen; one that leaves is taken
 * out, told that it disappeared and given up last. Screens added before makeKeyAndVisible wait for
 * it to let them appear.
 */
#include "PhoneWindow.h"

#include "KeyGuard.h"

#include <QGuiApplication>
#include <QQuickView>
#include <kit/device/Device.h>
#include <kit/dialogs/DoubleClickGuard.h>

namespace {

QPointer<PhoneWindow> keyWindow;

} // namespace

PhoneWindow::PhoneWindow(QObject *parent) : QObject(parent)
{
    // The two lists are members of the window, so the QML engine must never delete them.
    for (QObject *object : std::initializer_list<QObject *>{this, &m_overlays, &m_huds})
        QJSEngine::setObjectOwnership(object, QJSEngine::CppOwnership);
}

PhoneWindow::~PhoneWindow()
{
    setRoot(nullptr);
    const auto screens = overlays();
    for (ViewController *screen : screens) remove(screen);
}

PhoneWindow *PhoneWindow::key() { return keyWindow; }

void PhoneWindow::makeKeyAndVisible()
{
    keyWindow = this;
    m_visible = true;
    if (m_root) m_root->setAppeared(true);
    const auto screens = overlays();
    for (ViewController *screen : screens) screen->setAppeared(true);
}

void PhoneWindow::setRoot(ViewController *root)
{
    if (m_root == root) return;
    // The old root may be destroyed by what the signal or its disappearance sets off, so it is
    // checked again before each use.
    const QPointer<ViewController> before = m_root;
    if (root) root->takenBy(this, this);
    m_root = root;
    Q_EMIT rootChanged();
    if (before) before->setAppeared(false);
    if (root) root->setAppeared(m_visible);
    if (before) before->givenUpBy(this);
}

void PhoneWindow::lay(ViewController *screen, ScreenList::Slide slide)
{
    screen->takenBy(this, this);
    m_overlays.append(screen, slide);
    screen->setAppeared(m_visible);
}

void PhoneWindow::remove(ViewController *screen, ScreenList::Slide slide)
{
    // A screen that is already sliding out no longer counts as contained, so a second call does
    // not give it up twice.
    if (!m_overlays.contains(screen)) return;
    m_overlays.remove(screen, slide);
    screen->setAppeared(false);
    screen->givenUpBy(this);
}

void PhoneWindow::letGo(ViewController *screen)
{
    if (screen == m_root)
        setRoot(nullptr);
    else
        remove(screen);
}

bool PhoneWindow::isHeldAt(const QPointF &place) const
{
    return std::ranges::any_of(m_huds.huds(), [&](const Hud *hud) {
        return hud->isHolding() && hud->isInSight() && hud->holdsTapAt(place);
    });
}

QQuickView *PhoneWindow::makeView()
{
    auto *view = new QQuickView;
    new KeyGuard(view, this);
    new DoubleClickGuard(view);
    view->engine()->addImportPath(u"qrc:/qml"_s);
    view->setResizeMode(QQuickView::SizeRootObjectToView);
    view->setColor(Qt::white);
    view->resize(Device::values().screen);
    view->setMinimumSize(view->size());
    view->setMaximumSize(view->size());
    view->setTitle(QGuiApplication::applicationDisplayName());
    // This has to come before setSource, which creates the root object with these properties.
    view->setInitialProperties({{u"phone"_s, QVariant::fromValue(this)}});
    view->setSource(QUrl(u"qrc:/qml/News/Kit/PhoneView.qml"_s));
    return view;
}
