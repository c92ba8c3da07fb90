/*
 * Shows the picker's photos as pages and keeps no choice of its own. Changes in the picker come in
 * by signal and refresh pages and tick; a press on the bar button goes back as a toggle, whose
 * signal then updates the tick. A page that cannot be read is reported to the picker, which drops
 * it.
 */
#include "AlbumBrowser.h"

#include <kit/screens/NavigationController.h>

AlbumBrowser::AlbumBrowser(AlbumPicker *picker, int index)
    : ViewController(u"News/Core/AlbumBrowserView.qml"_s), m_picker(picker),
      m_nav(CustomNav::commonCustomNav(
          u"相册"_s, this, {[this] { goBack(); }},
          {.action = [this] { selectPhoto(); }, .text = u"选择"_s, .picture = u"ic_select_normal"_s}))
{
    m_nav->setColor(picker->nav()->color());
    m_nav->part(CustomNav::Right)->selectedPicture = u"ic_select_pressed"_s;
    m_pager->wraps = true;
    m_pager->placeholder.clear();
    m_pager->loadingText = u"加载中"_s;
    m_pager->zoomRules.doubleTaps = {2};
    connect(picker, &AlbumPicker::picturesChanged, this, &AlbumBrowser::showPictures);
    connect(picker, &AlbumPicker::chosenChanged, this, &AlbumBrowser::showTick);
    connect(m_pager, &PicturePager::currentIndexChanged, this, &AlbumBrowser::showTick);
    // Not from within the page that is to go.
    connect(m_pager, &PicturePager::unreadable, picker, &AlbumPicker::drop, Qt::QueuedConnection);
    // The pages go in first, so that the index has a list to refer to.
    showPictures();
    m_pager->scrollTo(index);
}

// The photo on display stays, wherever it stands now.
void AlbumBrowser::showPictures()
{
    // Looked up before the pager gets the new list, for currentPath() reads the old one. A photo
    // that is gone gives -1.
    const qsizetype place = m_picker->pictures().indexOf(currentPath());
    QList<PagerPicture> pictures;
    for (const QString &path : m_picker->pictures()) pictures.append({.path = path});
    m_pager->setPictures(pictures);
    if (place >= 0) m_pager->scrollTo(int(place));
    showTick();
}

void AlbumBrowser::showTick()
{
    // The picker is held weakly and may be gone.
    m_nav->part(CustomNav::Right)->setSelected(m_picker && m_picker->isTicked(currentPath()));
}

void AlbumBrowser::selectPhoto()
{
    if (m_picker) m_picker->toggle(currentPath());
}

void AlbumBrowser::goBack()
{
    if (isOnTop()) navigationController()->pop();
}
