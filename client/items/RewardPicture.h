#pragma once

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Reference.h"

namespace engine {
class Sprite;
}

namespace game {

struct RewardInfo;

// Shows a reward on a sprite of the atlas RewardIcon_Atlas. Kinds without a picture there show their icon.
// A height of 0 keeps the proportions.
void showPicture(const Ref<Sprite>& sprite, const RewardInfo& reward, Vector2 size);
void showPicture(const Ref<Sprite>& sprite, const RewardInfo& reward); // in a row of a list, as large as fits its shape

} // namespace game
