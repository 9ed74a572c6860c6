#pragma once

#include "client/model/UserDataManager.h"

namespace game {

// Marks the stages that have opened since the last answer about a world, for the news on the map.
void markNewStages(const UserDataManager::ActInfos& old, const UserDataManager::ActInfos& now);

} // namespace game
