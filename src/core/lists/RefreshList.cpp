/*
 * Coordinates reloading, paging and the empty face of a list. Pulls, taps and the list's end lead
 * to startReloading() or startUpLoading(), which set a busy flag and call the owner's source. The
 * owner must answer with finishReloadingData(), since the flags block further requests of the same
 * kind until then.
 */
#include "RefreshList.h"

#include <core/state/UserControl.h>

RefreshList::RefreshList(Source source, QObject *parent) : QObject(parent), m_source(std::move(source))
{
    if (!m_source.lastUpdated) m_source.lastUpdated = UserControl::lastUpdateTime;
    // faceTappable depends on the empty text and action as well as on the busy and failed state,
    // so both signals feed its own.
    connect(this, &RefreshList::partsChanged, this, &RefreshList::faceTappableChanged);
    connect(this, &RefreshList::busyChanged, this, &RefreshList::faceTappableChanged);
}

void RefreshList::createHeaderView(RefreshCaptions captions)
{
    if (m_header) return;
    // A pull joins a refresh that has begun unseen, so that the reader learns what becomes of it.
    m_header = new EGORefreshTableHeaderView(
        {[this] { startReloading(); }, [this] { return isHeaderOpen(); }, m_source.lastUpdated}, this);
    m_header->setCaptions(std::move(captions));
    Q_EMIT partsChanged();
}

void RefreshList::createFootView()
{
    if (m_footer) return;
    m_footer = new UIFooterView([this] { startUpLoading(); }, this);
    Q_EMIT partsChanged();
}

void RefreshList::removeFootView()
{
    if (!m_footer) return;
    // The pointer is cleared before partsChanged, and deletion waits for the event loop because
    // the footer itself may be in the middle of a call.
    std::exchange(m_footer, nullptr)->deleteLater();
    Q_EMIT partsChanged();
}

void RefreshList::setEmptyText(const QString &text)
{
    if (std::exchange(m_emptyText, text) != text) Q_EMIT partsChanged();
}

void RefreshList::setEmptyPicture(const QString &picture)
{
    if (std::exchange(m_emptyPicture, picture) != picture) Q_EMIT partsChanged();
}

void RefreshList::setEmptyAction(std::function<void()> action)
{
    m_emptyAction = std::move(action);
    Q_EMIT partsChanged();
}

void RefreshList::tapFace()
{
    // Without a failure, isFaceTappable() has made sure that m_emptyAction is set.
    if (isFaceTappable()) m_failed ? startReloading() : m_emptyAction();
}

void RefreshList::startReloading()
{
    // A pull during an unseen reload opens the header but ends here; the reload under way closes
    // it later.
    if (m_isReloadData || !m_source.getNewData) return;
    m_isReloadData = true;
    Q_EMIT busyChanged();
    m_source.getNewData();
}

void RefreshList::showRefreshHeader(bool animated)
{
    // Opened before the request, because a source that answers at once would otherwise finish
    // before the header opens.
    if (m_header) m_header->standOpen();
    Q_EMIT topWanted(animated);
    startReloading();
}

void RefreshList::startUpLoading()
{
    if (isBusy() || !m_source.loadMoreData) return;
    if (!m_isHaveMoreData) {
        if (m_footer) m_footer->finishedLoadig();
        return;
    }
    m_isLoadMoreData = true;
    if (m_footer) m_footer->startLoading();
    Q_EMIT busyChanged();
    m_source.loadMoreData();
}

void RefreshList::finishReloadingData(bool succeeded)
{
    // Must come before the flags are cleared. The end of a next page alone leaves the header
    // untouched.
    if (m_isReloadData && m_header) m_header->egoRefreshScrollViewDataSourceDidFinishedLoading();
    if (m_footer) m_isHaveMoreData ? m_footer->stopLoading() : m_footer->finishedLoadig();
    m_isReloadData = m_isLoadMoreData = false;
    m_failed = !succeeded;
    // Sent after m_failed is set, as busy and failed share this signal.
    Q_EMIT busyChanged();
}
