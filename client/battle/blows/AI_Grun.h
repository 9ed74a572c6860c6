#pragma once

#include "client/battle/blows/AI_Base.h"

namespace game {

// The AI of a troll who runs to the far side of the ground before he casts one of his skills.
class AI_Grun : public AI_Base {
public:
    int Slot_Faraway = 0; // slot of the skill for which he runs
    float Slot_FarawayTimeout = 5; // seconds after which he casts the skill wherever he is

protected:
    Task<> ReadySkill(int slotNo) override;
};

} // namespace game
