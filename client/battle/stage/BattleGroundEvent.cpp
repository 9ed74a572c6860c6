/*
 * Switches two lists of scenery objects when a zone is cleared, whatever its number, showing one
 * list, then hiding the other.
 */
#include "client/battle/stage/BattleGroundEvent.h"

#include "engine/core/Object.h"

namespace game {

void BattleGroundEvent::OnClearZone(int) {
    for (auto& object : ClearZoneShowObjects)
        if (object) object->show();
    for (auto& object : ClearZoneHideObjects)
        if (object) object->hide();
}

REGISTER(BattleGroundEvent, Component) {
    FIELDS(ClearZoneShowObjects, ClearZoneHideObjects);
    OPERATIONS(OnClearZone);
}

} // namespace game
