/*
 * Loads and shows the rankings of the world boss, one tab at a time. Each choice of a tab goes
 * through Choose, which stops the request under way, empties the rows and starts a new request.
 * RefreshProcess then refills RankInfoList, and ShowRows draws the grid from it, so the list must
 * be changed before ShowRows is called. Initialize has to come first, because Choose requests
 * nothing until BossInfo is set.
 */
#include "client/arena/WorldBossRankListScript.h"

#include "client/arena/WorldBossMyScoreInfo.h"
#include "client/arena/WorldBossRankRewardListScript.h"
#include "client/arena/WorldBossRankSlotScript.h"
#include "client/arena/WorldBossUserDeckScript.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ArenaRequests.h"
#include "client/records/ArenaRecords.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

using enum WorldBossRankListScript::RankListMode;
using enum WorldBossRankSlotScript::SLOTTYPE;

void WorldBossRankListScript::Initialize(const Shared<WorldBossInfo>& boss) {
    BossInfo = boss;
    with(PartyInfoScript, [](WorldBossUserDeckScript& party) {
        if (party.object().isShown()) party.OnClose();
    });
    // Switching on a tab that is already on is avoided; the mode is then chosen directly, as it is
    // when there are no tabs.
    Toggle* first = TogglesMenu.empty() ? nullptr : TogglesMenu.front().get();
    if (first && !first->isOn()) first->set(true); // calls the tab's handler, which loads the list
    else Choose(WORLD_BOSS_CURRENT_RANK);
}

// ---- Tabs ----

WorldBossRankListScript::RankListMode WorldBossRankListScript::RankListModeIndxParser(const Toggle& toggle) {
    // The name "3" gives WORLD_BOSS_PREV_RANK; "7", "-1" or a name that is no number falls back to
    // the current ranking.
    const auto number = tryInt64(toggle.object().name());
    const bool isMode = number && 0 <= *number && *number <= static_cast<int>(WORLD_BOSS_REWARD);
    return isMode ? static_cast<RankListMode>(*number) : WORLD_BOSS_CURRENT_RANK;
}

void WorldBossRankListScript::OnToggle(Toggle* toggle) {
    // A toggle that is off is ignored, so the tab that goes off does not choose a mode.
    if (toggle->isOn()) Choose(RankListModeIndxParser(*toggle));
}
void WorldBossRankListScript::OnRankReward(Toggle* toggle) { OnToggle(toggle); }

void WorldBossRankListScript::Choose(RankListMode mode) {
    // Must be set before the task starts, since RefreshProcess reads ListMode for its request.
    ListMode = mode;
    const bool showsRewards = mode == WORLD_BOSS_REWARD;
    loading.stop(); // a late answer would show the ranking of the previous tab
    RankInfoList.clear();
    ShowRows();
    setShown(MySlot, false);
    setShown(MyScore, false);
    setShown(EmptyLabel, false);
    setShown(ListFrame, !showsRewards);
    with(RewardListScript, [&](WorldBossRankRewardListScript& rewards) {
        if (showsRewards) rewards.Initialize();
        else rewards.Onclose();
    });
    // The task is kept in `loading` so that the next call can stop it.
    if (BossInfo) loading = start(showsRewards ? ShowMyScore() : RefreshProcess());
}

// ---- A ranking ----

Task<> WorldBossRankListScript::RefreshProcess() {
    const FailureNotice failure;
    // Held in an optional so that it can be removed before the failure message is awaited, not
    // just when the task ends.
    std::optional<BusySign> busy(std::in_place);
    const auto [own, rows] = co_await user().arena().GetWorldBossRankList(BossInfo->boss_id, enumText(ListMode), 0);
    busy.reset();
    // A missing own entry ends the task with a message. Missing rows are accepted: the player's
    // slot appears above an empty list.
    if (!own) co_return co_await failure.Tell("Text_WorldBoss_NoRanking");
    if (rows) RankInfoList = *rows;
    RankListInfoBuild();
    with(MySlot, [&](WorldBossRankSlotScript& slot) {
        slot.object().show();
        slot.Initialize(own, MINE);
        slot.RankLabelChange(ListMode == WORLD_BOSS_PREV_RANK);
    });
    ShowRows();
    setShown(EmptyLabel, RankInfoList.empty());
}

Task<> WorldBossRankListScript::ShowMyScore() {
    const auto [own, rows] =
        co_await user().arena().GetWorldBossRankList(BossInfo->boss_id, enumText(WORLD_BOSS_CURRENT_RANK), 0);
    // Without an own entry the score stays hidden, and no message is shown here.
    if (!own || !MyScore) co_return;
    MyScore->object().show();
    MyScore->Initialize(own->Rank, static_cast<float>(own->Rank_percent), own->currentScore, own->MaxScore);
}

void WorldBossRankListScript::RankListInfoBuild() {
    // Rows past the first 100 are dropped. The others are numbered by their place in the list,
    // which replaces the rank they came with: the third row gets rank 3.
    if (RankInfoList.size() > maxRows) RankInfoList.resize(maxRows);
    for (int rank = 1; auto& row : RankInfoList) row->Rank = rank++;
}

void WorldBossRankListScript::ShowRows() {
    with(ListGrid, [&](RowList& list) {
        list.show<WorldBossRankSlotScript>(RankInfoList, [](WorldBossRankSlotScript& slot, auto& row) {
            slot.Initialize(row, OTHER);
        });
    });
}

void WorldBossRankListScript::OnViewUserParty(WorldBossRankSlotScript* row) {
    if (!row || !row->RankInfo()) return log::warning("Slot and Slot Info is null");
    with(PartyInfoScript, [&](WorldBossUserDeckScript& party) {
        party.object().show();
        party.Initialize(row->RankInfo()->pzguid, ListMode == WORLD_BOSS_PREV_RANK, BossInfo);
    });
}

void WorldBossRankListScript::Onclose() {
    with(RewardListScript, [](WorldBossRankRewardListScript& rewards) { rewards.Onclose(); });
    RankInfoList.clear();
    ShowRows();
    object().hide();
}

REGISTER(WorldBossRankListScript, Component) {
    FIELDS(TogglesMenu, MySlot, ListGrid, ListFrame, RewardListScript, MyScore, PartyInfoScript, EmptyLabel);
    OPERATIONS(OnToggle, OnRankReward, OnViewUserParty, Onclose);
}

} // namespace game
