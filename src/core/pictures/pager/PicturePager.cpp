/*
 * Keeps the pictures of a pager, the page on display and the state of its bars, and tells the view
 * of changes. New lists and removals go through show(), and every index is brought into range by
 * nearestPage() before it is stored. The view reports drags and scrolls back, which set the
 * direction and the index.
 */
#include "PicturePager.h"

#include <core/state/Notifications.h>
#include <core/widgets/notices/Toasts.h>
#include <kit/NotificationCenter.h>
#include <kit/device/PhotoAlbum.h>
#include <kit/look/ImageStore.h>
#include <kit/look/Photos.h>
#include <kit/storage/Files.h>

void PicturePager::setPictures(const QList<PagerPicture> &pictures, bool withLastPage)
{
    // The exchange stands first because || would skip it when the pictures alone decide, and the
    // flag would keep its old value.
    if (std::exchange(m_hasLastPage, withLastPage) != withLastPage || pictures != m_pictures)
        show(pictures, m_index);
}

bool PicturePager::removePicture(int index)
{
    if (index < 0 || index >= m_pictures.size()) return false;
    // Removing a page before the current one moves the index down with its picture: on 3, removing
    // 1 leads to 2.
    show(m_pictures.first(index) + m_pictures.sliced(index + 1), index < m_index ? m_index - 1 : m_index);
    return true;
}

// Whoever hears of either change finds an index that fits the list.
void PicturePager::show(const QList<PagerPicture> &pictures, int index)
{
    m_pictures = pictures;
    const int before = std::exchange(m_index, nearestPage(index));
    Q_EMIT picturesChanged();
    if (m_index != before) Q_EMIT currentIndexChanged();
}

int PicturePager::nearestPage(int index) const
{
    // Three pictures allow 0 to 2, or 0 to 3 with a last page. An empty list without one gives -1,
    // which becomes 0.
    return qMax(0, qMin(index, int(m_pictures.size()) - (m_hasLastPage ? 0 : 1)));
}

void PicturePager::scrollTo(int index)
{
    const int nearest = nearestPage(index);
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

QSizeF PicturePager::roomFor(const PagerPicture &picture, const QSizeF &page) const
{
    const QSizeF own = enlarges || picture.path.isEmpty() ? QSize() : Photos::sizeOf(picture.path);
    // Width and height are limited separately: 400 × 300 on a page of 320 × 568 gives 320 × 300.
    return own.isEmpty() ? page : own.boundedTo(page);
}

bool PicturePager::saveCurrent() const
{
    // On the last page or in an empty list, value() gives an empty picture instead of reading past
    // the end.
    const PagerPicture picture = m_pictures.value(m_index);
    const bool isOwn = !picture.path.isEmpty();
    return PhotoAlbum::save(isOwn ? Files::read(picture.path)
                                  : ImageStore::instance().stored(picture.address));
}

void PicturePager::saveCurrentAndTell() const
{
    Toasts::displayHudError(saveCurrent() ? u"已保存至图库"_s : u"保存至图库失败"_s);
}
