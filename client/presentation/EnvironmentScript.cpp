/*
 * Writes a scene's colours for light and shadow, and its light map, into the materials of units.
 * This happens for the heroes and monsters that exist when the component starts; a unit that
 * appears later isn't reached by that pass and needs a call of SetEnvironmentToGameObject. In the
 * advanced mode, onFrame also counts how far the light map has moved.
 */
#include "client/presentation/EnvironmentScript.h"

#include <cmath>

#include "client/presentation/UtilScene.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/SkinRenderer.h"

namespace game {

EnvironmentScript* EnvironmentScript::Find() {
    Object* found = findObject("Environment");
    // The tag is the fallback for a scene whose object has another name.
    if (!found) found = objectWithTag("Environment");
    return found ? found->exactComponent<EnvironmentScript>() : nullptr;
}

// Alpha is scaled too, so an intensity of 0 gives 0 in all four channels.
static Color scaled(Color color, float by) { return color * Color{by, by, by, by}; }

void EnvironmentScript::SetEnvironmentToMaterial(const std::vector<Material*>& materials) const {
    for (Material* material : materials) {
        if (!material) continue;
        const EnvironmentSettings &lit = LightSettings, &dark = ShadowSettings;
        // The products are computed at this moment, so a later change of the settings takes effect
        // with the next call.
        material->set("_AmbientColor", scaled(lit.AmbientColor, lit.AmbientIntensity));
        material->set("_SpecColor", scaled(lit.SpecularColor, lit.SpecularIntensity));
        material->set("_RimColor", scaled(lit.RimColor, lit.RimIntensity));
        material->set("_ShadowAmbient", scaled(dark.AmbientColor, dark.AmbientIntensity));
        material->set("_ShadowSpec", scaled(dark.SpecularColor, dark.SpecularIntensity));
        material->set("_ShadowRim", scaled(dark.RimColor, dark.RimIntensity));
        material->set("_LightMapTex", LightMapTexture.get());
        material->set("_LightMapSize", Vector4{LightMapSize.x, LightMapSize.y, 1, 1});
    }
}

void EnvironmentScript::SetEnvironmentToGameObject(Object* object) const {
    if (!object) return;
    // The renderer's own materials are changed, so that other objects with the same shared
    // material keep their colours.
    for (auto* renderer : object->allBelow<SkinRenderer>()) SetEnvironmentToMaterial(renderer->ownMaterials());
    for (auto* renderer : object->allBelow<MeshRenderer>()) SetEnvironmentToMaterial(renderer->ownMaterials());
}

void EnvironmentScript::ApplyAllObjects() const {
    for (const char* tag : {"Player", "Monster"})
        for (Object* unit : UtilFunctions::GetPlayers(Name(std::string_view(tag)))) SetEnvironmentToGameObject(unit);
}

void EnvironmentScript::onStarted() {
    ApplyAllObjects();
    LightMapOffset = {};
}

void EnvironmentScript::onFrame() {
    if (!UseLightMapAdvancedMode) return;
    const Vector2 speed{LightMapOffsetSpeed.x * LightMapTiling.x, LightMapOffsetSpeed.y * LightMapTiling.y};
    const Vector2 moved = LightMapOffset + speed * frameTime();
    // With a tiling of 2 and a speed of 0.25, one second adds 0.5. fmod keeps the sign, so a
    // negative speed gives offsets between -1 and 0.
    LightMapOffset = {std::fmod(moved.x, 1.0f), std::fmod(moved.y, 1.0f)};
}

RECORD(EnvironmentSettings) {
    FIELDS(SpecularColor, SpecularIntensity, RimColor, RimIntensity, AmbientColor, AmbientIntensity);
}

REGISTER(EnvironmentScript, Component) {
    FIELDS(LightSettings, ShadowSettings, LightMapTexture, LightMapSize, UseLightMapAdvancedMode, LightMapOffsetSpeed,
           LightMapTiling);
}

} // namespace game
