#include "client/battle_ui/hud/Pointing.h"

#include <algorithm>
#include <initializer_list>

#include "client/battle/Units.h"
#include "client/battle/dangers/WatchedLantern.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/orders/StruckPlaces.h"
#include "client/battle/units/MoveManager.h"
#include "client/battle/units/StatusRules.h"
#include "client/battle_ui/hud/FigureUnder.h"
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "client/places/PlaceGround.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/motion/CapsuleCollider.h"

namespace game {

static constexpr float nearFoe = 20; // screen units by which a touch may miss an enemy

static bool isHero(const Object* object) { return object && object->tag() == names::Player; }
static bool isMonster(const Object* object) { return object && object->tag() == names::Monster; }

// Whether the player can choose the unit by a touch. This includes a hero whom a long skill hides from enemies: he
// carries out the order after the skill.
static bool isPickable(const PlayerController& unit) {
    if (unit.IsDead()) return false;
    return isHero(&unit.object()) ? !unit.IsNonTarget() && !unit.Has(EffectType::Charmed) : !unit.IsInvisible();
}

// Returns the unit whose health bar or sign is at this point, or null.
static PlayerController* barUnder(const UIBattleHUD& hud, Vector2 point) {
    for (auto& [unit, bar] : hud.characterBars)
        if (unit && UIBattleHUD::IsPartUnder(bar.Panel.get(), point)) return unit.get();
    return nullptr;
}

static std::optional<Vector3> groundUnder(const Camera& camera, Vector2 point) {
    const Ray ray = camera.ray(point);
    if (ray.along.y >= 0) return {};
    const Vector3 ground = ray.at(-ray.from.y / ray.along.y);
    return Vector3{ground.x, 0, ground.z};
}

// Whether another hero already stays at this post, for example at a lantern. Heroes who only pass it don't count.
static bool isKept(const Post& post, const PlayerController& dragged) {
    bool isKept = false;
    eachUnit(names::Player, [&](const PlayerController& hero) {
        isKept |= &hero != &dragged && !hero.IsDead() && keepsPlace(hero) && post.Reaches(hero.LandPosition());
    });
    return isKept;
}

static bool isAtPost(const Camera& camera, const WatchedLantern& lantern, Vector2 point) {
    if (!lantern.Light) return false;
    constexpr float beside = 0.4f, above = 0.3f; // metres around the lamp
    const Vector3 lamp = lantern.Light->transform().position();
    const Vector3 low = camera.worldToScreen({lamp.x - beside, 0, lamp.z});
    const Vector3 high = camera.worldToScreen(lamp + Vector3{beside, above, 0});
    return point.x >= low.x && point.x <= high.x && point.y >= low.y && point.y <= high.y;
}

// Returns the place where the dragged hero would guard a lantern. Empty: none of these points on the screen is at a
// lantern that he can guard.
static std::optional<Vector3> placeAtLantern(const Camera& camera, const PlayerController& dragged,
                                             std::initializer_list<Vector2> points) {
    for (const Vector2 point : points) {
        const auto ground = groundUnder(camera, point);
        const Post* post = ground ? postMeantBy(*ground) : nullptr;
        if (post && (post->Reaches(*ground) || !isKept(*post, dragged))) return ground;
        for (const WatchedLantern& other : componentsOf<WatchedLantern>())
            if (isAtPost(camera, other, point) && !isKept(other, dragged)) return other.Foot();
    }
    return {};
}

// Leaves out the enemies inside the post's ring: a hero who is dragged there has to guard the post.
static std::vector<PlayerController*> withoutFoesAt(const Post& post, std::vector<PlayerController*> units) {
    std::erase_if(units, [&](const PlayerController* unit) {
        return isMonster(&unit->object()) &&
               distance(unit->LandPosition(), post.Foot()) <= post.Reach + unit->move_radius();
    });
    return units;
}

// Returns the point on the ground below the finger, or the nearest one that units can reach.
std::optional<Vector3> placeUnder(const Camera& camera, Vector2 point) {
    const auto ground = groundUnder(camera, point);
    const Battle* battle = Battle::Current();
    const auto* moves = battle ? battle->object().component<MoveManager>() : nullptr;
    return ground && moves ? moves->LimitPosition(*ground, false) : ground;
}

static PlayerController* foeBeside(Vector3 place, const std::vector<PlayerController*>& units) {
    constexpr float beside = 0.4f; // metres
    PlayerController* nearest = nullptr;
    const auto far = [&](const PlayerController& unit) {
        return distance(unit.LandPosition(), place) - unit.move_radius();
    };
    for (PlayerController* unit : units)
        if (isMonster(&unit->object()) && far(*unit) < (nearest ? far(*nearest) : beside)) nearest = unit;
    return nearest;
}

std::vector<PlayerController*> Pointing::OwnHeroes() {
    const Battle* battle = Battle::Current();
    std::vector<PlayerController*> heroes;
    eachUnit(names::Player, [&](PlayerController& hero) {
        const auto isHe = [&](auto& player) { return player.get() == &hero.object(); };
        const bool isOwn = !battle || std::ranges::any_of(battle->Players(), isHe);
        if (isOwn && isPickable(hero)) heroes.push_back(&hero);
    });
    return heroes;
}

// Remembers for a moment where the heroes were on the screen. They run, and the camera moves when a choice begins or
// ends, so a finger may touch the place where a hero was just before.
void Pointing::RememberHeroes() {
    constexpr double reaction = 0.35; // seconds
    const Camera* camera = Camera::main();
    if (!camera) return;
    for (PlayerController* hero : OwnHeroes()) seenHeroes.push_back({realTime(), *hero, figureRect(*camera, *hero)});
    std::erase_if(seenHeroes, [](const SeenHero& seen) { return realTime() - seen.at > reaction; });
}

PlayerController* Pointing::JustSeenUnder(Vector2 point, const std::vector<PlayerController*>& heroes) const {
    for (auto seen = seenHeroes.rbegin(); seen != seenHeroes.rend(); ++seen)
        if (seen->figure.contains(point))
            if (const auto hero = std::ranges::find(heroes, seen->hero.get()); hero != heroes.end()) return *hero;
    return nullptr;
}

PlayerController* Pointing::HeroUnder(const Camera& camera, Vector2 finger) const {
    const auto heroes = OwnHeroes();
    PlayerController* hero = SoughtUnder(finger, heroes);
    if (!hero) hero = figureUnder(camera, finger, heroes);
    return hero ? hero : JustSeenUnder(finger, heroes);
}

Pick Pointing::TargetUnder(const Camera& camera, Vector2 finger) const {
    const auto heroes = OwnHeroes();
    std::vector<PlayerController*> foes;
    eachUnit(names::Monster, [&](PlayerController& foe) {
        if (isPickable(foe)) foes.push_back(&foe);
    });
    auto all = heroes;
    all.insert(all.end(), foes.begin(), foes.end());
    PlayerController* unit = barUnder(hud, finger);
    if (std::ranges::find(foes, unit) == foes.end()) unit = SoughtUnder(finger, foes);
    if (!unit) unit = targetUnder(camera, finger, all, onlySeen);
    if (!unit) unit = targetUnder(camera, finger, foes, nearFoe);
    if (unit) return {&unit->object(), unit->transform().position()};
    return {nullptr, placeUnder(camera, finger)};
}

Pick Pointing::GoalUnder(const Camera& camera, Vector2 finger, Vector2 aim, const PlayerController& dragged,
                         const std::vector<PlayerController*>& heroes) const {
    const bool carriesBomb =
        std::ranges::any_of(heroes, [](const PlayerController* hero) { return hero->Has(EffectType::Bomb); });
    const bool flees = !carriesBomb && std::ranges::any_of(heroes, [](const PlayerController* hero) {
        return isInStruckPlace(*hero, hero->LandPosition());
    });
    // If a hero has a bomb, or stands in danger, the player probably sends him away, not to a unit.
    const bool leaves = carriesBomb || flees;
    std::vector<PlayerController*> units;
    const auto add = [&](PlayerController& unit) {
        if (&unit != &dragged && isPickable(unit)) units.push_back(&unit);
    };
    eachUnit(names::Monster, add);
    eachUnit(names::Player, [&](PlayerController& hero) {
        if ((dragged.bHealer() && !leaves) || waitsForFriend(hero)) add(hero);
    });

    const auto watched = placeAtLantern(camera, dragged, {aim, finger});
    const auto atLantern = [&] { return PlaceGround::reachable(dragged.LandPosition(), *watched); };
    if (watched && !soughtFoe && !isKept(*postMeantBy(*watched), dragged)) return {nullptr, atLantern()};
    for (const Vector2 point : {aim, finger}) {
        PlayerController* unit = SoughtUnder(point, units);
        if (!unit) unit = barUnder(hud, point);
        if (std::ranges::find(units, unit) == units.end()) {
            unit = watched ? nullptr : targetUnder(camera, point, units, leaves ? onlySeen : nearFoe);
            if (unit && flees && !isAtMiddle(camera, finger, *unit)) unit = nullptr;
        }
        if (unit) return {&unit->object(), unit->transform().position()};
    }
    // If both `aim` and `finger` are on the same unit, the unit is the target. Otherwise, the hero guards the post.
    if (watched) {
        const auto others = withoutFoesAt(*postMeantBy(*watched), units);
        PlayerController* unit = targetUnder(camera, aim, others, 0);
        if (unit && unit == targetUnder(camera, finger, others, 0))
            return {&unit->object(), unit->transform().position()};
        return {nullptr, atLantern()};
    }
    if (!leaves && dragged.object().component<Collider>())
        for (auto& hit : castRay(camera.ray(aim), camera.farPlane, ~0ull))
            if (&hit.collider->ownerObject() == &dragged.object()) return {&dragged.object(), hit.point};
    const auto place = placeUnder(camera, aim);
    if (!place) return {};
    if (carriesBomb)
        if (PlayerController* foe = foeBeside(*place, units)) return {&foe->object(), foe->transform().position()};
    return {nullptr, outOfStruckPlace(dragged, PlaceGround::reachable(dragged.LandPosition(), *place))};
}

void Pointing::Seek(Object& hero, Object& sign) {
    soughtHero = hero;
    soughtBy = sign;
}

Object* Pointing::Sought() const { return soughtBy && soughtBy->isActive() ? soughtHero.get() : nullptr; }

PlayerController* Pointing::SoughtUnder(Vector2 point, const std::vector<PlayerController*>& units) const {
    std::vector<PlayerController*> sought;
    for (Object* object : {Sought(), soughtFoe.get()})
        if (PlayerController* unit = unitOf(object); std::ranges::find(units, unit) != units.end())
            sought.push_back(unit);
    const Camera* camera = Camera::main();
    return camera && !sought.empty() ? targetUnder(*camera, point, sought, 0) : nullptr;
}

} // namespace game
