#include "client/battle/dangers/EliteScript.h"

#include <cmath>
#include <utility>

#include "client/battle/Units.h"
#include "client/battle/dangers/LetsGo.h"
#include "client/battle/signs/UnitSign.h"
#include "client/battle/signs/UnitWords.h"
#include "client/battle/units/Leaderless.h"
#include "engine/widgets/Localization.h"

namespace game {

void EliteScript::Initialize() { PC = unitOf(&object()); }

void EliteScript::onStarted() {
    auraBeganAt = battleTime();
    if (!RadiusEffect) return;
    Object& ring = clone(*RadiusEffect, transform().position(), transform().rotation());
    ring.send("SetTarget", &object());
    // The aura protects a unit if it reaches the edge of the unit's body. The ring is larger, so that it also encloses
    // the middle of the unit.
    ring.send("SetSize", Radius + usualBody);
    radiusEffect = ring;
}

void EliteScript::onFrame() {
    if (!PC || PC->IsDead()) return EndAura();
    switch (Type) {
        case EliteType::None: break;
        case EliteType::Aura_Invincibility: return ShareAura();
        case EliteType::Grow_AttackSpeed:
        case EliteType::Grow_AttackPoint: return Grow();
    }
}

void EliteScript::Give(PlayerController& unit, float amount, float duration) const {
    const EffectType status = Type == EliteType::Grow_AttackSpeed   ? EffectType::AttackSpeedUp
                              : Type == EliteType::Grow_AttackPoint ? EffectType::AttackPointUp
                                                                    : EffectType::Invincibility;
    const bool isNew = amount > 0 || !unit.Has(status);
    if (unit.ActiveStatus(PC, status, amount, duration, {.accuracy = 1}) && Effect && isNew)
        clone(*Effect, unit.transform().position(), unit.transform().rotation()).broadcast("SetTarget", &unit.object());
}

// Whether the aura pauses, so that heroes can hurt the monsters that it protects.
bool EliteScript::IsResting() const {
    constexpr float rest = 10; // seconds
    return Lasts > 0 && std::fmod(battleTime() - auraBeganAt, Lasts + rest) > Lasts;
}

void EliteScript::ShareAura() {
    constexpr float lasts = 0.3f; // seconds for which a unit stays protected after it has left the aura
    constexpr float edge = 0.3f; // metres that an ally has to stand inside the ring
    const bool isOn = !PC->IsStone() && !PC->IsAirHolding() && !PC->IsGroggy() && !PC->IsFrozen() && !IsResting();
    if (radiusEffect) radiusEffect->show(isOn);
    if (!isOn || battleTime() - auraLastTime < 0.1f) return;
    auraLastTime = battleTime();
    eachUnit(object().tag(), [&](PlayerController& ally) {
        if (ally.IsDead() || (ExcludeSelf && &ally == PC.get())) return;
        if (distance(ally.LandPosition(), PC->LandPosition()) <= Radius + ally.move_radius() - edge)
            Give(ally, 0, lasts);
    });
}

// Called in each frame after the unit's death. If Startles is set, the first call ends the protection of its allies and
// stuns them.
void EliteScript::EndAura() {
    if (radiusEffect) radiusEffect->hide();
    if (!PC || Type != EliteType::Aura_Invincibility || std::exchange(hasDied, true) || Startles == 0) return;
    bool hasSpoken = false;
    eachUnit(object().tag(), [&](PlayerController& ally) {
        if (ally.IsDead() || !ally.Has(EffectType::Invincibility)) return;
        if (!std::exchange(hasSpoken, true)) UnitWords::say(ally, localized("Text_Battle_Shieldless"));
        ally.Status.ClearStatus(EffectType::Invincibility);
        ally.ActiveStatus(PC, EffectType::Stun, 1, Startles);
    });
}

// Monsters with the component LetsGo already show enough other signs.
static bool showsGrowth(const PlayerController& unit) {
    return unit.object().tag() == names::Monster && !runsHome(unit) && !unit.object().component<LetsGo>();
}

void EliteScript::Grow() {
    int count = 0;
    eachUnit(object().tag(), [&](PlayerController& ally) { count += !ally.IsDead(); });
    for (int deaths = lastCount - count; deaths > 0; deaths--) {
        Give(*PC, Amount, 99999);
        hasGrown = true;
    }
    lastCount = count;
    if (hasGrown && showsGrowth(*PC)) UnitWords::tellSign(*PC, "Text_Battle_Grows");
}

// Marks a monster that the player should defeat first, because it protects its allies or has become stronger by an
// ally's death.
static const UnitSigns elites([](const PlayerController& unit) -> std::optional<UnitSign> {
    const auto* elite = unit.object().component<EliteScript>();
    if (!elite || elite->Type == EliteScript::EliteType::None || unit.object().tag() != names::Monster ||
        runsHome(unit))
        return {};
    bool hasFriends = false;
    eachUnit(names::Monster, [&](const PlayerController& ally) { hasFriends |= &ally != &unit && !ally.IsDead(); });
    if (!hasFriends) return {};
    const bool protects = elite->Type == EliteScript::EliteType::Aura_Invincibility;
    if (!protects && !(elite->HasGrown() && showsGrowth(unit))) return {};
    return UnitSign{.icon = protects ? "icon.shield" : "icon.rage", .meaning = UnitSign::Meaning::First, .rank = 1};
});

REGISTER(EliteScript, Component) {
    FIELDS(Type, Amount, Radius, Lasts, Startles, ExcludeSelf, RadiusEffect, AllowFlags, Effect);
}

} // namespace game
