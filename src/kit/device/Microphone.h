#pragma once

#include "Speech.h"

#include <QString>
#include <memory>

// The phone's microphone while it listens: the desktop's default input, or a file that plays it. It stops
// when it is deleted.
class Microphone
{
public:
    virtual ~Microphone() = default;

    // None where there is no microphone.
    static std::unique_ptr<Microphone> open();
    // Somebody may soon speak: the media library is loaded meanwhile.
    static void prepare();
    // From now on it always hears this WAVE file, round and round, at the pace of the app's clock. False, and
    // no microphone, for what is no such file.
    static bool playFile(const QString &path);

    // What it has heard since it was last asked.
    virtual Speech::Samples take() = 0;
};
