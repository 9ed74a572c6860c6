#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

class WorldRailTouchScript;

// Belongs to a mark on the story's map: a drag that begins on the mark scrolls the map, too.
class WorldRailTouchSlot : public Component {
public:
    Ref<WorldRailTouchScript> worldRailTouchScript;

    void OnPress(bool bPressed);
};

} // namespace game
