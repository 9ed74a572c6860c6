#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

class LobbyHeroPositionPreset;

// Moves `heroes` to the positions of the first preset that has one position per hero, and shows this preset.
class LobbyHeroPositionManager : public Component {
public:
    std::vector<Ref<LobbyHeroPositionPreset>> presets;
    std::vector<Ref<Object>> heroes;

    void SetHeroes(std::vector<Ref<Object>> models) { heroes = std::move(models); }
    void Setup();

    void onEnabled() override;
};

} // namespace game
