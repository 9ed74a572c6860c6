// What a unit does when it has ended something: the first line of a list that has something for it to do.
#include <algorithm>
#include <iterator>
#include <utility>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/minds/Regrouping.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/orders/StruckPlaces.h"
#include "client/battle/units/StatusRules.h"
#include "client/battle/units/StoryFight.h"
#include "engine/motion/Animator.h"

namespace game {

using Unit = PlayerController;

namespace {
// What a line answers: a state that begins now, or who decides. A unit that was told something may not be able to do it.
struct Next {
    enum Who { NextLine, NextLineLater, ListAnew } who = NextLine; // the last two a frame later
    Routine state;

    Next() = default;
    Next(Who who) : who(who) {}
    Next(Routine state) : state(std::move(state)) {}
};
} // namespace

static bool wasBusy(const PlayerController& unit) {
    static constexpr Name states[] = {"SkillAction", "Hit", "DoNextAI", "Attack"};
    return std::ranges::find(states, unit.PrevStateName()) != std::end(states) ||
           (unit.PrevStateName() == "MoveTargetPos" && !unit.moveTarget);
}

// Where he was sent, before he goes to a foe. Beside foes he fights on at once.
static bool looksRound(const PlayerController& unit) {
    constexpr float moment = 1, glance = 0.2f; // seconds
    constexpr float beside = 2; // metres between them
    if (!unit.StayMode() || battleTime() >= unit.StayModeTime + moment) return false;
    const PlayerController* foe = unitOf(unit.FindNearestEnemy());
    const float gap =
        foe ? distance(unit.LandPosition(), foe->LandPosition()) - unit.move_radius() - foe->move_radius() : beside;
    return gap >= beside || battleTime() < unit.StayModeTime + glance;
}

// The formation turns to where the wave comes from.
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

static Next obeyGuide(Unit& unit) {
    if (!unit.bTutorialControl) return {};
    if (unit.bTutorialAllowAttack || unit.bTutorialAllowHeal) {
        if (unit.moveTarget && unit.CanBeAttack(unit.moveTarget.get())) return unit.Attack(unit.moveTarget);
        if (unit.selectedTarget && unit.CanBeAttack(unit.selectedTarget.get())) return unit.Attack(unit.selectedTarget);
    }
    stand(unit);
    return unit.Idle();
}

// In the story others go around a boss. If he made room for them, he would come to stand before his enemies.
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
    return Next::ListAnew; // unless the walk has begun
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

static Next resumeOrder(Unit& unit) {
    auto* order = unit.object().component<StandingOrder>();
    if (order) order->Resume();
    return order && unit.StateName() != "DoNextAI" ? Next::NextLineLater : Next::NextLine;
}

static Next goWhereSent(Unit& unit) {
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
    const char* why; // what the log says with AILogEnable
    Next (*decide)(Unit& unit);
};
static constexpr Line lines[] = {
    {"the guide holds it", obeyGuide},
    {"it makes room for others", makeRoom},
    {"a wave comes", takeWavePlace},
    {"it waits for the wave", awaitEnemies},
    {"a status holds it", sufferStatus},
    {"the zone is over", goBack},
    {"the player has told it something", resumeOrder},
    {"it goes where it was sent", goWhereSent},
    {"it takes its place for the next wave", regroup},
    {"it stands outside of the ground", comeInside},
};

Routine PlayerController::DoNextAI() {
    for (const Line& line : lines) {
        const Next next = line.decide(*this);
        if (!next.state && next.who == Next::NextLine) continue;
        Trace(line.why);
        if (next.state) co_await Become(next.state);
        co_await nextFrame();
        if (next.who == Next::ListAnew) co_await Become(DoNextAI());
    }
    co_await SetNextAI(); // always begins another state
}

// ---- The fight ----

Routine PlayerController::SetNextAI() {
    Ref<Object> target = SearchTarget();
    if (!target) {
        Trace("stays: there is nobody for it");
        stand(*this);
        co_await Become(DoNextAI());
    }
    const bool keeps = keepsPlace(*this);
    Approach way = approachTo(*this, *unitOf(target.get()));
    const bool isOrdered = wasSentTo(*this, *unitOf(target.get())) || target == AggroTarget();
    if (!way.isOpen && !keeps && !isOrdered && target->tag() == EnemyTag())
        if (PlayerController* other = openEnemy(*this)) {
            target = other->object();
            way = approachTo(*this, *other);
        }
    if (way.aside && !keeps) {
        Trace("goes around a place where a blow will fall");
        moveTarget = nullptr;
        co_await Become(MoveTargetPos(*way.aside));
    }
    const bool stays = keeps || !way.isOpen || looksRound(*this);
    if (stays && target->tag() == EnemyTag() && !CanBeAttack(target.get()))
        if (PlayerController* other = enemyInReach(*this)) target = other->object();
    if (CanBeAttack(target.get())) {
        SetStayMode(false);
        co_await Become(Attack(target));
    }
    if (stays) {
        Trace(keeps        ? "stays: it was sent here"
              : way.isOpen ? "stays: it looks round"
                           : "stays: a blow will fall on the way");
        co_await Become(DoNextAI());
    }
    co_await Become(MoveTarget(target));
}

} // namespace game
