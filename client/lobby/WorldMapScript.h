#pragma once

#include "client/model/LobbyMenu.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

// The lobby: who the player is, what he owns, and the ways to everything else.
class WorldMapScript : public Component {
public:
    using ECurrentMenu = game::ECurrentMenu;
    static inline ECurrentMenu& currentMenu = LobbyMenu::current;

    // Filled by the scene.
    Ref<Label> nameLabel, levelLabel, goldLabel, cashLabel, keyLabel;

    void OnOption();

    void onStarted() override;
};

namespace UtilFunctions {
WorldMapScript* GetWorldMapScript(); // null outside the lobby
}

} // namespace game
