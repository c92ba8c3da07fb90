#pragma once

#include "Access.h"

#include <QImage>
#include <QStringList>
#include <functional>

class QObject;

// The phone's photo album: a folder of pictures that people can open.
namespace PhotoAlbum {

// Kept out, the app saves nothing and finds nothing.
Access access();
void setAccess(Access access);

// The picture's bytes as they came from the network or the camera. False when nothing was saved.
bool save(const QByteArray &picture);
bool save(const QImage &picture);

// The paths of all pictures, the newest first; `Photos` reads them.
QStringList pictures();
// The same off the main thread, for a large album takes its time.
void list(QObject *context, std::function<void(const QStringList &paths)> done);

} // namespace PhotoAlbum
