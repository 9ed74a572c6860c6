#pragma once

#include "engine/core/Component.h"
#include "engine/sound/SoundClip.h"

namespace engine {

// Plays one clip at a time. The time scale does not affect it. Fields may change during playback and take effect in the
// same frame. Hiding the object or removing the component stops the sound.
class SoundSource : public Component {
public:
    Ref<SoundClip> clip; // changing it stops the sound
    float volume = 1; // 0 to 1
    bool looping = false;
    bool playsWhenShown = false;

    bool positioned = false; // the volume depends on the distance between the object and the listener
    float minimumDistance = 1; // full volume up to this distance, then a linear decrease
    float maximumDistance = 20; // silent from this distance on

    void Play(); // plays the clip from its start; does nothing while the object is hidden
    void Stop();
    bool isPlaying() const; // false after the end of a clip that does not loop

    void onEnabled() override;
    void onDisabled() override;

private:
    uint32_t voice = 0;
};

} // namespace engine
