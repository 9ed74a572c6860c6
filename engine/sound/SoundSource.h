#pragma once

#include "engine/core/Component.h"
#include "engine/sound/SoundClip.h"

namespace engine {

// Plays one clip at a time, on real time: the time scale does not touch it. Its fields may change while it plays and
// are heard from this frame on. Hiding the object or removing the component ends the sound.
class SoundSource : public Component {
public:
    Ref<SoundClip> clip; // another one, or none, ends what is playing
    float volume = 1;    // 0 to 1
    bool looping = false;
    bool playsWhenShown = false;

    bool positioned = false;    // heard from where its object is; else the same wherever the listener stands
    float minimumDistance = 1;  // full volume up to here, then evenly less
    float maximumDistance = 20; // silence from here

    void Play(); // from the start; nothing while hidden
    void Stop();
    bool isPlaying() const; // false once a clip that does not loop has ended

    void onEnabled() override;
    void onDisabled() override;

private:
    uint32_t voice = 0;
};

} // namespace engine
