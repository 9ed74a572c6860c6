#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/base/Random.h"
#include "engine/core/Component.h"

namespace game {

// Shows copies of an object for a short time each, at random positions. The copies are made once and used again.
class EffectObjectEmitter final : public Component {
public:
    MEMBER_ENUM(SHAPE, None, Sphere, Cylinder, Box);
    float emitterDuration = 5, startDelay = 0; // seconds
    SHAPE shape = SHAPE::None;
    float shapeSize = 1, shapeHeight = 1, shapeDepth = 1;
    float rate = 1, rateRandomRange = 0; // copies per second, at random from rate to rate + rateRandomRange
    int maxCount = 4;
    Ref<Object> effectObject;
    float effectDuration = 1;
    bool isAutomaticDisable = false; // hides the emitter after emitterDuration

    void onEnabled() override;
    void onDisabled() override;
    void onFrame() override;

private:
    bool Emit();
    Vector3 Offset();
    struct Copy {
        Ref<Object> object;
        double shownAt = 0;
    };
    std::vector<Copy> objs;
    double emittedTime = 0, startTime = 0;
    float rateNow = 1;
    Random random{id()};
};

} // namespace game
