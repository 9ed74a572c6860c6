/*
 * Registers the passive for parrying units as a PassiveScript with five settings of its own.
 */
#include "client/battle/units/PassiveScriptDefense.h"
#include "client/battle/PlayerController.h"
#include "engine/core/Object.h"

namespace game {

REGISTER(PassiveScriptDefense, PassiveScript) {
    FIELDS(StatusEffectWhenDefense, StatusEffectAmount, StatusEffectDuration, ChargeSPAmountWhenDefense,
           ChargeSPEffect);
}

} // namespace game
