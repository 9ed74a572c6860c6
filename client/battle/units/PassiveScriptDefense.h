#pragma once

#include "client/battle/units/PassiveScript.h"

namespace game {

// A passive for units that parry. Its own settings have no effect yet: nothing reads them.
class PassiveScriptDefense : public PassiveScript {
public:
    bool StatusEffectWhenDefense = false;
    float StatusEffectAmount = 0.15f;
    float StatusEffectDuration = 5;
    float ChargeSPAmountWhenDefense = 0;
    Ref<Object> ChargeSPEffect;
};

} // namespace game
