// What a unit does next when it has finished something. DoNextAI() goes through the list `lines`, and takes the first
// line that has something to do for the unit.
#include <algorithm>
#include <iterator>
#include <optional>
#include <string_view>
#include <utility>
#include <vector>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/minds/Regrouping.h"
#include "client/battle/orders/BroughtBomb.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/orders/StruckPlaces.h"
#include "client/battle/units/Leaderless.h"
#include "client/battle/units/LeftAlone.h"
#include "client/battle/units/StatusRules.h"
#include "client/battle/units/StoryFight.h"
#include "client/battle/units/Trouble.h"
#include "engine/motion/Animator.h"

namespace game {

using Unit = PlayerController;

namespace {
// What DoNextAI() does after a line of the list below. It begins the next state or, without one, goes on with the list.
struct Next {
    enum Then {
        NextLine, // at once
        NextLineLater, // in the next frame, unless another state has begun
        ListAnew // from the first line, also in the next frame
    } then = NextLine;
    Routine state;

    Next() = default;
    Next(Then then) : then(then) {}
    Next(Routine state) : state(std::move(state)) {}
};
} // namespace

static bool wasBusy(const PlayerController& unit) {
    static constexpr Name states[] = {"SkillAction", "Hit", "DoNextAI", "Attack"};
    return std::ranges::find(states, unit.PrevStateName()) != std::end(states) ||
           (unit.PrevStateName() == "MoveTargetPos" && !unit.moveTarget);
}

// Whether the hero still waits after he has arrived where the player has sent him. He waits for a second, but only for
// `glance` seconds if an enemy is near.
static bool looksRound(const PlayerController& unit) {
    constexpr float moment = 1, glance = 0.2f; // seconds
    constexpr float beside = 2; // metres: an enemy who is closer than this is near
    if (!unit.StayMode() || battleTime() >= unit.StayModeTime + moment) return false;
    const PlayerController* foe = unitOf(unit.FindNearestEnemy());
    const float gap =
        foe ? distance(unit.LandPosition(), foe->LandPosition()) - unit.move_radius() - foe->move_radius() : beside;
    return gap >= beside || battleTime() < unit.StayModeTime + glance;
}

// Sends the unit to its place in the formation, which turns to where the wave comes from.
void PlayerController::TakeWavePlace() {
    const Quaternion turn = Quaternion::euler(0, WaveDirection * 360 / 12 - 120, 0);
    WaitLookDir = turn * StartRotation * Vector3::forward();
    SelectTargetPos(GetFormationPosition({}, turn * Vector3::forward()));
    bReadyToWave = false;
    bWaitMonsterIn = true;
}

static void stand(const Unit& unit) {
    if (unit.animator) unit.animator->set(names::Move, false);
}

// ---- The lines ----

static Next obeyTutorial(Unit& unit) {
    if (!unit.bTutorialControl) return {};
    if (unit.bTutorialAllowAttack || unit.bTutorialAllowHeal) {
        if (unit.moveTarget && unit.CanBeAttack(unit.moveTarget.get())) return unit.Attack(unit.moveTarget);
        if (unit.selectedTarget && unit.CanBeAttack(unit.selectedTarget.get())) return unit.Attack(unit.selectedTarget);
    }
    stand(unit);
    return unit.Idle();
}

// Lets the unit step aside if others stand too close. In story mode a boss stays where he is: otherwise he could step
// in front of his enemies, and hide them from the player.
static Next makeRoom(Unit& unit) {
    unit.bHitMotion_Die = unit.bHitMotion_Crush = unit.bHitMotion_Hit = false;
    const Battle* battle = unit.battleScript();
    const bool isFree = unit.bAbleMove && battle && battle->IsPlaying() && wasBusy(unit) && !isSent(unit) &&
                        !turnsToFoe(unit) && !keepsPlace(unit) && !looksRound(unit);
    const bool makesRoom = isFree && !(unit.Boss && isStoryFight());
    if (makesRoom && !unit.GetCollideObstacle(unit.LandPosition(), 0.8f).empty()) return unit.EscapeJam();
    stand(unit);
    return {};
}

static Next takeWavePlace(Unit& unit) {
    if (!unit.bReadyToWave) return {};
    unit.TakeWavePlace();
    return Next::ListAnew;
}
static Next awaitEnemies(Unit& unit) { return unit.bWaitMonsterIn ? Next(unit.WaitEnemies()) : Next(); }

static Next sufferStatus(Unit& unit) {
    if (unit.IsGroggy() || unit.IsSleep()) {
        unit.IsFallDown = false;
        return unit.IsGroggy() ? unit.Groggy() : unit.Sleep();
    }
    if (unit.IsFrozen()) return unit.Frozen();
    if (unit.IsStone()) return unit.Stone();
    if (unit.IsAirHolding()) return unit.AirHold();
    if (unit.IsFear()) return unit.Fear();
    if (motionOf(unit)) return Occupied(&unit);
    return {};
}

static Next goBack(Unit& unit) { return unit.bReserveBackToEnd ? Next(unit.BackToEnd()) : Next(); }

static Next follow(Unit& unit, void (StandingOrder::*part)()) {
    auto* order = unit.bReservedMove ? nullptr : unit.object().component<StandingOrder>();
    if (order) (order->*part)();
    return order && unit.StateName() != "DoNextAI" ? Next::NextLineLater : Next::NextLine;
}
static Next castOrdered(Unit& unit) { return follow(unit, &StandingOrder::CastAimed); }
static Next returnToFoe(Unit& unit) { return follow(unit, &StandingOrder::ReturnToFoe); }
static Next watchNextLantern(Unit& unit) { return follow(unit, &StandingOrder::GoToNextLantern); }

static Next goWhereSent(Unit& unit) {
    follow(unit, &StandingOrder::GoOn);
    if (unit.bReservedMove) {
        if (unit.ReservedMoveTarget) unit.SelectTarget(unit.ReservedMoveTarget.get());
        else unit.SelectTargetPos(unit.ReservedMovePos);
        return Next::NextLineLater;
    }
    if (unit.bReservedMoveMulti) unit.SelectTargetPosMulti(unit.ReservedMoveMulti, unit.ReservedMoveTarget.get());
    return {};
}

static Next regroup(Unit& unit) {
    const auto place = placeToTake(unit);
    if (!place) return {};
    unit.moveTarget = unit.selectedTarget = nullptr;
    return unit.MoveTargetPos(*place);
}

static Next comeInside(Unit& unit) {
    const Battle* battle = unit.battleScript();
    const bool isOutside = battle && unit.transform().position().length() > battle->GroundSize;
    return isOutside && !unit.ManualDeltaPositionMode ? Next(unit.GoInside()) : Next();
}

// ---- The list ----

struct Line {
    const char* why;
    Next (*decide)(Unit& unit);
};
static constexpr Line lines[] = {
    {"the guide holds it", obeyTutorial},
    {"it makes room for others", makeRoom},
    {"a wave comes", takeWavePlace},
    {"it waits for the wave", awaitEnemies},
    {"a status holds it", sufferStatus},
    {"the zone is over", goBack},
    {"it casts what the player has touched", castOrdered},
    {"its foe has fallen, and it gets out of danger", returnToFoe},
    {"it goes to the lantern of this zone", watchNextLantern},
    {"it goes where it was sent", goWhereSent},
    {"it takes its place for the next wave", regroup},
    {"it stands outside of the ground", comeInside},
};

Routine PlayerController::DoNextAI() {
    for (const Line& line : lines) {
        const Next next = line.decide(*this);
        if (!next.state && next.then == Next::NextLine) continue;
        Trace({line.why});
        if (next.state) co_await EndAndStart(next.state);
        co_await nextFrame();
        if (next.then == Next::ListAnew) co_await EndAndStart(DoNextAI());
    }
    co_await SetNextAI(); // never returns: it begins another state
}

// ---- Whom it strikes, or heals ----

// A sleeping monster (LeftAlone) may just have lost the status Sleep by a hit. It counts as asleep until its next step,
// which decides whether it wakes.
static bool isAsleep(const PlayerController& unit) { return unit.IsSleep() || unit.object().component<LeftAlone>(); }

static bool hasRunOff(const PlayerController& hero, const PlayerController& enemy) {
    return isLed(hero) && runsHome(enemy) && (Battle::IsDecided() || !hero.IsInAttackRange(enemy));
}

// Returns the nearest enemy whom the unit can fight, or null. Prefers enemies who are awake and on the ground.
Object* PlayerController::FindNearestEnemy(int* outside) const {
    const Battle* battle = battleScript();
    Object* nearest = nullptr;
    float shortest = 0;
    int walkingIn = 0;
    constexpr float behindAll = 1000; // metres: more than any distance on the ground
    eachUnit(EnemyTag(), [&](PlayerController& enemy) {
        const bool sleepsOn = isLed(*this) ? enemy.object().component<LeftAlone>() != nullptr : isAsleep(enemy);
        if (&enemy == this || enemy.IsDead() || enemy.IsAirHolding() || sleepsOn || enemy.IsInvisible() ||
            hasRunOff(*this, enemy))
            return;
        if (enemy.StateName() == "FirstGoInside") {
            walkingIn++;
            return;
        }
        float far = distance(LandPosition(), enemy.LandPosition());
        if (battle && enemy.LandPosition().length() > battle->GroundSize) far += battle->GroundSize;
        if (enemy.IsSleep()) far += behindAll;
        if (nearest && far >= shortest) return;
        nearest = &enemy.object();
        shortest = far;
    });
    if (outside) *outside = walkingIn;
    return nearest;
}

static Object* woundedAlly(const PlayerController& healer) {
    std::vector<PlayerController*> wounded;
    eachUnit(healer.MemberTag(), [&](PlayerController& ally) {
        if (&ally == &healer || ally.IsDead() || isSummonHero(ally) || ally.IsStone() || ally.IsInvisible()) return;
        if (ally.HP() == ally.characterInfo->HPMaximum || ally.HPRate() > 0.9f) return;
        wounded.push_back(&ally);
    });
    wounded = healable(std::move(wounded));
    const auto weakest = std::ranges::min_element(wounded, {}, &PlayerController::HPRate);
    return weakest == wounded.end() ? nullptr : &(*weakest)->object();
}

static Object* nearestForMonster(const PlayerController& monster) {
    if (PlayerController* current = unitOf(monster.attackTarget.get());
        current && monster.attackTarget->tag() == monster.EnemyTag() && !current->IsDead() && !current->IsInvisible())
        return monster.attackTarget.get();
    Object* nearest = nullptr;
    float shortest = 0;
    eachUnit(monster.EnemyTag(), [&](PlayerController& enemy) {
        if (&enemy == &monster || enemy.IsDead() || enemy.IsAirHolding() || isAsleep(enemy) || enemy.IsInvisible())
            return;
        const float far = distance(enemy.transform().position(), monster.transform().position());
        if (nearest && far >= shortest) return;
        nearest = &enemy.object();
        shortest = far;
    });
    return nearest;
}

// Whether the hero ignores this enemy because it runs away, hasn't arrived yet, or is out of the fight for a while. If
// the player has sent the hero to the enemy, only running away counts.
static bool isPassedOver(const PlayerController& hero, const PlayerController& enemy) {
    if (!isLed(hero)) return false;
    if (hasRunOff(hero, enemy)) return true;
    return (enemy.StateName() == "FirstGoInside" || enemy.IsAirHolding() || isAsleep(enemy)) && !wasSentTo(hero, enemy);
}

// Returned by functions such as nearestEnemy(): the chosen unit, or null for nobody. Empty: the next function in
// `choices` decides.
using Whom = std::optional<Object*>;
static Whom ifAny(Object* unit) { return unit ? Whom(unit) : Whom(); }

static Whom goalOfBomb(const Unit& unit) {
    const bool isFoe = isAlive(unit.selectedTarget) && unit.selectedTarget->tag() == unit.EnemyTag();
    return isFoe && bringsBomb(unit) ? Whom(unit.selectedTarget.get()) : Whom();
}
static Whom woundedFriend(const Unit& unit) {
    return unit.bHealer() && unit.aggroResetCount == 0 ? ifAny(woundedAlly(unit)) : Whom();
}
static Whom nobodyForTotem(const Unit& unit) {
    return unit.characterInfo->Job == JOB_TYPE::Totem_Heal ? Whom(nullptr) : Whom();
}
static Whom chosenFriend(const Unit& unit) {
    const bool isFriend = isAlive(unit.selectedTarget) && unit.selectedTarget->tag() == unit.MemberTag();
    return isFriend && unit.bHealer() ? Whom(unit.selectedTarget.get()) : Whom();
}
static Whom chosenEnemy(const Unit& unit) {
    if (!isAlive(unit.selectedTarget) || unit.selectedTarget->tag() != unit.EnemyTag()) return {};
    const PlayerController& enemy = *unitOf(unit.selectedTarget.get());
    return enemy.IsInvisible() || isPassedOver(unit, enemy) ? Whom() : Whom(&enemy.object());
}
static Whom nobodyInHiding(const Unit& unit) { return unit.IsInvisible() ? Whom(nullptr) : Whom(); }
static Whom prey(const Unit& unit) {
    return unit.object().tag() == names::Monster ? Whom(nearestForMonster(unit)) : Whom();
}
static Whom nearestEnemy(const Unit& unit) {
    const PlayerController* enemy = unitOf(unit.FindNearestEnemy());
    return enemy && enemy->bCanAutoSelection ? &enemy->object() : nullptr;
}

struct Choice {
    const char* why; // written to the log with AILogEnable, before the target's name
    Whom (*choose)(const Unit& unit);
};
static constexpr Choice choices[] = {
    {"the foe for its bomb", goalOfBomb},
    {"the friend who is worst off", woundedFriend},
    {"whom a healing totem strikes", nobodyForTotem},
    {"the chosen friend", chosenFriend},
    {"the chosen enemy", chosenEnemy},
    {"whom it strikes while it hides", nobodyInHiding},
    {"whom it fights already, or the nearest enemy", prey},
    {"the nearest enemy", nearestEnemy},
};

static std::pair<Object*, const char*> choose(const Unit& unit) {
    for (const Choice& choice : choices)
        if (const Whom whom = choice.choose(unit)) return {*whom, choice.why};
    return {};
}
Object* PlayerController::SearchTarget() const { return choose(*this).first; }

// ---- The fight ----

Routine PlayerController::SetNextAI() {
    auto [chosen, why] = choose(*this);
    Ref<Object> target = chosen;
    const auto tell = [&](std::string_view does) {
        Trace({does, " (", why, ": ", target ? std::string_view(target->name()) : "nobody", ")"});
    };
    if (!target) {
        tell("stays");
        stand(*this);
        co_await EndAndStart(DoNextAI());
    }
    const bool keeps = keepsPlace(*this);
    Approach approach = approachTo(*this, *unitOf(target.get()));
    const bool isOrdered = wasSentTo(*this, *unitOf(target.get())) || target == AggroTarget();
    if (!approach.IsOpen() && !keeps && !isOrdered && target->tag() == EnemyTag())
        if (PlayerController* other = openEnemy(*this)) {
            target = other->object();
            approach = approachTo(*this, *other);
            why = "the nearest enemy to whom a way is open";
        }
    if (approach.way == Approach::Aside && !keeps) {
        tell("goes around a place where a blow will fall");
        moveTarget = nullptr;
        co_await EndAndStart(MoveTargetPos(approach.aside));
    }
    const bool stays = keeps || !approach.IsOpen() || looksRound(*this);
    if (stays && target->tag() == EnemyTag() && !CanBeAttack(target.get()))
        if (PlayerController* other = enemyInReach(*this)) {
            target = other->object();
            why = "the nearest enemy, who is in reach";
        }
    if (CanBeAttack(target.get())) {
        tell("strikes or heals");
        SetStayMode(false);
        co_await EndAndStart(Attack(target));
    }
    if (stays) {
        tell(keeps                               ? "stays where it was sent"
             : approach.way == Approach::Caught  ? "stays in a circle until the player sends it out"
             : approach.way == Approach::Blocked ? "stays: a blow will fall on the way"
                                                 : "stays: it looks round");
        co_await EndAndStart(DoNextAI());
    }
    tell("goes");
    co_await EndAndStart(MoveTarget(target));
}

} // namespace game
