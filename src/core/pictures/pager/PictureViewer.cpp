/*
 * Fills a wrapping pager with the addresses that the picture mode allows and labels the current
 * page. While the screen is in view, a tap posted by a page toggles its bars.
 */
#include "PictureViewer.h"

#include <core/reading/PictureMode.h>
#include <core/state/Notifications.h>
#include <kit/NotificationCenter.h>
#include <kit/look/ImageStore.h>

PictureViewer::PictureViewer(const QStringList &addresses, int index)
    : ViewController(u"News/Core/PictureViewerView.qml"_s)
{
    const bool mayLoad = PictureMode::mayLoad();
    QList<PagerPicture> pictures;
    // When loading is not allowed, an address that is not stored becomes empty but keeps its page,
    // so index and page count still fit.
    for (const QString &address : addresses)
        pictures.append({.address = mayLoad || ImageStore::instance().has(address) ? address : QString()});
    m_carousel->wraps = true;
    if (!mayLoad) m_carousel->placeholder = u"NewsDetail-zhanweitu00000"_s;
    m_carousel->setPictures(pictures);
    // The list has to be set first, for scrollTo() limits the index to it: with no pictures yet,
    // any index would end at 0.
    m_carousel->scrollTo(index);
    connect(m_carousel, &PicturePager::currentIndexChanged, this, &PictureViewer::pageLabelChanged);
}

QString PictureViewer::pageLabel() const
{
    return u"%1/%2"_s.arg(m_carousel->currentIndex() + 1).arg(m_carousel->pictures().size());
}

void PictureViewer::viewWillAppear()
{
    NotificationCenter::instance().observe(Notifications::photoTapped, this,
                                           [this](const Notification &) { hiddenBar(); });
}

void PictureViewer::viewDidDisappear() { NotificationCenter::instance().forget(this); }
