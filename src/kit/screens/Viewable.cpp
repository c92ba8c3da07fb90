#include "Viewable.h"

#include <kit/Log.h>

namespace {

// A view that moves gives up the keyboard first. Qt loses track of a focus that travels along, and no field
// in that view would ever get keys again.
void dropFocus(QQuickItem *item)
{
    item->setFocus(false);
    if (item->isFocusScope()) return;
    for (QQuickItem *child : item->childItems()) dropFocus(child);
}

} // namespace

Viewable::Viewable(const QString &viewFile, QObject *parent) : QObject(parent), m_viewFile(viewFile)
{
    QJSEngine::setObjectOwnership(this, QJSEngine::CppOwnership);
}

Viewable::~Viewable() { delete m_item; }

// Views go while all that they show is still there: the destructor comes too late for a subclass's members.
bool Viewable::event(QEvent *event)
{
    if (event->type() == QEvent::DeferredDelete) {
        delete m_item;
        for (Viewable *inner : findChildren<Viewable *>()) delete inner->m_item;
    }
    return QObject::event(event);
}

QQuickItem *Viewable::item(QQmlEngine *engine)
{
    if (m_item || m_viewFile.isEmpty()) return m_item;
    itemWanted();
    QQmlComponent component(engine, viewUrl());
    if (!component.isReady()) {
        qCWarning(moduleLog, "%s", qPrintable(component.errorString()));
        return nullptr;
    }
    QObject *made = component.createWithInitialProperties({{u"controller"_s, QVariant::fromValue(this)}});
    m_item = qobject_cast<QQuickItem *>(made);
    if (!m_item) return nullptr;
    QJSEngine::setObjectOwnership(m_item, QJSEngine::CppOwnership);
    // An item must not outlive its engine, which goes with the native window.
    if (engine->parent())
        connect(engine->parent(), &QObject::destroyed, m_item, [item = m_item] { delete item; });
    itemMade();
    return m_item;
}

void Viewable::renewItem()
{
    delete m_item;
    if (auto *host = qobject_cast<ViewHost *>(m_host)) host->show();
}

// The component stays, for the engine forgets files that nobody needs.
void Viewable::readAhead(QQmlEngine *engine) const
{
    if (!m_item && !m_viewFile.isEmpty())
        new QQmlComponent(engine, viewUrl(), QQmlComponent::Asynchronous, engine);
}

void Viewable::unhosted(QObject *host)
{
    if (m_host != host) return; // already moved on
    m_host = nullptr;
    if (m_finished) deleteLater();
}

void Viewable::finish()
{
    m_finished = true;
    if (!m_host) deleteLater();
}

ViewHost::ViewHost(QQuickItem *parent) : QQuickItem(parent) { setAcceptedMouseButtons(Qt::AllButtons); }

void ViewHost::setController(Viewable *controller)
{
    if (m_controller == controller) return;
    release();
    m_controller = controller;
    if (isComponentComplete()) show();
    Q_EMIT controllerChanged();
}

void ViewHost::componentComplete()
{
    QQuickItem::componentComplete();
    show();
}

void ViewHost::show()
{
    if (!m_controller) return;
    m_controller->hosted(this);
    m_item = m_controller->item(qmlEngine(this));
    if (!m_item) return;
    if (m_item->parentItem()) dropFocus(m_item);
    m_item->setParentItem(this);
    m_item->setPosition({0, 0});
    m_item->setSize(size());
}

void ViewHost::release()
{
    if (m_item && m_item->parentItem() == this) {
        dropFocus(m_item);
        m_item->setParentItem(nullptr);
    }
    m_item = nullptr;
    if (m_controller) m_controller->unhosted(this);
}

void ViewHost::geometryChange(const QRectF &now, const QRectF &before)
{
    QQuickItem::geometryChange(now, before);
    if (m_item && m_item->parentItem() == this) m_item->setSize(now.size());
}
