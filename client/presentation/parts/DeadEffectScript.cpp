/*
 * Fades a dead object through a special material. onStarted gathers the renderers, OnDead swaps
 * their material but keeps each picture, and onFrame then raises the shader value "_Value" from 0
 * to 1.
 */
#include "client/presentation/parts/DeadEffectScript.h"

#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/SkinRenderer.h"

namespace game {

void DeadEffectScript::onStarted() {
    for (auto* renderer : object().allBelow<SkinRenderer>()) myMeshs.emplace_back(renderer);
    for (auto* renderer : object().allBelow<MeshRenderer>()) myMeshs.emplace_back(renderer);
}

void DeadEffectScript::OnDead() {
    // The remaining share of the fade, not seconds. A value above 0 also switches onFrame on.
    deadTime = 1;
    for (auto& renderer : myMeshs) {
        if (!renderer || !deadMaterial) continue;
        // Must be read before setMaterial replaces the material that holds it.
        const Ref<Texture> picture = renderer->material() ? renderer->material()->mainTexture() : nullptr;
        renderer->setMaterial(deadMaterial.get());
        renderer->ownMaterial()->setMainTexture(picture.get());
    }
}

void DeadEffectScript::onFrame() {
    if (deadTime <= 0) return;
    // With 2 seconds and a frame of 0.1, deadTime falls by 0.05.
    deadTime -= frameTime() / seconds;
    for (auto& renderer : myMeshs)
        if (Material* material = renderer ? renderer->ownMaterial() : nullptr) material->set("_Value", 1 - deadTime);
}

REGISTER(DeadEffectScript, Component) {
    FIELDS(deadMaterial, seconds);
    OPERATIONS(OnDead);
}

} // namespace game
