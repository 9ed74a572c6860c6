#include "client/events/LevelUpScript.h"

#include <algorithm>

#include "client/events/LevelUpRewardListScript.h"
#include "client/model/UserDataManager.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/NewLevels.h"
#include "client/ui/Screens.h"
#include "engine/core/Object.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

void LevelUpScript::Initialize(const UtilFunctions::LevelUpInfo& info) {
    currentLevel = info.inNewLevel;
    levelBefore = info.inPrevLevel > 0 ? info.inPrevLevel : info.inNewLevel - 1;
    setText(prevLevel, format("Lv.{0}", levelBefore));
    setText(newLevel, format("Lv.{0}", info.inNewLevel));
    setText(prevKey, std::to_string(info.inPrevKey));
    setText(newKey, std::to_string(info.inNewKey));
    setSprite(rewardIcon, info.rewardType == RewardType::Reward_Gold ? "gold" : "crystal");
    setText(rewardAmount, format("+{0}", info.inRewardAmount));
    setShown(mailNote, hasLevelGift(levelBefore, currentLevel));
}

void LevelUpScript::OnClose() {
    if (!isClosing) start(CloseProcess());
}

namespace {

// A reward that the buyer of a growth package gets when he reaches `level`.
struct GrowthReward {
    PRODUCT_TYPE package;
    int level, amount;
    const char* key = "Text_GrowthPackage_ReachLevel";
};
const char* const recipes = "Text_GrowthPackage_ReachLevel50_Chic";

const GrowthReward growthRewards[] = {
    {PRODUCT_TYPE::PACKAGE_GROWTH, 10, 200},
    {PRODUCT_TYPE::PACKAGE_GROWTH, 15, 300},
    {PRODUCT_TYPE::PACKAGE_GROWTH, 20, 500},
    {PRODUCT_TYPE::PACKAGE_GROWTH2, 30, 300},
    {PRODUCT_TYPE::PACKAGE_GROWTH2, 35, 350},
    {PRODUCT_TYPE::PACKAGE_GROWTH2, 40, 500},
    {PRODUCT_TYPE::PACKAGE_GROWTH3, 43, 300},
    {PRODUCT_TYPE::PACKAGE_GROWTH3, 47, 350},
    {PRODUCT_TYPE::PACKAGE_GROWTH3, 50, 1, recipes},
    {PRODUCT_TYPE::PACKAGE_GROWTH4, 53, 2, recipes},
    {PRODUCT_TYPE::PACKAGE_GROWTH4, 57, 3, recipes},
    {PRODUCT_TYPE::PACKAGE_GROWTH4, 60, 1, "Text_GrowthPackage_ReachLevel60_TransChic"},
};

bool hasBought(PRODUCT_TYPE package) {
    auto* bought = user().limitedGoodsInformation.find(package);
    return bought && *bought && (*bought)->buy_count >= 1;
}

} // namespace

static bool isDue(const GrowthReward& reward, int before, int level) {
    return reward.level > before && reward.level <= level && hasBought(reward.package);
}

bool LevelUpScript::TellsOfGifts(int before, int level) {
    return LevelUpRewardListScript::OpensAt(level) ||
           std::ranges::any_of(growthRewards, [&](auto& reward) { return isDue(reward, before, level); });
}

Task<> LevelUpScript::CloseProcess() {
    const During closing(isClosing);
    for (auto& reward : growthRewards) {
        if (!isDue(reward, levelBefore, currentLevel)) continue;
        co_await MessageBox::Tell(localized(reward.key, reward.level, reward.amount), {}, 10002);
    }
    const int level = user().userinfo->level;
    if (LevelUpRewardListScript::OpensAt(level)) UtilFunctions::CreateLevelUpRewardPanel(true);
    CloseScreen(object());
}

REGISTER(LevelUpScript, Component) {
    FIELDS(prevLevel, newLevel, prevKey, newKey, rewardIcon, rewardAmount, mailNote);
    OPERATIONS(Initialize, OnClose);
}

} // namespace game
