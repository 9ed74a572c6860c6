/*
 * Tells Playback when a listener is enabled and when it no longer counts.
 */
#include "engine/sound/SoundListener.h"

#include "engine/sound/Playback.h"

namespace engine {

void SoundListener::onEnabled() { Playback::listen(*this); }
void SoundListener::onDisabled() { Playback::forget(*this); }

REGISTER(SoundListener, Component) {}

} // namespace engine
