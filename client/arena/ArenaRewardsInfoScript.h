#pragma once

#include <vector>

#include "client/data/Enumerations.h"
#include "engine/core/Component.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
class Toggle;
} // namespace engine

namespace game {

class ArenaRewardInfoSlot;

// For each tier of the league: the points that lead up and down, and what each rank gets.
class ArenaRewardsInfoScript : public Component {
public:
    // Set by templates.
    Ref<ScrollView> arenaRewardScrollView;
    Ref<Grid> arenaRewardGrid;
    Ref<ArenaRewardInfoSlot> baseSlot;
    std::vector<Ref<Toggle>> arenaKindToggles; // from LINEN on, named like "LINEN_Tab"
    Ref<Label> TierLabel, RankUpLabel, ResidualLabel, DemotingLabel;

    void Initialize(bool inGame); // shows the player's tier, unless its tab is on already
    void OnToggleTier(Toggle* tab);
    void InitializeTierInfo(ARENA_TIER tier);

    bool bInGame = false; // after a battle
    bool bFristShow = true; // the next tier is shown whatever the state of its tab is

private:
    void ShowLimits(ARENA_TIER tier);
};

} // namespace game
