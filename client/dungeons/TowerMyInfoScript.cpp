#include "client/dungeons/TowerMyInfoScript.h"

#include <algorithm>

#include "client/model/UserDataManager.h"
#include "client/model/UtilTime.h"
#include "client/model/requests/WorldRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/FriendInformation.h"
#include "client/records/LobbyRecords.h"
#include "client/records/UserInfo.h"
#include "client/social/FriendRankInfoSlot.h"
#include "client/ui/MessageBox.h"
#include "client/ui/SlotCopies.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

// ---- The record ----

static void showRecord(int rank, int stage, int timespan, const Ref<Label>& rankLabel, const Ref<Label>& stageLabel,
                       const Ref<Label>& timeLabel, const std::vector<Ref<Object>>& marks) {
    setText(rankLabel, localized("Text_League_Ranking", rank));
    setShown(rankLabel, rank > 0);
    for (size_t i = 0; i < marks.size(); i++) setShown(marks[i], rank == static_cast<int>(i) + 1);
    setText(stageLabel, stage == 0 ? "-" : std::to_string(stage));
    setShown(stageLabel, rank == 0);
    setText(timeLabel, FriendRankInfoSlot::MakeTimeSpanString(timespan));
    setShown(timeLabel, timespan >= 1 && rank > 0);
}

void TowerMyInfoScript::Initialize(int towerNo) {
    OnHideHistory(); // the list may still be open since the last visit
    start(InitializeProcess(towerNo));
}

Task<> TowerMyInfoScript::InitializeProcess(int towerNo) {
    const BusySign busy;
    const Shared<TowerMyInfo> info = co_await user().world().GetTowerMyInfo();
    TowerNo = towerNo;
    ShowPlayer();
    if (!info) {
        log::info("Info is null");
        co_return;
    }
    showRecord(info->clearRank, info->clearStage, info->clearTimespan, RankLabel, ClearStageLabel, ClearTimespan,
               RankMarkObjs);
    showRecord(info->highestRank, info->highestStage, info->highestTimespan, HighestRankLabel, HighestStageLabel,
               HighestTimespan, HighestRankMarkObjs);
}

void TowerMyInfoScript::ShowPlayer() {
    const auto& player = user();
    const auto& self = player.userinfo;
    if (!UserInfo || !self || !player.charInfo) return;
    const auto* hero = player.charInfo->find(self->leaderHeroID);
    if (!hero || !*hero) return;
    auto leader = make<CharacterInformationFriend>();
    leader->vnum = (*hero)->vnum;
    leader->cnum = (*hero)->cnum;
    leader->bHideCostume = (*hero)->bHideCostume;
    leader->show_style = (*hero)->show_style;
    auto card = make<FriendStageInfo>();
    card->friendInfo = make<FriendInformation>();
    card->friendInfo->name = self->username;
    card->friendInfo->level = self->level;
    card->friendInfo->leaderInfo = leader;
    card->friendInfo->guildId = self->guildId;
    card->friendInfo->guildInfo =
        make<FriendGuidlInfo>(FriendGuidlInfo{self->guildEmblem, self->guildName.value_or("")});
    UserInfo->Initialize(card);
}

// ---- Earlier towers ----

Task<> TowerMyInfoScript::HistoryProcess(int inCurrentNo) {
    const BusySign busy;
    int limit = PAGE_LENGTH, offset = inCurrentNo - PAGE_LENGTH;
    if (offset <= 0) {
        // The next page begins with tower `inCurrentNo`, so this page leaves that tower out. After the present tower,
        // there is no next page.
        limit = inCurrentNo == TowerNo ? inCurrentNo : inCurrentNo - 1;
        offset = 1;
    }
    const auto answer = co_await user().world().GetTowerHistory(offset, limit);
    if (!answer) {
        MessageBox::Tell("Error_Refused");
        co_return;
    }
    currentNo = inCurrentNo;
    setShown(HistoryPrevObj, offset > 1);
    setShown(HistoryNextObj, currentNo < TowerNo);
    auto towers = *answer;
    std::ranges::stable_sort(towers, std::greater(), [](auto& tower) { return tower->no; });
    fillGrid(HistoryGrid, HistoryBase, towers, [](TowerHistoryRow& row, const auto& tower) {
        setText(row.RoundLabel, std::to_string(tower->no));
        if (tower->rank > 0) setText(row.RankLabel, localized("Text_League_Ranking", tower->rank));
        else if (tower->stage > 0) setText(row.RankLabel, localized("Text_Tower_Floor", tower->stage));
        setText(row.TimeLabel, MakeTimeSpanString(tower->timespan));
    });
    setShown(NoHistoryObj, towers.empty());
    setShown(HistoryButtonObj, false);
    setShown(HistoryObj, true);
}

void TowerMyInfoScript::OnHideHistory() {
    setShown(HistoryObj, false);
    setShown(HistoryButtonObj, true);
}

std::string TowerMyInfoScript::MakeTimeSpanString(int64_t seconds) {
    return UtilFunctions::MakeBriefTimeSpanString(TimeSpan::seconds(static_cast<double>(seconds)));
}

REGISTER(TowerMyInfoScript, Component) {
    FIELDS(UserInfo, RankLabel, ClearStageLabel, ClearTimespan, HighestRankLabel, HighestStageLabel, HighestTimespan,
           RankMarkObjs, HighestRankMarkObjs, HistoryButtonObj, HistoryObj, NoHistoryObj, HistoryPrevObj,
           HistoryNextObj, HistoryGrid, HistoryBase);
    OPERATIONS(OnTopAgain, Initialize, OnShowHistory, OnPrevHistory, OnNextHistory, OnHideHistory);
}
REGISTER(TowerHistoryRow, Component) { FIELDS(RoundLabel, RankLabel, TimeLabel); }

} // namespace game
