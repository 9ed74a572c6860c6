#pragma once

#include <string>

#include "client/Game.h"
#include "client/data/Stages.h"
#include "engine/core/Object.h"

namespace engine {
class Texture;
}

namespace game {

// Returns the picture of a stage, or null if there is no such stage. Pictures of the story show whom the player meets
// in the stage. All others show the scenery of the first fight, at the stage's time of day.
Ref<Texture> stagePicture(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty);
Ref<Texture> bossPicture(int boss); // the large picture of a world boss

// Returns a title such as "1-2  A Very Small Bridge". Some kinds of battles have only the name: see
// BattleKind::hasNumbers. Empty if the stage has no name.
std::string stageTitle(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty);

} // namespace game
