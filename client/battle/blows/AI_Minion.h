#pragma once

#include "client/battle/blows/AI_Base.h"

namespace game {

// Leads a summoned unit, which casts each of its skills once and dies when its time is over.
class AI_Minion : public AI_Base {
public:
    float LifeTIme = 0; // seconds of battle left

    void onPhysicsStep() override;

protected:
    Task<> AI() override;
};

} // namespace game
