#pragma once

#include "client/arena/ArenaOpponentUserSlot.h"

namespace game {

// An attack on the player's party: who came, when, and how it ended. After a lost one there is a fight for revenge.
class ArenaOpponentDefenceSlot : public ArenaOpponentUserSlot {
public:
    Ref<Object> Win, Lose, RevengeComplete, DrawNoBattle;
    Ref<Label> BattleDateLabel;

    int64_t BATTLE_TARGET() const override;
    void Initialize(const Shared<ArenaOpponentInformation>& attack) override;
};

} // namespace game
