#include "client/battle/dangers/FreedByHand.h"

#include "client/battle/Units.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/signs/UnitWords.h"
#include "client/battle/statuses/StatusKind.h"
#include "client/battle/units/StatusRules.h"
#include "engine/widgets/Localization.h"

namespace game {

static PlayerController* nearestHelper(const PlayerController& waiting) {
    PlayerController* nearest = nullptr;
    const auto distanceTo = [&](const PlayerController& unit) {
        return distance(unit.LandPosition(), waiting.LandPosition());
    };
    eachUnit(waiting.object().tag(), [&](PlayerController& friendly) {
        const bool isHelpless = friendly.IsDead() || friendly.IsPreventMove() || waitsForFriend(friendly);
        if (&friendly == &waiting || isHelpless || isSummonHero(friendly)) return;
        if (!nearest || distanceTo(friendly) < distanceTo(*nearest)) nearest = &friendly;
    });
    return nearest;
}
static bool hasHelper(const PlayerController& waiting) {
    constexpr float reach = 1.2f; // metres between the helper and the waiting unit
    const PlayerController* helper = nearestHelper(waiting);
    return helper && distance(helper->LandPosition(), waiting.LandPosition()) <= reach;
}

void FreedByHand::OnTouched() {
    auto* unit = unitOf(&object());
    if (!unit) return;
    PlayerController* helper = waitsForFriend(*unit) ? nearestHelper(*unit) : nullptr;
    if (helper) sendTo(*helper, unit->LandPosition());
    if (!waitsForTouch(*unit)) return;
    touchedAt = battleTime();
    for (const StatusKind& kind : StatusKind::All()) {
        if (!kind.endsByTouch || !unit->Has(kind.type)) continue;
        if (kind.touched) kind.touched(*unit);
        else unit->Status.ClearStatus(kind.type);
    }
}

bool FreedByHand::WasJustTouched() const {
    constexpr float moment = 0.5f; // seconds
    return battleTime() < touchedAt + moment;
}

void FreedByHand::onPhysicsStep() {
    auto* unit = unitOf(&object());
    if (!unit || !waitsForFriend(*unit) || !hasHelper(*unit)) return;
    for (const StatusKind& kind : StatusKind::All())
        if (kind.endsByFriend && unit->Has(kind.type)) unit->Status.ClearStatus(kind.type);
    if (isLed(*unit)) UnitWords::praise(*unit, localized("Text_Battle_Thanks"));
}

REGISTER(FreedByHand, Component) { OPERATIONS(OnTouched); }

} // namespace game
