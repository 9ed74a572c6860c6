#include "client/presentation/EffectScaler.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/core/Object.h"
#include "engine/draw/ParticleSystem.h"

namespace game {

void EffectScaler::onCreated() {
    orgScale = transform().localScale();
    for (auto* system : object().allBelow<ParticleSystem>(Hidden::Include))
        if (system->inWorld) orgParticleValues.push_back({Ref<ParticleSystem>(system), system->gravity});
    if (std::min({orgScale.x, orgScale.y, orgScale.z}) <= 0) log::warning("!!!???");
    if (scale != 1) SetSize(scale);
}

void EffectScaler::SetSize(float size) {
    scale = std::max({size, minScale, 0.001f});
    transform().setLocalScale(orgScale * scale);
    // Sizes and speeds of particles follow the scale of their object. Gravity doesn't, so it is scaled here.
    for (auto& [system, gravity] : orgParticleValues)
        if (system) system->gravity = gravity * scale;
}

REGISTER(EffectScaler, Component) {
    FIELDS(scale, minScale);
    OPERATIONS(SetSize, SetHeight);
}

} // namespace game
