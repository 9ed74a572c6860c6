#pragma once

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/base/Random.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace game {

// Places an effect when it appears, and keeps it on its target, for example a unit.
class TransformScript final : public Component {
public:
    // Absolute_* places the effect in the world, Relative_* at its target. Jitter_* changes the effect at random.
    MEMBER_ENUM(Type, None, Absolute_Y, CameraDirection, Jitter_Position, Jitter_Rotation, Jitter_Scale,
                Jitter_ScaleXYZ, Relative_CenterYInPC, Relative_TopYInPC, Relative_CenterObjectInPC, Absolute_Rot,
                Absolute_Pos);
    Type transformType = Type::None;
    float offset = 0; // metres: a height, or the distance towards the camera
    Vector4 paramFloat4; // a position, angles or a scale

    void SetTarget(Object* unit);
    const Object* Target() const { return target.get(); }

    void onCreated() override;
    void onStarted() override;
    void onFrame() override;

private:
    Vector3 Parameter() const { return {paramFloat4.x, paramFloat4.y, paramFloat4.z}; }
    Vector3 PlaceAt(const Object& target) const;

    Ref<Object> target; // the effect's own object until SetTarget is called
    Random random{id()};
};

} // namespace game
