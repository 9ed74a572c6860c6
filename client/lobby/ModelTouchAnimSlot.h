#pragma once

#include "client/model/LobbyMenu.h"
#include "engine/core/Task.h"

namespace game {

// A hero in the town, who cheers when touched.
class ModelTouchAnimSlot : public Component {
public:
    void Initialize(); // called when the player touches the hero

    void onEnabled() override;
    void onDisabled() override;

private:
    Task<> StartAnimation();
    bool bPlayingAnim = false;
    ECurrentMenu StartingMenu = ECurrentMenu::NONE;
};

} // namespace game
