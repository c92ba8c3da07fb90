/*
 * Joins the photos of earlier visits with those newly ticked in the album. AlbumPicker knows only
 * paths, so m_earlierPhotos keeps the full records, and their stored copies need not be made
 * again. The done button stores what lacks a copy, then reports and pops.
 */
#include "HDSelectedPhotoViewController.h"

#include <kit/screens/NavigationController.h>
#include <square/HDSquare.h>

namespace {

QStringList albumPathsOf(const ChosenPhotos &photos)
{
    QStringList paths;
    // A photo of the camera adds an empty path, so it still counts towards the maximum.
    for (const HDSelectImage &photo : photos) paths += photo.url;
    return paths;
}

} // namespace

HDSelectedPhotoViewController::HDSelectedPhotoViewController(const ChosenPhotos &userSelectedArray)
    : AlbumPicker({.maximum = mostPhotos,
                   .counter = u"(完成%1/%2)"_s,
                   .tile = {95, 120},
                   .tickSize = 20,
                   .top = 5,
                   .bottom = 5},
                  albumPathsOf(userSelectedArray)),
      m_earlierPhotos(userSelectedArray)
{
    nav()->setColor(HDSquare::sharedHDSquare().getNavColor());
    connect(this, &AlbumPicker::chosenChanged, this, [this] {
        // Drops the earlier photos whose path is no longer chosen, so that their number again fits
        // the front of chosen().
        m_earlierPhotos.removeIf(
            [this](const HDSelectImage &photo) { return !chosen().contains(photo.url); });
    });
    connect(this, &AlbumPicker::confirmed, this, &HDSelectedPhotoViewController::clickBackToPublish);
    if (!userSelectedArray.isEmpty())
        connect(this, &AlbumPicker::cancelled, this, [this] { Q_EMIT userSelectedPhotos(userPhots()); });
}

ChosenPhotos HDSelectedPhotoViewController::userPhots() const
{
    ChosenPhotos photos = m_earlierPhotos;
    // Relies on the earlier paths standing first: with 2 earlier photos and 5 paths, mid(2) gives
    // the 3 new ones.
    for (const QString &path : chosen().mid(photos.size())) photos += HDSelectImage::fromAlbum(path);
    return photos;
}

void HDSelectedPhotoViewController::clickBackToPublish()
{
    // Disabled before the copying starts, so a second press cannot start it again.
    nav()->part(CustomNav::Right)->setEnabled(false);
    PhotoCopies::store(userPhots(), this, [this](const ChosenPhotos &stored) {
        if (!isOnTop()) return; // the reader has gone back meanwhile
        Q_EMIT userSelectedPhotos(stored);
        navigationController()->pop();
    });
}
