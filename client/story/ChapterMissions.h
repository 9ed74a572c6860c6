#pragma once

#include <array>

#include "client/Game.h"
#include "engine/base/OrderedMap.h"

namespace game {

struct ChapterMissionInformation;
struct QuestInformation;

// The four quests of a chapter's mission. Those that the player does not have are null.
std::array<Shared<QuestInformation>, 4> questsOf(const ChapterMissionInformation& mission);

} // namespace game
