/*
 * Draws a flat mesh at ground level under a unit in each frame, with a strength that depends on
 * the unit's height. The mesh and the material come from a template when the component starts;
 * without them, nothing is drawn.
 */
#include "client/presentation/CharacterShadow.h"

#include "engine/base/Number.h"
#include "engine/core/Object.h"
#include "engine/draw/MeshRenderer.h"

namespace game {

void CharacterShadow::onStarted() {
    const auto* source = shadow ? shadow->below<MeshRenderer>(Hidden::Include) : nullptr;
    if (!source || !source->material()) return;
    mesh = source->mesh;
    // A copy, so that setting _Intensity for this unit leaves the template's material as it was.
    shadowMaterial = source->material()->copy();
}

void CharacterShadow::onDestroyed() { shadowMaterial.reset(); }

float CharacterShadow::Nearness() const {
    return clamp01((autoBrightnessLength - transform().position().y) / autoBrightnessLength);
}

void CharacterShadow::Draw(float scale) const {
    const Vector3 place = transform().position();
    // Slightly above the ground, since two surfaces at the same height would flicker.
    const Vector3 centre = Vector3{place.x, 0.01f, place.z} + offset;
    drawMesh(*mesh, *shadowMaterial,
             Matrix::placed(centre, Quaternion::euler(90, 0, 0), {sizeX * scale, sizeY * scale, 1}));
}

void CharacterShadow::onFrame() {
    if (!mesh || !shadowMaterial || transform().position().y < -0.1f) return; // dead units lie far below the ground
    // With a length of 4 and a height of 1, near is 0.75, and an intensity of 1 becomes 0.56.
    const float near = Nearness();
    if (autoBrightness) shadowMaterial->set("_Intensity", clamp01(near * near * intensity));
    Draw(1);
}

REGISTER(CharacterShadow, Component) {
    FIELDS(shadow, offset, intensity, sizeX, sizeY, autoBrightness, autoBrightnessLength);
}

} // namespace game
