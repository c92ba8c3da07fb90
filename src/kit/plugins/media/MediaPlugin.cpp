#include "MediaAudioEngine.h"

#include <kit/plugins/MediaLibrary.h>

namespace {

class MediaPlugin final : public MediaLibrary
{
public:
    std::unique_ptr<AudioEngine> makeAudioEngine() override { return makeMediaAudioEngine(); }
};

} // namespace

NEWS_PLUGIN(MediaLibrary, MediaPlugin)
