#pragma once

#include "AlbumPicker.h"

#include <core/pictures/pager/PicturePager.h>

// The photos of a picker one by one, the first after the last, with a tick in the bar. Photos and choice stay
// the picker's. It is pushed, and pops itself.
class AlbumBrowser : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(PicturePager *pager READ pager CONSTANT)
public:
    AlbumBrowser(AlbumPicker *picker, int index);

    CustomNav *nav() const { return m_nav; }
    PicturePager *pager() const { return m_pager; }

    // Ticks the photo on display, or takes its tick away.
    void selectPhoto();

private:
    QString currentPath() const { return m_pager->pictures().value(m_pager->currentIndex()).path; }
    void showPictures();
    void showTick();
    void goBack();

    QPointer<AlbumPicker> m_picker;
    CustomNav *m_nav;
    PicturePager *m_pager = new PicturePager(this);
};
