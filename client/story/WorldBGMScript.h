#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Keeps the lobby's music playing when the scene changes, until a battle has music of its own.
class WorldBGMScript : public Component {
public:
    void onCreated() override;
    void onSceneLoaded(const std::string& scene) override;
};

} // namespace game
