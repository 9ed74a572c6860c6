#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Sparks that follow the player's finger, and others where it was lifted. It lies in the middle of the
// screen.
class TouchEffectorPreAlloc : public Component {
public:
    Ref<Object> dragEffect, endEffect; // filled by templates

    void onStarted() override;
    void onFrame() override;

private:
    Object* ShowFree(const std::vector<Ref<Object>>& effects);
    void PlaceAtPointer(Object& effect);

    std::vector<Ref<Object>> dragEffectArray, endEffectArray;
    Ref<Object> current; // the one that follows
    bool mouseDowned = false;
};

} // namespace game
