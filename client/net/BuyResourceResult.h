#pragma once

#include <vector>

#include "client/net/Results.h"
#include "client/records/CharacterInformation.h"
#include "client/records/ShopRecords.h"

namespace game {

// Answer to a purchase with in-game currency. All numbers are the player's new totals.
struct BuyResourceResult : DefaultResult {
    struct RewardInfo {
        DateTime EXP2X; // end of the double-experience bonus
        std::vector<Shared<CharacterInformation>> HERO;
    };
    int dungeonCost = 0;
    int arenaCost = 0;
    int goldenticket = 0;
    int adventCost = 0;
    int guerrillaCost = 0;
    int gold = 0;
    int level = 0;
    int exp = 0;
    int soulcoin = 0;
    int friendshipScore = 0;
    int honor = 0;
    int guildPoint = 0;
    Shared<DailyBonusInfo> daily_bonus_info; // only for monthly products
    Shared<SummonResourceInformation> resourceInfo = blank;
    Shared<RewardInfo> Reward;
};

} // namespace game
