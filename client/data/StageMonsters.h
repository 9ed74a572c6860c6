#pragma once

#include <vector>

#include "client/data/Enumerations.h"

namespace game {

struct SMonsterInfo;

// Returns the strongest monster of each kind in a stage, bosses first. Stage 0 stands for the whole act.
std::vector<Shared<SMonsterInfo>> monstersOf(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty);

} // namespace game
