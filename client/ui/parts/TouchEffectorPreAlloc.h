#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Shows an effect that follows the player's finger, and another where the finger is lifted.
class TouchEffectorPreAlloc : public Component {
public:
    Ref<Object> dragEffect, endEffect; // set by the object's template

    void onStarted() override;
    void onFrame() override;

private:
    Object* ShowFree(const std::vector<Ref<Object>>& effects);
    void PlaceAtPointer(Object& effect);

    std::vector<Ref<Object>> dragEffectArray, endEffectArray;
    Ref<Object> current; // the effect that follows the finger
    bool mouseDowned = false;
};

} // namespace game
