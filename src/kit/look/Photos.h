#pragma once

#include <QImage>
#include <QString>
#include <functional>

class QObject;

// Photos between files and pixels. Whatever is read stands upright, however the camera was held. Qualities
// run from 0 to 1.
namespace Photos {

// From the file's head alone; empty when it is no picture.
QSize sizeOf(const QString &path);
// Empty too for one that is too large to decode: strangers send these.
QSize sizeOfBytes(QByteArray bytes);
// What shows a photo sharp on the whole screen, in pixels.
QSize screenSize();

// These take their time, on any thread: call them through `inBackground`.

// Made smaller to fit into a size, when one is given. Null when it is no picture, or too large to decode.
QImage read(const QString &path, const QSize &within = {});
QImage decoded(QByteArray bytes, const QSize &within = {});
// The pixels alone, on white: nothing that a camera noted beside them. Empty for a null picture. A quality
// below 0.4 counts as 0.4.
QByteArray jpeg(const QImage &picture, double quality);
QByteArray png(const QImage &picture);

// These work off the main thread by themselves, and answer unless the context is gone.

void load(const QString &path, const QSize &within, QObject *context,
          std::function<void(const QImage &)> done);
// Writes the photo as a JPEG file of the screen's size at most.
void copyForScreen(const QString &from, const QString &to, double quality, QObject *context,
                   std::function<void(bool written)> done);
void writeJpeg(const QImage &picture, const QString &to, double quality, QObject *context,
               std::function<void(bool written)> done);

} // namespace Photos
