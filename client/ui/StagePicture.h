#pragma once

#include <string>

#include "client/Game.h"
#include "client/data/Stages.h"
#include "engine/core/Object.h"

namespace engine {
class Texture;
}

namespace game {

// Who is met in a stage of the story. Of other battles, the place where they begin, at its time of day.
// Null if there is no such stage.
Ref<Texture> stagePicture(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty);
Ref<Texture> bossPicture(int boss); // the large picture of a world boss

// "1-2  A Very Small Bridge"; other battles have no number. Empty if the stage has no name.
std::string stageTitle(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty);

} // namespace game
