#include "client/battle/dangers/DarkGrowth.h"

#include <algorithm>
#include <utility>

#include "client/battle/Units.h"
#include "client/battle/dangers/WatchedLantern.h"
#include "client/battle/signs/BattleDisplay.h"
#include "client/battle/signs/UnitWords.h"
#include "client/battle/statuses/Modifier.h"
#include "engine/base/Number.h"
#include "engine/widgets/Localization.h"

namespace game {

namespace {
struct Strength : Modifier {
    float added = 0;
    int AttackPoint(PlayerController&, int attack) override { return share(attack, 1 + added); }
    // In the dark a boss takes no damage, not even from skills: to defeat him, the player has to let a hero light the
    // lantern.
    int Damage(PlayerController& victim, int damage) override {
        if (!victim.Boss || !isDark()) return damage;
        if (victim.hud) victim.hud->OnMissed(victim);
        return 0;
    }
};
} // namespace

void DarkGrowth::onStarted() {
    usualScale = transform().localScale();
    strength = make<Strength>();
    unitOf(&object())->AddModifier(strength);
}

void DarkGrowth::OnLightChanged(bool dark) {
    PlayerController& unit = *unitOf(&object());
    if (!unit.Boss || unit.IsDead()) return;
    const bool isFirst = timesLit == 0;
    if (dark) UnitWords::say(unit, localized(isFirst ? "Text_Battle_Boo" : "Text_Battle_BooAgain"));
    else UnitWords::say(unit, localized(isFirst ? "Text_Battle_Lit" : "Text_Battle_LitAgain"));
    if (dark) return;
    timesLit++;
    unit.ActiveStatus(&unit, EffectType::Stun, 1, Startled);
}

void DarkGrowth::onPhysicsStep() {
    constexpr float growthTime = 0.5f; // seconds to grow or to shrink
    if (!strength) return;
    const PlayerController& unit = *unitOf(&object());
    const bool dark = isDark() && !unit.IsDead();
    if (dark != std::exchange(wasDark, dark)) OnLightChanged(dark);
    const float before = grown;
    grown = clamp01(grown + (dark ? stepLength() : -stepLength()) / growthTime);
    if (grown == before) return;
    transform().setLocalScale(usualScale * (1 + grown * (unit.Boss ? ChiefLarger : Larger)));
    static_cast<Strength&>(*strength).added = grown * (unit.Boss ? ChiefStronger : Stronger);
}

REGISTER(DarkGrowth, Component) { FIELDS(Larger, Stronger, ChiefLarger, ChiefStronger, Startled); }

} // namespace game
