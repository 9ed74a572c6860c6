/*
 * Shows the guild ranking of the current or the previous season. A tab that is switched on calls
 * Show, which replaces a running load with a new GetRanking. That takes the season's data from the
 * member that keeps it, or requests it, and then fills the record of the player's guild and the
 * list.
 */
#include "client/guild/war/GuildWarTotalRankingScript.h"

#include "client/guild/war/GuildWarBattleInfoScript.h"
#include "client/guild/war/GuildWarSeasonGuildRankingSlot.h"
#include "client/guild/war/GuildWarSeasonRecord.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/GuildRequests.h"
#include "client/records/GuildWarRecords.h"
#include "client/ui/UtilPanels.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

void GuildWarTotalRankingScript::Initialize() {
    currentSeasonRankingInfo = previousSeasonRankingInfo = nullptr;
    object().show();
    // Stays on the tab that was chosen when the screen was last open. Without any toggle, no
    // handler could call Show, so the current season is loaded directly.
    const auto& tab = PreviousToggle && PreviousToggle->isOn() ? PreviousToggle : CurrentToggle;
    if (tab) tab->choose();
    else Show(true);
}

void GuildWarTotalRankingScript::OnCurrentSeasonRankingMenu(Toggle* toggle) {
    // Ignores a toggle that goes off, since leaving a tab must not load its season.
    if (toggle->isOn()) Show(true);
}
void GuildWarTotalRankingScript::OnPreviousSeasonRankingMenu(Toggle* toggle) {
    if (toggle->isOn()) Show(false);
}

void GuildWarTotalRankingScript::Show(bool isCurrent) {
    loading.stop(); // the other season may still be loading
    loading = start(GetRanking(isCurrent));
}

Task<> GuildWarTotalRankingScript::GetRanking(bool isCurrent) {
    auto& player = user();
    // Clears the old content before the wait, so that the rows of one season don't stand under the
    // tab of the other.
    setShown(MyGuildRecord, false);
    setText(NoRanking, "");
    if (RankingList) RankingList->setCount(0);
    // This is a reference, so the answer is stored in the member and found there next time. If the
    // answer is null, the next visit to the tab asks again.
    Shared<TotalSeasonRankingInfo>& kept = isCurrent ? currentSeasonRankingInfo : previousSeasonRankingInfo;
    if (!kept) {
        const BusySign busy;
        kept = isCurrent ? co_await player.guild().GetGuildWarCurrentSeasonTotalRanking()
                         : co_await player.guild().GetGuildWarPreviousSeasonTotalRanking();
    }
    setShown(MyGuildRecord, true);
    if (MyGuildRecord)
        MyGuildRecord->Initialize(kept ? kept->myGuildInfo : nullptr,
                                  BattleInfoScript ? BattleInfoScript->MyGuildInfo : nullptr);
    // A null answer is treated like an empty ranking, so both lead to the text for a missing
    // record.
    const auto best = kept ? kept->top100 : std::vector<Shared<GuildSeasonRankingInfo>>();
    if (RankingList) RankingList->show<GuildWarSeasonGuildRankingSlot>(best);
    if (best.empty())
        setText(NoRanking, localized(isCurrent ? "Text_GuildWar_NoRecordForCurrentSeason"
                                               : "Text_GuildWar_NoRecordForPreviousSeason"));
}

void GuildWarTotalRankingScript::OnClose() { object().hide(); }

REGISTER(GuildWarTotalRankingScript, Component) {
    FIELDS(MyGuildRecord, RankingList, NoRanking, CurrentToggle, PreviousToggle, BattleInfoScript);
    OPERATIONS(OnCurrentSeasonRankingMenu, OnPreviousSeasonRankingMenu, OnClose);
}

} // namespace game
