#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/sound/SoundClip.h"

namespace game {

// Plays one of its sounds, equally loud everywhere. Animation events pass the index to OnPlaySound.
class KVSoundPlay : public Component {
public:
    std::vector<Ref<SoundClip>> sounds;

    void OnPlaySound(int clip_idx);
};

} // namespace game
