#include "client/battle_view/OrderedRing.h"

#include "client/battle/Units.h"
#include "client/battle/orders/StandingOrder.h"
#include "engine/draw/ObjectRenderer.h"

namespace game {

static bool isOrdered(const PlayerController& unit) {
    if (unit.object().tag() == names::Player) return obeysOrder(unit);
    bool isMeant = false;
    eachUnit(names::Player, [&](const PlayerController& hero) {
        isMeant |= !hero.IsDead() && obeysOrder(hero) && wasSentTo(hero, unit);
    });
    return isMeant;
}

void OrderedRing::onFrame() {
    const PlayerController* unit = unitOf(object().parent());
    auto* ring = object().component<ObjectRenderer>();
    if (!unit || !ring || !ordered) return;
    if (!usual) usual = ring->material();
    ring->setMaterial(isOrdered(*unit) ? ordered.get() : usual.get());
}

REGISTER(OrderedRing, Component) { FIELDS(ordered); }

} // namespace game
