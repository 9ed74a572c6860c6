#pragma once

#include "client/model/LobbyMenu.h"
#include "engine/core/Task.h"

namespace game {

// A hero in the town, who cheers when touched.
class ModelTouchAnimSlot : public Component {
public:
    void Initialize(); // the player has touched him

    void onEnabled() override;
    void onDisabled() override;

private:
    Task<> StartAnimation();
    bool bPlayingAnim = false;
    ECurrentMenu StartingMenu = ECurrentMenu::NONE;
};

} // namespace game
