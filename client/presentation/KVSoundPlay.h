#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/sound/SoundClip.h"

namespace game {

// Plays clips by index, equally loud everywhere. Animation events call it.
class KVSoundPlay : public Component {
public:
    std::vector<Ref<SoundClip>> sounds;

    void OnPlaySound(int clip_idx);
};

} // namespace game
