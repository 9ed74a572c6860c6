#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/sound/SoundClip.h"

namespace game {

// Plays one of its clips at the position of its object. Animation events pass the index to PlaySound.
class SoundOneshot : public Component {
public:
    std::vector<Ref<SoundClip>> audioClips;

    void PlaySound(int index);
};

} // namespace game
