/*
 * Dissolves a unit in three stages: onStarted collects its renderers, OnDead gives them the
 * dissolving material, and onFrame drives that material. The last two are connected by deadTime,
 * which is 0 until death, jumps to 1 and then runs down over `seconds`. Shadows and rings shrink
 * with the same value.
 */
#include "client/presentation/DeadEffectScript.h"

#include <algorithm>

#include "client/presentation/GroundMark.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/SkinRenderer.h"

namespace game {

void DeadEffectScript::onStarted() {
    for (auto* renderer : object().allBelow<SkinRenderer>()) renderers.emplace_back(renderer);
    for (auto* renderer : object().allBelow<MeshRenderer>()) renderers.emplace_back(renderer);
}

void DeadEffectScript::OnDead() {
    deadTime = 1;
    for (auto* mark : object().allBelow<GroundMark>()) marks.emplace_back(mark, mark->transform().localScale());
    for (auto& renderer : renderers) {
        if (!renderer || !deadMaterial) continue;
        // Read before the material is replaced, because the new material doesn't have the model's
        // texture.
        const Ref<Texture> picture = renderer->material() ? renderer->material()->mainTexture() : nullptr;
        renderer->setMaterial(deadMaterial.get());
        renderer->ownMaterial()->setMainTexture(picture.get());
    }
}

void DeadEffectScript::onFrame() {
    if (deadTime <= 0) return;
    // With seconds = 2, deadTime is 0.5 after one second. The last step can take it below 0, hence
    // the max for the sizes below.
    deadTime -= frameTime() / seconds;
    for (auto& renderer : renderers) {
        if (Material* material = renderer ? renderer->ownMaterial() : nullptr) material->set("_Value", 1 - deadTime);
        // Once half of the model has dissolved, its full shadow would look like a hole in the ground.
        if (renderer && deadTime < 0.5f) renderer->shadow = ObjectRenderer::Shadow::Never;
    }
    for (auto& [mark, size] : marks)
        if (mark) mark->transform().setLocalScale(size * std::max(deadTime, 0.0f));
}

REGISTER(DeadEffectScript, Component) {
    FIELDS(deadMaterial, seconds);
    OPERATIONS(OnDead);
}

} // namespace game
