#pragma once

#include "client/battle/units/PassiveScript.h"

namespace engine {
class Shader;
}

namespace game {

// A passive with the settings of a unit that hides.
class PassiveScriptCloaking : public PassiveScript {
public:
    Ref<Shader> InvisibleShader;
    Ref<Object> VisibleEffect;
    float DotHealAmount = 0.03f;
    float ChargeSPSpeed = 2;
};

} // namespace game
