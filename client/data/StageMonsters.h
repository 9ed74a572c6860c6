#pragma once

#include <vector>

#include "client/data/Enumerations.h"

namespace game {

struct SMonsterInfo;

// The kinds of monsters of a stage, each at its highest level; bosses first. Stage 0: those of the whole act.
std::vector<Shared<SMonsterInfo>> monstersOf(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty);

} // namespace game
