#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Hides its object when the clip of mainAnimationObject has ended.
class HideWhenAnimation final : public Component {
public:
    Ref<Object> mainAnimationObject;

    void onFrame() override;
};

} // namespace game
