/*
 * Gives a slot and its texts one of two sets of x positions, chosen by IsObjectsReposition. Their
 * y and z stay as they are, and unset objects are skipped.
 */
#include "client/ui/SlotTextRepositionScript.h"

#include "engine/core/Object.h"

namespace game {

static void moveTo(const Ref<Object>& object, float x) {
    if (!object) return;
    const Vector3 before = object->transform().localPosition();
    object->transform().setLocalPosition({x, before.y, before.z});
}

void SlotTextRepositionScript::Repostion() {
    const float x = IsObjectsReposition ? RepositionPosX : OrigrinPosX;
    for (auto& text : TextObjects) moveTo(text, x);
    // Kept 2 units off the other texts: an x of 10 becomes 8 with the Reposition values and 12
    // with the Origrin values.
    moveTo(MainStatObject, IsObjectsReposition ? x - 2 : x + 2);
    moveTo(SlotObject, IsObjectsReposition ? RepositionSlotPosX : OrigrinSlotPosX);
}

REGISTER(SlotTextRepositionScript, Component) {
    FIELDS(TextObjects, MainStatObject, SlotObject, IsObjectsReposition);
    FIELDS(OrigrinPosX, RepositionPosX, OrigrinSlotPosX, RepositionSlotPosX);
    OPERATIONS(Repostion);
}

} // namespace game
