/*
 * Keeps the screens of a window, one root and a list of overlays, and tells each when it appears
 * or disappears. m_visible decides the moment: screens set before makeKeyAndVisible appear during
 * that call, later ones as soon as they are set or laid. What was taken with takenBy is handed
 * back with givenUpBy.
 */
#include "PhoneWindow.h"

#include "Device.h"
#include "ImageStore.h"

#include <QQuickAsyncImageProvider>
#include <QQuickView>

namespace {

QPointer<PhoneWindow> keyWindow;

} // namespace

PhoneWindow::PhoneWindow(QObject *parent) : QObject(parent)
{
    // QML must not take these objects for its own and delete them; two of them are members of this
    // window.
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
    // A QPointer, because listeners to the signal or to the change of appearance may destroy the
    // old root before it is given up.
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
    // A screen that is no longer laid here is ignored, so it is not given up twice.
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

QQuickView *PhoneWindow::makeView()
{
    auto *view = new QQuickView;
    view->engine()->addImportPath(QStringLiteral("qrc:/qml"));
    view->engine()->addImageProvider(QStringLiteral("web"), ImageStore::instance().makeProvider());
    view->setResizeMode(QQuickView::SizeRootObjectToView);
    view->setColor(Qt::white);
    view->resize(Device::values().screen);
    // Has to come before setSource, which creates the root object with these values.
    view->setInitialProperties({{QStringLiteral("phone"), QVariant::fromValue(this)}});
    view->setSource(QUrl(QStringLiteral("qrc:/qml/News/Kit/PhoneView.qml")));
    return view;
}
