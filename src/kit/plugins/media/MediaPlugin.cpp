/*
 * Gathers camera, microphone and audio engine behind the one object that the media library hands
 * to the app, passing each request to the matching source file.
 */
#include "MediaAudioEngine.h"
#include "MediaCamera.h"
#include "MediaMicrophone.h"

#include <kit/plugins/MediaLibrary.h>

namespace {

class MediaPlugin final : public MediaLibrary
{
public:
    MediaPlugin() { Plugin::mute(u"^>>>> listing codecs"_s); }

    std::unique_ptr<AudioEngine> makeAudioEngine() override { return makeMediaAudioEngine(); }
    bool hasCamera() override { return MediaCamera::exists(); }
    std::unique_ptr<Camera> openCamera() override { return std::make_unique<MediaCamera>(); }
    std::unique_ptr<Microphone> openMicrophone() override { return openMediaMicrophone(); }
};

} // namespace

// The exported function is what Plugin::make() looks up by name. It converts to the interface
// before the type is lost.
NEWS_PLUGIN(MediaLibrary, MediaPlugin)
