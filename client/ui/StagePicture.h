#pragma once

#include "client/Game.h"
#include "client/data/Stages.h"
#include "engine/core/Object.h"

namespace engine {
class Texture;
}

namespace game {

// The place where a stage begins, at its time of day; null if it has no picture.
Ref<Texture> stagePicture(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty);
Ref<Texture> bossPicture(int boss); // the large picture of a world boss

} // namespace game
