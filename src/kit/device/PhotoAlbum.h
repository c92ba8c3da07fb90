#pragma once

#include <QImage>
#include <QStringList>

// The phone's photo album: a folder of pictures that people can open.
namespace PhotoAlbum {

// Whether people let the app in. Tests keep it out.
bool isAllowed();
void setAllowed(bool allowed);

// The picture's bytes as they came from the network or the camera. False when nothing was saved.
bool save(const QByteArray &picture);
bool save(const QImage &picture);

// The paths of all pictures, the newest first; `Files::read` gives their bytes.
QStringList pictures();

} // namespace PhotoAlbum
