/*
 * Pages through its own copy of the chosen photos and deletes the one on display. The pager and
 * m_photosArray hold the same photos in the same order, so one index serves both. The opener hears
 * of a deletion at once, so going back has nothing left to report.
 */
#include "HDSeeUserPhotosViewController.h"

#include <kit/Clock.h>
#include <kit/dialogs/Alert.h>
#include <kit/screens/NavigationController.h>
#include <square/HDSquare.h>
#include <square/viewer/SquareZoom.h>

namespace {

QRectF reachOfPreview(double)
{
    // The second point is the bottom right corner, not a size. photoTop() is -32, so the area
    // moves down by 32, from 51..467 to 83..499.
    return QRectF(QPointF(51, 51), QPointF(279, 467))
        .translated(0, -HDSeeUserPhotosViewController::photoTop());
}

void tellDeletion()
{
    constexpr int readingTime = 600;
    Alert *alert = Alert::show(u"提示"_s, u"图片已删除"_s, {});
    Clock::after(readingTime, alert, [alert] { alert->dismiss(); });
}

} // namespace

HDSeeUserPhotosViewController::HDSeeUserPhotosViewController(const ChosenPhotos &photosArray, int photoIndex)
    : ViewController(u"News/Square/ChosenPhotosView.qml"_s),
      m_nav(CustomNav::commonCustomNav(
          u"照片"_s, this, {[this] { clcikBack(); }},
          {.action = [this] { delectedPhoto(); }, .text = u"删除照片"_s, .picture = u"ic_menu_delete"_s})),
      m_photosArray(photosArray), m_photoIndex(photoIndex)
{
    m_nav->setColor(HDSquare::sharedHDSquare().getNavColor());
    m_nav->putTitleBesideBack();
    QList<PagerPicture> pages;
    for (const HDSelectImage &photo : photosArray) pages.append({.path = photo.image});
    m_pager->enlarges = false;
    m_pager->placeholder.clear();
    m_pager->zoomRules = squareZoom(reachOfPreview);
    m_pager->setPictures(pages);
    m_pager->scrollTo(photoIndex);
}

void HDSeeUserPhotosViewController::delectedPhoto()
{
    const int shown = m_pager->currentIndex();
    // If the pager removes nothing, the list must stay whole too, or the two would no longer
    // match.
    if (!m_pager->removePicture(shown)) return;
    m_photosArray.removeAt(shown);
    // Opened at index 2 of 3 photos, one deletion leaves 2, and the index becomes 1. One step is
    // enough, as one photo goes at a time.
    if (m_photoIndex >= m_photosArray.size()) --m_photoIndex;
    m_pager->scrollTo(m_photoIndex);
    tellDeletion();
    Q_EMIT userPhotos(m_photosArray);
    if (m_photosArray.isEmpty()) clcikBack();
}

void HDSeeUserPhotosViewController::clcikBack()
{
    if (isOnTop()) navigationController()->pop();
}
