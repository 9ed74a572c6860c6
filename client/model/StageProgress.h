#pragma once

#include <optional>

#include "client/model/UserDataManager.h"

namespace game {

struct WorldDungeonRewardData;

// Marks the stages that have opened since the last answer about a world, for the news on the map. A mark that the map has not
// told yet stays.
void markNewStages(const UserDataManager::ActInfos& old, const UserDataManager::ActInfos& now);

// The first stage of the story that is open and not won, easy acts first. Nothing when everything is won, or when the progress
// is not known yet.
std::optional<WorldDungeonRewardData> nextStoryStage(const UserDataManager& player);

// Where the player was last. The map and the list of visitors open there.
void rememberStage(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty);

} // namespace game
