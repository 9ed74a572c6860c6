#pragma once

#include "client/presentation/MeshMaterials.h"
#include "client/presentation/parts/TimerRamp.h"
#include "engine/base/Enum.h"
#include "engine/core/Component.h"

namespace game {

// Changes a shader value of its object and all children over time: from 0 to 1, from 1 to 0, or there and back.
class MaterialTimerAdvance final : public Component {
public:
    MEMBER_ENUM(TYPE, FADE_IN, FADE_OUT, FADE_IN_OUT, FADE_OUT_IN);
    TYPE type = TYPE::FADE_IN;
    int timerID = 0;      // number in the name of the shader value, for example 0 in "_TimerValue0"
    float startDelay = 0; // seconds, only before the first pass
    float speed = 0.1f, speed2 = 0.1f; // speed2: on the way back. At 0.1, each way takes 10 seconds
    float power = 1;
    bool isAutoStart = true, isLoop = false;
    bool isAutoDelete = true; // destroys the object at the end of the first pass

    void TimerStart();
    void OnePlay(float speed); // runs one pass at this speed, if TimerStart has been called

    void onStarted() override;
    void onFrame() override;

private:
    void EndPass();

    Materials materials;
    Name property;
    TimerRamp ramp;
    bool bTimerStarted = false, bOneShotPlay = false;
    float orgSpeed = 0;
};

} // namespace game
