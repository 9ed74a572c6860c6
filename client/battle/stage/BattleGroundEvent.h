#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Shows and hides scenery as soon as a zone is won. Its object has the tag "Ground".
class BattleGroundEvent : public Component {
public:
    std::vector<Ref<Object>> ClearZoneShowObjects, ClearZoneHideObjects;
    void OnClearZone(int zone);
};

} // namespace game
