/*
 * Spawns particle copies on request and writes colours and numbers into the materials of the
 * renderers gathered in onStarted. Before that the list is empty, so SetColor and SetFloat change
 * nothing. The death copy is remembered, and onFrame moves it along; damage copies are not
 * tracked.
 */
#include "client/presentation/parts/ParticleMaterialScript.h"

#include "engine/core/World.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/SkinRenderer.h"

namespace game {

void ParticleMaterialScript::onStarted() {
    for (auto* renderer : object().allBelow<SkinRenderer>()) renderers.emplace_back(renderer);
    for (auto* renderer : object().allBelow<MeshRenderer>()) renderers.emplace_back(renderer);
}

Object* ParticleMaterialScript::CreateDeadParticle(Vector3 position) {
    // Only one death copy exists at a time; a further call returns null and leaves the first as it
    // is.
    if (myDeadParticle || !deadParticle) return nullptr;
    myDeadParticle = clone(*deadParticle, position, Quaternion::around({-1, 0, 0}, 90));
    return myDeadParticle.get();
}

void ParticleMaterialScript::CreateDamageParticle(Vector3 position, Quaternion rotation) {
    if (damageParticle) clone(*damageParticle, position, rotation);
}

void ParticleMaterialScript::SetColor(const std::string& property, Color color) {
    // Renderers that are gone or have no material are skipped.
    for (auto& renderer : renderers)
        if (Material* material = renderer ? renderer->ownMaterial() : nullptr) material->set(Name(property), color);
}

void ParticleMaterialScript::SetFloat(float value) {
    for (auto& renderer : renderers)
        if (Material* material = renderer ? renderer->ownMaterial() : nullptr)
            material->set(Name(object().name()), value);
}

void ParticleMaterialScript::onFrame() {
    // The copy is no child of this object, so its position is carried over each frame and its
    // rotation stays its own.
    if (myDeadParticle) myDeadParticle->transform().setPosition(transform().position());
}

REGISTER(ParticleMaterialScript, Component) {
    FIELDS(damageParticle, deadParticle);
    OPERATIONS(SetFloat);
}

} // namespace game
