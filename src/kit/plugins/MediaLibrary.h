#pragma once

#include "Plugin.h"

#include <memory>

class AudioEngine;
class Camera;
class Microphone;

// What the app asks of Qt Multimedia; done in media/.
class MediaLibrary
{
public:
    // The first call loads the library.
    static MediaLibrary &instance()
    {
        static auto *library = static_cast<MediaLibrary *>(Plugin::make(u"media"_s));
        return *library;
    }

    virtual std::unique_ptr<AudioEngine> makeAudioEngine() = 0;
    virtual bool hasCamera() = 0;
    virtual std::unique_ptr<Camera> openCamera() = 0;
    virtual std::unique_ptr<Microphone> openMicrophone() = 0;

protected:
    ~MediaLibrary() = default;
};
