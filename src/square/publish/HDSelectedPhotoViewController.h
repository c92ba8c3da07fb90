#pragma once

#include "HDSelectImage.h"

#include <core/pictures/album/AlbumPicker.h>

// The album as the square shows it. Photos of an earlier visit count, but have no tick. It is pushed, and
// pops itself.
class HDSelectedPhotoViewController : public AlbumPicker
{
    Q_OBJECT
public:
    static constexpr int mostPhotos = 9;

    explicit HDSelectedPhotoViewController(const ChosenPhotos &userSelectedArray);

    // Those of earlier visits first.
    ChosenPhotos userPhots() const;

Q_SIGNALS:
    // After the done button, with their copies. Also after the back button, without, when the picker had been
    // given photos: it has then worked on its opener's own list.
    void userSelectedPhotos(const ChosenPhotos &photos);

private:
    void clickBackToPublish();

    ChosenPhotos m_earlierPhotos;
};
