#pragma once

#include <vector>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/base/OrderedMap.h"

// Quests that were just completed and wait to be announced: UserDataManager::completedQuestInfos.
namespace game {

struct QuestInformation;
class UserDataManager;

// Adds the quests of an answer to the player's. The ones to be announced first stand at the end: those of the festival.
void addCompletedQuests(UserDataManager& player, const std::vector<Shared<QuestInformation>>& quests);

// The next one to announce; null if there is none. Missions of chapters have a panel of their own, and the
// lobby does not announce that the player has logged in.
Shared<QuestInformation> questToAnnounce(const UserDataManager& player, bool inLobby);

// Whether the player can fetch the reward of a finished quest; NONE: of any. Missions and the festival have marks of
// their own.
bool hasGift(const UserDataManager& player, QUEST_CATEGORY category);
bool hasFestivalGift(const UserDataManager& player); // the town marks the festival

void forgetCompletedQuest(UserDataManager& player, int64_t id);

} // namespace game
