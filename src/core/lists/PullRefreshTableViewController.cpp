/*
 * Drives the strip at the list's end from the scroll events the view reports. A drag past the end
 * changes label and arrow, and letting go there calls releasedBeyondEnd(), where a subclass
 * decides what follows. A load runs from startLoading() through refresh() to stopLoading().
 */
#include "PullRefreshTableViewController.h"

#include <kit/Clock.h>

// m_texts is declared before m_refreshLabel, so its texts exist when the label is taken from them.
PullRefreshTableViewController::PullRefreshTableViewController(const QString &viewFile, QObject *parent)
    : ViewController(viewFile, parent), m_refreshLabel(m_texts.textPull)
{
}

void PullRefreshTableViewController::setTexts(Texts texts)
{
    m_texts = std::move(texts);
    setRefreshLabel(m_texts.textPull);
}

void PullRefreshTableViewController::scrollViewWillBeginDragging()
{
    if (!m_isLoading) m_isDragging = true;
}

void PullRefreshTableViewController::scrollViewDidScroll(double offset, double beyond)
{
    m_hasMore = true;
    // With the end at -50 the strip is out of sight and nothing changes; at -20 it asks for a
    // pull, at 5 for a release.
    if ((m_isLoading && offset > 0) || !m_isDragging || beyond < -footerHeight) return;
    setRefreshLabel(beyond > 0 ? m_texts.textRelease : m_texts.textPull);
    setArrowTurned(beyond > 0);
}

void PullRefreshTableViewController::scrollViewDidEndDragging(double offset, double beyond)
{
    if (m_isLoading || !m_hasMore) return;
    m_isDragging = false;
    if (beyond > 0)
        releasedBeyondEnd(offset);
    else if (beyond >= -footerHeight)
        Q_EMIT tuckWanted();
}

void PullRefreshTableViewController::scrollViewDidEndDecelerating(double offset, double beyond)
{
    // At exactly -40 the strip is already just hidden, so no tuck is needed.
    if (!m_isLoading && offset > 0 && beyond > -footerHeight) Q_EMIT tuckWanted();
}

void PullRefreshTableViewController::startLoading()
{
    m_isLoading = m_hasMore = m_spinning = true;
    // Set directly, so that one footerChanged covers label and spinner together.
    m_refreshLabel = m_texts.textLoading;
    Q_EMIT footerChanged();
    refresh();
}

void PullRefreshTableViewController::refresh()
{
    constexpr int pause = 2'000;
    Clock::after(pause, this, [this] { stopLoading(); });
}

void PullRefreshTableViewController::stopLoading()
{
    constexpr int farewell = 300;
    m_isLoading = false;
    setArrowTurned(false);
    // Spinner and label stay for 300 ms more. If another load has begun by then, its state is left
    // alone.
    Clock::after(farewell, this, [this] {
        if (!m_isLoading) endLoading(m_texts.textPull);
    });
}

void PullRefreshTableViewController::endLoading(const QString &text)
{
    m_isLoading = m_spinning = m_arrowTurned = false;
    m_refreshLabel = text;
    Q_EMIT footerChanged();
}

void PullRefreshTableViewController::setRefreshLabel(const QString &text)
{
    if (std::exchange(m_refreshLabel, text) != text) Q_EMIT footerChanged();
}

void PullRefreshTableViewController::setArrowTurned(bool turned)
{
    if (std::exchange(m_arrowTurned, turned) != turned) Q_EMIT footerChanged();
}
