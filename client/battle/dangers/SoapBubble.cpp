/*
 * Carries a helpless hero up in a bubble, over to the thick of his enemies, and down again. Each
 * physics step either floats him or, once the bubble has burst or the status is gone, pulls him
 * down faster and faster. Burst() only notes that he falls and whether the player helped; Land()
 * deals the damage when his height is back at 0. A touch reaches Burst() through the status table,
 * while the step calls it itself shortly before the status runs out. Signs, tutorial and damage
 * share the test fallsOn().
 */
#include "client/battle/dangers/SoapBubble.h"

#include <algorithm>

#include "client/battle/Units.h"
#include "client/battle/signs/BattleDisplay.h"
#include "client/battle/signs/GuideWords.h"
#include "client/battle/signs/UnitSign.h"
#include "client/battle/statuses/StatusKind.h"
#include "engine/base/Number.h"

namespace game {

// Must stand above the table `bubble`, which reads it: the statics of one file are initialized
// from top to bottom.
static const EffectType BUBBLE = addMember<EffectType>("Bubble");
// A dead hero counts as out of his bubble even if he still has the status, so onPhysicsStep() lets
// him sink to the ground.
bool isInBubble(const PlayerController& unit) { return !unit.IsDead() && unit.Has(BUBBLE); }
bool fallsOn(const PlayerController& unit, const PlayerController& foe) {
    const auto* bubble = unit.object().component<SoapBubble>();
    return bubble && !foe.IsDead() && distance(foe.LandPosition(), unit.LandPosition()) <= bubble->Reach;
}
bool wouldFallOnFoes(const PlayerController& unit) {
    bool strikes = false;
    eachUnit(unit.EnemyTag(), [&](const PlayerController& foe) { strikes |= fallsOn(unit, foe); });
    return strikes;
}

// Returns the enemy who is in the middle of the others: the sum of his distances to them is the smallest. Null: no
// enemy is on the ground.
static PlayerController* enemyInCrowd(const PlayerController& unit) {
    PlayerController* best = nullptr;
    float least = 0;
    const auto isThere = [](const PlayerController& foe) { return !foe.IsDead() && foe.InGround(); };
    eachUnit(unit.EnemyTag(), [&](PlayerController& foe) {
        if (!isThere(foe)) return;
        float sum = 0;
        eachUnit(unit.EnemyTag(), [&](const PlayerController& other) {
            if (isThere(other)) sum += distance(other.LandPosition(), foe.LandPosition());
        });
        // `!best` accepts the first enemy, because no sum is less than the initial 0. For enemies
        // at x = 0, 1 and 5, the sums are 6, 5 and 9, so the one at 1 wins. Two enemies have equal
        // sums, and the one visited first stays.
        if (!best || sum < least) best = &foe, least = sum;
    });
    return best;
}
bool isOverFoes(const PlayerController& unit) {
    // Metres. Float() stops within 0.1 m of a point 0.7 m in front of the enemy, so the hero can
    // stay up to 0.8 m away from him. A smaller limit than that might never be met.
    constexpr float near = 0.95f;
    const auto* bubble = unit.object().component<SoapBubble>();
    const PlayerController* foe = enemyInCrowd(unit);
    return bubble && bubble->IsUp() && foe && distance(foe->LandPosition(), unit.LandPosition()) < near;
}

static void burst(PlayerController& unit) {
    if (auto* bubble = unit.object().component<SoapBubble>()) bubble->Burst(unit, true);
}
static bool floatsBesideFoes(const PlayerController& unit) { return !wouldFallOnFoes(unit); }

static const StatusKinds bubble({{.type = BUBBLE,
                                  .lasts = true,
                                  .icon = 22,
                                  .body = "effects/status/SoapBubble",
                                  .resistance = StatusKind::Avoids,
                                  .stopsSkills = true,
                                  .control = 6,
                                  .motion = "Help",
                                  .endsByTouch = true,
                                  .touched = burst,
                                  .isTouchEarly = floatsBesideFoes,
                                  .touchWords = "Text_WarningMessage_Bubble"}});

static const UnitSigns floating([](const PlayerController& unit) -> std::optional<UnitSign> {
    const auto* bubble = unit.object().component<SoapBubble>();
    if (unit.object().tag() != names::Player || !isInBubble(unit) || !bubble || !bubble->IsUp()) return {};
    if (!wouldFallOnFoes(unit)) return {};
    return UnitSign{.icon = "icon.hand",
                    .meaning = UnitSign::Meaning::First,
                    .reach = std::max(bubble->Reach - usualBody, 0.1f),
                    .struck = unit.EnemyTag(),
                    .isForFinger = true,
                    .status = StatusKind::Of(BUBBLE).Icon()};
});

// Returns where the tutorial's hand points: at the hero, as soon as his bubble is over enemies. Empty before.
static std::optional<DangerHelp> touch(PlayerController& unit, std::string_view) {
    if (!isInBubble(unit) || !isOverFoes(unit)) return {};
    return DangerHelp{.hero = unit.object(), .to = unit.transform().position() + Vector3::up() * 1.8f};
}
static bool wasTouched(const PlayerController& unit, std::string_view, const DangerDeeds&) {
    const auto* bubble = unit.object().component<SoapBubble>();
    // True only during the fall, since onPhysicsStep() resets `falls` on landing. A touch that
    // would strike nobody doesn't count.
    return bubble && bubble->WasHelped() && wouldFallOnFoes(unit);
}
static const DangerAnswers answers({{"Touch", touch, wasTouched}});

void SoapBubble::Burst(PlayerController& unit, bool isHelped) {
    falls = true;
    wasHelped = isHelped;
    unit.Status.ClearStatus(BUBBLE);
    if (BurstEffect) clone(*BurstEffect, centreOf(unit.object()), {});
}

void SoapBubble::Float(PlayerController& unit) {
    constexpr float rise = 1.5f, near = 0.1f; // metres per second, metres
    constexpr Vector3 towardsCamera{0, 0, -0.7f}; // metres from the enemy, so that he doesn't hide the bubble
    // IsUp() compares with `==`. That works because std::min returns exactly Height at the top,
    // after about 0.5 seconds (0.7 m at 1.5 m/s).
    height = std::min(height + rise * stepLength(), Height);
    const PlayerController* foe = enemyInCrowd(unit);
    const Vector3 way = foe ? foe->LandPosition() + towardsCamera - unit.LandPosition() : Vector3();
    if (way.length() > near) unit.LimitMove(unit.LandPosition() + way.normalized() * (Drift * stepLength()));
}

void SoapBubble::onPhysicsStep() {
    // `gravity`: metres per second squared. `last`: seconds before the end of the status at which the bubble bursts by
    // itself.
    constexpr float gravity = 14, last = 0.1f;
    auto* unit = unitOf(&object());
    if (!unit) return;
    const bool isIn = isInBubble(*unit);
    if (!isIn && height == 0) return;
    // Bursting just before the end sets `falls`, so that Land() hurts the hero. If the status
    // simply ran out, it would look like a cure. `isIn` is still true in this step, which is why
    // the next condition also asks for `falls`.
    if (isIn && unit->Status[BUBBLE].duration < last) Burst(*unit, false);
    if (isIn && !falls) {
        Float(*unit);
    } else { // the bubble has burst, or a cure has ended the status: the hero falls
        speed += gravity * stepLength();
        // Stops at exactly 0, which the tests of `height` here rely on. A fall from 0.7 m takes
        // about 0.3 seconds.
        height = std::max(height - speed * stepLength(), 0.0f);
    }
    const Vector3 place = unit->LandPosition();
    transform().setPosition({place.x, height, place.z});
    if (height > 0) return;
    // After a cure `falls` is false, so the hero comes down without harm to anybody. Land() reads
    // `wasHelped`, which keeps its old value afterwards and means nothing until the next burst.
    if (falls && !unit->IsDead()) Land(*unit);
    speed = 0;
    falls = false;
}

void SoapBubble::Land(PlayerController& unit) const {
    if (LandEffect) clone(*LandEffect, unit.LandPosition(), {});
    if (!wasHelped) {
        const int price = share(unit.characterInfo->HPMaximum, Hurts);
        unit.object().send("OnUseDamage", price);
        if (unit.hud) unit.hud->OnDamage(unit, price, false);
        return;
    }
    eachUnit(unit.EnemyTag(), [&](PlayerController& foe) {
        if (!fallsOn(unit, foe)) return;
        HitInfo hit(unit, foe, share(unit.AttackPoint(), Amount));
        hit.Type = HitInfo::DamageType::Crush;
        foe.object().send("OnHit", hit);
        // The stun comes after the blow, because the blow may have killed the enemy.
        if (!foe.IsDead()) foe.ActiveStatus(&unit, EffectType::Stun, 1, Dizzy);
    });
}

REGISTER(SoapBubble, Component) { FIELDS(Height, Drift, Reach, Dizzy, Amount, Hurts, BurstEffect, LandEffect); }

} // namespace game
