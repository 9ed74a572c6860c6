#pragma once

#include "client/presentation/CurveMotion.h"
#include "engine/core/Component.h"

namespace game {

// Moves, turns or scales an object from one value to another. A curve sets the progress over time.
class TransformCurveAnimation final : public Component, public CurveMotion {
public:
    MEMBER_ENUM(DISABLE_TYPE, NONE, ONLY_TARGET, ONLY_SELF, SELF_AND_TARGET);
    Ref<Object> target; // null: the object of this component
    DISABLE_TYPE isAutoDisable = DISABLE_TYPE::NONE; // which objects are hidden at the end

    void Play();
    void SetValue(Vector3 value);

    void onEnabled() override;
    void onFrame() override;
};

} // namespace game
