#pragma once

#include "client/Game.h"
#include "engine/core/Reference.h"

namespace engine {
class Sprite;
}

namespace game {

struct RewardInfo;

// Shows a reward on the sprite: its picture in the sprite's atlas, or its icon if the atlas has no such picture. `size`
// is the length of the longer side.
void showPicture(const Ref<Sprite>& sprite, const RewardInfo& reward, int size);

} // namespace game
