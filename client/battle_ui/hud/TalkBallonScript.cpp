/*
 * Keeps a speech bubble over its unit, turned to the camera, until lapsedTime passes durationTime
 * and the bubble destroys itself. Look and size are remembered in look and initialScale, so the
 * type can be set before or after onStarted(), which fills in a size only if there is none yet.
 */
#include "client/battle_ui/hud/TalkBallonScript.h"

#include <algorithm>

#include "client/battle/Units.h"
#include "engine/base/Number.h"
#include "engine/core/Time.h"
#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/WorldText.h"

namespace game {

static MeshRenderer* boxOf(const Ref<Object>& chatBox) {
    return chatBox ? chatBox->component<MeshRenderer>() : nullptr;
}

void TalkBallonScript::onStarted() {
    if (initialScale == Vector3()) SetSize(2, 2);
    ShowLook();
    SetAlpha(0);
}

void TalkBallonScript::onFrame() {
    if (target) {
        const PlayerController* unit = unitOf(target.get());
        transform().setPosition(target->transform().position() + Vector3::up() * (unit ? unit->skinHeight : 0));
    }
    if (const Camera* camera = Camera::main()) transform().setRotation(camera->transform().rotation());

    // Fades in during the first second, and out during the last.
    SetAlpha(clamp01(std::min(lapsedTime, durationTime - lapsedTime)));
    if (lapsedTime > durationTime) object().destroy();
    // speed stretches the whole life, fades included: at speed 2, 1.8 seconds pass in 0.9. The
    // fades overlap if durationTime is below 2: at 1.8 the alpha peaks at 0.9.
    lapsedTime += frameTime() * speed;
}

void TalkBallonScript::SetAlpha(float alpha) {
    if (MeshRenderer* box = boxOf(chatBox))
        if (Material* material = box->ownMaterial()) {
            Color color = material->color();
            color.a = alpha;
            material->setColor(color);
        }
    for (WorldText* text : object().allBelow<WorldText>(Hidden::Include)) {
        text->color.a = alpha;
        text->effectColor.a = alpha;
    }
}

// The z of 1 keeps initialScale from being equal to zero, which onStarted() takes as "not set
// yet".
void TalkBallonScript::SetSize(float width, float height) {
    initialScale = {width, height, 1};
    transform().setLocalScale(initialScale);
}

void TalkBallonScript::ShowLook() {
    const auto index = static_cast<size_t>(look);
    if (MeshRenderer* box = boxOf(chatBox); box && index < materials.size()) box->setMaterial(materials[index].get());
}

void TalkBallonScript::SetBallonType(int idx) {
    if (idx != 0 && idx != 1) return;
    look = idx;
    ShowLook();
    if (idx == 0) SetSize(0.1f, 0.1f);
    else SetSize(0.07f, 0.1f);
}

// Only red, green and blue last: SetAlpha() overwrites the alpha of col in the next frame.
void TalkBallonScript::SetColor(Color col) {
    if (MeshRenderer* box = boxOf(chatBox))
        if (Material* material = box->ownMaterial()) material->setColor(col);
}

void TalkBallonScript::SetText(const std::string& text) {
    for (WorldText* label : object().allBelow<WorldText>(Hidden::Include)) label->text = text;
}

REGISTER(TalkBallonScript, Component) { FIELDS(target, durationTime, chatBox, materials, speed); }

} // namespace game
