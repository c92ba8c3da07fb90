/*
 * Chooses where engines come from: the maker set by replace, or the media library if that is
 * empty.
 */
#include "AudioEngine.h"

#include <kit/plugins/MediaLibrary.h>

namespace {

AudioEngine::Maker &maker()
{
    static AudioEngine::Maker other;
    return other;
}

} // namespace

std::unique_ptr<AudioEngine> AudioEngine::make()
{
    return maker() ? maker()() : MediaLibrary::instance().makeAudioEngine();
}

void AudioEngine::replace(Maker other) { maker() = std::move(other); }
