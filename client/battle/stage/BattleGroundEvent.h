#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Changes the ground when its zone is won. Its object has the tag "Ground".
class BattleGroundEvent : public Component {
public:
    std::vector<Ref<Object>> ClearZoneShowObjects, ClearZoneHideObjects;
    void OnClearZone(int zone);
};

} // namespace game
