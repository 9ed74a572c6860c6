#include "client/battle/orders/StandingOrder.h"

#include <algorithm>
#include <utility>

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/orders/BroughtBomb.h"
#include "client/battle/orders/Post.h"
#include "client/battle/orders/StruckPlaces.h"
#include "client/battle/signs/BattleDisplay.h"
#include "client/battle/signs/UnitWords.h"
#include "client/battle/units/StatusRules.h"
#include "client/battle/units/StoryFight.h"
#include "client/places/PlaceGround.h"
#include "engine/widgets/Localization.h"

namespace game {

PlayerController& StandingOrder::Hero() const { return *unitOf(&object()); }

// ---- The orders ----

static bool isAwaitedAt(Vector3 point) {
    bool isAwaited = false;
    eachUnit(names::Player, [&](const PlayerController& other) {
        isAwaited |= waitsForFriend(other) && distance(other.LandPosition(), point) < other.move_radius();
    });
    return isAwaited;
}

void StandingOrder::GoTo(Vector3 point) {
    PlayerController& hero = Hero();
    constexpr float rest = 8; // seconds
    Forget();
    givenAt = battleTime();
    dangerAt = hero.LandPosition();
    // A hero who is badly hurt, but not in danger, rests at his goal for a while.
    if (IsDangerOver()) {
        restsUntil = battleTime() + rest;
        if (!IsResting()) dangerAt.reset();
    }
    point.y = 0;
    if (hero.Has(EffectType::Bomb)) bomb.emplace();
    const Post* post = postMeantBy(point);
    purpose = post ? Purpose::Watch : isAwaitedAt(point) ? Purpose::Help : dangerAt ? Purpose::Flee : Purpose::Go;
    const bool isFree = purpose == Purpose::Go || purpose == Purpose::Flee;
    place = isFree ? outOfStruckPlace(hero, point) : point;
    // Moves the goal away from the edge of the post's circle, since the hero may stop a little before his goal.
    if (post) {
        constexpr float inside = 0.2f;
        const Vector3 foot = post->Foot(), from = *place - foot;
        place = foot + from.normalized() * std::min(from.length(), post->Reach - inside);
    }
    leastDistance = distance(hero.LandPosition(), *place);
    hero.SetStayMode(true);
    hero.SelectTargetPos(*place);
    if (hero.Has(EffectType::Bomb)) MakeRoom(*place);
}

static constexpr float nearGoal = 0.1f; // metres: a walk may end this far from its goal

// Sends friends away from the place where the bomb will explode, unless they obey an order of the player.
void StandingOrder::MakeRoom(Vector3 burst) {
    const PlayerController& bearer = Hero();
    eachUnit(names::Player, [&](PlayerController& other) {
        if (&other == &bearer || other.IsDead() || !isLed(other) || other.Has(EffectType::Bomb)) return;
        const auto* order = other.object().component<StandingOrder>();
        const float reach = burstReach(bearer) + other.move_radius() + nearGoal;
        const bool mayGoOn = order && order->purpose == Purpose::StepAside && distance(*order->place, burst) < reach;
        if (!mayGoOn && (isSent(other) || keepsPlace(other))) return;
        const auto aside = besideBurst(other, bearer, burst);
        if (!aside) return;
        other.object().need<StandingOrder>().StepAside(*aside);
        // One of the friends tells the player why they walk off without an order.
        if (isStoryHero(bearer) && !std::exchange(bomb->isExplained, true))
            UnitWords::say(other, localized("Text_Battle_MakesRoom"));
    });
}

void StandingOrder::StepAside(Vector3 point) {
    PlayerController& hero = Hero();
    const Ref<Object> before = foe;
    const SkillOrders kept = skills;
    Forget();
    foe = before;
    skills = kept;
    dangerAt = hero.LandPosition();
    purpose = Purpose::StepAside;
    place = point;
    hero.SetStayMode(true);
    hero.SelectTargetPos(point);
}

void StandingOrder::Strike(Object& enemy) {
    Forget();
    purpose = Purpose::Strike;
    givenAt = battleTime();
    foe = enemy;
    PlayerController& hero = Hero();
    if (hero.Has(EffectType::Bomb)) bomb.emplace();
    if (isInStruckPlace(hero, hero.LandPosition())) dangerAt = hero.LandPosition();
    hero.SelectTarget(&enemy);
    const bool strikes = hero.StateName() == "Attack" || hero.StateName() == "AttackDelay";
    // A hero in danger stops attacking until he has left the danger.
    if (dangerAt && strikes && hero.CanMove() && !bringsBomb(hero)) hero.SetState(hero.DoNextAI());
}

void StandingOrder::Forget() {
    purpose = Purpose::None;
    skills.DropAimed();
    foe = nullptr;
    dangerAt.reset();
    bomb.reset();
    place.reset();
    isThere = isPraiseOver = stoodInside = false;
    restsUntil = 0;
}

void StandingOrder::BeginZone() {
    const bool wasLampKeeper = IsLampKeeper();
    Forget();
    if (wasLampKeeper) purpose = Purpose::Watch;
}

void StandingOrder::GoToNextLantern() {
    if (!IsLampKeeper() || place) return;
    for (const Post& post : componentsOf<Post>()) {
        const Vector3 foot = post.Foot(), way = Hero().LandPosition() - foot;
        return GoTo(foot + way.normalized() * post.Reach / 2);
    }
}

// ---- While an order is carried out ----

bool StandingOrder::IsResting() const { return Hero().IsHealthWarn() && battleTime() < restsUntil; }

bool StandingOrder::IsDangerOver() const {
    const PlayerController& hero = Hero();
    return !IsResting() && !hero.Has(EffectType::Bomb) && !isInStruckPlace(hero, *dangerAt);
}

// Called in each step while the hero has to bring his bomb to an enemy. When the hero has arrived, the enemies around
// him attack him, so that they stay in reach of the bomb.
void StandingOrder::Bring() {
    PlayerController &hero = Hero(), &goal = *unitOf(foe.get());
    const Vector3 here = hero.LandPosition(), there = goal.LandPosition();
    const bool isClose = hero.IsInAttackRange(goal);
    const float beside = hero.move_radius() + goal.move_radius();
    MakeRoom(isClose ? here : there + (here - there).normalized() * beside);
    if (!isClose || std::exchange(bomb->hasArrived, true)) return;
    constexpr float spared = 0.5f; // share of the damage from which the hero is protected
    float left = 5; // seconds until the first of his bombs explodes
    for (auto& entry : hero.Status.GetStatusList())
        if (entry.type == EffectType::Bomb && entry.isActive) left = std::min(left, entry.duration - stepLength());
    if (left > 0) protect(hero, spared, left);
    eachUnit(hero.EnemyTag(), [&](PlayerController& other) {
        const PlayerController* victim = unitOf(other.attackTarget.get());
        const bool isFree = victim && victim != &hero && !other.Boss && !other.AggroTarget();
        if (isFree && bombReaches(hero, other)) other.OnAggro(&hero.object());
    });
}

// Whether a fleeing hero can stop before he reaches his goal. He must be out of danger, and either the straight way to
// the goal leads through the danger, or others have pushed him away from the goal.
bool StandingOrder::CanStopHere() const {
    constexpr float step = 0.3f, rim = 0.5f, astray = 0.4f;
    const PlayerController& hero = Hero();
    const Vector3 here = hero.LandPosition(), way = *place - here;
    if (!isInStruckPlace(hero, *dangerAt) || isInStruckPlace(hero, here)) return false;
    if (way.length() > leastDistance + astray) return true;
    for (float far = step; far < way.length(); far += step)
        if (isInStruckPlace(hero, here + way.normalized() * far, -rim)) return true;
    return false;
}

// Turns a hero who has arrived to the danger that he has left, or else to the nearest enemy.
void StandingOrder::LookBack() {
    PlayerController& hero = Hero();
    if (!isThere || hero.StateName() != "DoNextAI") return;
    const Object* enemy = hero.FindNearestEnemy();
    const Vector3 here = hero.LandPosition(), at = IsSentAway() && !IsDangerOver() ? *dangerAt
                                                   : enemy                         ? enemy->transform().position()
                                                                                   : here;
    constexpr float quickly = 0.15f;
    if (const Vector3 way{at.x - here.x, 0, at.z - here.z}; way.length() > nearGoal)
        hero.transform().setRotation(slerp(hero.transform().rotation(), Quaternion::looking(way), quickly));
}

// Notes whether a blow has thrown the hero out of danger. If so, he gets no praise for his escape.
void StandingOrder::NoteThrow() {
    PlayerController& hero = Hero();
    const bool isInside = isInStruckPlace(hero, hero.LandPosition());
    if (hero.CheckFallDown()) isPraiseOver |= stoodInside && !isInside;
    else stoodInside = isInside;
}

// Makes the hero carry out his order. If he is casting a skill, he breaks it off as soon as the skill has struck.
void StandingOrder::onPhysicsStep() {
    PlayerController& hero = Hero();
    if (IsSentAway()) NoteThrow();
    if (!hero.Has(EffectType::Bomb)) bomb.reset();
    if (BringsBomb()) Bring();
    LookBack();
    const bool isFlight = purpose == Purpose::Flee && IsOnTheWay();
    const bool isWalk = isFlight || (purpose == Purpose::Go && IsOnTheWay());
    // If the goal of the hero is now about to be struck, he goes to a free place nearby.
    if (isWalk && !bomb && hero.StateName() == "MoveTargetPos" && isInStruckPlace(hero, *place))
        if (const Vector3 free = outOfStruckPlace(hero, *place); !isInStruckPlace(hero, free))
            return hero.SelectTargetPos(*(place = free));
    // A hero who flees from a blow stops walking when the danger is over.
    const bool isFromBlow = isFlight && restsUntil == 0;
    if (isFromBlow && hero.StateName() == "MoveTargetPos" && IsDangerOver()) return hero.SetState(hero.DoNextAI());
    if (isFlight) leastDistance = std::min(leastDistance, distance(hero.LandPosition(), *place));
    // Makes the hero stop here, or a step farther if he is still close to the danger.
    if (isFlight && !bomb && CanStopHere())
        return hero.SelectTargetPos(*(place = outOfStruckPlace(hero, hero.LandPosition())));
    if (purpose == Purpose::StepAside || !hero.bReservedMove || !hero.IsPlayingSkill() || hero.IsInvisible()) return;
    constexpr float untilBlow = 0.7f; // seconds that a hero in danger waits for his skill to strike
    const bool isLate = battleTime() > givenAt + untilBlow && isInStruckPlace(hero, hero.LandPosition());
    const bool isSentAway = IsSentAway();
    const bool mayStop = std::ranges::any_of(hero.skills, [&](auto& one) {
        if (!one || !one->inSkillAction) return false;
        const bool isDone = one->hasStruck && (isSentAway || !one->StrikesOn());
        return isDone || (isSentAway && isLate && one->castAt < givenAt);
    });
    if (!mayStop || (isSentAway && IsDangerOver())) return;
    hero.object().send("OnSkillCancel");
    hero.SetState(hero.DoNextAI());
}

void StandingOrder::OnArrival(Vector3 at) {
    if (!place || distance(at, *place) > nearGoal) return;
    isThere = true;
    if (KeepsPlace() || purpose == Purpose::Help) Hero().SetStayMode(false); // allows Auto to cast again
}

bool StandingOrder::BringsBomb() const {
    return bomb && isAlive(foe) && Hero().Has(EffectType::Bomb) && isStoryHero(Hero());
}

bool StandingOrder::KeepsPlace() const {
    return place && isThere && ((IsSentAway() && !IsDangerOver()) || postAt(*place));
}

bool StandingOrder::IsObeyed() const {
    if (purpose == Purpose::StepAside || isTaunted(Hero())) return false;
    return isAlive(foe) || IsOnTheWay() || KeepsPlace();
}

bool StandingOrder::TakeEscape(Vector3 centre, float reach) {
    return IsSentAway() && distance(*dangerAt, centre) <= reach && !std::exchange(isPraiseOver, true);
}

// ---- Called by DoNextAI (NextStep.cpp) ----

// Selects the enemy to whom the hero was sent. If that enemy is dead, and the hero is in danger or carries a bomb, he
// goes to a free place nearby.
void StandingOrder::ReturnToFoe() {
    PlayerController& hero = Hero();
    if (!foe) return;
    if (isAlive(foe)) {
        if (!isTaunted(hero)) hero.selectedTarget = foe;
        return;
    }
    foe = nullptr;
    const bool wasInDanger = purpose == Purpose::Strike && dangerAt;
    if ((bomb && hero.Has(EffectType::Bomb)) || (wasInDanger && isInStruckPlace(hero, hero.LandPosition())))
        GoTo(hero.LandPosition());
}

void StandingOrder::GoOn() {
    PlayerController& hero = Hero();
    if (!place) return;
    if (IsSentAway() && IsDangerOver() && (isThere || restsUntil == 0)) {
        dangerAt.reset();
        if (purpose != Purpose::Watch && purpose != Purpose::Help) {
            hero.SetStayMode(false);
            return Forget();
        }
    }
    const Vector3 here = hero.LandPosition();
    // Metres. If friends push the hero closer than this to a place that is about to be struck, he returns to his goal.
    constexpr float rim = 0.2f;
    const bool isBackInDanger = IsSentAway() && isInStruckPlace(hero, here, rim) && !isInStruckPlace(hero, *place, rim);
    const bool wasPushedAway = isBackInDanger || (postAt(*place) && !postAt(here));
    // A hero who has arrived stays, unless others have pushed him away from his place.
    if (isThere && (!wasPushedAway || distance(here, *place) <= nearGoal)) return;
    isThere = false;
    hero.SetStayMode(true);
    hero.bReservedMove = true; // DoNextAI then begins the walk
    hero.ReservedMoveTarget = nullptr;
    hero.ReservedMovePos = *place;
}

// ---- Functions for all units ----

static StandingOrder& orderOf(PlayerController& hero) { return hero.object().need<StandingOrder>(); }

void sendTo(PlayerController& hero, Vector3 place) {
    orderOf(hero).GoTo(place);
    // If the tutorial forbids this walk, it must not begin later either.
    if (hero.bTutorialControl) orderOf(hero).Forget();
}
void sendTo(PlayerController& hero, Object& target) {
    orderOf(hero).Forget();
    const bool isAllowed = !hero.bTutorialControl || hero.bTutorialAllowAttack;
    if (target.tag() == hero.EnemyTag() && isAllowed) orderOf(hero).Strike(target);
    else hero.SelectTarget(&target);
}

void runOff(PlayerController& hero, Vector3 place) {
    orderOf(hero).StepAside(PlaceGround::reachable(hero.LandPosition(), place));
}

static float roomBetween(const PlayerController& hero, const PlayerController& other) {
    constexpr float beside = 0.45f; // minimum distance of two heroes, as a share of the sum of their move_radius()
    constexpr float clear = 0.35f; // spare metres between a hero and the explosion of a bomb
    float room = beside * (hero.move_radius() + other.move_radius());
    if (hero.Has(EffectType::Bomb)) room = std::max(room, burstReach(hero) + other.move_radius() + clear);
    if (other.Has(EffectType::Bomb)) room = std::max(room, burstReach(other) + hero.move_radius() + clear);
    return room;
}

// Sends the heroes to free places beside each other: near the given place, or else each near to where he stands.
static void sendBeside(std::vector<PlayerController*> heroes, std::optional<Vector3> place) {
    const auto goal = [&](const PlayerController& hero) { return place.value_or(hero.LandPosition()); };
    // Heroes with a bomb choose first, and the others keep away from them.
    std::ranges::stable_sort(heroes, {}, [&](const PlayerController* hero) {
        return std::pair(!hero->Has(EffectType::Bomb), distance(hero->LandPosition(), goal(*hero)));
    });
    std::vector<std::pair<PlayerController*, Vector3>> sent;
    for (PlayerController* hero : heroes) {
        std::vector<RoundPlace> taken;
        for (auto& [other, at] : sent) taken.push_back({at, roomBetween(*hero, *other)});
        sent.emplace_back(hero,
                          PlaceGround::reachable(hero->LandPosition(), outOfStruckPlace(*hero, goal(*hero), taken)));
    }
    for (auto& [hero, at] : sent) sendTo(*hero, at);
}
void sendTo(const std::vector<PlayerController*>& heroes, Vector3 place) { sendBeside(heroes, place); }
void sendOut(const std::vector<PlayerController*>& heroes) { sendBeside(heroes, {}); }

std::vector<PlayerController*> strikersOf(std::vector<PlayerController*> heroes) {
    const auto isHealer = [](const PlayerController* hero) {
        return hero->bHealer() && !(hero->Has(EffectType::Bomb) && isStoryHero(*hero));
    };
    if (!std::ranges::all_of(heroes, isHealer)) std::erase_if(heroes, isHealer);
    return heroes;
}

void sendTo(const std::vector<PlayerController*>& heroes, Object& enemy) {
    for (PlayerController* hero : strikersOf(heroes)) sendTo(*hero, enemy);
}

static const StandingOrder* knownOrder(const PlayerController& hero) {
    return hero.object().component<StandingOrder>();
}

bool isSent(const PlayerController& hero) { return knownOrder(hero) && (hero.bReservedMove || goesToPlace(hero)); }
bool turnsToFoe(const PlayerController& hero) {
    const auto* order = knownOrder(hero);
    return order && isAlive(order->Foe()) && hero.attackTarget != order->Foe();
}
bool goesToPlace(const PlayerController& hero) {
    const auto* order = knownOrder(hero);
    return order && order->IsOnTheWay();
}
bool leavesDanger(const PlayerController& hero) {
    const auto* order = knownOrder(hero);
    // The hero first casts the skill that the player has ordered, and only then leaves the danger.
    const bool isAtCast = aimedSkillOf(hero) && hero.StateName() == "SkillMove";
    return order && !isAtCast && (order->IsOnTheWay() || isAlive(order->Foe())) &&
           isInStruckPlace(hero, hero.LandPosition());
}
bool keepsPlace(const PlayerController& hero) {
    const auto* order = knownOrder(hero);
    return order && order->KeepsPlace();
}
bool obeysOrder(const PlayerController& hero) {
    const auto* order = knownOrder(hero);
    return order && order->IsObeyed();
}
bool isLampKeeper(const PlayerController& hero) {
    const auto* order = knownOrder(hero);
    return order && order->IsLampKeeper();
}
bool wasSentSince(const PlayerController& hero, float time) {
    return knownOrder(hero) && knownOrder(hero)->GivenAt() >= time;
}
bool takeEscape(PlayerController& hero, Vector3 centre, float reach) {
    auto* order = hero.object().component<StandingOrder>();
    return order && order->TakeEscape(centre, reach);
}
bool wasSentTo(const PlayerController& hero, const PlayerController& enemy) {
    const auto* order = knownOrder(hero);
    return order && order->IsAgainst(enemy.object());
}

REGISTER(StandingOrder, Component) {}

} // namespace game
