/*
 * Sets up the album picker for the uploader: it passes on the limit with its toast, colours the
 * bar, and opens the browser at the photo that was tapped.
 */
#include "HFMutableSelectPhotoViewController.h"

#include <kit/screens/NavigationController.h>

HFMutableSelectPhotoViewController::HFMutableSelectPhotoViewController(int maxSelectPhotosCount,
                                                                       const QColor &navColor,
                                                                       const QColor &navTitleColor)
    : AlbumPicker({.tap = AlbumStyle::Tap::Opens,
                   .maximum = maxSelectPhotosCount,
                   .limitToast = u"一次最多上传%1张"_s.arg(maxSelectPhotosCount)})
{
    nav()->setColor(navColor);
    nav()->setTitleColor(navTitleColor);
    connect(this, &AlbumPicker::opened, this, [this](int index) {
        // Once another screen lies on top, a further tap pushes no second browser.
        if (isOnTop()) navigationController()->push(new HFPhotosBrowseViewController(this, index));
    });
}
