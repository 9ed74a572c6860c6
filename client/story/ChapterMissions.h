#pragma once

#include <array>

#include "client/Game.h"
#include "engine/base/OrderedMap.h"

namespace game {

struct ChapterMissionInformation;
struct QuestInformation;

// Returns the four quests of an act's mission. A quest that the player does not have is null.
std::array<Shared<QuestInformation>, 4> questsOf(const ChapterMissionInformation& mission);
// Returns a completed quest of the mission that was not announced yet, or null.
Shared<QuestInformation> doneTaskOf(const ChapterMissionInformation& mission);

} // namespace game
