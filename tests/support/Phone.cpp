/*
 * Finds things in the window's tree of items as an eye would, and acts on them with mouse, wheel
 * and key events sent to the view. item() is the base: it walks the tree afresh at each call, so
 * its answer is good only until the event loop runs again. sees(), losesSight() and holds() poll
 * it through waitFor(), which turns the event loop between looks; tap() and type() build on them.
 * Swipes, wheel and press() act at once, without looking for a thing first.
 */
#include "Phone.h"

#include <QDir>
#include <QElapsedTimer>
#include <QJSValue>
#include <QTest>
#include <QTimer>
#include <algorithm>

namespace {

// The whole text has to match, case included. The accessible name sits on an attached object among
// the item's children, which is recognised by its class name.
bool isCalled(QQuickItem *item, const QString &name)
{
    if (item->objectName() == name) return true;
    const QVariant text = item->property("text");
    if (text.typeId() == QMetaType::QString && text.toString() == name) return true;
    for (const QObject *child : item->children())
        if (child->inherits("QQuickAccessibleAttached") && child->property("name") == name) return true;
    return false;
}

bool isOpaque(const QQuickItem *item)
{
    // A gradient is painted instead of the colour, so an opaque colour proves nothing then. Items
    // other than rectangles, images too, do not count as covers.
    return item->inherits("QQuickRectangle") && item->property("color").value<QColor>().alpha() == 255 &&
           !item->property("gradient").value<QJSValue>().isQObject();
}

// A list keeps the delegates of rows that have gone, to use them again. They count as visible, but are not
// drawn, and the list no longer finds them at their place.
bool isSpareDelegate(QQuickItem *item)
{
    // Rows are children of the list's content item, so the list is two parents up.
    QQuickItem *list = item->parentItem() ? item->parentItem()->parentItem() : nullptr;
    if (!list || !list->property("reuseItems").toBool() || item->size().isEmpty()) return false;
    // These lie beside the rows, but itemAt() does not return them, so they would pass for spare
    // ones.
    for (const char *other : {"headerItem", "footerItem", "highlightItem"})
        if (list->property(other).value<QQuickItem *>() == item) return false;
    const auto isListsMark = [](const QObject *child) { return child->inherits("QQuickItemViewAttached"); };
    if (std::ranges::none_of(item->children(), isListsMark)) return false;
    QQuickItem *drawn = nullptr;
    // Asks for the row at the item's middle: for y 100 and height 50 that is y 125. Nothing or
    // another row there means that this one is spare.
    QMetaObject::invokeMethod(list, "itemAt", Q_RETURN_ARG(QQuickItem *, drawn),
                              Q_ARG(qreal, item->x() + item->width() / 2),
                              Q_ARG(qreal, item->y() + item->height() / 2));
    return drawn != item;
}

// Looks at the window from above: what is clipped away, or lies wholly under something opaque, is not seen.
class Look
{
public:
    explicit Look(const QString &name) : m_name(name) {}

    // Goes from front to back and returns the first match, so children are asked before their
    // parent. m_covers grows on the way, so a Look serves one search only.
    QQuickItem *topmost(QQuickItem *item, QRectF clip, qreal opacity = 1)
    {
        // An item at 0.5 in a parent at 0.5 comes to 0.25: it can still be found, but only a
        // product of 1 lets it cover others.
        opacity *= item->opacity();
        if (!item->isVisible() || opacity == 0 || isSpareDelegate(item)) return nullptr;
        const QRectF place = item->mapRectToScene({0, 0, item->width(), item->height()}) & clip;
        const bool seen = !place.isEmpty() && !isCovered(place);
        if (item->clip()) clip = place;
        // Equal z keeps the order of the siblings, of which later ones are painted on top. Z
        // values 0, 1, 0 for A, B, C sort to A, C, B and are visited as B, C, A.
        QList<QQuickItem *> children = item->childItems();
        std::stable_sort(children.begin(), children.end(), [](auto *a, auto *b) { return a->z() < b->z(); });
        for (auto child = children.rbegin(); child != children.rend(); ++child)
            if (QQuickItem *found = topmost(*child, clip, opacity)) return found;
        // Added only after the children were asked, or a background would hide what stands on it.
        if (seen && opacity == 1 && isOpaque(item)) m_covers.append(place);
        return seen && isCalled(item, m_name) ? item : nullptr;
    }

private:
    // One cover has to hold the whole place; two that hide a half each do not count.
    bool isCovered(const QRectF &place) const
    {
        return std::any_of(m_covers.begin(), m_covers.end(),
                           [&](const QRectF &cover) { return cover.contains(place); });
    }

    QString m_name;
    QList<QRectF> m_covers;
};

// A loop that never sleeps while there is work: the web engine does one task a turn.
void letRun(int milliseconds)
{
    QEventLoop loop;
    QTimer::singleShot(milliseconds, Qt::PreciseTimer, &loop, &QEventLoop::quit);
    loop.exec();
    // The nested loop can leave deferred deletes undone, so they are carried out here.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
}

} // namespace

bool Phone::waitFor(const std::function<bool()> &condition)
{
#ifdef __SANITIZE_ADDRESS__ // makes everything several times slower
    constexpr int patience = 60'000;
#else
    constexpr int patience = 15'000;
#endif
    constexpr int pause = 10;
    const QDeadlineTimer deadline(patience);
    // The condition comes before the deadline, so it is tried at least once, and once more after
    // the last pause.
    while (!condition()) {
        if (deadline.hasExpired()) return false;
        letRun(pause);
    }
    return true;
}

// m_own stays empty for a window from outside, which has to outlive the phone. It is declared
// before m_window, whose value may come from it.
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

// The view goes while its window still lives, also when that belongs to the caller.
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
    return Look(name).topmost(m_view->contentItem(), QRectF(QPointF(), m_view->size()));
}

bool Phone::sees(const QString &name)
{
    return waitFor([&] { return item(name) != nullptr; });
}

bool Phone::losesSight(const QString &name)
{
    return waitFor([&] { return item(name) == nullptr; });
}

bool Phone::holds(const QString &name)
{
    constexpr int steady = 6; // looks in a row, each some 10 ms after the last
    QPointF last(-1, -1);
    int looks = 0;
    return waitFor([&] {
        const QQuickItem *thing = item(name);
        const QPointF now =
            thing ? thing->mapToScene({thing->width() / 2, thing->height() / 2}) : QPointF(-1, -1);
        // The first sight of a thing sets looks to 0, and six more at the same middle must follow:
        // one that appears at (100, 200) and stays passes at the seventh look. A move starts the
        // count again. While the thing is missing the count grows too, but the test of thing below
        // refuses it.
        looks = std::exchange(last, now) == now ? looks + 1 : 0;
        // Something named slide in sight holds this back, even when the thing itself is at rest.
        return thing && m_view->contentItem()->contains(now) && looks >= steady && !item(u"slide"_s);
    });
}

bool Phone::tap(const QString &name)
{
    const auto canBeTapped = [&] {
        const QQuickItem *thing = item(name);
        return thing && thing->isEnabled();
    };
    return waitFor(canBeTapped) && tapInVain(name);
}

bool Phone::tapInVain(const QString &name)
{
    if (!holds(name)) return false;
    // No event loop has run since the last look in holds(), so the thing is still there.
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
    // In a window of 320 by 568, dx -200 goes from (260, 284) to (60, 284).
    swipe(middle - QPoint(dx, dy) / 2, middle + QPoint(dx, dy) / 2);
}

void Phone::swipe(const QPoint &from, const QPoint &to)
{
    drag(from, to);
    release(to);
}

void Phone::drag(const QPoint &from, const QPoint &to)
{
    constexpr int steps = 12;
    QTest::mousePress(m_view.get(), Qt::LeftButton, {}, from);
    for (int step = 1; step <= steps; ++step) {
        // Multiplied before it is divided, so that rounding does not add up and the twelfth step
        // ends exactly at the goal. Over 120 points each step is 10.
        QTest::mouseMove(m_view.get(), from + (to - from) * step / steps);
        QTest::qWait(8);
    }
}

void Phone::release(const QPoint &at) { QTest::mouseRelease(m_view.get(), Qt::LeftButton, {}, at); }

void Phone::turnWheel(int notches, const QPoint &at)
{
    constexpr int notch = 120;
    // Qt counts 120 for a notch, and a negative angle scrolls towards the end: 2 notches give
    // -240.
    QWheelEvent turn(at, m_view->mapToGlobal(at), {}, {0, -notches * notch}, {}, {}, Qt::NoScrollPhase,
                     false);
    QCoreApplication::sendEvent(m_view.get(), &turn);
}

void Phone::press(Qt::Key key) { QTest::keyClick(m_view.get(), key); }

// A wheel that turns or a cursor that blinks never comes to rest: then the picture is taken all the same.
QImage Phone::stillImage()
{
    constexpr int pause = 100, patience = 1'500;
    QElapsedTimer waited;
    waited.start();
    QImage before, now = m_view->grabWindow();
    while (now != before && !waited.hasExpired(patience)) {
        letRun(pause);
        before = std::exchange(now, m_view->grabWindow());
    }
    return now;
}

QImage Phone::picture(const QString &name)
{
    if (name.isEmpty()) return m_view->grabWindow();
    const QImage image = stillImage();
    const QString folder = QCoreApplication::applicationDirPath() + u"/pictures"_s;
    // A failure to save only warns; the caller gets the image all the same.
    if (!QDir().mkpath(folder) || !image.save(u"%1/%2.png"_s.arg(folder, name)))
        qWarning("could not save the picture %s", qPrintable(name));
    return image;
}
