#pragma once

#include <string>
#include <vector>

#include "client/data/Enumerations.h"
#include "client/records/PopupType.h"
#include "engine/core/Task.h"

// Whether and how the player may enter a stage. Costs are taken by the server, later.
namespace game::UtilFunctions {

// False with a text for the player, and the box that suits it: POPUP_YESNO offers to buy more entries.
bool CheckDungeonCost(WORLD_TYPE worldType, int act, int stage, DUNGEON_DIFFICULTY difficulty, std::string& error,
                      PopupType& type);
bool CheckDungeonOpen(WORLD_TYPE worldType, int act, int stage, DUNGEON_DIFFICULTY difficult, std::string& msg);
// The same for the way into a battle: it asks the server anew before it refuses, since a new day may have begun. Returns the
// text for the player; empty if he may enter.
Task<std::string> WhyClosed(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty);
bool AvailAutoButton(WORLD_TYPE worldType, int act, int stage,
                     DUNGEON_DIFFICULTY difficult); // may be repeated by itself

std::string DungeonLevelName(int stage); // "Novice", of an element dungeon; empty above stage 10
std::string CheckDungeonLevel(int stage); // the same as lists show it: "[Novice]"
PROPERTY_TYPE EnterCulvertProp(int DungeonAct);
bool IstWorldBossParty(PARTY_TYPE type);

// The keys of the notices about what opens with a stage's first clear, or at a level of the player.
std::vector<std::string> IsOepnContentsFlag_Dungeon(WORLD_TYPE world, DUNGEON_DIFFICULTY difficulty, int act,
                                                    int stage);
std::vector<std::string> IsOepnContentsFlag_levelup(int level);

} // namespace game::UtilFunctions
