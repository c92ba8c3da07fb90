#pragma once

#include <core/pictures/album/AlbumBrowser.h>

// The album's photos one by one, as the uploader shows them.
using HFPhotosBrowseViewController = AlbumBrowser;
// One photo of the grid, and whether it is ticked.
using HFPhotoCollectionViewCell = AlbumTile;

// The album as the uploader shows it: only the tick ticks, and a tap on a photo opens the browser.
class HFMutableSelectPhotoViewController : public AlbumPicker
{
    Q_OBJECT
public:
    // An invalid colour of the title is the bar's own choice.
    HFMutableSelectPhotoViewController(int maxSelectPhotosCount, const QColor &navColor,
                                       const QColor &navTitleColor = {});

    void upLoadClick() { confirm(); }
    void backClick() { goBack(); }
};
