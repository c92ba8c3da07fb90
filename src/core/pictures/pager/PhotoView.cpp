/*
 * Turns taps, pinches and wheel notches on a page into zoom steps, and works out where the title
 * and text stand on its panel. Double taps, settling and resets only ask for a zoom through
 * zoomWanted; m_zoom itself changes in zoomTo alone, which pinches and the wheel reach through
 * pinchTo. The limits come from the pager's ZoomRules, or from default ones while there is no
 * pager.
 */
#include "PhotoView.h"

#include <cmath>
#include <core/state/Notifications.h>
#include <kit/NotificationCenter.h>
#include <kit/text/TextMeasurer.h>

namespace {

constexpr int doubleTapTime = 300;
constexpr double zoomPerNotch = 1.1;

QPointF nearestIn(const QRectF &area, const QPointF &point)
{
    return {qBound(area.left(), point.x(), area.right()), qBound(area.top(), point.y(), area.bottom())};
}

double nearestIn(const ZoomRules::Range &range, double zoom) { return qBound(range.least, zoom, range.most); }

} // namespace

PhotoView::PhotoView(QObject *parent) : QObject(parent)
{
    connect(&m_secondTap, &ClockTimer::fired, this, [this] {
        Q_EMIT putThekeyboard();
        NotificationCenter::instance().post(Notifications::photoTapped);
        Q_EMIT hidenBar();
    });
}

void PhotoView::setSize(const QSizeF &size)
{
    m_size = size;
    Q_EMIT layoutChanged();
    Q_EMIT zoomChanged();
}

void PhotoView::titleFrameWithTitle(const QString &title)
{
    const auto width = [](const QString &text) { return TextMeasurer::size(text, {20}, 600).width(); };
    m_title = title;
    // A title as wide as 15 full-width characters counts as two lines, which makes the panel 177
    // high instead of 155.
    m_twoLines = width(title) >= width(QString(15, u'国'));
    Q_EMIT layoutChanged();
}

QRectF PhotoView::panel() const
{
    const double height = m_twoLines ? 177 : 155;
    return {0, m_size.height() - 20 - height, 320, height};
}

QRectF PhotoView::contentText() const
{
    // With a one-line title the label ends at 15 + 22 = 37, so the text starts at 49.333 and is
    // 155 - 50 - 49.333 = 55.667 high.
    const double top = titleLabel().bottom() + 12.333;
    return {0, top, 320, panel().height() - 50 - top};
}

void PhotoView::tapGesture()
{
    // The first tap only starts the timer. A second within 300 ms stops it, so the single tap's
    // signals and notification do not go out as well.
    if (!m_secondTap.isActive()) return m_secondTap.start(doubleTapTime);
    m_secondTap.stop();
    Q_EMIT putThekeyboard();
    doubleTapped();
}

const ZoomRules &PhotoView::rules() const
{
    static const ZoomRules usual;
    return m_pager ? m_pager->zoomRules : usual;
}

void PhotoView::doubleTapped()
{
    using enum ZoomRules::AfterPinch;
    const QList<double> steps = QList{1.0} + rules().doubleTaps;
    // A zoom between the steps is not found and gives -1, so the next step is 0: from 1.3 with
    // steps 1 and 1.5 the picture goes back to 1.
    const qsizetype from = rules().afterPinch == TakesNextStep ? m_step : steps.indexOf(m_zoom);
    m_step = (from + 1) % steps.size();
    Q_EMIT zoomWanted(steps[m_step], from >= 0 || rules().afterPinch == GlidesBack);
}

QRectF PhotoView::reach() const
{
    if (m_zoom > 1 && rules().reach && !standsStill()) return rules().reach(m_zoom);
    // At zoom 1.5 a page of 320 × 568 gives an area of 160 × 284 around its centre; at 1 only the
    // centre is left.
    QRectF area({}, m_size * qMax(0.0, m_zoom - 1));
    area.moveCenter(QRectF({}, m_size).center());
    return area;
}

void PhotoView::zoomTo(double zoom, const QPointF &at, const QPointF &middle)
{
    // The distance from the fixed point grows with the zoom: with at 100, middle 160 and zoom 1 to
    // 2, the middle moves to 220. The new zoom is stored here because reach() below depends on it.
    const QPointF moved = at + (middle - at) * zoom / std::exchange(m_zoom, zoom);
    if (zoom == 1) m_pinched = false;
    Q_EMIT zoomChanged();
    Q_EMIT middleMoved(nearestIn(reach(), moved));
}

void PhotoView::pinchTo(double zoom, const QPointF &at, const QPointF &middle)
{
    m_pinched = true;
    // Almost 1 becomes exactly 1, for zoomTo forgets the pinch only at that value.
    zoomTo(qFuzzyCompare(zoom, 1) ? 1 : nearestIn(rules().held, zoom), at, middle);
}

void PhotoView::turnWheel(double notches, const QPointF &at, const QPointF &middle)
{
    const double before = m_zoom;
    pinchTo(nearestIn(rules().resting, before * std::pow(zoomPerNotch, notches)), at, middle);
    pinchEnded(before);
}

void PhotoView::pinchEnded(double zoomBefore)
{
    if (rules().shrinkingResets && m_zoom < zoomBefore) return reset();
    const double rest = nearestIn(rules().resting, m_zoom);
    if (rest != m_zoom) Q_EMIT zoomWanted(rest, true);
}

void PhotoView::reset()
{
    m_step = 0;
    Q_EMIT zoomWanted(1, false);
}
