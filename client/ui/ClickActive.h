#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Its object, when it is touched, hides and shows another one, so that all that plays there starts anew.
class ClickActive : public Component {
public:
    Ref<Object> activeObject;

    void onFrame() override;
};

} // namespace game
