/*
 * Opens and closes the drop-down with two flags: the extended one flips at once, the hidden one
 * only follows when duration() has passed.
 */
#include "HDMenuView.h"

#include <kit/Clock.h>

HDMenuView::HDMenuView(const QRectF &frame, HDMenuViewChooseDataSource dataSource,
                       HDMenuViewChooseDelegate delegate, QObject *parent)
    : ViewController(u"News/Square/FeedTitleMenu.qml"_s, parent), m_dataSource(std::move(dataSource)),
      m_delegate(std::move(delegate))
{
    setFrame(frame);
    setHidden(true);
}

void HDMenuView::initView()
{
    setHidden(false);
    m_extended = true;
    Q_EMIT extendedChanged();
}

void HDMenuView::choose(int index)
{
    if (!m_extended || !m_delegate.chooseAtIndex) return;
    m_delegate.chooseAtIndex(index);
    close();
}

void HDMenuView::close()
{
    if (!std::exchange(m_extended, false)) return;
    Q_EMIT extendedChanged();
    if (m_delegate.closeView) m_delegate.closeView();
    // The flag is read when the timer fires, so a menu opened again within the 300 ms stays
    // visible.
    Clock::after(duration(), this, [this] { setHidden(!m_extended); });
}
