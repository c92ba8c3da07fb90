#pragma once

#include <QImage>

// Pictures as the chat's store keeps them: JPEG files in Base64. Both take their time, on any thread.
namespace NRTPhoto {

// In the quality that "imagesize" of the document "systeminfo" asks for; without that, in the lowest.
QString image2String(const QImage &picture);
QImage string2Image(const QString &text);

} // namespace NRTPhoto
