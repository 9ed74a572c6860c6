#pragma once

#include <vector>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/core/Task.h"

namespace engine {
class RowList;
class Toggle;
} // namespace engine

namespace game {

class ArenaRankerSlot;
struct ArenaOpponentInformation;

// The rankings of the arena: of the player's league, his friends, his guild, all players, or one tier.
class ArenaRankScript : public Component {
public:
    // Set by the template.
    Ref<Object> rankerContainer;
    Ref<RowList> elementViewScript;
    std::vector<Ref<Toggle>> rankerToggles; // one tab for each tier, from LINEN on
    Ref<Toggle> leagueToggle; // the tab that opens first for players without a tier
    Ref<Object> EmptyLabel;

    void Initialize(ARENA_TIER tier); // opens the list of this tier
    void OnProcessRanks(ARENA_RANK_TYPE type);

    void OnMyRanks(Toggle* tab) { Choose(*tab, ARENA_RANK_TYPE::ARENA_RANK_MY_LEAGUE); }
    void OnFriendRanks(Toggle* tab) { Choose(*tab, ARENA_RANK_TYPE::ARENA_RANK_MY_FRIEND); }
    void OnGuildRanks(Toggle* tab) { Choose(*tab, ARENA_RANK_TYPE::ARENA_RANK_MY_GUILD); }
    void OnAllRanks(Toggle* tab) { Choose(*tab, ARENA_RANK_TYPE::ARENA_RANK_ALL); }
    void OnLinenRank(Toggle* tab) { Choose(*tab, ARENA_RANK_TYPE::ARENA_RANK_LINEN); }
    void OnLeatherRank(Toggle* tab) { Choose(*tab, ARENA_RANK_TYPE::ARENA_RANK_LEATHER); }
    void OnIronRank(Toggle* tab) { Choose(*tab, ARENA_RANK_TYPE::ARENA_RANK_IRON); }
    void OnChromeRank(Toggle* tab) { Choose(*tab, ARENA_RANK_TYPE::ARENA_RANK_CHROME); }
    void OnInoxRank(Toggle* tab) { Choose(*tab, ARENA_RANK_TYPE::ARENA_RANK_INOX); }
    void OnTitaniumRank(Toggle* tab) { Choose(*tab, ARENA_RANK_TYPE::ARENA_RANK_TITANIUM); }
    void OnRanker(ArenaRankerSlot* row); // shows the party of the player in this row

    ARENA_RANK_TYPE currentRankType = ARENA_RANK_TYPE::ARENA_RANK_MY_LEAGUE;
    std::vector<Shared<ArenaOpponentInformation>> ranks;

private:
    void Choose(const Toggle& tab, ARENA_RANK_TYPE type);
    Task<> ProcessRanks();
    void ShowRanks();

    Running<> processingRanks;
};

} // namespace game
