// Adds rewards and purchases to the player's data, so that screens need no further request.

#include "client/model/Money.h"
#include "client/net/BuyResourceResult.h"
#include "client/net/UserDataManagerNetwork.h"
#include "client/records/RewardInformation.h"
#include "client/records/UserInfo.h"
#include "engine/base/Text.h"

namespace game {

void UserDataManagerNetwork::GiveRewardToUser(RewardInformation& reward) {
    const auto [cash, soulTickets] = std::pair(userinfo->cash, userinfo->soulDungeonCost);
    receiveReward(*this, reward);
    // The answer has already set the new totals of both, so the reward must not be added to them again.
    userinfo->cash = cash;
    userinfo->soulDungeonCost = soulTickets;
}

// ---- Purchases ----

// What each product changes in the player's account, for example the number of his keys.
static const struct {
    PRODUCT_TYPE first, last; // the products from `first` to `last`, in the order of the enumeration
    int UserInfo::* total;
    int BuyResourceResult::* answered; // the new total in the answer
} productTotals[] = {
    {PRODUCT_TYPE::KEY_100, PRODUCT_TYPE::KEY_HONOR_10, &UserInfo::dungeonCost, &BuyResourceResult::dungeonCost},
    {PRODUCT_TYPE::ARENA_MAX, PRODUCT_TYPE::ARENA_MAX, &UserInfo::arenaCost, &BuyResourceResult::arenaCost},
    {PRODUCT_TYPE::ADVENT_MAX, PRODUCT_TYPE::ADVENT_MAX, &UserInfo::adventCost, &BuyResourceResult::adventCost},
    {PRODUCT_TYPE::SOULDUNGEONCOST_1, PRODUCT_TYPE::SOULDUNGEONCOST_1, &UserInfo::soulDungeonCost,
     &BuyResourceResult::soulDungeonCost},
    {PRODUCT_TYPE::GUERRILLACOST_1, PRODUCT_TYPE::GUERRILLACOST_1, &UserInfo::guerillaCost,
     &BuyResourceResult::guerrillaCost},
    {PRODUCT_TYPE::LEVEL_40, PRODUCT_TYPE::LEVEL_40, &UserInfo::level, &BuyResourceResult::level},
    {PRODUCT_TYPE::LEVEL_40, PRODUCT_TYPE::LEVEL_40, &UserInfo::exp, &BuyResourceResult::exp},
    {PRODUCT_TYPE::GUILD_SKILLMON_1, PRODUCT_TYPE::GUILD_RANDOM_BOX, &UserInfo::guildPoint,
     &BuyResourceResult::guildPoint},
};

void UserDataManagerNetwork::ApplyResult(const BuyResourceResult& result, PRODUCT_TYPE type,
                                         const std::string& costume) {
    for (auto& row : productTotals)
        if (row.first <= type && type <= row.last) (*userinfo).*row.total = result.*row.answered;
    if (!userSummonResourceInformation) userSummonResourceInformation = make<SummonResourceInformation>();
    if (PRODUCT_TYPE::RARE_SCROLL_1 <= type && type <= PRODUCT_TYPE::RARE_SCROLL_HONOR_1)
        userSummonResourceInformation->rare_scroll = result.resourceInfo->rare_scroll;
    if (PRODUCT_TYPE::SOULSTONE_BLACKSKILLMON <= type && type <= PRODUCT_TYPE::SOULSTONE_SCROLL_5)
        userSummonResourceInformation->soul_stones = result.resourceInfo->soul_stones;
    if (type == PRODUCT_TYPE::COSTUME) {
        costumeInfos->push_back(make<CostumeInformation>(CostumeInformation{toIntOr(costume, 0)}));
    }

    userinfo->gold = result.gold;
    userinfo->soulcoin = result.soulcoin;
    userinfo->honor = result.honor;
    userinfo->friendshipScore = result.friendshipScore;
    userinfo->goldenticket = result.goldenticket;
    if (result.Reward) {
        if (result.Reward->EXP2X > DateTime::min()) userinfo->exp_bonus_expire = result.Reward->EXP2X;
        for (auto& hero : result.Reward->HERO) charInfo->set(hero->id, hero);
    }
    if (auto& bonus = result.daily_bonus_info) dailyBonusInformation.set(bonus->product_type, bonus);
}

RECORD(BuyResourceResult::RewardInfo) { FIELDS(EXP2X, HERO); }
RECORD_FROM(BuyResourceResult, DefaultResult) {
    FIELDS(dungeonCost, arenaCost, goldenticket, adventCost, guerrillaCost, gold, level, exp, soulcoin, friendshipScore,
           honor, guildPoint, daily_bonus_info, resourceInfo, Reward);
}

} // namespace game
