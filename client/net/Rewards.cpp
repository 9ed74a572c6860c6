// Adds rewards and purchases to the player's data, so that screens need no further request.

#include <algorithm>

#include "client/net/BuyResourceResult.h"
#include "client/net/Owned.h"
#include "client/net/UserDataManagerNetwork.h"
#include "client/records/GemInformation.h"
#include "client/records/GrinderInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RewardInfo.h"
#include "client/records/RewardInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/UserInfo.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace game {

template <class T>
static void receive(ById<T>& owned, const std::optional<std::vector<Shared<T>>>& things) {
    if (!things) return;
    for (auto& thing : *things) {
        thing->bNewItem = true;
        owned->set(thing->id, thing);
    }
}

static void addSoulStones(std::vector<int>& counts, const OrderedMap<std::string, int>& stones) {
    static constexpr std::string_view names[] = {"soulstone_red", "soulstone_blue", "soulstone_green",
                                                 "soulstone_yellow", "soulstone_gray"};
    counts.resize(std::max(counts.size(), std::size(names)));
    for (auto& [name, count] : stones) {
        auto at = std::find(std::begin(names), std::end(names), lower(name));
        if (at != std::end(names)) grow(counts[static_cast<size_t>(at - std::begin(names))], count);
    }
}

static void addGems(const UserGemInformation& owned, const OrderedMap<std::string, int>& gems) {
    static constexpr std::string_view colours[] = {"red", "blue", "green", "yellow", "gray", "rainbow"};
    for (auto& [name, count] : gems) { // "red_3": colour and grade
        auto parts = split(name, '_');
        auto at = std::find(std::begin(colours), std::end(colours), lower(parts[0]));
        if (at == std::end(colours)) continue;
        auto ofColour = owned.GetGemInformation(static_cast<GEM_TYPE>(at - std::begin(colours)));
        int grade = parts.size() > 1 ? toIntOr(parts[1], 0) : 0;
        if (ofColour && grade >= 1 && grade <= static_cast<int>(ofColour->count.size()))
            grow(ofColour->count[static_cast<size_t>(grade - 1)], count);
        else log::error("Unknown gem {0}", name);
    }
}

void UserDataManagerNetwork::GiveRewardToUser(const RewardInformation& rewardInfo) {
    grow(userinfo->friendshipScore, rewardInfo.FRIENDSHIP);
    grow(userinfo->honor, rewardInfo.HONOR);
    grow(userinfo->soulcoin, rewardInfo.SOUL_COIN);
    grow(userinfo->adventCost, rewardInfo.HEROADVENT_COST);
    grow(userinfo->dungeonCost, int64_t(rewardInfo.DUNGEON_COST) + rewardInfo.DUNGEON_COST_BY_RUNE);
    grow(userinfo->arenaCost, rewardInfo.ARENA_COST);
    grow(userinfo->goldenticket, rewardInfo.GOLDEN_TICKET);
    grow(userinfo->gold, rewardInfo.GOLD);
    // These two are new totals, and most rewards do not contain them.
    if (rewardInfo.EXP2X > DateTime::min()) userinfo->exp_bonus_expire = rewardInfo.EXP2X;
    if (rewardInfo.GUILD_POINT > 0) userinfo->guildPoint = rewardInfo.GUILD_POINT;

    receive(newItemInfo, rewardInfo.ITEM);
    receive(runeInfo, rewardInfo.RUNE);
    receive(charInfo, rewardInfo.HERO);
    receive(GrinderInfos, rewardInfo.GRINDER);
    if (rewardInfo.COSTUME)
        costumeInfos->insert(costumeInfos->end(), rewardInfo.COSTUME->begin(), rewardInfo.COSTUME->end());

    if (!userSummonResourceInformation) userSummonResourceInformation = make<SummonResourceInformation>();
    SummonResourceInformation& resources = *userSummonResourceInformation;
    if (rewardInfo.RARE_SCROLL > 0) resources.bScrollGet = true;
    grow(resources.normal_scroll, rewardInfo.NORMAL_SCROLL);
    grow(resources.rare_scroll, rewardInfo.RARE_SCROLL);
    if (rewardInfo.SOULSTONE) addSoulStones(resources.soul_stones, *rewardInfo.SOULSTONE);
    if (!userGemInfo) userGemInfo = make<UserGemInformation>();
    if (rewardInfo.GEM) addGems(*userGemInfo, *rewardInfo.GEM);
}

// ---- Purchases ----

// The totals that a product changes, besides the currencies.
static const struct {
    PRODUCT_TYPE first, last;
    int UserInfo::*total;
    int BuyResourceResult::*answered;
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
                                         const std::string& optional) {
    for (auto& row : productTotals)
        if (row.first <= type && type <= row.last) (*userinfo).*row.total = result.*row.answered;
    if (result.resourceInfo) {
        if (!userSummonResourceInformation) userSummonResourceInformation = make<SummonResourceInformation>();
        if (PRODUCT_TYPE::RARE_SCROLL_1 <= type && type <= PRODUCT_TYPE::RARE_SCROLL_HONOR_1)
            userSummonResourceInformation->rare_scroll = result.resourceInfo->rare_scroll;
        if (PRODUCT_TYPE::SOULSTONE_BLACKSKILLMON <= type && type <= PRODUCT_TYPE::SOULSTONE_SCROLL_5)
            userSummonResourceInformation->soul_stones = result.resourceInfo->soul_stones;
    }
    if (type == PRODUCT_TYPE::COSTUME) {
        costumeInfos->push_back(make<CostumeInformation>(CostumeInformation{toIntOr(optional, 0)}));
    }

    userinfo->gold = result.gold;
    userinfo->cash = result.cash;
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
