#include "client/lobby/LobbyHeroPositionManager.h"

#include "client/lobby/LobbyHeroPositionPreset.h"
#include "engine/core/Object.h"

namespace game {

void LobbyHeroPositionManager::Setup() {
    for (auto& preset : presets) {
        if (!preset || preset->heroPositions.size() != heroes.size()) continue;
        for (size_t i = 0; i < heroes.size(); i++) {
            if (!heroes[i] || !preset->heroPositions[i]) continue;
            const Transform& place = preset->heroPositions[i]->transform();
            heroes[i]->transform().setPosition(place.position());
            heroes[i]->transform().setRotation(place.rotation());
        }
        preset->object().show();
        return;
    }
}

void LobbyHeroPositionManager::onEnabled() {
    for (auto& preset : presets)
        if (preset) preset->object().hide();
    if (!heroes.empty()) Setup();
}

REGISTER(LobbyHeroPositionManager, Component) {
    FIELDS(presets, heroes);
    OPERATIONS(Setup);
}

} // namespace game
