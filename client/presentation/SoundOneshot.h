#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/sound/SoundClip.h"

namespace game {

// Plays clips by index at the place of its object. Animation events call it.
class SoundOneshot : public Component {
public:
    std::vector<Ref<SoundClip>> audioClips;

    void PlaySound(int index);
};

} // namespace game
