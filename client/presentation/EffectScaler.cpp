#include "client/presentation/EffectScaler.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/core/Object.h"
#include "engine/draw/ParticleSystem.h"

namespace game {

void EffectScaler::onCreated() {
    orgScale = transform().localScale();
    for (auto* system : object().allBelow<ParticleSystem>(Hidden::Include)) {
        ps.emplace_back(system);
        orgParticleValues.push_back({system->startSize, system->startSpeed, system->gravity});
    }
    if (std::min({orgScale.x, orgScale.y, orgScale.z}) <= 0) log::error("!!!???");
    if (scale != 1) SetSize(scale);
}

void EffectScaler::SetSize(float size) {
    scale = std::max({size, minScale, 0.001f});
    transform().setLocalScale(orgScale * scale);
    for (size_t i = 0; i < ps.size(); i++) {
        if (!ps[i]) continue;
        ps[i]->startSize = orgParticleValues[i].scale * scale;
        ps[i]->startSpeed = orgParticleValues[i].speed * scale;
        ps[i]->gravity = orgParticleValues[i].gravity * scale;
    }
}

REGISTER(EffectScaler, Component) {
    FIELDS(scale, minScale);
    OPERATIONS(SetSize);
}

} // namespace game
