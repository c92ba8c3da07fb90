#pragma once

#include <kit/device/AudioEngine.h>

// The engine that plays through the desktop's loudspeakers.
std::unique_ptr<AudioEngine> makeMediaAudioEngine();
