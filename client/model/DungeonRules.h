#pragma once

#include <string>
#include <vector>

#include "client/data/Enumerations.h"
#include "client/records/PopupType.h"
#include "engine/core/Task.h"

// Whether the player may enter a stage. These functions only check the price; the server takes it.
namespace game::UtilFunctions {

// These return false, with a text for the player, if he cannot pay or the stage is closed. `type` is the message box
// for the text: POPUP_YESNO offers to buy more entries.
bool CheckDungeonCost(WORLD_TYPE worldType, int act, int stage, DUNGEON_DIFFICULTY difficulty, std::string& error,
                      PopupType& type);
bool CheckDungeonOpen(WORLD_TYPE worldType, int act, int stage, DUNGEON_DIFFICULTY difficult, std::string& msg);
// Returns the text that tells the player why a stage is closed; empty if it is open. The state of a closed stage is
// first requested again from the server, since a new day may have opened it.
Task<std::string> WhyClosed(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty);
// Whether the battle can repeat automatically: the player has won the stage, and this kind of battle allows it.
bool AvailAutoButton(WORLD_TYPE worldType, int act, int stage, DUNGEON_DIFFICULTY difficult);

std::string DungeonLevelName(int stage); // the difficulty of a stage, such as "Novice"; empty above stage 10
std::string CheckDungeonLevel(int stage); // the difficulty in brackets: "[Novice]"
PROPERTY_TYPE EnterCulvertProp(int DungeonAct);
bool IstWorldBossParty(PARTY_TYPE type);

// These return the text keys of notices about the features that open when the player wins this stage for the first
// time, or reaches this level.
std::vector<std::string> IsOepnContentsFlag_Dungeon(WORLD_TYPE world, DUNGEON_DIFFICULTY difficulty, int act,
                                                    int stage);
std::vector<std::string> IsOepnContentsFlag_levelup(int level);

} // namespace game::UtilFunctions
