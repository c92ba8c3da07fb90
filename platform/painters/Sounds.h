#pragma once

#include <QByteArray>
#include <QString>

namespace platform {

// A sound made here as a WAV file: "tide" (waves, fifteen seconds), "bells" (a bell tower, twelve seconds)
// or "chime" (a station's, six seconds). Nothing for any other name.
QByteArray soundFile(const QString &name);
// The same sound as a phone's voice message: an AMR file.
QByteArray voiceFile(const QString &name);
int secondsOfSound(const QString &name);

} // namespace platform
