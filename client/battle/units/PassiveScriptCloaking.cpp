/*
 * Registers the passive for hiding units as a PassiveScript with four settings of its own.
 */
#include "client/battle/units/PassiveScriptCloaking.h"

#include "client/battle/PlayerController.h"
#include "engine/core/Object.h"
#include "engine/draw/Shader.h"

namespace game {

REGISTER(PassiveScriptCloaking, PassiveScript) { FIELDS(InvisibleShader, VisibleEffect, DotHealAmount, ChargeSPSpeed); }

} // namespace game
