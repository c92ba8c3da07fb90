/*
 * Shows a set of pictures in a wrapping carousel that opens at a given one, with a label such as
 * "2/5". Whether pictures may load is settled once, in the constructor, and the label is then read
 * from the carousel.
 */
#include "PictureViewer.h"

#include "PictureMode.h"

#include <QFileInfo>
#include <core/widgets/Toasts.h>
#include <kit/ImageStore.h>
#include <kit/NotificationCenter.h>

PictureViewer::PictureViewer(const QStringList &addresses, int index)
    : ViewController(QStringLiteral("News/Core/PictureViewerView.qml"))
{
    // Asked once for the whole set, so a network change while the viewer is open does not alter
    // these addresses.
    const bool mayLoad = PictureMode::mayLoad();
    const auto isThere = [](const QString &address) {
        return QFileInfo::exists(ImageStore::instance().path(address));
    };
    QList<PagerPicture> pictures;
    // A picture that may not be loaded keeps its place with an empty address, so index and the
    // page count still fit the full list.
    for (const QString &address : addresses)
        pictures.append({.address = mayLoad || isThere(address) ? address : QString()});
    m_carousel->wraps = true;
    if (!mayLoad) m_carousel->placeholder = QStringLiteral("NewsDetail-zhanweitu00000");
    m_carousel->setPictures(pictures);
    m_carousel->scrollTo(index);
    // Connected after scrollTo, so the opening jump does not announce a label change.
    connect(m_carousel, &PicturePager::currentIndexChanged, this, &PictureViewer::pageLabelChanged);
}

QString PictureViewer::pageLabel() const
{
    // The carousel counts from 0: index 1 of 5 pictures reads "2/5".
    return QStringLiteral("%1/%2").arg(m_carousel->currentIndex() + 1).arg(m_carousel->pictures().size());
}

void PictureViewer::viewWillAppear()
{
    NotificationCenter::instance().observe(QStringLiteral("PhotoViewTapHiddenNav"), this,
                                           [this](const Notification &) { hiddenBar(); });
}

// Ends what viewWillAppear registered; the observer captures this, so the two must stay paired.
void PictureViewer::viewDidDisappear() { NotificationCenter::instance().forget(this); }

void PictureViewer::downImage()
{
    const bool saved = m_carousel->saveCurrent();
    Toasts::displayHudError(saved ? QStringLiteral("已保存至图库") : QStringLiteral("保存至图库失败"));
}
