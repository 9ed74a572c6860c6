#include "client/events/LevelUpRewardListScript.h"

#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/data/Levels.h"
#include "client/events/LevelUpRewardListSlotScript.h"
#include "client/model/UserDataManager.h"
#include "client/records/UserInfo.h"
#include "client/ui/SlotCopies.h"
#include "engine/base/Text.h"
#include "engine/core/Object.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"

namespace game {

void LevelUpRewardListScript::Initialize(bool bLevelupOpen) {
    object().hide();
    LevelUpOpen = bLevelupOpen;
    UserLevel = user().userinfo->level;
    const int next = LevelUpOpen ? UserLevel : UserLevel + 1;
    setPageLevel(next > 50 ? PAGELEVEL::LEVEL50 : PAGELEVEL::LEVEL40);
    Refresh();
}

void LevelUpRewardListScript::setPageLevel(PAGELEVEL page) {
    setShown(PrevButton, false);
    setShown(NextButton, false);
    Page = page;
}

bool LevelUpRewardListScript::OpensAt(int level) { return level > lastPlainLevel; }

bool LevelUpRewardListScript::isOn(PAGELEVEL page, const CUserExpData& level) {
    return level.HasGift() && (page == PAGELEVEL::NONE || (page == PAGELEVEL::LEVEL50) == (level.Level > 50));
}

// Scrolls to the gift that the player has received last. The next gift follows below.
void LevelUpRewardListScript::ScrollToNext() {
    const auto got = std::ranges::count_if(RewardSlots, [&](auto& row) { return toInt(row->name()) <= UserLevel; });
    with(scrollView, [&](ScrollView& view) {
        view.ResetPosition();
        if (got < 2) return;
        view.setPosition(view.position() + Vector2(0, grid->cellHeight * static_cast<float>(got - 1)));
        view.Restrict();
    });
}

void LevelUpRewardListScript::Refresh() {
    clearSlots(RewardSlots);

    const auto levels = GameDataTable::Instance().GetUserExpDataArr();
    for (auto& level : levels) {
        if (!isOn(Page, *level)) continue;
        Object& row = grid->addChild(baseSlot->object());
        row.setName(std::to_string(level->Level));
        row.component<LevelUpRewardListSlotScript>()->Initialize(level, LevelUpOpen);
        RewardSlots.emplace_back(row);
    }
    baseSlot->object().hide();
    grid->Reposition();
    const auto has = [&](PAGELEVEL page) {
        return std::ranges::any_of(levels, [&](auto& level) { return isOn(page, *level); });
    };
    setShown(PrevButton, Page == PAGELEVEL::LEVEL50 && has(PAGELEVEL::LEVEL40));
    setShown(NextButton, Page == PAGELEVEL::LEVEL40 && has(PAGELEVEL::LEVEL50));
    object().show();
    ScrollToNext();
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
