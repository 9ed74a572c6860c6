#pragma once

#include "client/battle/units/PassiveScript.h"

namespace engine {
class Shader;
}

namespace game {

// A passive for units that hide. Its own settings have no effect yet: nothing reads them.
class PassiveScriptCloaking : public PassiveScript {
public:
    Ref<Shader> InvisibleShader;
    Ref<Object> VisibleEffect;
    float DotHealAmount = 0.03f;
    float ChargeSPSpeed = 2;
};

} // namespace game
