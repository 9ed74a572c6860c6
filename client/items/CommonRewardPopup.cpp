#include "client/items/CommonRewardPopup.h"

#include <algorithm>

#include "client/items/RewardSlot.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RewardInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/UserInfo.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/core/Object.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"

namespace game {

constexpr int fullGuildPoints = 4999;

void CommonRewardPopup::ShowTexts(const std::string& title, const std::string& top, const std::string& bottom) {
    for (auto& slot : slots)
        with(slot, [](Object& old) {
            old.hide();
            old.destroy();
        });
    slots.clear();
    setText(titleLabel, title);
    setText(topLabel, top);
    setText(bottomLabel, bottom);
    setShown(topLabel_warning, false);
}

RewardSlot& CommonRewardPopup::AddSlot() {
    Object& slot = rewardGrid->addChild(rewardSlot->object());
    slots.emplace_back(slot);
    return *slot.component<RewardSlot>();
}

// Few rewards stand in the middle, many scroll.
void CommonRewardPopup::LayOut() {
    rewardSlot->object().hide();
    rewardGrid->Reposition();
    if (rewardFrame) {
        constexpr int mostRows = 2;
        const int perLine = std::max(1, rewardGrid->perLine), count = static_cast<int>(slots.size());
        const int rows = std::clamp((count + perLine - 1) / perLine, 1, mostRows);
        rewardFrame->height = roundToInt(rewardGrid->cellHeight * static_cast<float>(rows));
    }
    with(rewardScrollView, [](ScrollView& view) {
        view.setPosition({});
        const bool scrolls = !view.fits();
        view.setEnabled(scrolls);
        if (scrolls) view.ResetPosition();
    });
}

void CommonRewardPopup::Initialize(const std::vector<RewardInfo>& rewards, const std::string& title,
                                   const std::string& top, const std::string& bottom) {
    ShowTexts(title, top, bottom);
    for (auto& reward : rewards) AddSlot().Initialize(reward.reward, reward.value0, reward.value1);
    LayOut();
}

void CommonRewardPopup::Initialize(const RewardInformation& rewards, const std::string& title, const std::string& top,
                                   const std::string& bottom) {
    ShowTexts(title, top, bottom);
    const auto add = [this](REWARD_TYPE kind, int amount) {
        if (amount > 0) AddSlot().Initialize(kind, std::to_string(amount), "");
    };
    using enum REWARD_TYPE;
    if (rewards.HERO)
        for (auto& hero : *rewards.HERO)
            AddSlot().Initialize(HERO, std::to_string(hero->vnum), std::to_string(hero->star_rate));
    if (rewards.ITEM)
        for (auto& item : *rewards.ITEM) AddSlot().Initialize(item);
    if (rewards.RUNE)
        for (auto& rune : *rewards.RUNE) AddSlot().Initialize(rune);
    add(KEY, rewards.DUNGEON_COST);
    add(ARENA_KEY, rewards.ARENA_COST);
    add(NORMAL_SCROLL, rewards.NORMAL_SCROLL);
    add(RARE_SCROLL, rewards.RARE_SCROLL);
    if (rewards.SOULSTONE)
        for (auto& [kind, amount] : *rewards.SOULSTONE) add(toEnum<REWARD_TYPE>(kind), amount);
    if (rewards.GEM)
        for (auto& [gem, amount] : *rewards.GEM) { // "red_3"
            const size_t end = gem.find('_');
            AddSlot().Initialize(toEnum<REWARD_TYPE>("GEM_" + upper(gem.substr(0, end))),
                                 end == gem.npos ? "" : gem.substr(end + 1), std::to_string(amount));
        }
    add(FRIENDSHIP, rewards.FRIENDSHIP);
    add(HONOR, rewards.HONOR);
    add(CASH, rewards.CASH);
    add(GOLDEN_TICKET, rewards.GOLDEN_TICKET);
    add(SOUL_COIN, rewards.SOUL_COIN);
    add(GOLD, rewards.GOLD);
    for (auto& [name, amount] : rewards.CURRENCY) add(tryEnum<REWARD_TYPE>(name).value_or(NONE), amount);
    LayOut();
}

void CommonRewardPopup::Initialize(int GetPoint, int GetContribution) {
    ShowTexts(localized("Text_Guild_GetPoint_Title"), localized("Text_Guild_GetPoint_content", GetPoint),
              localized("Text_Guild_GetPoint_Contribution", GetContribution));
    bNoDestory = true;
    AddSlot().Initialize(REWARD_TYPE::GUILD_POINT, std::to_string(GetPoint), "");
    LayOut();
    setShown(topLabel_warning, UserDataManager::Instance->userinfo->guildPoint >= fullGuildPoints);
    setText(topLabel_warning, localized("Text_Guild_GetPoint_MaxWarning"));
}

void CommonRewardPopup::OnConfirm() {
    object().hide();
    if (!bNoDestory) object().destroy();
}

REGISTER(CommonRewardPopup, Component) {
    FIELDS(titleLabel, topLabel, bottomLabel, rewardScrollView, rewardGrid, rewardSlot, topLabel_warning, rewardFrame,
           bNoDestory);
    OPERATIONS(OnConfirm);
}

} // namespace game
