#include <algorithm>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Mixing.h"
#include "client/data/UtilRandom.h"
#include "client/emulation/UserDataManagerStandalone.h"
#include "client/model/Belongings.h"
#include "client/model/SoulStones.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GemInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "client/ui/UISoundManager.h"
#include "engine/base/Log.h"

namespace game {

static constexpr int mostStars = 6; // the level table goes on with transcended heroes

// Applies the experience that a hero has gained. At the highest level the hero keeps less than a level needs.
static bool levelUp(CharacterInformation& hero) {
    bool hasGrown = false;
    for (int needed = hero.MAX_EXP(); hero.exp >= needed;) {
        hero.exp -= needed;
        hero.level = std::min(hero.level + 1, hero.MAX_LEVEL());
        hasGrown = true;
        needed = hero.MAX_EXP();
        if (needed <= 0) {
            hero.exp = 0;
            break;
        }
    }
    return hasGrown;
}

Request<bool> UserDataManagerStandalone::FusionHero(int64_t target, std::vector<int64_t> materials,
                                                    Callback<bool> response) {
    co_await WaitForRandom();
    CharacterInformation& hero = *charInfo->at(target);
    int gained = 0;
    for (auto& material : findMaterials(charInfo, materials, target))
        gained += static_cast<int>(static_cast<float>(material->FUSION_EXP()) * 1.5f);
    const int price = hero.FUSION_COST() * static_cast<int>(materials.size());

    SkillLevelUpProcess(target, materials);
    for (int64_t id : materials) removeHero(*this, id);
    hero.exp += gained;
    UISoundManager::PlaySound(UISoundManager::UISOUNDKEY::UI_FillBar);
    if (levelUp(hero)) UISoundManager::PlaySound(UISoundManager::UISOUNDKEY::UI_HeroBuildUp);
    userinfo->gold -= price;
    CountQuests(QUEST_TYPE::FUSION_HERO);
    response(true);
}

Request<> UserDataManagerStandalone::PromoteHero(int64_t targetHeroId, std::vector<int64_t> materialHeroIds) {
    co_await WaitForRandom();
    CharacterInformation& hero = *charInfo->at(targetHeroId);
    findMaterials(charInfo, materialHeroIds, targetHeroId);
    if (hero.star_rate >= mostStars) co_return log::error("The hero already has all stars.");
    hero.star_rate++;
    hero.level = 1;
    SkillLevelUpProcess(targetHeroId, materialHeroIds);
    for (int64_t id : materialHeroIds) removeHero(*this, id);
    CountQuests(QUEST_TYPE::PROMOTION_HERO);
}

Request<int64_t> UserDataManagerStandalone::AwakeHero(int64_t targetHeroId, Callback<int64_t> response) {
    co_await WaitForRandom();
    const auto old = charInfo->at(targetHeroId);
    const auto kind = old->proto();
    if (kind->awakeDatas.empty()) co_return response(targetHeroId);
    if (!GameDataTable::Instance().GetHeroInfo(kind->AwakeDest))
        throw MissingKeyError(format("[AwakeHero] The hero {0} has no awakened form", kind->vnum));

    for (auto& price : kind->awakeDatas) {
        if (price.GemType < REWARD_TYPE::GEM_RED || price.GemType > REWARD_TYPE::GEM_RAINBOW) continue;
        const int colour = static_cast<int>(price.GemType) - static_cast<int>(REWARD_TYPE::GEM_RED);
        if (auto gems = userGemInfo->GetGemInformation(static_cast<GEM_TYPE>(colour)))
            gems->count.at(static_cast<size_t>(price.Grade - 1)) -= price.Amount;
    }
    auto hero = CreateCharacter(kind->AwakeDest, old->star_rate, old->level);
    hero->id = old->id;
    replaceHero(*this, *old, hero);
    CountQuests(QUEST_TYPE::HERO_AWAKE);
    response(targetHeroId);
}

Request<bool, Shared<CharacterInformation>> UserDataManagerStandalone::TranscendenceHero(
    int64_t target, int64_t material, Callback<bool, Shared<CharacterInformation>> response) {
    co_await WaitForRandom();
    const auto old = charInfo->at(target);
    findMaterials(charInfo, {material}, target);
    const int transcended = old->proto()->trans_to;
    auto hero = CreateCharacter(transcended != 0 ? transcended : old->vnum, old->star_rate, old->level);
    if (transcended == 0) {
        hero->skill_level_0++;
        hero->skill_level_1++;
    }
    hero->skill_max_level_0 = hero->skill_level_0;
    hero->skill_max_level_1 = hero->skill_level_1;
    hero->trans_level = old->trans_level + 1;
    hero->level = GameDataTable::Instance().GetStarMaxLevel(6, hero->trans_level);
    userinfo->gold -= Constants::GetNextTranscendencePrice(old->trans_level);
    hero->id = old->id;
    replaceHero(*this, *old, hero);
    removeHero(*this, material);
    CountQuests(QUEST_TYPE::HERO_TRANS);
    response(true, hero);
}

Request<Shared<CharacterInformation>> UserDataManagerStandalone::HeroMix(
    int target_MixID, std::vector<int64_t> materials, Callback<Shared<CharacterInformation>> response) {
    co_await WaitForRandom();
    auto& tables = GameDataTable::Instance();
    findMaterials(charInfo, materials);
    const auto recipe = tables.GetHeroMixData(target_MixID);
    if (recipe->mixHeroVnum.empty()) throw MissingKeyError(format("[HeroMix] There is no recipe {0}", target_MixID));
    const auto kind = recipe->bSpecial() ? UtilFunctions::GetRandValue(tables.GetHeroInfos())
                                         : tables.GetHeroInfo(recipe->HeroVnum());
    if (!kind) throw MissingKeyError(format("[HeroMix] The recipe {0} makes no hero", target_MixID));

    for (int64_t id : materials) removeHero(*this, id);
    const int star_rate = recipe->bSpecial() ? kind->StartStarRate : recipe->StarRate();
    auto hero = CreateCharacter(kind->vnum, star_rate, recipe->mixHeroLevel);
    charInfo->add(hero->id, hero);
    CountQuests(QUEST_TYPE::HERO_MIX);
    response(hero);
}

// Nothing uses this request: heroes grow by fusion.
Request<bool> UserDataManagerStandalone::EnhanceHero(std::string slot, std::string materialSlot,
                                                     Callback<bool> enhanceSuccess) {
    co_await nextFrame();
}

// ---- Soul stones ----

Request<bool> UserDataManagerStandalone::ExtractSoulStone(std::vector<int64_t> materials, Callback<bool> response) {
    co_await WaitForRandom();
    const SoulYield yield = soulYieldOf(findMaterials(charInfo, materials));
    auto stones = userSummonResourceInformation->soul_stones;
    for (size_t i = 0; i < yield.stones.size(); i++)
        stones.at(i) = std::min(stones.at(i) + yield.stones[i], Constants::MAX_SOULSTONE_COUNT);
    for (int64_t id : materials) removeHero(*this, id);
    userSummonResourceInformation->soul_stones = stones;
    userinfo->gold -= yield.gold;
    CountQuests(QUEST_TYPE::HERO_EXTRACT, static_cast<int>(materials.size()));
    response(true);
}

Request<> UserDataManagerStandalone::GetHeroSoulStoneInfos() {
    co_await WaitForRandom();
    if (heroSoulStoneInfos) co_return;
    heroSoulStoneInfos.emplace();
    for (auto& kind : GameDataTable::Instance().GetHeroInfos())
        if (gameRandom().unit() <= 0.5f) heroSoulStoneInfos->set(kind->vnum, gameRandom().range(0, 10));
}

} // namespace game
