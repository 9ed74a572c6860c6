#pragma once

#include <vector>

#include "client/data/Enumerations.h"

namespace game {

struct SMonsterInfo;

// Returns one monster of each kind in a stage, at its highest level, bosses first. Stage 0 stands for the whole act.
std::vector<Shared<SMonsterInfo>> monstersOf(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty);

} // namespace game
