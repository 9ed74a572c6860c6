#pragma once

#include "client/presentation/MeshMaterials.h"
#include "client/presentation/parts/TimerRamp.h"
#include "engine/base/Enum.h"
#include "engine/core/Component.h"

namespace game {

// Changes the colour of its object and all children from colorA to colorB; with PINGPONG also back.
class MaterialColorAnimation final : public Component {
public:
    MEMBER_ENUM(TYPE, LINEAR, PINGPONG);
    TYPE type = TYPE::LINEAR;
    Color colorA{0, 0, 0, 0}, colorB;
    float startDelay = 0;              // seconds before the first pass
    float speed = 0.1f, speed2 = 0.1f; // passes per second: from colorA to colorB, and back
    float power = 1;
    bool isAutoStart = true, isLoop = false;

    void TimerStart();
    void OnePlay(float speed); // runs one pass at this speed, if TimerStart has been called

    void onEnabled() override;
    void onStarted() override;
    void onFrame() override;

private:
    void EndPass();

    Materials materials;
    TimerRamp ramp;
    bool bTimerStarted = false, bOneShotPlay = false;
    float orgSpeed = 0, bakStartDelay = 0;
};

} // namespace game
