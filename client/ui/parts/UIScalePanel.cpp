/*
 * Resizes a frame by a table that says, for each part, whether Width and Height go into its scale
 * or its position. onStarted records the starting values in the order of the table and then
 * applies the size for the first time. UpdateSize derives every new value from these records and
 * not from the present one, so repeated calls do not add up.
 */
#include "client/ui/parts/UIScalePanel.h"

#include "engine/core/Object.h"

namespace game {

struct UIScalePanel::Part {
    Ref<Object> UIScalePanel::* object;
    bool stretches; // true: the part is scaled; false: it is moved
    Vector2 by;     // Width * by.x and Height * by.y are added to the scale or position
};

// Sprite_MiddleRight and Sprite_BottomCenter have two rows each: they are stretched along their
// edge and also moved with it. A negative y moves a part down.
const UIScalePanel::Part UIScalePanel::parts[] = {
    {&UIScalePanel::Sprite_TopCenter, true, {1, 0}},      {&UIScalePanel::Sprite_BottomCenter, true, {1, 0}},
    {&UIScalePanel::Sprite_Background, true, {1, 1}},     {&UIScalePanel::Sprite_MiddleLeft, true, {0, 1}},
    {&UIScalePanel::Sprite_MiddleRight, true, {0, 1}},    {&UIScalePanel::Sprite_TopRight, false, {1, 0}},
    {&UIScalePanel::Sprite_MiddleRight, false, {1, 0}},   {&UIScalePanel::Sprite_BottomRight, false, {1, -1}},
    {&UIScalePanel::Sprite_BottomCenter, false, {0, -1}}, {&UIScalePanel::Sprite_BottomLeft, false, {0, -1}},
};

void UIScalePanel::onStarted() {
    for (const Part& part : parts) {
        const Ref<Object>& object = this->*part.object;
        // An empty reference still takes a slot, so that initial[i] belongs to parts[i].
        if (!object) initial.emplace_back();
        else initial.push_back(part.stretches ? object->transform().localScale() : object->transform().localPosition());
    }
    UpdateSize();
}

void UIScalePanel::UpdateSize() {
    // Before onStarted has run, `initial` is empty and a call changes nothing.
    for (size_t i = 0; i < initial.size(); i++) {
        const Part& part = parts[i];
        if (!(this->*part.object)) continue;
        Transform& place = (this->*part.object)->transform();
        // An axis whose factor is 0 keeps its present value, even if other code has changed it
        // since the start.
        Vector3 now = part.stretches ? place.localScale() : place.localPosition();
        if (part.by.x != 0) now.x = initial[i].x + part.by.x * Width;
        if (part.by.y != 0) now.y = initial[i].y + part.by.y * Height;
        part.stretches ? place.setLocalScale(now) : place.setLocalPosition(now);
    }
}

REGISTER(UIScalePanel, Component) {
    FIELDS(Sprite_TopLeft, Sprite_TopCenter, Sprite_TopRight, Sprite_MiddleLeft, Sprite_MiddleRight, Sprite_BottomLeft);
    FIELDS(Sprite_BottomCenter, Sprite_BottomRight, Sprite_Background, Width, Height);
    OPERATIONS(UpdateSize);
}

} // namespace game
