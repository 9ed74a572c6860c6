#pragma once

#include <vector>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/base/OrderedMap.h"

// Quests that were just completed and wait to be announced: UserDataManager::completedQuestInfos.
namespace game {

struct QuestInformation;
class UserDataManager;

void addCompletedQuests(UserDataManager& player, const std::vector<Shared<QuestInformation>>& quests);

// Returns the next quest to announce, or null. Missions of chapters are never announced here; the quest for logging in
// is not announced in the lobby.
Shared<QuestInformation> questToAnnounce(const UserDataManager& player, bool inLobby);

// Whether a completed quest of this category has a reward to fetch; NONE: of any category. Missions of chapters and the
// festival never count, since they have badges of their own.
bool hasGift(const UserDataManager& player, QUEST_CATEGORY category);
bool hasFestivalGift(const UserDataManager& player); // for the festival's badge in the town

void forgetCompletedQuest(UserDataManager& player, int64_t id);

} // namespace game
