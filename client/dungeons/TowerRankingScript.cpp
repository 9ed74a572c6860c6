#include "client/dungeons/TowerRankingScript.h"

#include "client/model/requests/WorldRequests.h"
#include "client/records/LobbyRecords.h"
#include "client/social/FriendRankInfoSlot.h"
#include "client/ui/SlotCopies.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

void TowerRankingScript::Initialize(int currentNo) {
    TodayTowerNo = currentNo;
    start(InitializeProcess(currentNo, 0));
}

Task<> TowerRankingScript::InitializeProcess(int no, int page) {
    if (bInitializing) co_return;
    const During initializing(bInitializing);
    log::info("InitializeProcess-");
    const BusySign busy;
    CurrentTowerNo = no;
    CurrentPage = page;
    setText(TowerNoLabel, std::to_string(no));
    setShown(PrevButtonObj, no > 1);
    setShown(NextButtonObj, no < TodayTowerNo);
    fillGrid(Grid, SlotBase, std::vector<Shared<TowerRankInfo>>());
    setShown(NobodyObj, false);

    const auto [rows, pages] = co_await user().world().GetTowerRank(no, page, PAGE_LENGTH, RankMode);
    setShown(PrevPageObj, page > 0);
    setShown(NextPageObj, page + 1 < pages);
    setText(PageLabel, format("{0}/{1}", page + 1, pages));
    setShown(PageLabel, pages > 0);
    setShown(NobodyObj, !rows || rows->empty());
    if (rows)
        fillGrid(Grid, SlotBase, *rows, [](FriendRankInfoSlot& row, const Shared<TowerRankInfo>& info) {
            row.object().setName(format("{0:D8}_Info", info->rank));
            row.Initialize(info);
        });
    with(ScrollView, [](engine::ScrollView& view) { view.ResetPosition(); });
    log::info("InitializeProcess-Done");
}

void TowerRankingScript::OnPrevRanking() {
    if (CurrentTowerNo > 1) start(InitializeProcess(CurrentTowerNo - 1, 0));
}
void TowerRankingScript::OnNextRanking() {
    if (CurrentTowerNo < TodayTowerNo) start(InitializeProcess(CurrentTowerNo + 1, 0));
}
void TowerRankingScript::OnPrevPage() {
    if (CurrentPage > 0) start(InitializeProcess(CurrentTowerNo, CurrentPage - 1));
}
void TowerRankingScript::OnNextPage() { start(InitializeProcess(CurrentTowerNo, CurrentPage + 1)); }

void TowerRankingScript::Choose(const Toggle& toggle, UserDataManager::TOWER_RANK_MODE mode) {
    if (!toggle.isOn()) return;
    RankMode = mode;
    start(InitializeProcess(CurrentTowerNo, 0));
}

void TowerRankingScript::OnClose() { object().hide(); }

REGISTER(TowerRankingScript, Component) {
    FIELDS(ScrollView, Grid, SlotBase, TowerNoLabel, PrevButtonObj, NextButtonObj, PrevPageObj, NextPageObj, PageLabel,
           NobodyObj);
    OPERATIONS(Initialize, OnPrevRanking, OnNextRanking, OnPrevPage, OnNextPage, OnRankAll, OnRankGuild, OnRankFriend,
               OnClose);
}

} // namespace game
