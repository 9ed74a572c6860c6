#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/sound/SoundClip.h"

namespace game {

class SoundOneshot : public Component { // sounds by number, heard from its object
public:
    std::vector<Ref<SoundClip>> audioClips;
    void PlaySound(int index);
};

} // namespace game
