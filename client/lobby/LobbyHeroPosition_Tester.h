#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Shows heroes on the positions of this object's LobbyHeroPositionManager, for developers who arrange the positions.
class LobbyHeroPosition_Tester : public Component {
public:
    std::vector<Ref<Object>> heroes; // copies of these models are shown

    void onEnabled() override;

private:
    std::vector<Ref<Object>> tempHeroes;
};

} // namespace game
