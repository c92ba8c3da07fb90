#pragma once

#include <QString>

namespace platform {

// Paints a dozen photos, wide and tall, into a phone's album. False when one could not be written.
bool fillAlbum(const QString &folder);

} // namespace platform
