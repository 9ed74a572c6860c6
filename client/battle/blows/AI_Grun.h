#pragma once

#include "client/battle/blows/AI_Base.h"

namespace game {

// Runs to the far side of the ground before one of its skills.
class AI_Grun : public AI_Base {
public:
    int Slot_Faraway = 0;           // of that skill
    float Slot_FarawayTimeout = 5; // seconds

protected:
    Task<> ReadySkill(int slotNo) override;
};

} // namespace game
