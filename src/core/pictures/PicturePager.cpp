/*
 * Keeps the pictures and the current index of a pager, and passes on what its view reports about
 * drags and scrolling. The setters signal only real changes.
 */
#include "PicturePager.h"

#include <core/state/Notifications.h>
#include <kit/NotificationCenter.h>
#include <kit/device/PhotoAlbum.h>
#include <kit/look/ImageStore.h>

void PicturePager::setPictures(const QList<PagerPicture> &pictures)
{
    if (std::exchange(m_pictures, pictures) == pictures) return;
    Q_EMIT picturesChanged();
    // A shorter list may end before the old index, so it is bounded anew.
    scrollTo(m_index);
}

void PicturePager::scrollTo(int index)
{
    // With three pictures 7 becomes 2; an empty list gives 0.
    const int nearest = qBound(0, index, qMax(0, int(m_pictures.size()) - 1));
    if (std::exchange(m_index, nearest) != nearest) Q_EMIT currentIndexChanged();
}

void PicturePager::dragBegan(double sideways)
{
    m_direction = sideways > 0 ? Direction::Right : Direction::Left;
    Q_EMIT willBeginDragging();
}

void PicturePager::scrollEnded(int index)
{
    scrollTo(index);
    Q_EMIT didEndScrolling();
}

void PicturePager::itemLaidOut() { NotificationCenter::instance().post(Notifications::photoIndexChanged); }

void PicturePager::setBarsHidden(bool hidden)
{
    if (std::exchange(m_barsHidden, hidden) != hidden) Q_EMIT barsHiddenChanged();
}

bool PicturePager::saveCurrent() const
{
    // On an empty list value() yields a blank picture with an empty address.
    return PhotoAlbum::save(ImageStore::instance().stored(m_pictures.value(m_index).address));
}
