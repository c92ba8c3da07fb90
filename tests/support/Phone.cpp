#include "Phone.h"

#include <QAccessible>
#include <QDir>
#include <QTest>

namespace {

bool isCalled(const QQuickItem *item, const QString &name)
{
    if (item->objectName() == name) return true;
    const QVariant text = item->property("text");
    return text.typeId() == QMetaType::QString && text.toString() == name;
}

QQuickItem *topmost(QQuickItem *item, const QString &name)
{
    if (!item->isVisible() || item->opacity() == 0) return nullptr;
    QList<QQuickItem *> children = item->childItems();
    std::stable_sort(children.begin(), children.end(), [](auto *a, auto *b) { return a->z() < b->z(); });
    for (auto child = children.rbegin(); child != children.rend(); ++child)
        if (QQuickItem *found = topmost(*child, name)) return found;
    return isCalled(item, name) && item->width() > 0 && item->height() > 0 ? item : nullptr;
}

bool isWithin(const QQuickItem *window, const QQuickItem *item)
{
    const QRectF place = item->mapRectToScene({0, 0, item->width(), item->height()});
    return place.intersects({0, 0, window->width(), window->height()});
}

} // namespace

Phone::Phone(PhoneWindow *window)
    : m_own(window ? nullptr : new PhoneWindow), m_window(window ? window : m_own.get())
{
    open();
}

Phone::Phone(ViewController *root) : m_own(new PhoneWindow), m_window(m_own.get())
{
    m_window->setRoot(root);
    open();
}

Phone::~Phone() { m_view.reset(); }

void Phone::open()
{
    m_view.reset(m_window->makeView());
    m_view->show();
    m_window->makeKeyAndVisible();
    if (!QTest::qWaitForWindowExposed(m_view.get())) qWarning("the window does not show");
}

QQuickItem *Phone::item(const QString &name) const
{
    QQuickItem *found = topmost(m_view->contentItem(), name);
    return found && isWithin(m_view->contentItem(), found) ? found : nullptr;
}

bool Phone::sees(const QString &name)
{
    return QTest::qWaitFor([&] { return item(name) != nullptr; });
}

bool Phone::losesSight(const QString &name)
{
    return QTest::qWaitFor([&] { return item(name) == nullptr; });
}

bool Phone::holds(const QString &name)
{
    constexpr int steady = 6; // looks in a row, each some 10 ms after the last
    QPointF last(-1, -1);
    int looks = 0;
    return QTest::qWaitFor([&] {
        const QQuickItem *thing = item(name);
        const QPointF now =
            thing ? thing->mapToScene({thing->width() / 2, thing->height() / 2}) : QPointF(-1, -1);
        looks = std::exchange(last, now) == now ? looks + 1 : 0;
        return thing && m_view->contentItem()->contains(now) && looks >= steady;
    });
}

bool Phone::tap(const QString &name)
{
    if (!holds(name)) return false;
    const QQuickItem *thing = item(name);
    const QPointF middle = thing->mapToScene({thing->width() / 2, thing->height() / 2});
    QTest::mouseClick(m_view.get(), Qt::LeftButton, {}, middle.toPoint());
    return true;
}

bool Phone::type(const QString &name, const QString &text)
{
    if (!tap(name)) return false;
    for (const QChar character : text)
        QTest::sendKeyEvent(QTest::Click, m_view.get(), Qt::Key_unknown, QString(character), {});
    return true;
}

void Phone::swipe(int dx, int dy)
{
    const QPoint middle(m_view->width() / 2, m_view->height() / 2);
    swipe(middle - QPoint(dx, dy) / 2, middle + QPoint(dx, dy) / 2);
}

void Phone::swipe(const QPoint &from, const QPoint &to)
{
    constexpr int steps = 12;
    QTest::mousePress(m_view.get(), Qt::LeftButton, {}, from);
    for (int step = 1; step <= steps; ++step) {
        QTest::mouseMove(m_view.get(), from + (to - from) * step / steps);
        QTest::qWait(8);
    }
    QTest::mouseRelease(m_view.get(), Qt::LeftButton, {}, to);
}

QImage Phone::picture(const QString &name)
{
    const QImage image = m_view->grabWindow();
    if (name.isEmpty()) return image;
    QDir().mkpath(QStringLiteral("pictures"));
    if (!image.save(QStringLiteral("pictures/%1.png").arg(name)))
        qWarning("could not save the picture %s", qPrintable(name));
    return image;
}
