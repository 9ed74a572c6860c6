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

// The tab of the arena about rewards. For each tier, it shows the points for moving up or down and what each rank gets.
class ArenaRewardsInfoScript : public Component {
public:
    // Set by templates.
    Ref<ScrollView> arenaRewardScrollView;
    Ref<Grid> arenaRewardGrid;
    Ref<ArenaRewardInfoSlot> baseSlot;
    std::vector<Ref<Toggle>> arenaKindToggles; // one tab for each tier; their objects have names like "LINEN_Tab"
    Ref<Label> TierLabel, RankUpLabel, ResidualLabel, DemotingLabel;

    void Initialize(bool inGame); // selects the tab of the player's tier
    void OnToggleTier(Toggle* tab);
    void InitializeTierInfo(ARENA_TIER tier);

    bool bInGame = false; // true if the arena was opened from the result screen of a battle

private:
    void ShowLimits(ARENA_TIER tier);
};

} // namespace game
