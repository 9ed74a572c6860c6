#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/draw/ObjectRenderer.h"

namespace game {

// Creates the particles of damage and death, and colours the meshes of an effect.
class ParticleMaterialScript final : public Component {
public:
    Ref<Object> damageParticle, deadParticle; // templates

    // Returns a copy of deadParticle that follows this object; null if there is a copy already, or no template.
    Object* CreateDeadParticle(Vector3 position);
    void CreateDamageParticle(Vector3 position, Quaternion rotation);
    void SetColor(const std::string& property, Color color);
    void SetFloat(float value); // sets the shader value whose name is the name of this object

    void onStarted() override;
    void onFrame() override;

private:
    Ref<Object> myDeadParticle;
    std::vector<Ref<ObjectRenderer>> renderers;
};

} // namespace game
