#pragma once

#include "client/Game.h"
#include "engine/core/Reference.h"

namespace engine {
class Sprite;
}

namespace game {

struct RewardInfo;

// Shows a reward on a sprite of the atlas RewardIcon_Atlas, so large at most. Kinds without a picture there show their icon.
void showPicture(const Ref<Sprite>& sprite, const RewardInfo& reward, int size);

} // namespace game
