/*
 * Moves the pull strip between three states. Dragging switches it between Normal and Pulling,
 * letting go far enough down sets Loading and calls the owner's didTriggerRefresh, and the owner's
 * report that it has finished brings back Normal. The inset holds the list open meanwhile.
 */
#include "EGORefreshTableHeaderView.h"

#include <core/formats/DotNetDateFormat.h>
#include <kit/storage/UserDefaults.h>

namespace {

constexpr double threshold = -65, loadingInset = 60;

QString relativeCaption(const QDateTime &time)
{
    if (!time.isValid()) return {};
    return u"最后更新: "_s +
           DotNetDateFormat::getTimeLineStringWithTimeInterval(double(time.toSecsSinceEpoch()));
}

} // namespace

EGORefreshTableHeaderView::EGORefreshTableHeaderView(EGORefreshTableDelegate delegate, QObject *parent)
    : QObject(parent), m_delegate(std::move(delegate))
{
}

void EGORefreshTableHeaderView::setState(State state)
{
    // Setting Normal renews the time line even when the state was Normal already.
    if (state == Normal) refreshLastUpdatedDate();
    if (std::exchange(m_state, state) != state) Q_EMIT stateChanged();
}

void EGORefreshTableHeaderView::setCaptions(RefreshCaptions captions)
{
    m_captions = std::move(captions);
    refreshLastUpdatedDate();
    Q_EMIT stateChanged();
}

QString EGORefreshTableHeaderView::status() const
{
    if (m_state == Pulling) return m_captions.pulling;
    return m_state == Loading ? m_captions.loading : m_captions.normal;
}

void EGORefreshTableHeaderView::refreshLastUpdatedDate()
{
    QString text;
    if (m_delegate.dataSourceLastUpdated) {
        const QDateTime time = m_delegate.dataSourceLastUpdated();
        text = m_captions.lastUpdated ? m_captions.lastUpdated(time) : relativeCaption(time);
    }
    // The same text is neither stored nor signalled again. An empty one is signalled but leaves
    // the stored text as it was.
    if (std::exchange(m_lastUpdated, text) == text) return;
    if (!text.isEmpty()) UserDefaults::standard().set(u"EGORefreshTableView_LastRefresh"_s, text);
    Q_EMIT lastUpdatedChanged();
}

void EGORefreshTableHeaderView::egoRefreshScrollViewDidScroll(double offset, bool dragging)
{
    // The inset follows the list back: 30 at offset -30, but no more than 60 at -80, and 0 once
    // the list is scrolled past its top.
    if (m_state == Loading) return setInset(qBound(0.0, -offset, loadingInset));
    if (dragging) dragged(offset);
}

void EGORefreshTableHeaderView::dragged(double offset)
{
    // At exactly -65 neither this nor the test for Pulling holds, so the state stays as it is.
    const bool released = offset > threshold && offset < 0;
    if (!isLoading()) {
        if (m_state == Pulling && released)
            setState(Normal);
        else if (m_state == Normal && offset < threshold)
            setState(Pulling);
        else if (m_state == Normal && released)
            refreshLastUpdatedDate();
    }
    setInset(0);
}

void EGORefreshTableHeaderView::egoRefreshScrollViewDidEndDragging(double offset)
{
    // Here the offset decides, not the Pulling state, and -65 itself is far enough.
    if (offset > threshold || isLoading()) return;
    standOpen(); // first: the owner may be done at once
    if (m_delegate.didTriggerRefresh) m_delegate.didTriggerRefresh();
}

void EGORefreshTableHeaderView::standOpen()
{
    setState(Loading);
    setInset(loadingInset);
}

void EGORefreshTableHeaderView::egoRefreshScrollViewDataSourceDidFinishedLoading()
{
    // Read before setState() overwrites it: closed() is sent just for a strip that stood open.
    const bool wasOpen = m_state == Loading;
    setState(Normal);
    setInset(0);
    if (wasOpen) Q_EMIT closed();
}

void EGORefreshTableHeaderView::setInset(double inset)
{
    if (std::exchange(m_inset, inset) != inset) Q_EMIT insetChanged();
}
