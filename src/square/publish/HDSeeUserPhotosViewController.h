#pragma once

#include "HDSelectImage.h"

#include <core/pictures/pager/PicturePager.h>
#include <core/widgets/bar/CustomNav.h>
#include <kit/screens/ViewController.h>

// The photos of a post that is being written, one a page: page, zoom, delete. It is pushed, and pops itself.
class HDSeeUserPhotosViewController : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(PicturePager *pager READ pager CONSTANT)
    Q_PROPERTY(double photoTop READ photoTop CONSTANT)
public:
    HDSeeUserPhotosViewController(const ChosenPhotos &photosArray, int photoIndex);

    CustomNav *nav() const { return m_nav; }
    PicturePager *pager() const { return m_pager; }
    // A photo's frame is as large as the screen, and centred on the page below the bar.
    static double photoTop() { return -32; }

    // Deletes the photo on display, and returns to the place at which the preview was opened.
    void delectedPhoto();
    void clcikBack();

Q_SIGNALS:
    // What is left, after each deletion.
    void userPhotos(const ChosenPhotos &photos);

private:
    CustomNav *m_nav;
    PicturePager *m_pager = new PicturePager(this);
    ChosenPhotos m_photosArray;
    int m_photoIndex;
};
