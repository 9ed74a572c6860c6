#include "client/battle/orders/StruckPlaces.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/orders/BroughtBomb.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/units/MoveManager.h"

namespace game {

using Places = std::vector<RoundPlace>;
static constexpr int sides = 16; // directions in which free places are searched

float burstReach(const PlayerController& bearer) { return 2 * bearer.move_radius(); }

// ---- The places ----

static bool holds(const RoundPlace& place, Vector3 point) { return distance(place.centre, point) < place.reach; }
static bool anyHolds(const Places& places, Vector3 point) {
    return std::ranges::any_of(places, [&](auto& place) { return holds(place, point); });
}

static bool isAnnounced(const Skill& skill) {
    return !skill.Series().empty() && skill.LeavesTime() && skill.Radius > 0 && skill.owner && !skill.owner->IsDead() &&
           !strikesAll(skill);
}

static constexpr float margin = 0.05f;

static Places circlesFor(const PlayerController& unit, bool withBosses) {
    Places places;
    if (!isLed(unit)) return places;
    for (const Skill& skill : componentsOf<Skill>()) {
        if (!isAnnounced(skill) || skill.owner->EnemyTag() != unit.object().tag()) continue;
        if (skill.owner->Boss && !withBosses) continue;
        for (auto& series : skill.Series())
            if (series.isMarked)
                places.push_back({series.Position, skill.Radius + unit.move_radius() + margin, series.StartTime});
    }
    return places;
}

static Places placesFor(const PlayerController& unit) {
    Places places = circlesFor(unit, true);
    if (!isLed(unit)) return places;
    const Name side = unit.object().tag();
    const bool isBearer = unit.Has(EffectType::Bomb);
    if (bringsBomb(unit)) return places; // friends step aside for this hero, so he needn't avoid them
    eachUnit(side, [&](const PlayerController& other) {
        if (&other == &unit || other.IsDead() || !(isBearer || other.Has(EffectType::Bomb))) return;
        const PlayerController &bearer = isBearer ? unit : other, &victim = isBearer ? other : unit;
        places.push_back({other.LandPosition(), burstReach(bearer) + victim.move_radius() + margin});
    });
    return places;
}

bool isInStruckPlace(const PlayerController& hero, Vector3 at, float clear) {
    Places places = placesFor(hero);
    for (auto& place : places) place.reach += clear;
    return anyHolds(places, at);
}

// Whether a unit can stand at this point: on the ground, and not in scenery.
static bool isOnGround(const PlayerController& unit, Vector3 point) {
    const Battle* battle = unit.battleScript();
    return (!battle || point.length() < battle->GroundSize) &&
           (!unit.moveManager || unit.moveManager->LimitPosition(point, false) == point);
}

static Vector3 onRing(Vector3 centre, float radius, int side) {
    const float turn = 360.0f / sides * static_cast<float>(side);
    return centre + Quaternion::euler(0, turn, 0) * Vector3::forward() * radius;
}

Vector3 outOfStruckPlace(const PlayerController& hero, Vector3 point, const Places& taken) {
    constexpr float clear = 0.45f, step = 0.2f; // metres; `clear` keeps the hero's whole body out of danger
    constexpr float sceneryBegins = 3; // metres: walls and stairs begin at this z
    // Friends make room for a hero with a bomb. So he goes close to the point, unless a blow is about to strike it.
    const bool findsRoom = hero.Has(EffectType::Bomb) && !anyHolds(circlesFor(hero, true), point);
    const float detour = findsRoom ? 3 : 100; // metres that the hero would walk to avoid one more struck place
    const float farthest = findsRoom ? 1.5f : 5; // metres: maximum distance between `point` and the result
    Places places = placesFor(hero);
    for (auto& place : places) place.reach += clear;
    places.insert(places.end(), taken.begin(), taken.end());
    if (hero.moveManager) point = hero.moveManager->LimitPosition(point, false);
    if (!anyHolds(places, point)) return point;
    const auto price = [&, here = hero.LandPosition()](Vector3 to) {
        const auto held = std::ranges::count_if(places, [&](auto& place) { return holds(place, to); });
        return distance(here, to) + 2 * distance(to, point) + detour * static_cast<float>(held);
    };
    Vector3 best = point;
    float lowest = price(point);
    for (float far = step; far < farthest; far += step)
        for (int side = 0; side < sides; side++) {
            const Vector3 other = onRing(point, far, side);
            if (other.z > sceneryBegins || price(other) >= lowest || !isOnGround(hero, other)) continue;
            best = other;
            lowest = price(best);
        }
    return best;
}

std::optional<Vector3> besideBurst(const PlayerController& friendly, const PlayerController& bearer, Vector3 burst) {
    constexpr float clear = 0.3f;
    const Vector3 here = friendly.LandPosition();
    const float reach = burstReach(bearer) + friendly.move_radius() + clear;
    if (distance(here, burst) >= reach) return {};
    // The place around the bearer is left out, since he will be at `burst` when his bomb explodes.
    Places others = placesFor(friendly);
    std::erase_if(others, [&](auto& place) { return place.centre == bearer.LandPosition(); });
    const auto price = [&](Vector3 place) { return std::pair(anyHolds(others, place), distance(here, place)); };
    std::optional<Vector3> best;
    for (int side = 0; side < sides; side++) {
        const Vector3 place = onRing(burst, reach, side);
        if (isOnGround(friendly, place) && (!best || price(place) < price(*best))) best = place;
    }
    return best;
}

std::optional<MarkedPlace> markedPlaceOf(const PlayerController& unit) {
    std::optional<MarkedPlace> found;
    eachUnit(unit.EnemyTag(), [&](PlayerController& enemy) {
        if (found || enemy.IsDead()) return;
        for (const auto* skill : enemy.object().all<Skill>())
            for (auto& series : skill->Series())
                if (const float reach = skill->Radius + unit.move_radius();
                    series.isMarked && skill->Radius > 0 && !strikesAll(*skill) &&
                    distance(unit.LandPosition(), series.Position) <= reach)
                    found = {series.Position, reach, series.Row, enemy.characterInfo ? enemy.characterInfo->No : 0,
                             enemy};
    });
    return found;
}

Vector3 MarkedPlace::Outside(Vector3 from) const {
    constexpr float clear = 0.5f;
    const Vector3 out = from - centre, along = row * dot(out, row), aside = out - along;
    const Vector3 any = row == Vector3() ? Vector3{-1, 0, 0} : cross(row, Vector3::up());
    return centre + along + (aside.length() > 0.1f ? aside.normalized() : any) * (reach + clear);
}

// ---- The way to another unit ----

static Places withoutThoseAround(const PlayerController& unit, Places places) {
    std::erase_if(places, [&](auto& place) { return holds(place, unit.LandPosition()); });
    return places;
}

// Enlarges the places by a small margin, but not so far that the unit stands inside.
static Places withRoom(const PlayerController& unit, Places places) {
    constexpr float room = 0.2f;
    for (auto& place : places)
        place.reach = std::max(place.reach, std::min(place.reach + room, distance(place.centre, unit.LandPosition())));
    return places;
}

// Returns the nearest place from which the hero reaches the target, outside of the given places.
static std::optional<Vector3> standOutside(const PlayerController& hero, const PlayerController& target, Places places,
                                           float reach) {
    constexpr float clear = 0.1f; // metres between the given places and the result
    constexpr float early = 0.12f; // metres: the hero may stop this far before his goal
    for (auto& place : places) place.reach += early;
    reach -= early;
    const Vector3 at = target.LandPosition();
    std::optional<Vector3> best;
    const auto consider = [&](Vector3 centre, float far) {
        for (int side = 0; side < sides; side++) {
            const Vector3 point = onRing(centre, far, side);
            const bool isGood = distance(point, at) <= reach && !anyHolds(places, point) && isOnGround(hero, point);
            const auto way = [&](Vector3 to) { return distance(to, hero.LandPosition()); };
            if (isGood && (!best || way(point) < way(*best))) best = point;
        }
    };
    consider(at, reach - margin);
    for (auto& place : places) consider(place.centre, place.reach + clear);
    return best;
}

// Whether the hero stands in a struck place and waits until the player sends him out. In places struck by a boss he
// fights on, since bosses strike so often.
static bool isCaught(const PlayerController& hero) { return anyHolds(circlesFor(hero, false), hero.LandPosition()); }

Approach approachTo(const PlayerController& hero, const PlayerController& target) {
    const Places all = placesFor(hero);
    if (all.empty()) return {};
    const Vector3 here = hero.LandPosition(), there = target.LandPosition();
    const bool leaves = (wasSentTo(hero, target) || leavesDanger(hero)) && anyHolds(all, here);
    const bool reaches = hero.IsInAttackRange(target);
    if (reaches && !leaves) return {};
    if (!leaves && isCaught(hero)) return {.way = Approach::Caught};
    const Places bare = leaves ? all : withoutThoseAround(hero, all);
    const float reach = hero.move_radius() + target.move_radius() + strikingRange(hero, target);
    const Vector3 straight = there + (here - there).normalized() * std::min(reach, distance(here, there));
    const Places wide = withRoom(hero, bare);
    if (!anyHolds(wide, straight)) return {};
    if (const auto point = standOutside(hero, target, wide, reach)) return {.way = Approach::Aside, .aside = *point};
    if (!anyHolds(bare, straight)) return {};
    if (const auto point = standOutside(hero, target, bare, reach)) return {.way = Approach::Aside, .aside = *point};
    return {.way = leaves ? Approach::Open : Approach::Blocked};
}

PlayerController* openEnemy(const PlayerController& hero) {
    PlayerController* nearest = nullptr;
    const auto far = [&](const PlayerController& unit) { return distance(unit.LandPosition(), hero.LandPosition()); };
    eachUnit(hero.EnemyTag(), [&](PlayerController& enemy) {
        if (enemy.IsDead() || enemy.IsSleep() || enemy.IsAirHolding() || enemy.IsInvisible() || !enemy.InGround())
            return;
        if ((!nearest || far(enemy) < far(*nearest)) && approachTo(hero, enemy).IsOpen()) nearest = &enemy;
    });
    return nearest;
}

PlayerController* enemyInReach(const PlayerController& hero) {
    PlayerController* nearest = isLed(hero) && !hero.bTutorialControl ? unitOf(hero.FindNearestEnemy()) : nullptr;
    return nearest && hero.CanBeAttack(&nearest->object()) ? nearest : nullptr;
}

// ---- Steps ----

static bool goesByItself(const PlayerController& unit) {
    if (unit.object().tag() != names::Player || unit.IsFear()) return false;
    const Name state = unit.StateName();
    if (state == "SkillMove") return !aimedSkillOf(unit);
    if (state == "SkillAction")
        return std::ranges::any_of(unit.skills, [](auto& skill) {
            return skill && skill->inSkillAction && (skill->castByAuto || !skill->Jumps());
        });
    if (state == "MoveTargetPos") return unit.moveTarget || !goesToPlace(unit);
    static constexpr Name others[] = {"Attack", "AttackDelay", "EscapeJam", "DoNextAI", "MoveTarget"};
    return std::ranges::find(others, state) != std::end(others);
}

// A hero avoids announced strikes. If he acts without an order of the player, he also avoids bombs.
std::vector<RoundPlace> placesToAvoid(const PlayerController& unit) {
    if (unit.IsFear()) return {};
    Places places = withoutThoseAround(unit, goesByItself(unit) ? placesFor(unit) : circlesFor(unit, true));
    std::erase_if(places, [&](auto& place) { return holds(place, unit.moveTargetPos); });
    const Places wide = withRoom(unit, places);
    return anyHolds(wide, unit.moveTargetPos) ? places : wide;
}

Vector3 wayOutOfCircles(const PlayerController& unit, Vector3 along) {
    if (!leavesDanger(unit)) return along;
    const Vector3 here = unit.LandPosition();
    const Places places = circlesFor(unit, true);
    if (!anyHolds(places, here)) return along;
    constexpr float step = 0.2f, farthest = 6; // metres
    const auto wayOut = [&](Vector3 direction) {
        float far = 0;
        while (far < farthest && anyHolds(places, here + direction * far)) far += step;
        return isOnGround(unit, here + direction * far) ? far : farthest;
    };
    // The hero keeps the direction `along`, unless another way out is much shorter.
    constexpr float pace = 2.5f, reserve = 1;
    const float straight = wayOut(along);
    const bool isEarly = std::ranges::all_of(places, [&](auto& place) {
        return !holds(place, here) || place.strikesAt - battleTime() > reserve + straight / pace;
    });
    Vector3 best = along;
    float shortest = straight - (isEarly ? 1.2f : 0.4f);
    for (int side = 0; side < sides; side++) {
        const Vector3 direction = onRing({}, 1, side);
        const float far = wayOut(direction);
        if (far >= shortest) continue;
        best = direction;
        shortest = far;
    }
    return best;
}

// Moves the end of a step so that a unit inside a struck place comes no nearer to its middle.
static Vector3 noDeeper(const Places& all, Vector3 from, Vector3 step) {
    for (auto& place : all) {
        const float depth = distance(place.centre, from);
        const Vector3 way = Vector3{step.x, 0, step.z} - place.centre;
        if (!holds(place, from) || way.length() >= depth || way.length() == 0) continue;
        const Vector3 beside = place.centre + way.normalized() * depth;
        step = {beside.x, step.y, beside.z};
    }
    return step;
}

Vector3 keptOutside(const PlayerController& unit, Vector3 step) {
    if (!goesByItself(unit) || leavesDanger(unit)) return step;
    const Places all = placesFor(unit), bare = withoutThoseAround(unit, all), wide = withRoom(unit, bare);
    const bool hasToGoThere = unit.bMoveState && anyHolds(wide, unit.moveTargetPos);
    const Places& places = hasToGoThere ? bare : wide;
    step = noDeeper(all, unit.LandPosition(), step);
    constexpr float beside = 0.001f; // metres outside the edge, so that rounding can't leave the unit inside
    for (auto& place : places)
        if (const Vector3 way = Vector3{step.x, 0, step.z} - place.centre; way.length() < place.reach) {
            const Vector3 edge = place.centre + way.normalized() * (place.reach + beside);
            step = {edge.x, step.y, edge.z};
        }
    return anyHolds(places, {step.x, 0, step.z}) ? unit.transform().position() : step;
}

void PlayerController::StepTo(Vector3 point) { LimitMove(keptOutside(*this, point)); }

bool isHeldBack(const PlayerController& unit) {
    if (!goesByItself(unit)) return false;
    const PlayerController* target = unitOf(unit.moveTarget.get());
    if (!target) return anyHolds(withoutThoseAround(unit, placesFor(unit)), unit.moveTargetPos);
    return approachTo(unit, *target).way != Approach::Open;
}

bool leadsAstray(const Skill& skill) {
    const PlayerController& hero = *skill.owner;
    if (!skill.target || skill.target == skill.owner) return false;
    if ((keepsPlace(hero) || bringsBomb(hero)) && (skill.Jumps() || !skill.IsInRange(*skill.target))) return true;
    const Places places = withoutThoseAround(hero, placesFor(hero));
    if (places.empty()) return false;
    const Vector3 from = hero.LandPosition(), at = skill.target->LandPosition();
    const Vector3 behind = at - skill.target->transform().forward() * skill.Range; // some skills jump there
    if (skill.Jumps()) return anyHolds(places, at) || anyHolds(places, behind);
    const float way = skill.Range > 0 ? distance(from, at) - skill.Range - skill.target->move_radius() : 0;
    constexpr float step = 0.25f;
    for (float gone = 0; gone < way + step; gone += step)
        if (way > 0 && anyHolds(places, from + (at - from).normalized() * std::min(gone, way))) return true;
    return false;
}

} // namespace game
