/*
 * Decides how a page answers taps and where its panel and texts stand. The title's measured width
 * picks a one-line or two-line layout, from which the rectangles follow. The zoom scale is what
 * the view last reported through didZoom.
 */
#include "PhotoView.h"

#include <core/state/Notifications.h>
#include <kit/NotificationCenter.h>
#include <kit/text/TextMeasurer.h>

namespace {

constexpr double closerLook = 1.5;
constexpr int doubleTapTime = 300;

} // namespace

PhotoView::PhotoView(QObject *parent) : QObject(parent)
{
    connect(&m_secondTap, &ClockTimer::fired, this, [this] {
        Q_EMIT putThekeyboard();
        NotificationCenter::instance().post(Notifications::photoTapped);
        Q_EMIT hidenBar();
    });
}

void PhotoView::titleFrameWithTitle(const QString &title)
{
    const auto width = [](const QString &text) { return TextMeasurer::size(text, {20}, 600).width(); };
    m_title = title;
    // As wide as fifteen full-width characters already counts as two lines.
    m_twoLines = width(title) >= width(QString(15, u'国'));
    Q_EMIT titleChanged();
}

QRectF PhotoView::panel() const
{
    const double height = m_twoLines ? 177 : 155;
    return {0, m_height - 20 - height, 320, height};
}

QRectF PhotoView::contentText() const
{
    // With one line the title ends at 37, so the text starts at 49.333 and gets 155 - 50 - 49.333
    // = 55.667.
    const double top = titleLabel().bottom() + 12.333;
    return {0, top, 320, panel().height() - 50 - top};
}

void PhotoView::tapGesture()
{
    if (!m_secondTap.isActive()) return m_secondTap.start(doubleTapTime);
    m_secondTap.stop();
    Q_EMIT putThekeyboard();
    doubleTapped();
}

// In and out by turns; from wherever a pinch has left the picture, straight back.
void PhotoView::doubleTapped()
{
    // At 2.2 the target is 1 without animation; 1 and 1.5 swap with it.
    const bool pinched = m_zoomScale != 1 && m_zoomScale != closerLook;
    Q_EMIT zoomWanted(m_zoomScale == 1 ? closerLook : 1, !pinched);
}
