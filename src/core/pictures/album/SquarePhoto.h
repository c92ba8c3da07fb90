#pragma once

#include <QImage>
#include <functional>

class QObject;

// One photo, which the reader cuts square. Its screens lie over the window and close by themselves, also when
// the context goes first. A reader who gives up brings no answer; a file that is no picture brings a null
// one.
namespace SquarePhoto {

using Done = std::function<void(const QImage &square)>;

void fromAlbum(QObject *context, const Done &done);
// From the album on a phone without a camera.
void fromCamera(QObject *context, const Done &done);

} // namespace SquarePhoto
