#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/base/Random.h"
#include "engine/core/Component.h"

namespace game {

// Makes copies of a template at random positions. When a copy has been destroyed, another one can follow.
class ObjectEmitter final : public Component {
public:
    MEMBER_ENUM(SHAPE, None, Sphere, Cylinder, Box);
    SHAPE shape = SHAPE::None;
    float shapeSize = 1, shapeHeight = 1, shapeDepth = 1; // along x, y and z
    float rate = 1, rateRandomRange = 0; // copies per second; up to rateRandomRange is added at random
    int maxCount = 4;                    // copies at the same time
    Ref<Object> emitObject;

    Vector3 ComputePosition();

    void onEnabled() override;
    void onFrame() override;
    void onDisabled() override;

private:
    bool Emit();

    std::vector<Ref<Object>> objs;
    float rateNow = 1;
    double startTime = 0;
    Random random{id()};
};

} // namespace game
