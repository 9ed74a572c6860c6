#pragma once

#include <optional>

#include "client/model/UserDataManager.h"

namespace game {

struct WorldDungeonRewardData;

// Marks the stages in `now` that are missing in `old`, so that the map announces them as new. Older marks stay until
// the map has announced those stages.
void markNewStages(const UserDataManager::ActInfos& old, const UserDataManager::ActInfos& now);

// Returns the first stage of the story that is open and not won, in the lowest difficulty that has one. Empty if
// everything is won, or if the progress is not known yet.
std::optional<WorldDungeonRewardData> nextStoryStage(const UserDataManager& player);

// Stores the stage that the story's map shows when it opens again. For the world ADVENT, stores only the act.
void rememberStage(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty);

} // namespace game
