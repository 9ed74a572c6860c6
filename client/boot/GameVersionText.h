#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Shows the version of the game on the label of its object.
class GameVersionText : public Component {
public:
    void onStarted() override;
};

} // namespace game
