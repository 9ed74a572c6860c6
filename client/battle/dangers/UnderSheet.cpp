/*
 * Frees a unit from its sheet as soon as an able friend stands close to it. A touch only sends the
 * nearest helper on his way; the physics step does the freeing, whoever has come and for whatever
 * reason. Both choose the helper through nearestHelper(), anew each time, so the one who pulls the
 * sheet off need not be the one who was sent.
 */
#include "client/battle/dangers/UnderSheet.h"

#include "client/battle/Units.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/signs/UnitWords.h"
#include "client/battle/statuses/StatusKind.h"
#include "client/battle/units/StatusRules.h"
#include "engine/widgets/Localization.h"

namespace game {

static const EffectType SHEET = addMember<EffectType>("Sheet");
static const StatusKinds sheet({{.type = SHEET,
                                 .lasts = true,
                                 .icon = 40,
                                 .body = "effects/status/Sheet",
                                 .isReflected = true,
                                 .stopsSkills = true,
                                 .control = 6,
                                 .motion = "Groggy01",
                                 .endsByFriend = true}});

static PlayerController* nearestHelper(const PlayerController& covered) {
    PlayerController* nearest = nullptr;
    const auto wayOf = [&](const PlayerController& unit) {
        return distance(unit.LandPosition(), covered.LandPosition());
    };
    eachUnit(covered.object().tag(), [&](PlayerController& friendly) {
        // A friend below a sheet of his own can't help, so two covered units never free each
        // other.
        const bool isHelpless = friendly.IsDead() || friendly.IsPreventMove() || friendly.Has(SHEET);
        if (&friendly == &covered || isHelpless || isSummonHero(friendly)) return;
        if (!nearest || wayOf(friendly) < wayOf(*nearest)) nearest = &friendly;
    });
    return nearest;
}
static bool hasHelper(const PlayerController& covered) {
    constexpr float arm = 1.2f; // metres: nearer than fighters stand to each other
    const PlayerController* helper = nearestHelper(covered);
    // It is enough to test the nearest helper: if he is out of reach, so are the others.
    return helper && distance(helper->LandPosition(), covered.LandPosition()) <= arm;
}

void UnderSheet::OnTouched() {
    const auto* unit = unitOf(&object());
    // Null if nobody is able to come; the touch then has no effect.
    PlayerController* helper = unit && waitsForFriend(*unit) ? nearestHelper(*unit) : nullptr;
    if (helper) sendTo(*helper, unit->LandPosition());
}

void UnderSheet::onPhysicsStep() {
    auto* unit = unitOf(&object());
    if (!unit || !unit->Has(SHEET) || !hasHelper(*unit)) return;
    // Without the status, the check above ends the next step early, so the praise is said once per
    // sheet.
    unit->Status.ClearStatus(SHEET);
    if (isLed(*unit)) UnitWords::praise(*unit, localized("Text_Battle_SheetOff"));
}

REGISTER(UnderSheet, Component) { OPERATIONS(OnTouched); }

} // namespace game
