#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Shows hero templates on the places of the manager beside it, for those who choose the places.
class LobbyHeroPosition_Tester : public Component {
public:
    std::vector<Ref<Object>> heroes; // templates

    void onEnabled() override;

private:
    std::vector<Ref<Object>> tempHeroes;
};

} // namespace game
