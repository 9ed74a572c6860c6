#pragma once

#include "client/Game.h"
#include "engine/core/Reference.h"

namespace engine {
class Sprite;
}

namespace game {

struct RewardInfo;

// Shows a reward on a sprite with the atlas RewardIcon_Atlas. If the atlas has no picture of the reward, shows the
// reward's icon instead. `size` is the length of the longer side.
void showPicture(const Ref<Sprite>& sprite, const RewardInfo& reward, int size);

} // namespace game
