#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Moves an item slot and its texts to one of two positions. The second one leaves more room for long texts.
class SlotTextRepositionScript : public Component {
public:
    std::vector<Ref<Object>> TextObjects;
    Ref<Object> MainStatObject, SlotObject;
    bool IsObjectsReposition = false; // true: uses the Reposition values; false: the Origrin values
    float OrigrinPosX = 0, RepositionPosX = 0;
    float OrigrinSlotPosX = 0, RepositionSlotPosX = 0;

    void Repostion();
};

} // namespace game
