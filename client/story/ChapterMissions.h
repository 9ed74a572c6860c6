#pragma once

#include <array>

#include "client/Game.h"
#include "engine/base/OrderedMap.h"

namespace game {

struct ChapterMissionInformation;
struct QuestInformation;

// The four quests of a chapter's mission. Those that the player does not have are null.
std::array<Shared<QuestInformation>, 4> questsOf(const ChapterMissionInformation& mission);
// One of them that is done and waits to be announced. Null: there is none.
Shared<QuestInformation> doneTaskOf(const ChapterMissionInformation& mission);

} // namespace game
