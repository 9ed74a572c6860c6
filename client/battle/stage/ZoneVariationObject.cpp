/*
 * When a scenery object starts, turns it by a fixed step for each zone after the first, then shows
 * it only if the zone lies in its range, both ends included.
 */
#include "client/battle/stage/ZoneVariationObject.h"

#include "client/battle/Battle.h"
#include "engine/core/Object.h"

namespace game {

void ZoneVariationObject::onStarted() {
    if (!Battle::Current()) return;
    if (ZoneRotationEnable) {
        // Zone 1 keeps the placed rotation; at 90 degrees per zone, zone 3 adds 180.
        const float turn = ZoneRotationPerZone * static_cast<float>(Battle::Zone - 1);
        transform().setRotation(transform().rotation() * Quaternion::euler(0, turn, 0));
    }
    object().show(ZoneMinIndex <= Battle::Zone && Battle::Zone <= ZoneMaxIndex);
}

REGISTER(ZoneVariationObject, Component) {
    FIELDS(ZoneMinIndex, ZoneMaxIndex, ZoneRotationEnable, ZoneRotationPerZone);
}

} // namespace game
