#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/sound/SoundClip.h"

namespace engine {
class SoundSource;
}

namespace game {

// Plays a sound at its object each time the object is shown.
class SoundScript : public Component {
public:
    Ref<SoundClip> Clip;
    bool Looping = false;
    float Volume = 1;
    bool Everywhere = false; // equally loud wherever the object is, for sounds of the user interface

    void Play();
    void onStarted() override;
    void onEnabled() override;
    void onFrame() override;

private:
    bool bStarted = false;
    Ref<SoundSource> loop;
};

} // namespace game
