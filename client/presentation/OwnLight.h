#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Lights the figures below it with a mild day of their own. They stand before the screen, not in the place behind it, whose
// evening or burning sun would change their colours.
class OwnLight : public Component {
public:
    void onStarted() override;
};

} // namespace game
