#pragma once

#include <optional>
#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/base/DateTime.h"
#include "engine/base/OrderedMap.h"

namespace game {

class NewItemInformation;
class RuneInformation;
class CharacterInformation;
class GrinderInformation;
struct CostumeInformation;
struct RewardInfo;

// The rewards in an answer of the server.
struct RewardInformation {
    int GOLD = 0;
    int SOUL_COIN = 0;
    int HEROADVENT_COST = 0;
    int EXP = 0;
    int USER_EXP = 0;
    int CASH = 0;
    int FRIENDSHIP = 0;
    int HONOR = 0;
    int DUNGEON_COST = 0;
    int DUNGEON_COST_BY_RUNE = 0;
    int ARENA_COST = 0;
    int GOLDEN_TICKET = 0;
    int GUILD_POINT = 0;
    int EVENT_ITEM_00 = 0;
    std::optional<std::vector<Shared<NewItemInformation>>> ITEM;
    std::optional<std::vector<int64_t>> ITEM_UPGRADE_BY_RUNE;
    std::optional<std::vector<Shared<RuneInformation>>> RUNE;
    std::optional<std::vector<Shared<CharacterInformation>>> HERO;
    std::optional<std::vector<Shared<GrinderInformation>>> GRINDER;
    std::optional<std::vector<Shared<CostumeInformation>>> COSTUME;
    int NORMAL_SCROLL = 0;
    int RARE_SCROLL = 0;
    std::optional<OrderedMap<std::string, int>> SOULSTONE;
    std::optional<OrderedMap<std::string, int>> GEM; // by colour and grade: "red_3"
    DateTime EXP2X;                                  // the new end of the double-experience bonus
    int GuildContribution = 0;
    OrderedMap<std::string, int> CURRENCY; // amounts of currencies that have no member of their own, by name
    std::vector<Shared<RewardInfo>> OTHERS; // rewards of kinds that have no member of their own

    // How many minutes of double experience and how many guild points the reward has brought. Computed when the player
    // gets it, since EXP2X and GUILD_POINT contain only the new totals.
    int gainedMinutes = 0;
    int gainedGuildPoints = 0;
};

} // namespace game
