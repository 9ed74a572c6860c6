#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/sound/SoundClip.h"

namespace game {

class BGMScript : public Component { // music, each time it is shown
public:
    Ref<SoundClip> Clip;
    bool Looping = true;
    float Volume = 1;

    void Play();
    void onEnabled() override { Play(); }
};

} // namespace game
