#pragma once

#include "client/battle/units/PassiveScript.h"

namespace game {

// A passive with the settings of a unit that parries.
class PassiveScriptDefense : public PassiveScript {
public:
    bool StatusEffectWhenDefense = false;
    float StatusEffectAmount = 0.15f;
    float StatusEffectDuration = 5;
    float ChargeSPAmountWhenDefense = 0;
    Ref<Object> ChargeSPEffect;
};

} // namespace game
