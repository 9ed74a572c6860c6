#pragma once

#include "client/arena/ArenaOpponentUserSlot.h"

namespace game {

// A list entry for an attack on the player's party: who attacked, when, and how the fight ended. If the player has
// lost, it has a button for revenge.
class ArenaOpponentDefenceSlot : public ArenaOpponentUserSlot {
public:
    Ref<Object> Win, Lose, RevengeComplete, DrawNoBattle;
    Ref<Label> BattleDateLabel;

    int64_t BATTLE_TARGET() const override;
    void Initialize(const Shared<ArenaOpponentInformation>& attack) override;
};

} // namespace game
