#pragma once

#include "client/battle/blows/AI_Base.h"

namespace game {

// The AI of a summoned unit. It casts each of its skills once, and dies when its time is over.
class AI_Minion : public AI_Base {
public:
    float LifeTIme = 0; // seconds until the unit dies, counted only while the fight runs

    void onPhysicsStep() override;

protected:
    Task<> AI() override;
};

} // namespace game
