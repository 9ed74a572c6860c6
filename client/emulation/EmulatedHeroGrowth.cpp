#include <algorithm>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Mixing.h"
#include "client/data/UtilRandom.h"
#include "client/emulation/Beginning.h"
#include "client/emulation/requests/EmulatedHeroRequests.h"
#include "client/emulation/requests/EmulatedShopRequests.h"
#include "client/model/Belongings.h"
#include "client/model/HeroGrowth.h"
#include "client/model/Money.h"
#include "client/model/SoulStones.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GemInformation.h"
#include "client/records/RewardInfo.h"
#include "client/records/ShopRecords.h"
#include "client/records/SocialRecords.h"
#include "client/records/UserInfo.h"
#include "client/ui/UISoundManager.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/widgets/Localization.h"

namespace game {

// Copies what an awakened or transcended hero keeps, except for equipment. His new form limits the skill levels.
static void keepGrowth(const CharacterInformation& old, CharacterInformation& hero) {
    hero.id = old.id;
    hero.exp = old.exp;
    hero.is_lock = old.is_lock;
    hero.cnum = old.cnum;
    hero.show_style = old.show_style;
    hero.skill_level_0 =
        std::clamp(old.skill_level_0, hero.skill_level_0, std::max(hero.skill_level_0, hero.skill_max_level_0));
    hero.skill_level_1 =
        std::clamp(old.skill_level_1, hero.skill_level_1, std::max(hero.skill_level_1, hero.skill_max_level_1));
    hero.skill_level_2 =
        std::clamp(old.skill_level_2, hero.skill_level_2, std::max(hero.skill_level_2, hero.skill_max_level_2));
}

// Turns the hero's experience into levels, and returns whether there was enough for at least one level.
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

Request<bool> EmulatedHeroRequests::FusionHero(int64_t target, std::vector<int64_t> materials,
                                               Callback<bool> response) {
    co_await WaitForRandom();
    CharacterInformation& hero = *charInfo->at(target);
    int gained = 0;
    for (auto& material : findMaterials(charInfo, materials, target))
        gained += static_cast<int>(static_cast<float>(fusionExp(hero, *material)) * 1.5f);
    if (!pay(*this, {{REWARD_TYPE::GOLD, hero.FUSION_COST() * static_cast<int>(materials.size())}}))
        co_return response(false);

    NoteGrowingHeroes();
    SkillLevelUpProcess(target, materials);
    for (int64_t id : materials) removeHero(*this, id);
    hero.exp += gained;
    UISoundManager::PlaySound(UISoundManager::UISOUNDKEY::UI_FillBar);
    if (levelUp(hero)) UISoundManager::PlaySound(UISoundManager::UISOUNDKEY::UI_HeroBuildUp);
    RewardHighestLevels();
    CountQuests(QUEST_TYPE::FUSION_HERO);
    response(true);
}

// ---- Heroes who reach their highest level bring crystals, which arrive by mail ----

namespace {
struct Growing {
    std::vector<Shared<CharacterInformation>> heroes;
};
} // namespace

void UserDataManagerStandalone::NoteGrowingHeroes() {
    auto& growing = State<Growing>().heroes;
    // Keeps heroes who have reached their highest level, but have not been rewarded yet.
    std::erase_if(growing, [](auto& hero) { return hero->LEVEL() < hero->MAX_LEVEL(); });
    for (auto& [id, hero] : *charInfo)
        if (hero->trans_level == 0 && hero->LEVEL() < hero->MAX_LEVEL()) growing.push_back(hero);
}

void UserDataManagerStandalone::RewardHighestLevels() {
    auto& growing = State<Growing>().heroes;
    const auto reached = std::ranges::partition(growing, [](auto& hero) { return hero->LEVEL() < hero->MAX_LEVEL(); });
    const std::vector grown(reached.begin(), reached.end());
    growing.erase(reached.begin(), reached.end());
    for (auto& hero : grown) {
        const int crystals = GameDataTable::Instance().GetMaxLevelReward(hero->star_rate);
        if (crystals <= 0) continue;
        auto reward = make<RewardInfo>(RewardInfo{REWARD_TYPE::CASH, std::to_string(crystals)});
        const std::string title = localized("Text_Mail_MaxLevel", localized(hero->proto()->NAME()));
        Receive(CreateMail(title, "", {{reward}}));
    }
}

Request<> EmulatedHeroRequests::PromoteHero(int64_t targetHeroId, std::vector<int64_t> materialHeroIds) {
    co_await WaitForRandom();
    CharacterInformation& hero = *charInfo->at(targetHeroId);
    findMaterials(charInfo, materialHeroIds, targetHeroId);
    if (hero.star_rate >= Constants::MAX_STARS) co_return log::error("The hero already has all stars.");
    if (!pay(*this, {{REWARD_TYPE::GOLD, hero.PROMOTE_COST()}})) co_return log::error("Not enough gold.");
    hero.star_rate++;
    hero.level = 1;
    levelUp(hero); // the experience stays, and may suffice for several of the first levels
    SkillLevelUpProcess(targetHeroId, materialHeroIds);
    for (int64_t id : materialHeroIds) removeHero(*this, id);
    CountQuests(QUEST_TYPE::PROMOTION_HERO);
}

Request<int64_t> EmulatedHeroRequests::AwakeHero(int64_t targetHeroId, Callback<int64_t> response) {
    co_await WaitForRandom();
    const auto old = charInfo->at(targetHeroId);
    const auto kind = old->proto();
    if (kind->awakeDatas.empty()) co_return response(targetHeroId);
    if (!GameDataTable::Instance().GetHeroInfo(kind->AwakeDest))
        throw MissingKeyError(format("[AwakeHero] The hero {0} has no awakened form", kind->vnum));

    Price price = {{REWARD_TYPE::GOLD, awakePrice(*old)}};
    for (auto& gems : kind->awakeDatas)
        if (gems.GemType >= REWARD_TYPE::GEM_RED && gems.GemType <= REWARD_TYPE::GEM_RAINBOW)
            price.push_back({gems.GemType, gems.Amount, gems.Grade});
    if (!pay(*this, price)) co_return log::error("Not enough gold or gems.");
    auto hero = CreateCharacter(kind->AwakeDest, old->star_rate, old->level);
    keepGrowth(*old, *hero);
    replaceHero(*this, *old, hero);
    CountQuests(QUEST_TYPE::HERO_AWAKE);
    response(targetHeroId);
}

Request<bool, Shared<CharacterInformation>> EmulatedHeroRequests::TranscendenceHero(
    int64_t target, int64_t material, Callback<bool, Shared<CharacterInformation>> response) {
    co_await WaitForRandom();
    const auto old = charInfo->at(target);
    findMaterials(charInfo, {material}, target);
    const int transcended = old->proto()->trans_to;
    const bool hasForm = transcended != 0 || isTranscendedForm(old->vnum);
    if (!hasForm || !old->CAN_TRANSCENDENCE() || old->star_rate < Constants::MAX_STARS) {
        log::error("The hero cannot take another step.");
        co_return response(false, nullptr);
    }
    if (!pay(*this, {{REWARD_TYPE::GOLD, Constants::GetNextTranscendencePrice(old->trans_level)}}))
        co_return response(false, nullptr);
    auto hero = CreateCharacter(transcended != 0 ? transcended : old->vnum, old->star_rate, old->level);
    keepGrowth(*old, *hero);
    if (transcended == 0) { // the second transcendence brings no new form, but raises two skills
        hero->skill_level_0 = std::min(hero->skill_level_0 + 1, hero->skill_max_level_0);
        hero->skill_level_1 = std::min(hero->skill_level_1 + 1, hero->skill_max_level_1);
    }
    hero->trans_level = old->trans_level + 1;
    hero->level = GameDataTable::Instance().GetStarMaxLevel(Constants::MAX_STARS, hero->trans_level);
    replaceHero(*this, *old, hero);
    removeHero(*this, material);
    CountQuests(QUEST_TYPE::HERO_TRANS);
    response(true, hero);
}

// Returns the possible results of a recipe for a random hero. `mixHeroStar` is, for example, "RANDOM_SCROLL_4" for
// heroes with at least four stars.
static Rows<CHeroData> randomHeroesOf(const CHeroMixData& recipe) {
    const int least = toIntOr(split(recipe.mixHeroStar, '_').back(), 1);
    Rows<CHeroData> heroes = GameDataTable::Instance().GetHeroInfos();
    std::erase_if(heroes, [&](auto& hero) {
        const bool isFirstForm = hero->vnum % 100 == 0;
        return !hero->Appearance || !isFirstForm || hero->IS_NAMED() || !hero->SkillEnable ||
               hero->StartStarRate < least;
    });
    return heroes;
}

Request<Shared<CharacterInformation>> EmulatedHeroRequests::HeroMix(int target_MixID, std::vector<int64_t> materials,
                                                                    Callback<Shared<CharacterInformation>> response) {
    co_await WaitForRandom();
    auto& tables = GameDataTable::Instance();
    findMaterials(charInfo, materials);
    const auto recipe = tables.GetHeroMixData(target_MixID);
    if (recipe->mixHeroVnum.empty()) throw MissingKeyError(format("[HeroMix] There is no recipe {0}", target_MixID));
    const auto kind = recipe->bSpecial() ? UtilFunctions::GetRandValue(randomHeroesOf(*recipe))
                                         : tables.GetHeroInfo(recipe->HeroVnum());
    if (!kind) throw MissingKeyError(format("[HeroMix] The recipe {0} makes no hero", target_MixID));
    if (!pay(*this, {{REWARD_TYPE::GOLD, recipe->mixGold}})) co_return log::error("Not enough gold.");

    for (int64_t id : materials) removeHero(*this, id);
    const int star_rate = recipe->bSpecial() ? kind->StartStarRate : recipe->StarRate();
    auto hero = CreateCharacter(kind->vnum, star_rate, recipe->mixHeroLevel);
    hero->bNewItem = true;
    charInfo->add(hero->id, hero);
    CountQuests(QUEST_TYPE::HERO_MIX);
    response(hero);
}

// Nothing uses this request: heroes grow by fusion.
Request<bool> EmulatedHeroRequests::EnhanceHero(std::string slot, std::string materialSlot,
                                                Callback<bool> enhanceSuccess) {
    co_await nextFrame();
}

// ---- Soul stones ----

Request<bool> EmulatedHeroRequests::ExtractSoulStone(std::vector<int64_t> materials, Callback<bool> response) {
    co_await WaitForRandom();
    const SoulYield yield = soulYieldOf(findMaterials(charInfo, materials));
    if (!pay(*this, {{REWARD_TYPE::GOLD, yield.gold}})) co_return response(false);
    auto stones = userSummonResourceInformation->soul_stones;
    for (size_t i = 0; i < yield.stones.size(); i++)
        stones.at(i) = std::min(stones.at(i) + yield.stones[i], Constants::MAX_SOULSTONE_COUNT);
    for (int64_t id : materials) removeHero(*this, id);
    userSummonResourceInformation->soul_stones = stones;
    CountQuests(QUEST_TYPE::HERO_EXTRACT, static_cast<int>(materials.size()));
    response(true);
}

Request<> EmulatedShopRequests::GetHeroSoulStoneInfos() {
    co_await WaitForRandom();
    if (heroSoulStoneInfos) co_return;
    heroSoulStoneInfos.emplace();
    for (auto& [vnum, count] : beginning->SoulStoneSummons()) heroSoulStoneInfos->set(vnum, count);
}

} // namespace game
