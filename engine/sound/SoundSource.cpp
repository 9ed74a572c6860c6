/*
 * Starts and stops a source's sound through Playback, holding its number in `voice`, which is 0
 * after Stop().
 */
#include "engine/sound/SoundSource.h"

#include <utility>

#include "engine/sound/Playback.h"

namespace engine {

void SoundSource::Play() {
    // The old number is overwritten below, and its sound could not be stopped afterwards.
    Stop();
    if (isActive()) voice = Playback::play(*this);
}

void SoundSource::Stop() {
    if (voice) Playback::stop(std::exchange(voice, 0));
}

bool SoundSource::isPlaying() const { return Playback::isPlaying(voice); }

void SoundSource::onEnabled() {
    if (playsWhenShown) Play();
}
void SoundSource::onDisabled() { Stop(); }

REGISTER(SoundSource, Component) {
    FIELDS(clip, volume, looping, playsWhenShown, positioned, minimumDistance, maximumDistance);
    OPERATIONS(Play, Stop);
}

} // namespace engine
