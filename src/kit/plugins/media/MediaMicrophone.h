#pragma once

#include <kit/device/Microphone.h>

// The desktop's default input; none where there is none, or it does not start.
std::unique_ptr<Microphone> openMediaMicrophone();
