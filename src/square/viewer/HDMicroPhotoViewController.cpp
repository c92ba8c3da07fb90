/*
 * Fills a pager with the photos of one post and lets the one on display be saved through a small
 * menu. The constructor gives the pager its rules before its pictures, and scrolls last, when the
 * pages exist. The menu hangs on a tap counter and an open flag, which closeMenu() resets
 * together.
 */
#include "HDMicroPhotoViewController.h"

#include "SquareZoom.h"

#include <kit/dialogs/Hud.h>
#include <kit/look/ImageStore.h>
#include <kit/screens/NavigationController.h>
#include <square/HDSquare.h>
#include <square/data/HDCommonCore.h>
#include <square/data/records/HDNoticeMain.h>

namespace {

// The small photos stand in when the post has no large ones; if both are blank, there are no
// pages.
QList<PagerPicture> pagesOf(const HDNoticeMain &notice)
{
    const QString addresses =
        HDCommonCore::isBlankString(notice.photourl) ? notice.smphoto_url : notice.photourl;
    QList<PagerPicture> pages;
    if (!HDCommonCore::isBlankString(addresses))
        for (const QString &address : HDNoticeMain::addressesIn(addresses))
            pages.append({.address = address});
    return pages;
}

// Less than half the enlarged frame's height from the page's corner, either way.
QRectF reachOfViewer(double zoom)
{
    // On a screen 800 high at zoom 2, half is 799. The rectangle then starts at x -799 and y -769,
    // since photoTop() is -30, and is 1598 wide and high.
    const double half = HDCommonCore::screenSize().height() * zoom / 2 - 1;
    return {-half, -half - HDMicroPhotoViewController::photoTop(), 2 * half, 2 * half};
}

} // namespace

HDMicroPhotoViewController::HDMicroPhotoViewController(const HDNoticeMain &notice, int photoIndex)
    : ViewController(u"News/Square/PostPhotosView.qml"_s),
      m_nav(CustomNav::commonCustomNav(
          u"查看图片"_s, this, {[this] { clcikBack(); }},
          {.action = [this] { clickAddButton(); }, .text = u"图片菜单"_s, .picture = u"ic_menu_link"_s}))
{
    setTitle(u"查看图片"_s);
    m_nav->setColor(HDSquare::sharedHDSquare().getNavColor());
    m_pager->fetchesOnDisplay = true;
    m_pager->placeholder = u"image_damage"_s;
    m_pager->zoomRules = squareZoom(reachOfViewer);
    m_pager->setPictures(pagesOf(notice));
    m_pager->scrollTo(photoIndex);
}

void HDMicroPhotoViewController::clickAddButton()
{
    ++m_clipCount;
    if (!ImageStore::instance().has(m_pager->pictures().value(m_pager->currentIndex()).address)) return;
    // With the photo there, the first tap opens the menu and the second closes it, which sets the
    // count to 0, so the third opens it again.
    if (m_clipCount != 1) return closeMenu();
    m_menuOpen = true;
    Q_EMIT menuChanged();
}

void HDMicroPhotoViewController::closeMenu()
{
    m_clipCount = 0;
    // The signal goes out only if the menu was open, so this may be called at any time.
    if (std::exchange(m_menuOpen, false)) Q_EMIT menuChanged();
}

void HDMicroPhotoViewController::clickTabMenu()
{
    constexpr int toastTime = 700;
    closeMenu();
    const bool saved = m_pager->saveCurrent();
    Hud::show({.text = saved ? u"已保存"_s : u"保存失败"_s,
               .lifetime = toastTime,
               .view = saved ? u"News/Square/SuccessToast.qml"_s : u"News/Square/FailureToast.qml"_s});
}

void HDMicroPhotoViewController::clcikBack()
{
    // Without the test, a late tap could pop a different screen.
    if (isOnTop()) navigationController()->pop();
}
