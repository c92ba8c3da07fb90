// Is loaded into the real app (LD_PRELOAD), knows only Qt, and tells bench_start what the window shows: a
// line with the memory when the stored list stands and, where the first article is wanted, one with the
// milliseconds from the tap to the painted page. Then it ends the app.
#include "Measure.h"
#include "StoredList.h"

#include <QMouseEvent>
#include <QPointer>
#include <QQuickItem>
#include <QQuickWindow>
#include <QTimer>

namespace {

constexpr int timeBeforeTheTap = 1'000;

QQuickItem *shown(QQuickItem *item, const std::function<bool(const QQuickItem &)> &isMeant)
{
    if (!item->isVisible() || item->opacity() == 0) return nullptr;
    if (isMeant(*item)) return item;
    for (QQuickItem *child : item->childItems())
        if (QQuickItem *found = shown(child, isMeant)) return found;
    return nullptr;
}

// The newest item's title, when it stands in the window, in a list that has them all.
QQuickItem *newestTitle(const QQuickWindow &window)
{
    const QString text = StoredList::title(StoredList::newest);
    QQuickItem *title =
        shown(window.contentItem(), [&](const QQuickItem &item) { return item.property("text") == text; });
    if (!title || !window.contentItem()->contains(title->mapToScene({0, 0}))) return nullptr;
    const QQuickItem *list = title;
    while (list && !list->inherits("QQuickListView")) list = list->parentItem();
    return list && list->property("count").toInt() >= StoredList::count ? title : nullptr;
}

void tell(double value)
{
    std::printf("%.2f\n", value);
    std::fflush(stdout);
}

class StartWatcher : public QObject
{
    Q_OBJECT
    bool eventFilter(QObject *object, QEvent *event) override
    {
        if (event->type() != QEvent::Show || !(m_window = qobject_cast<QQuickWindow *>(object))) return false;
        qApp->removeEventFilter(this);
        connect(m_window, &QQuickWindow::afterAnimating, this, [this] { m_title = newestTitle(*m_window); });
        connect(m_window, &QQuickWindow::frameSwapped, this, &StartWatcher::frameShown);
        return false;
    }

    void frameShown()
    {
        if (!m_title) return;
        m_window->disconnect(this);
        tell(Measure::memory());
        if (!qEnvironmentVariableIsSet(StoredList::articleWanted)) std::_Exit(0);
        m_sinceList.start();
        QTimer::singleShot(timeBeforeTheTap, Qt::PreciseTimer, this, &StartWatcher::tap);
    }

    void tap()
    {
        const QPointF place = m_title->mapToScene({10, 5});
        for (const QEvent::Type type : {QEvent::MouseButtonPress, QEvent::MouseButtonRelease}) {
            const Qt::MouseButtons held = type == QEvent::MouseButtonPress ? Qt::LeftButton : Qt::NoButton;
            QMouseEvent event(type, place, place, m_window->mapToGlobal(place), Qt::LeftButton, held, {});
            QCoreApplication::sendEvent(m_window, &event);
        }
        m_page = shown(m_window->contentItem(),
                       [](const QQuickItem &item) { return item.inherits("QQuickWebEngineView"); });
        if (!m_page) qFatal("the tap opens no article");
        connect(m_page, SIGNAL(titleChanged()), SLOT(pageRenamed()));
    }

    // Counted from when the tap was due: an app that is too busy to take it keeps the reader waiting, too.
    Q_SLOT void pageRenamed()
    {
        if (m_page->property("title") != u"painted"_s) return;
        tell(double(m_sinceList.nsecsElapsed()) / 1e6 - timeBeforeTheTap);
        std::_Exit(0);
    }

    QQuickWindow *m_window = nullptr;
    QPointer<QQuickItem> m_title;
    QQuickItem *m_page = nullptr;
    QElapsedTimer m_sinceList;
};

void watch()
{
    qunsetenv("LD_PRELOAD"); // not the web engine's own processes
    qApp->installEventFilter(new StartWatcher);
}

} // namespace

Q_COREAPP_STARTUP_FUNCTION(watch)

#include "start_watcher.moc"
