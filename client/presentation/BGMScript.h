#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/sound/SoundClip.h"

namespace game {

// Plays music each time its object is shown.
class BGMScript : public Component {
public:
    Ref<SoundClip> Clip;
    bool Looping = true;
    float Volume = 1;

    void Play();
    void onStarted() override;
    void onEnabled() override;

private:
    bool bStarted = false;
};

} // namespace game
