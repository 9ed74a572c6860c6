/*
 * Arranges interface objects by the proportions of the screen, by given sizes or by their
 * neighbours. The components work independently and write straight to transforms, depths or
 * layers, mostly from onStarted(); some offer an operation to do it again. The screen is read only
 * at the start, so a later change of its size moves nothing. UIScalePanel alone keeps private
 * state, the values its parts began with, and UpdateSize() has no effect before onStarted() has
 * stored them.
 */
#include "client/ui/WidgLayout.h"

#include "engine/core/World.h"
#include "engine/draw/Graphics.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Panel.h"

namespace game {

// ---- By the shape of the screen ----

static Vector2 screen() { return {static_cast<float>(Graphics::width()), static_cast<float>(Graphics::height())}; }
static float aspect(Vector2 size) { return size.x / size.y; }

void BaseAutoPosition::onStarted() {
    // With bResize both axes share one factor: a base of 1280x720 (1.78) on a 1024x768 screen
    // (1.33) gives k = 0.44, so the place lies 1.44 times as far out; wider screens draw it in.
    // Otherwise each axis has its own factor, 1 + 1920/1280 = 2.5 for a width of 1920.
    const float k = aspect(baseAspect) - aspect(screen());
    const Vector2 more = bResize ? Vector2{k, k} : Vector2{screen().x / baseAspect.x, screen().y / baseAspect.y};
    transform().setLocalPosition({oriPosX * (1 + more.x), oriPosY * (1 + more.y), 0});
}

void UIAutoResizer::onStarted() {
    // A 4:3 screen against 800x480 gives 1.33 / 1.67 = 0.8. The ratio multiplies the present
    // scale, so an anchor listed twice shrinks twice.
    const float ratio = aspect(screen()) / aspect(minimumAspect);
    if (ratio >= 1) return;
    for (auto& each : resizeAnchor)
        with(each, [&](Object& anchor) {
            anchor.transform().setLocalScale(anchor.transform().localScale() * ratio);
            // Sent after scaling, so that listeners find the new scale.
            anchor.broadcast("OnSizeChange");
        });
}

void TextureAutoResizer::onStarted() {
    // The aspect scales both axes: on 1920x1080, (90, 45) becomes (160, 80).
    const Vector2 place = basePos * aspect(screen());
    transform().setLocalPosition({place.x, place.y, 0});
}

// ---- By each other ----

struct UIScalePanel::Part {
    Ref<Object> UIScalePanel::*object;
    bool stretches; // else it moves
    Vector2 by;     // of Width and Height
};
// The order matters only in that initial runs parallel to it. Sprite_MiddleRight and
// Sprite_BottomCenter have two rows, as they both stretch and move; Sprite_TopLeft has none and
// stays put.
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
        // A missing part still takes an entry, or all later indices would be off by one.
        if (!object) initial.emplace_back();
        else initial.push_back(part.stretches ? object->transform().localScale() : object->transform().localPosition());
    }
    UpdateSize();
}

void UIScalePanel::UpdateSize() {
    for (size_t i = 0; i < initial.size(); i++) {
        const Part& part = parts[i];
        if (!(this->*part.object)) continue;
        Transform& place = (this->*part.object)->transform();
        Vector3 now = part.stretches ? place.localScale() : place.localPosition();
        // Starts from the initial value, not the present one, so repeated calls do not add up: an
        // x of 10 with Width 100 is 110 each time. An axis with a factor of 0 keeps what it has
        // now.
        if (part.by.x != 0) now.x = initial[i].x + part.by.x * Width;
        if (part.by.y != 0) now.y = initial[i].y + part.by.y * Height;
        part.stretches ? place.setLocalScale(now) : place.setLocalPosition(now);
    }
}

void CSUI_RepositionLabels::RepositionNow() {
    const Label* last = nullptr;
    for (auto& each : labels)
        with(each, [&](Label& label) {
            if (last) {
                // The first label stays and anchors the row. With widths 40 and 60 and a padding
                // of 10, three labels starting at x = 0 lie at 0, 50 and 120. Local positions are
                // passed on, so the labels need a common parent to line up.
                const float way = last->extent().x + padding;
                label.transform().setLocalPosition(last->transform().localPosition() + (dir == Direction::Direction_Hor
                                                                                            ? Vector3{way, 0, 0}
                                                                                            : Vector3{0, way, 0}));
            }
            last = &label;
        });
}

void CSUI_ResortDepth::onStarted() {
    if (StartResort) ResetDepth();
}
void CSUI_ResortDepth::ResetDepth() {
    // Numbering starts from the depth of the object's own widget; without one nothing is
    // renumbered.
    if (Widget* own = object().component<Widget>()) renumberDepths(object(), own->depth);
}

void UILayerSetting::onStarted() {
    const int layer = layerNumber(bPreviewUI ? "UI-Preview" : "UI-Unknown");
    // If the object is already on the layer, its children are not touched either. Otherwise only
    // direct children follow, not those below them.
    if (layer == object().layer()) return;
    object().setLayer(layer);
    for (Object& child : object().children()) child.setLayer(layer);
}

static void moveTo(const Ref<Object>& object, float x) {
    if (!object) return;
    const Vector3 before = object->transform().localPosition();
    object->transform().setLocalPosition({x, before.y, before.z});
}
void SlotTextRepositionScript::Repostion() {
    const float x = IsObjectsReposition ? RepositionPosX : OrigrinPosX;
    for (auto& text : TextObjects) moveTo(text, x);
    // Keeps 2 units to the left of the texts when aside and 2 to the right when back: 28 for texts
    // at 30, 12 for texts at 10.
    moveTo(MainStatObject, IsObjectsReposition ? x - 2 : x + 2);
    moveTo(SlotObject, IsObjectsReposition ? RepositionSlotPosX : OrigrinSlotPosX);
}

REGISTER(BaseAutoPosition, Component) { FIELDS(baseAspect, oriPosX, oriPosY, bResize); }
REGISTER(UIAutoResizer, Component) { FIELDS(resizeAnchor, minimumAspect); }
REGISTER(TextureAutoResizer, Component) { FIELDS(basePos); }
REGISTER(UIScalePanel, Component) {
    FIELDS(Sprite_TopLeft, Sprite_TopCenter, Sprite_TopRight, Sprite_MiddleLeft, Sprite_MiddleRight, Sprite_BottomLeft);
    FIELDS(Sprite_BottomCenter, Sprite_BottomRight, Sprite_Background, Width, Height);
    OPERATIONS(UpdateSize);
}
REGISTER(CSUI_RepositionLabels, Component) {
    FIELDS(labels, padding, dir);
    OPERATIONS(RepositionNow);
}
REGISTER(CSUI_ResortDepth, Component) {
    FIELDS(StartResort);
    OPERATIONS(ResetDepth);
}
REGISTER(UILayerSetting, Component) { FIELDS(bPreviewUI); }
REGISTER(SlotTextRepositionScript, Component) {
    FIELDS(TextObjects, MainStatObject, SlotObject, IsObjectsReposition);
    FIELDS(OrigrinPosX, RepositionPosX, OrigrinSlotPosX, RepositionSlotPosX);
    OPERATIONS(Repostion);
}

} // namespace game
