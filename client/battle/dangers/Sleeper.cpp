#include "client/battle/dangers/Sleeper.h"

#include <algorithm>

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/dangers/LightSleeper.h"
#include "client/battle/signs/GuideWords.h"
#include "client/battle/signs/UnitSign.h"
#include "client/battle/signs/UnitWords.h"
#include "client/battle/statuses/StatusKind.h"
#include "engine/widgets/Localization.h"

namespace game {

bool Sleeper::IsStirring() const {
    constexpr float moment = 2; // seconds
    return battleTime() < stirredAt + moment;
}

bool Sleeper::HearsSkill(const PlayerController& unit) const {
    constexpr float near = 4; // metres
    // Includes skills of the last two physics steps, since heroes may act before or after this unit.
    const float since = std::max(0.0f, battleTime() - 2 * stepLength());
    const auto isNear = [&](const PlayerController* one) {
        return one && distance(one->LandPosition(), unit.LandPosition()) < near;
    };
    bool hears = false;
    eachUnit(unit.EnemyTag(), [&](const PlayerController& enemy) {
        for (auto& skill : enemy.skills)
            hears |= skill && skill->castAt > since && (isNear(&enemy) || isNear(skill->target.get()));
    });
    return hears;
}

// Lets the unit mumble when a skill is cast near it. It sleeps on, since only blows wake it. A LightSleeper has its own
// texts about noise.
void Sleeper::Stir(PlayerController& unit) {
    constexpr float pause = 12; // seconds until the unit mumbles again
    if (object().component<LightSleeper>() || battleTime() < stirredAt + pause || !HearsSkill(unit)) return;
    stirredAt = battleTime();
    UnitWords::say(unit, localized("Text_Battle_Stirs"));
}

void Sleeper::onPhysicsStep() {
    constexpr float always = 99999; // seconds
    PlayerController* unit = unitOf(&object());
    const Battle* battle = Battle::Current();
    if (!unit || unit->IsDead() || !battle || !battle->IsPlaying()) return;
    const auto* lightSleeper = object().component<LightSleeper>();
    if (!unit->IsSleep() && lightSleeper && lightSleeper->HasJustNoddedOff()) isAsleep = false;
    if (!isAsleep) isAsleep = unit->ActiveStatus(unit, EffectType::Sleep, 1, always, {.isSilent = true});
    else if (!unit->IsSleep()) return WakeUp();
    isStruck = false;
    Stir(*unit);
}

// Ends the sleep. If the heroes must defeat all monsters that are awake (`bAllKeyMob`), this monster now counts, too.
void Sleeper::WakeUp() {
    Battle& battle = *Battle::Current();
    if (battle.bAllKeyMob) {
        unitOf(&object())->KeyMob = true;
        battle.keyMobLength++;
    }
    object().add<Woken>().byBlow = isStruck;
    if (!object().component<LightSleeper>()) // a LightSleeper says its own text
        UnitWords::say(*unitOf(&object()), localized(isStruck ? "Text_Battle_Struck" : "Text_Battle_Smells"));
    remove();
}

static const UnitSigns sleepers([](const PlayerController& unit) -> std::optional<UnitSign> {
    const bool showsNoise = unit.object().component<LightSleeper>(); // LightSleeper.cpp shows the sign of such a unit
    if (!unit.object().component<Sleeper>() || showsNoise) return {};
    return UnitSign{.icon = StatusKind::Of(EffectType::Sleep).Icon(), .meaning = UnitSign::Meaning::Spare};
});

static const DangerSigns words({{"FoeSleeps", foeNumbered<Sleeper>, isNumbered,
                                 DangerSign::IsOnButtons | DangerSign::IsStrange},
                                {"FoeWoke", foeNumbered<Woken>, isNumbered, DangerSign::IsStrange}});

REGISTER(Sleeper, Component) { OPERATIONS(OnHit); }
REGISTER(Woken, Component) {}

} // namespace game
