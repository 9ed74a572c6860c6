/*
 * Shows one act's stages at the highest difficulty and follows the act chosen on the panel above.
 * Showing the object starts a task that fetches the progress, filters the stages once into
 * openActs and builds the rows of SelectAct from them. The task then polls the panel and rebuilds
 * the rows when its act differs from SelectAct.
 */
#include "client/story/HellDungeonScript.h"

#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/WorldRequests.h"
#include "client/story/WorldInfoScript.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"

namespace game {

void HellDungeonScript::Initialize(int act) {
    if (object().isShown()) return; // InitializeProcess updates an open list when the player chooses another act
    // The act is set before show(), because showing the object starts the task that reads
    // SelectAct.
    ShowAct(act);
    object().show();
}

void HellDungeonScript::ShowAct(int act) {
    SelectAct = act;
    setText(TitleLabel, WorldInfoScript::ActName(act));
}

Task<> HellDungeonScript::InitializeProcess() {
    co_await user().world().GetWorldInfo(WORLD_TYPE::DUNGEON);
    DungeonDataRefresh();
    DungeonListRefresh();
    const auto* panel = object().above<WorldInfoScript>();
    while (panel) {
        // The wait comes first in the loop, so that the `continue` below can't spin without giving
        // up control.
        co_await seconds(0.2);
        if (panel->ACT() == SelectAct) continue;
        // An act without stages at the highest difficulty closes the list.
        if (panel->ACT() > GameDataTable::Instance().GetLastHellDifficultAct()) co_return OnClose();
        ShowAct(panel->ACT());
        DungeonListRefresh();
    }
}

void HellDungeonScript::DungeonDataRefresh() {
    const int last = GameDataTable::Instance().GetLastHellDifficultAct();
    openActs = GameDataTable::Instance().GetDungeonInfos(WORLD_TYPE::DUNGEON);
    // If the last act is 3, the stages of acts 1 to 3 at this difficulty remain, while those of
    // acts 0 and 4 are dropped.
    std::erase_if(openActs, [&](const WorldDungeonRewardData& stage) {
        return stage.difficulty != DUNGEON_DIFFICULTY::HELL || stage.act < 1 || stage.act > last;
    });
}

void HellDungeonScript::DungeonListRefresh() {
    dungeonListInfos.Clear();
    for (auto& stage : openActs)
        if (stage.act == SelectAct) dungeonListInfos.Add(ListBase, stage);
    DungeonRows::Arrange(listGrid, contentScrollView);
    ScrollToNext();
}

// Scrolls the list so that the last won stage and the next one are visible.
void HellDungeonScript::ScrollToNext() {
    if (!contentScrollView || !listGrid) return;
    const auto isWon = [](const auto& row) { return row && row->clear && row->clear->isShown(); };
    const auto won = std::ranges::count_if(dungeonListInfos.slots, isWon);
    // With fewer than two wins the top of the list already shows the right rows, and when all are
    // won there is no next stage.
    if (won < 2 || won == std::ssize(dungeonListInfos.slots)) return;
    listGrid->Reposition();
    // The offset below is added to the present position, so the list has to start from its top.
    contentScrollView->ResetPosition();
    // Three won stages and a cell height of 100 give an offset of 200, which skips two rows and
    // puts the third one first.
    contentScrollView->setPosition(contentScrollView->position() +
                                   Vector2(0, listGrid->cellHeight * static_cast<float>(won - 1)));
    contentScrollView->Restrict();
}

void HellDungeonScript::OnClose() {
    dungeonListInfos.Clear();
    object().hide();
}

REGISTER(HellDungeonScript, Component) {
    FIELDS(TitleLabel, contentScrollView, listGrid, ListBase);
    OPERATIONS(OnEnterPropDungeon, OnClose);
}

} // namespace game
