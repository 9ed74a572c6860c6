#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/sound/SoundClip.h"

namespace game {

class KVSoundPlay : public Component { // sounds by number, heard from everywhere
public:
    std::vector<Ref<SoundClip>> sounds;
    void OnPlaySound(int clip_idx);
};

} // namespace game
