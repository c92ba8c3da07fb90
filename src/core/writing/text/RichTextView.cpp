/*
 * Shows a rich text and follows the links that are tapped in it. The layout is built when first
 * asked for and thrown away by each edit. A press makes the link under the finger the active one;
 * from then on the window's events and a timer decide whether it is let go, or followed when the
 * finger lifts. Both ways lead through setActiveLink, which keeps highlight, event filter and
 * timer in step.
 */
#include "RichTextView.h"

#include <QPainter>
#include <QQuickWindow>
#include <core/web/InAppBrowser.h>

RichTextView::RichTextView(QQuickItem *parent) : PaintedStrips(parent)
{
    setAcceptedMouseButtons(Qt::LeftButton);
    connect(&m_hold, &ClockTimer::fired, this, [this] { setActiveLink({}); });
}

void RichTextView::setContent(const RichText &content)
{
    if (m_content == content) return;
    setSize(content.size());
    edit([&](RichText &text) { text = content; });
}

void RichTextView::edit(const std::function<void(RichText &)> &change)
{
    change(m_content);
    // A link that is held may lie elsewhere, or nowhere, after the change.
    setActiveLink({});
    m_layout.reset();
    repaint();
    Q_EMIT contentChanged();
}

const RichTextLayout &RichTextView::layout() { return m_layout ? *m_layout : m_layout.emplace(m_content); }

void RichTextView::paint(QPainter &painter, double top, double bottom)
{
    painter.translate(0, textTop());
    drawHighlight(painter);
    layout().draw(painter, top - textTop(), bottom - textTop());
}

void RichTextView::drawHighlight(QPainter &painter)
{
    if (!m_activeLink) return;
    for (const QRectF &box : layout().boxesOf({m_activeLink->start, m_activeLink->length}))
        painter.fillRect(box.toAlignedRect().adjusted(-1, -1, 1, 1), m_content.style().highlight);
}

std::optional<RichLink> RichTextView::linkAtPoint(const QPointF &point)
{
    return layout().linkAt(point - QPointF(0, textTop()));
}

bool RichTextView::contains(const QPointF &point) const
{
    // Links in the first and last lines can then be met from a little outside the item too.
    return boundingRect().adjusted(0, -RichTextLayout::reach, 0, RichTextLayout::reach).contains(point);
}

// The press is left to what lies below, which could not know a long one otherwise. What the finger does next
// is therefore learnt from the window.
void RichTextView::mousePressEvent(QMouseEvent *event)
{
    event->ignore();
    m_pressedAt = event->position();
    m_isSecondClick = false;
    setActiveLink(linkAtPoint(m_pressedAt));
}

void RichTextView::setActiveLink(const std::optional<RichLink> &link)
{
    // The same link again changes nothing, so the hold goes on counting. Otherwise the old window
    // is let go before another is watched.
    if (std::exchange(m_activeLink, link) == link) return;
    repaint();
    if (m_watched) m_watched->removeEventFilter(this);
    m_watched = link ? window() : nullptr;
    if (m_watched) m_watched->installEventFilter(this);
    link ? m_hold.start(m_pressAndHoldInterval) : m_hold.stop();
}

bool RichTextView::eventFilter(QObject *, QEvent *event)
{
    const QEvent::Type type = event->type();
    if (type == QEvent::MouseMove || type == QEvent::TouchUpdate)
        fingerMoved(*static_cast<QPointerEvent *>(event));
    else if (type == QEvent::MouseButtonRelease || type == QEvent::TouchEnd)
        fingerLifted(*static_cast<QPointerEvent *>(event));
    else if (type == QEvent::MouseButtonDblClick)
        m_isSecondClick = true;
    else if (type == QEvent::TouchCancel || type == QEvent::FocusOut)
        setActiveLink({});
    // Events are only overheard; true would keep them from the window.
    return false;
}

// A list that scrolls, or a swipe, claims the finger for itself.
void RichTextView::fingerMoved(const QPointerEvent &event)
{
    const auto *holder = qobject_cast<QQuickItem *>(event.exclusiveGrabber(event.points().first()));
    if (!isVisible() || (holder && (holder->keepMouseGrab() || holder->keepTouchGrab()))) setActiveLink({});
}

void RichTextView::fingerLifted(QPointerEvent &event)
{
    constexpr double nearby = 10;
    fingerMoved(event);
    if (!m_activeLink) return;
    // Copied, because letting go of the link clears m_activeLink.
    const RichLink link = *m_activeLink;
    setActiveLink({});
    const QPointF at = mapFromScene(event.points().first().scenePosition()), way = at - m_pressedAt;
    // A finger that moved 4 across and 9 down still taps; one that moved 12 must still be on the
    // same link.
    if (qMax(qAbs(way.x()), qAbs(way.y())) >= nearby && linkAtPoint(at) != link) return;

    event.setExclusiveGrabber(event.points().first(), nullptr); // it is no tap on what lies below
    // The second lift of a double click would otherwise open the link twice.
    if (!m_isSecondClick) follow(link);
}

void RichTextView::follow(const RichLink &link)
{
    // linkTapped is sent whether or not the page was opened here.
    if (m_opensPages && link.kind == RichLink::Web) ZVCommonLinkViewController::present(link.address);
    Q_EMIT linkTapped(link);
}
