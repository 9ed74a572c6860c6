#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

class WorldRailTouchScript;

// A mark on the story's map. A press on it scrolls the map, too.
class WorldRailTouchSlot : public Component {
public:
    Ref<WorldRailTouchScript> worldRailTouchScript;

    void OnPress(bool bPressed);
};

} // namespace game
