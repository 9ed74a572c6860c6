#include "client/events/LevelUpRewardListScript.h"

#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/data/Levels.h"
#include "client/events/LevelUpRewardListSlotScript.h"
#include "client/model/UserDataManager.h"
#include "client/records/UserInfo.h"
#include "client/ui/SlotCopies.h"
#include "engine/core/Object.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"

namespace game {

void LevelUpRewardListScript::Initialize(bool bLevelupOpen) {
    object().hide();
    LevelUpOpen = bLevelupOpen;
    UserLevel = UserDataManager::Instance->userinfo->level;
    setPageLevel(PAGELEVEL::LEVEL40);
    Refresh();
}

void LevelUpRewardListScript::setPageLevel(PAGELEVEL page) {
    setShown(PrevButton, false);
    setShown(NextButton, false);
    Page = page;
}

bool LevelUpRewardListScript::isOn(PAGELEVEL page, int level) {
    if (level <= lastPlainLevel) return false;
    return page == PAGELEVEL::NONE || (page == PAGELEVEL::LEVEL50) == (level > 50);
}

void LevelUpRewardListScript::Refresh() {
    clearSlots(RewardSlots);

    const auto levels = GameDataTable::Instance().GetUserExpDataArr();
    for (auto& level : levels) {
        if (!isOn(Page, level->Level)) continue;
        Object& row = grid->addChild(baseSlot->object());
        row.setName(std::to_string(level->Level));
        row.component<LevelUpRewardListSlotScript>()->Initialize(level, LevelUpOpen);
        RewardSlots.emplace_back(row);
    }
    baseSlot->object().hide();
    grid->Reposition();
    with(scrollView, [](ScrollView& view) { view.ResetPosition(); });

    const auto has = [&](PAGELEVEL page) {
        return std::ranges::any_of(levels, [&](auto& level) { return isOn(page, level->Level); });
    };
    setShown(PrevButton, Page == PAGELEVEL::LEVEL50 && has(PAGELEVEL::LEVEL40));
    setShown(NextButton, Page == PAGELEVEL::LEVEL40 && has(PAGELEVEL::LEVEL50));
    object().show();
}

void LevelUpRewardListScript::OnNext() {
    setPageLevel(PAGELEVEL::LEVEL50);
    Refresh();
}

void LevelUpRewardListScript::OnPrev() {
    setPageLevel(PAGELEVEL::LEVEL40);
    Refresh();
}

void LevelUpRewardListScript::OnClose() {
    object().hide();
    object().destroy();
}

REGISTER(LevelUpRewardListScript, Component) {
    FIELDS(grid, scrollView, baseSlot, PrevButton, NextButton);
    OPERATIONS(Initialize, OnNext, OnPrev, OnClose);
}

} // namespace game
