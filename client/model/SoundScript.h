#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/sound/SoundClip.h"

namespace game {

class SoundScript : public Component { // a sound, each time it is shown
public:
    Ref<SoundClip> Clip;
    bool Looping = false;
    float Volume = 1;

    void Play();
    void onEnabled() override { Play(); }
};

} // namespace game
