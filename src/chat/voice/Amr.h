#pragma once

#include <QByteArray>

// Voices as they travel: AMR-NB files. These functions may run on any thread.
namespace Amr {

// Whether it begins as one.
bool isAmr(const QByteArray &file);
// At 12.2 kbit/s. Nothing of a file that is no WAVE file, or holds no sound.
QByteArray fromWave(const QByteArray &wave);
// A cut or unknown frame ends the sound, as do two minutes. Nothing of a file without a whole frame.
QByteArray toWave(const QByteArray &amr);
// The file without what `toWave` would leave out.
QByteArray heardPart(const QByteArray &amr);
// Of what `toWave` would give.
double seconds(const QByteArray &amr);

} // namespace Amr
