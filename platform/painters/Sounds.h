#pragma once

#include <QByteArray>
#include <QString>

namespace platform {

// A sound made here as a WAV file: "tide" (waves, fifteen seconds), "bells" (a bell tower, twelve seconds)
// or "chime" (a station's, six seconds). Nothing for any other name.
QByteArray soundFile(const QString &name);

} // namespace platform
