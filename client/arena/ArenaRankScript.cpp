/*
 * Shows one ranking at a time and loads it anew for each choice. A tab calls Choose(), which
 * passes its ranking to OnProcessRanks(); this empties the list and starts ProcessRanks(), which
 * fills it from the answer. Initialize() takes the same path by switching a tab on.
 */
#include "client/arena/ArenaRankScript.h"

#include "client/arena/ArenaRankerSlot.h"
#include "client/arena/ArenaScript.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ArenaRequests.h"
#include "client/records/ArenaRecords.h"
#include "client/ui/UISoundManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

void ArenaRankScript::Initialize(ARENA_TIER tier) {
    // The first tier has the index 0. The second gives 1, and so the second tab and the ranking
    // ARENA_RANK_LINEN + 1.
    const size_t index = static_cast<size_t>(tier) - 1;
    Toggle* tab = tier == ARENA_TIER::UNRANK     ? leagueToggle.get()
                  : index < rankerToggles.size() ? rankerToggles[index].get()
                                                 : nullptr;
    if (tab && !tab->isOn()) return tab->set(true); // calls the tab's handler, which loads the list
    if (tier != ARENA_TIER::UNRANK)
        currentRankType = static_cast<ARENA_RANK_TYPE>(static_cast<size_t>(ARENA_RANK_TYPE::ARENA_RANK_LINEN) + index);
    // Reached if the tab is already on or missing. Without a tier, the ranking chosen last is
    // loaded, at first that of the player's league.
    OnProcessRanks(currentRankType);
}

void ArenaRankScript::Choose(const Toggle& tab, ARENA_RANK_TYPE type) {
    // A tab that is off requests nothing, so a change of tabs loads only the new list.
    if (tab.isOn()) OnProcessRanks(type);
}

void ArenaRankScript::OnProcessRanks(ARENA_RANK_TYPE type) {
    UISoundManager::PlaySound(UISoundManager::UISOUNDKEY::UI_BtTouch);
    currentRankType = type;
    processingRanks.stop(); // a late answer would show the ranking of the previous tab
    ranks.clear();
    ShowRanks();
    // Hidden during the request, so that a list still loading does not look like an empty ranking.
    setShown(EmptyLabel, false);
    processingRanks = start(ProcessRanks());
}

Task<> ArenaRankScript::ProcessRanks() {
    const BusySign busy;
    const auto rows = co_await user().arena().GetArenaUserRank(currentRankType, 0);
    // After a failed request, ranks is still empty from OnProcessRanks(), and EmptyLabel appears
    // as for an empty ranking.
    if (rows) ranks = *rows;
    ShowRanks();
    setShown(rankerContainer, true);
    setShown(EmptyLabel, ranks.empty());
}

void ArenaRankScript::ShowRanks() {
    with(elementViewScript, [&](RowList& list) {
        list.show<ArenaRankerSlot>(ranks,
                                   [](ArenaRankerSlot& slot, auto& ranker) { slot.Initialize(ranker->rank, ranker); });
    });
}

void ArenaRankScript::OnRanker(ArenaRankerSlot* row) {
    if (ArenaScript* league = object().above<ArenaScript>()) league->OnOpponentBattleDeckInfoRanker(row->TARGET());
}

REGISTER(ArenaRankScript, Component) {
    FIELDS(rankerContainer, elementViewScript, rankerToggles, leagueToggle, EmptyLabel);
    OPERATIONS(Initialize, OnMyRanks, OnFriendRanks, OnGuildRanks, OnAllRanks, OnLinenRank, OnLeatherRank, OnIronRank,
               OnChromeRank, OnInoxRank, OnTitaniumRank, OnRanker);
}

} // namespace game
