#include "client/battle_ui/hud/ChoiceLooks.h"

#include <algorithm>

#include "engine/core/Object.h"
#include "engine/draw/ObjectRenderer.h"

namespace game {

// Returns the renderers of the unit's figure, without its shadow, ring and effects: these have no _AdditiveColor.
static std::vector<ObjectRenderer*> bodyOf(Object& unit) {
    auto renderers = unit.allBelow<ObjectRenderer>();
    std::erase_if(renderers,
                  [](auto* renderer) { return !renderer->material() || !renderer->material()->has("_AdditiveColor"); });
    return renderers;
}

Material& ChoiceLooks::OutlineMaterial(Shader& shader, Color color) {
    for (auto& known : outlines)
        if (known->color("_OutlineColor") == color) return *known;
    auto& made = outlines.emplace_back(std::make_unique<Material>("choice", shader));
    made->set("_OutlineColor", color);
    made->set("_Width", 0.0045f);
    return *made;
}

bool ChoiceLooks::IsOutline(const Material* material) const {
    return material && std::ranges::any_of(outlines, [&](auto& one) { return one->shader() == material->shader(); });
}

void ChoiceLooks::Apply(ObjectRenderer& renderer, Material& outline) {
    for (auto& used : renderer.materials)
        if (IsOutline(used.get())) {
            used = outline;
            return;
        }
    renderer.materials.emplace_back(outline);
    outlined.emplace_back(renderer);
}

void ChoiceLooks::Outline(Object& unit, Shader& shader, Color color) {
    Material& outline = OutlineMaterial(shader, color);
    for (auto* renderer : bodyOf(unit)) Apply(*renderer, outline);
}

void ChoiceLooks::SeeThrough(Object& unit, Shader& shader, Color color) {
    for (auto* renderer : bodyOf(unit)) {
        // The outline would be visible through the transparent body.
        std::erase_if(renderer->materials, [this](auto& used) { return IsOutline(used.get()); });
        Material& skin = *renderer->ownMaterial();
        changed.push_back({skin, skin.shader(), shader, skin.color()});
        skin.setShader(shader);
        skin.setColor(color);
    }
}

void ChoiceLooks::Darken(Object& unit, Color color) {
    for (auto* renderer : bodyOf(unit)) {
        Material& skin = *renderer->ownMaterial();
        changed.push_back({skin, skin.shader(), skin.shader(), skin.color()});
        skin.setColor(skin.color() * color);
    }
}

void ChoiceLooks::End() {
    for (auto& renderer : outlined)
        if (renderer) std::erase_if(renderer->materials, [this](auto& used) { return IsOutline(used.get()); });
    outlined.clear();
    for (auto& [material, before, now, color] : changed) {
        // If something else has changed the look meanwhile, for example the unit's death, the new look stays.
        if (!material || !before || material->shader() != now.get()) continue;
        material->setShader(*before);
        material->setColor(color);
    }
    changed.clear();
}

} // namespace game
