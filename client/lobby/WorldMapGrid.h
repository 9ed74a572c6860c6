#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Scrolls the islands of a chapter.
class WorldMapGrid : public Component {
public:
    void Initialize(bool bFirstEnter);
};

} // namespace game
