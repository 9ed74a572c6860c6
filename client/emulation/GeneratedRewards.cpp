#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GemInformation.h"
#include "client/records/RewardInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"

namespace game {

static bool isAmong(REWARD_TYPE reward, REWARD_TYPE first, REWARD_TYPE last) {
    return first <= reward && reward <= last;
}
static bool isGem(REWARD_TYPE reward) { return isAmong(reward, REWARD_TYPE::GEM_RED, REWARD_TYPE::GEM_RAINBOW); }
static bool isSoulStone(REWARD_TYPE reward) {
    return isAmong(reward, REWARD_TYPE::SOULSTONE_RED, REWARD_TYPE::SOULSTONE_GRAY);
}
static std::string colourOf(REWARD_TYPE reward) { return lower(split(enumText(reward), '_')[1]); } // "red"

template <class T>
static T& made(std::optional<T>& list) {
    return list ? *list : list.emplace();
}

static Shared<CharacterInformation> rewardedHero(int vnum) {
    auto kind = GameDataTable::Instance().GetHeroInfo(vnum);
    if (!kind) throw MissingKeyError(format("[SetRewardInformation] There is no hero {0}", vnum));
    auto hero = make<CharacterInformation>();
    hero->vnum = kind->vnum;
    return hero;
}

void UserDataManagerStandalone::SetRewardInformation(REWARD_TYPE reward, const std::string& value0,
                                                     const std::string& value1, RewardInformation& info) {
    const int first = toIntOr(value0, 0), second = toIntOr(value1, 0);
    if (isGem(reward)) made(info.GEM)[format("{0}_{1}", colourOf(reward), first)] += second; // first is the grade
    if (isSoulStone(reward)) made(info.SOULSTONE)[enumText(reward)] += first;
    switch (reward) {
        case REWARD_TYPE::HERO: made(info.HERO).push_back(rewardedHero(first)); break;
        case REWARD_TYPE::GOLD: info.GOLD += first; break;
        case REWARD_TYPE::EXP: info.EXP += first; break;
        case REWARD_TYPE::USER_EXP: info.USER_EXP += first; break;
        case REWARD_TYPE::CASH: info.CASH += first; break;
        case REWARD_TYPE::FRIENDSHIP: info.FRIENDSHIP += first; break;
        case REWARD_TYPE::HONOR: info.HONOR += first; break;
        case REWARD_TYPE::KEY: info.DUNGEON_COST += first; break;
        case REWARD_TYPE::ARENA_KEY: info.ARENA_COST += first; break;
        case REWARD_TYPE::GOLDEN_TICKET: info.GOLDEN_TICKET += first; break;
        case REWARD_TYPE::NORMAL_SCROLL: info.NORMAL_SCROLL += first; break;
        case REWARD_TYPE::RARE_SCROLL: info.RARE_SCROLL += first; break;
        default: break;
    }
}

void UserDataManagerStandalone::CreateReward(REWARD_TYPE type, int value0, int value1) {
    if (isGem(type)) {
        auto colour = toEnum<GEM_TYPE>(upper(colourOf(type)) + "_GEM");
        userGemInfo->GetGemInformation(colour)->count.at(static_cast<size_t>(value0)) += value1;
    }
    if (isSoulStone(type)) {
        int colour = SummonResourceInformation::SOULSTONENAME_TO_INDEX("soul_stone_" + colourOf(type));
        userSummonResourceInformation->soul_stones.at(static_cast<size_t>(colour)) += value0;
    }
    switch (type) {
        case REWARD_TYPE::HERO: CreateHero(value0, value1); break;
        case REWARD_TYPE::FRIENDSHIP: userinfo->friendshipScore += value0; break;
        case REWARD_TYPE::KEY: userinfo->dungeonCost += value0; break;
        case REWARD_TYPE::NORMAL_SCROLL: userSummonResourceInformation->normal_scroll += value0; break;
        case REWARD_TYPE::RARE_SCROLL: userSummonResourceInformation->rare_scroll += value0; break;
        default: break;
    }
}

} // namespace game
