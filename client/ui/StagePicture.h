#pragma once

#include "client/data/Stages.h"
#include "client/Game.h"
#include "engine/core/Object.h"

namespace engine {
class Texture;
}

namespace game {

// The picture of the place where a stage is fought; null if it has no picture.
Ref<Texture> stagePicture(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty);

} // namespace game
