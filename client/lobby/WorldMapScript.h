#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

// The lobby: who the player is, what he owns, and the ways to everything else.
class WorldMapScript : public Component {
public:
    // Filled by the scene.
    Ref<Label> nameLabel, levelLabel, goldLabel, cashLabel, keyLabel;

    void OnOption();

    void onStarted() override;
};

} // namespace game
