#pragma once

#include "client/presentation/MeshMaterials.h"
#include "client/presentation/parts/TimerRamp.h"
#include "engine/base/Enum.h"
#include "engine/core/Component.h"

namespace game {

// Turns everything below its object from one colour to another, and back if wanted.
class MaterialColorAnimation final : public Component {
public:
    MEMBER_ENUM(TYPE, LINEAR, PINGPONG);
    TYPE type = TYPE::LINEAR;
    Color colorA{0, 0, 0, 0}, colorB;
    float startDelay = 0;              // seconds, each time it is shown
    float speed = 0.1f, speed2 = 0.1f; // rounds per second: there, and back
    float power = 1;
    bool isAutoStart = true, isLoop = false;

    void TimerStart();
    void OnePlay(float speed); // for one round; the timer must be started too

    void onEnabled() override;
    void onStarted() override;
    void onFrame() override;

private:
    void EndRound();

    Materials materials;
    TimerRamp ramp;
    bool bTimerStarted = false, bOneShotPlay = false;
    float orgSpeed = 0, bakStartDelay = 0;
};

} // namespace game
