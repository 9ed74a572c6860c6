#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Moves an item slot aside for longer texts.
class SlotTextRepositionScript : public Component {
public:
    std::vector<Ref<Object>> TextObjects;
    Ref<Object> MainStatObject, SlotObject;
    bool IsObjectsReposition = false; // aside, or back
    float OrigrinPosX = 0, RepositionPosX = 0;
    float OrigrinSlotPosX = 0, RepositionSlotPosX = 0;

    void Repostion();
};

} // namespace game
