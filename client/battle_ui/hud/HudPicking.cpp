// Picking and dragging heroes, and the camera.
#include <algorithm>
#include <optional>
#include <utility>

#include "client/battle/Units.h"
#include "client/battle/dangers/WatchedLantern.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/orders/StruckPlaces.h"
#include "client/battle/units/MoveManager.h"
#include "client/battle/units/StatusRules.h"
#include "client/battle_ui/hud/FigureUnder.h"
#include "client/battle_ui/hud/LeaveSign.h"
#include "client/battle_ui/hud/SkillButton.h"
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "client/data/Elements.h"
#include "client/places/PlaceGround.h"
#include "client/presentation/EffectCharacterState.h"
#include "client/presentation/UtilScene.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/ObjectRenderer.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/input/Input.h"
#include "engine/motion/CapsuleCollider.h"
#include "engine/store/Settings.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Touches.h"
#include "engine/widgets/UIRoot.h"

namespace game {

static constexpr float dragBegins = 10; // pixels that the finger has to move
static constexpr float nearFoe = 20; // screen units from an enemy; farther away, an order is for the ground
static constexpr float boxBegins = 24; // screen units that the finger has to move: in a mere touch, it moves less
// Colours of orders, and of units while the player chooses. Red is left to the places that enemies will strike.
static const Color heroColor{0.61f, 0.94f, 0.44f, 1}, enemyColor{1, 0.76f, 0.24f, 1}, placeColor{0.75f, 0.96f, 1, 1},
    hiderColor{1, 0.96f, 0.86f, 0.4f}, fallenColor{0.3f, 0.3f, 0.3f, 1};

static bool isHero(const Object* object) { return object && object->tag() == names::Player; }
static bool isMonster(const Object* object) { return object && object->tag() == names::Monster; }

// ---- The pointer ----

Vector3 UIBattleHUD::getMousePosition() {
    for (auto& touch : Input::touches())
        if (touch.finger == 0) return {touch.position.x, touch.position.y, 0};
    return {Input::pointer().x, Input::pointer().y, 0};
}

bool UIBattleHUD::getMouseButton() {
    bool hasFingers = false;
    for (auto& touch : Input::touches()) {
        if (touch.finger == 0) return touch.phase != TouchPhase::Ended && touch.phase != TouchPhase::Cancelled;
        hasFingers |= touch.finger > 0;
    }
    return !hasFingers && Input::pointerIsDown();
}

// Whether the player gives orders, or has done so just now. Nothing may open below his finger then.
bool UIBattleHUD::IsGivingOrders(double since) const {
    constexpr double untilNext = 0.6; // real seconds
    const bool hasNewGroup = HasGroup() && groupChosenAt > since;
    return Input::pointerIsDown() || WaitsForOrder() || hasNewGroup || realTime() - onWorldAt < untilNext;
}

bool UIBattleHUD::IsSteered() const {
    return Input::pointerIsDown() || Input::pointerWentUp() || CurrentSkillObject || bPickDragModeValue || HasGroup();
}

// ---- Who is selected ----

std::vector<int> UIBattleHUD::GetSelectedControllers() const {
    std::vector<int> selected;
    for (size_t i = 0; i < characters.size(); i++)
        if (characters[i] && characters[i] == pickingObject) selected.push_back(static_cast<int>(i));
    return selected;
}

int UIBattleHUD::GetSelectedPC() const {
    const auto selected = GetSelectedControllers();
    return selected.size() == 1 ? selected.front() : 9;
}

bool UIBattleHUD::IsDragSelecting() const { return bSkillButtonPressed || isHero(pickingObject.get()); }
void UIBattleHUD::OnSkillButton(Object*, bool pressed) {
    bSkillButtonPressed = pressed;
    touchedSkillsAt = realTime();
}

void UIBattleHUD::ResetSelectionMarker(int placeIndex) {
    const size_t index = IndexOf(placeIndex);
    if (index >= selectionMarkers.size() || !selectionMarkers[index]) return;
    selectionMarkers[index]->setParent(object());
    selectionMarkers[index]->hide();
}

void UIBattleHUD::UpdateSelectionMarker() {
    const Battle* battle = Battle::Current();
    // The finger may have been lifted unnoticed, for example while the pause menu was open.
    const bool isLeft = !Input::pointerIsDown() && !Input::pointerWentUp();
    if (pickingObject && (isLeft || (battle && !battle->IsPlaying()))) EndPick();
    if (Battle::ForceAutoMode()) return;
    for (size_t i = 0; i < characters.size(); i++) {
        const bool isSelected = characters[i] && (IsSelected(characters[i].get()) || IsMarked(characters[i].get()));
        if (i >= selectionMarkers.size()) {
            log::warning("[UpdateSelectionMarker] selectionMarkers.Count < characters.Count");
            continue;
        }
        Ref<Object>& marker = selectionMarkers[i];
        // The marker may still belong to a dead hero, whose place this one has taken.
        if (isSelected && marker && marker->parent() != characters[i].get()) {
            marker->destroy();
            marker = MakeSelectionMarker(unitOf(characters[i].get()));
        }
        setShown(marker, isSelected);
    }
    for (auto& object : skillButtons)
        if (auto* plate = object ? object->component<SkillButton>() : nullptr)
            plate->OnSelection(plate->pc && IsSelected(&plate->pc->object()));
}

// ---- What is under the finger ----

// Whether the player can point at the unit. A hero who is invisible to enemies during a long skill counts, too, since
// the player still sees him: he carries out the order after the skill.
static bool isPickable(const PlayerController& unit) {
    if (unit.IsDead()) return false;
    return isHero(&unit.object()) ? !unit.IsNonTarget() && !unit.Has(EffectType::Charmed) : !unit.IsInvisible();
}

// Returns the unit whose health bar or sign is at this point, or null. These lie above all figures.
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

// Returns the place if one of these points means a lantern that the dragged hero should watch. While no other hero
// stays there, the points may also be on the lantern itself, or a little beside the ring around it.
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

// Returns the units without the enemies in the ring around a lantern: a hero who is dragged there has to watch the
// lantern, even if enemies hide the ring.
static std::vector<PlayerController*> withoutFoesAt(const Post& post, std::vector<PlayerController*> units) {
    std::erase_if(units, [&](const PlayerController* unit) {
        return isMonster(&unit->object()) &&
               distance(unit->LandPosition(), post.Foot()) <= post.Reach + unit->move_radius();
    });
    return units;
}

// Returns the point on the ground below the finger, or the nearest one that units can reach.
static std::optional<Vector3> placeUnder(const Camera& camera, Vector2 point) {
    const auto ground = groundUnder(camera, point);
    const Battle* battle = Battle::Current();
    const auto* ways = battle ? battle->object().component<MoveManager>() : nullptr;
    return ground && ways ? ways->LimitPosition(*ground, false) : ground;
}

// Returns the enemy right beside this place, or null. A bomb that a hero brings to the place is meant for this enemy.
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

UIBattleHUD::Pick UIBattleHUD::FindPick() const {
    const Camera* camera = Camera::main();
    if (!camera) return {};
    const PlayerController* dragged = bPickDragModeValue ? unitOf(pickingObject.get()) : nullptr;
    return dragged ? FindGoal(*camera, *dragged) : HasGroup() ? FindTouched(*camera) : FindHero(*camera);
}

std::vector<PlayerController*> UIBattleHUD::OwnHeroes() {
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
void UIBattleHUD::RememberHeroes() {
    constexpr double reaction = 0.35; // seconds
    const Camera* camera = Camera::main();
    if (!camera) return;
    for (PlayerController* hero : OwnHeroes()) seenHeroes.push_back({realTime(), *hero, figureRect(*camera, *hero)});
    std::erase_if(seenHeroes, [](const SeenHero& seen) { return realTime() - seen.at > reaction; });
}

PlayerController* UIBattleHUD::JustSeenUnder(Vector2 point, const std::vector<PlayerController*>& heroes) const {
    for (auto seen = seenHeroes.rbegin(); seen != seenHeroes.rend(); ++seen)
        if (seen->figure.contains(point))
            if (const auto hero = std::ranges::find(heroes, seen->hero.get()); hero != heroes.end()) return *hero;
    return nullptr;
}

// Returns the hero whom the player would grab now, or else the place on the ground.
UIBattleHUD::Pick UIBattleHUD::FindHero(const Camera& camera) const {
    const Vector2 finger = gestureFrom.value_or(Input::pointer());
    const auto heroes = OwnHeroes();
    PlayerController* hero = SoughtUnder(finger, heroes);
    if (!hero) hero = figureUnder(camera, finger, heroes);
    if (!hero) hero = JustSeenUnder(finger, heroes);
    if (hero && !IsBoxTaught()) return {&hero->object(), hero->transform().position()};
    return {nullptr, placeUnder(camera, finger)};
}

// Returns the unit or the place that a touch means while a group of heroes waits for its order.
UIBattleHUD::Pick UIBattleHUD::FindTouched(const Camera& camera) const {
    const Vector2 finger = Input::pointer();
    const auto heroes = OwnHeroes();
    std::vector<PlayerController*> foes;
    eachUnit(names::Monster, [&](PlayerController& foe) {
        if (isPickable(foe)) foes.push_back(&foe);
    });
    auto all = heroes;
    all.insert(all.end(), foes.begin(), foes.end());
    PlayerController* unit = barUnder(*this, finger);
    if (std::ranges::find(foes, unit) == foes.end()) unit = SoughtUnder(finger, foes);
    if (!unit) unit = targetUnder(camera, finger, all, onlySeen);
    if (!unit) unit = targetUnder(camera, finger, foes, nearFoe);
    if (unit) return {&unit->object(), unit->transform().position()};
    return {nullptr, placeUnder(camera, finger)};
}

// Returns the unit or the place to which the player would send the dragged hero.
UIBattleHUD::Pick UIBattleHUD::FindGoal(const Camera& camera, const PlayerController& dragged) const {
    const auto led = Led();
    const bool brings =
        std::ranges::any_of(led, [](const PlayerController* hero) { return hero->Has(EffectType::Bomb); });
    const bool flees = !brings && std::ranges::any_of(led, [](const PlayerController* hero) {
        return isInStruckPlace(*hero, hero->LandPosition());
    });
    const bool leaves = brings || flees; // he is sent away from others or out of a danger, not to fight or heal
    std::vector<PlayerController*> units;
    const auto add = [&](PlayerController& unit) {
        if (&unit != &dragged && isPickable(unit)) units.push_back(&unit);
    };
    eachUnit(names::Monster, add);
    eachUnit(names::Player, [&](PlayerController& hero) { // all but healers go only to friends who need help
        if ((dragged.bHealer() && !leaves) || waitsForFriend(hero)) add(hero);
    });

    // A finger hides what is below it, so the player aims a little above it. The place below the finger is tried next.
    const Vector2 finger = Input::pointer();
    const Vector3 above = FingerAdjustValue * UIRoot::pixelsFor(object());
    const bool isMouse = Input::touches().empty() || Input::touches().front().finger == Touch::Mouse;
    const Vector2 aim = isTouchOrder || isMouse ? finger : finger + Vector2{above.x, above.y};
    const auto watched = placeAtLantern(camera, dragged, {aim, finger});
    const auto atLantern = [&] { return PlaceGround::reachable(dragged.LandPosition(), *watched); };
    if (watched && !soughtFoe && !isKept(*postMeantBy(*watched), dragged)) return {nullptr, atLantern()};
    for (const Vector2 point : {aim, finger}) {
        PlayerController* unit = SoughtUnder(point, units);
        if (!unit) unit = barUnder(*this, point);
        if (std::ranges::find(units, unit) == units.end()) {
            unit = watched ? nullptr : targetUnder(camera, point, units, leaves ? onlySeen : nearFoe);
            // A hero who flees is sent to the ground even close to a unit, unless the finger is right on it.
            if (unit && flees && !isAtMiddle(camera, finger, *unit)) unit = nullptr;
        }
        if (unit) return {&unit->object(), unit->transform().position()};
    }
    if (watched) { // a unit that only hides the ring is meant if both the aim and the finger are on it
        const auto others = withoutFoesAt(*postMeantBy(*watched), units);
        PlayerController* unit = targetUnder(camera, aim, others, 0);
        if (unit && unit == targetUnder(camera, finger, others, 0))
            return {&unit->object(), unit->transform().position()};
        return {nullptr, atLantern()};
    }
    if (!leaves && pickingObject->component<Collider>())
        for (auto& hit : castRay(camera.ray(aim), camera.farPlane, ~0ull))
            if (&hit.collider->ownerObject() == pickingObject.get()) return {pickingObject.get(), hit.point};
    const auto place = placeUnder(camera, aim);
    if (!place) return {};
    if (brings)
        if (PlayerController* foe = foeBeside(*place, units)) return {&foe->object(), foe->transform().position()};
    return {nullptr, outOfStruckPlace(dragged, PlaceGround::reachable(dragged.LandPosition(), *place))};
}

// ---- Dragging a hero ----

static Rect boxOf(Vector3 from, Vector3 to) {
    return {std::min(from.x, to.x), std::min(from.y, to.y), std::abs(from.x - to.x), std::abs(from.y - to.y)};
}

// Whether the finger is right on a hero. Then a drag always moves this hero, and never draws a box.
bool UIBattleHUD::IsOnHero(const Pick& hit) const {
    const Camera* camera = Camera::main();
    PlayerController* hero = isHero(hit.object) ? unitOf(hit.object) : nullptr;
    return camera && hero && isOnFigure(*camera, gestureFrom.value_or(Input::pointer()), *hero);
}

// Returns how many pixels a finger has to move for a drag. It may move farther where a mere touch means something,
// since a thumb is never quite still.
float UIBattleHUD::DragBegins() const {
    return HasGroup() || isAiming || isOnLeaveSign ? boxBegins * UIRoot::pixelsFor(object()) : dragBegins;
}

// Sends the touch also to heroes at the finger who wait for help: it may have hit the friend, who stands in front.
void UIBattleHUD::TouchWaiting(const Object* taken) const {
    const Camera* camera = Camera::main();
    for (PlayerController* hero : camera ? OwnHeroes() : std::vector<PlayerController*>())
        if (&hero->object() != taken && waitsForFriend(*hero) && isOnFigure(*camera, Input::pointer(), *hero))
            hero->object().send("OnTouched");
}

static bool isSentToSafety(const PlayerController& hero) {
    const auto* order = hero.object().component<StandingOrder>();
    return order && order->IsOnTheWay() && !isInStruckPlace(hero, *order->Goal());
}

// Called when the player touches the icon of a running man, which warns of places that will be struck. Sends all heroes
// out of these places, except those who are on their way to a safe one already.
void UIBattleHUD::SendOutOfCircles() {
    auto heroes = OwnHeroes();
    std::erase_if(heroes, [](const PlayerController* hero) { return !markedPlaceOf(*hero) || isSentToSafety(*hero); });
    for (PlayerController* hero : heroes) hero->object().send("OnMove");
    sendOut(heroes);
    sentOutAt = realTime();
    EndGroup();
}

void UIBattleHUD::UpdatePickupSelection() {
    if (Battle::ForceAutoMode()) return;
    if (!bPressOnWidget && (Input::pointerIsDown() || Input::pointerWentUp())) onWorldAt = realTime();
    Pick hit;
    const Vector3 pointer{Input::pointer().x, Input::pointer().y, 0};
    if (Input::pointerWentDown() || gestureFrom) {
        isBoxDrawn = isTouchOrder = isFromHero = false;
        const bool isOnWorld = gestureFrom || !Touches::isOverWidget();
        const auto* leave = findAny<LeaveSign>();
        isOnLeaveSign = isOnWorld && leave && IsPartUnder(leave->Plate.get(), Input::pointer());
        pickMousePosition = gestureFrom ? Vector3{gestureFrom->x, gestureFrom->y, 0} : pointer;
        SetPickDragMode(false);
        if (isOnWorld) hit = FindPick();
        else LetTimeRun();
        if (isOnLeaveSign && isMonster(hit.object)) hit = {}; // the enemy only stands behind the icon
        mayBecomeBox = isOnWorld && !IsFreeCam() && DragRect && !IsOnHero(hit);
        if (isOnWorld && TouchForGroup(hit)) return;
        const Camera* camera = IsBoxTaught() && isOnWorld ? Camera::main() : nullptr;
        isFromHero = camera && figureUnder(*camera, Input::pointer(), OwnHeroes());
        pickingObject = hit.object;
        if (isHero(hit.object) && !isTouchEarly(*unitOf(hit.object))) hit.object->send("OnTouched");
        if (isOnWorld) TouchWaiting(hit.object);
        // Highlights the unit before the finger moves, while the player can still choose another one.
        if (hit.object) BringOut(*hit.object);
    } else if (Input::pointerIsDown()) {
        const bool isDragged = distance(pointer, pickMousePosition) > DragBegins();
        isOnLeaveSign &= !isDragged;
        if (isAlive(pickingObject) && isHero(pickingObject.get()) && !CurrentSkillInteractionObject && isDragged) {
            isTouchOrder &= bPickDragModeValue;
            SetPickDragMode(true);
        }
        if (mayBecomeBox && bPickDragModeValue && IsDrawnRoundHeroes(boxOf(pickMousePosition, pointer)))
            DrawBoxInstead();
        if (bPickDragModeValue && !isAlive(pickingObject)) EndPick();
        if (bPickDragModeValue) {
            hit = FindPick();
            ShowDrag(hit);
        }
    } else if (Input::pointerWentUp()) {
        if (bPickDragModeValue && isAlive(pickingObject)) GiveOrder(Led(), FindPick());
        else if (isOnLeaveSign) SendOutOfCircles();
        else if (HasGroup() && (isBoxDrawn ? isFromHero : isTouchOrder)) {
            const Pick touched = FindPick();
            // While the tutorial teaches how to draw a box, a drag from a hero draws one, too. But if it ends on the
            // enemy whom the tutorial marks, it is an order.
            const bool isSought = isAlive(soughtFoe) && touched.object == soughtFoe.get();
            if (isBoxDrawn ? isSought : !isHero(touched.object)) GiveOrder(Led(), touched);
        } else if (const Camera* camera = Camera::main(); camera && !isBoxDrawn && IsChosen(pickingObject.get())) {
            // A touch on a hero of the group sends the group to the ground at this point.
            GiveOrder(Led(), {nullptr, placeUnder(*camera, Input::pointer())});
        } else if (camera && !HasGroup() && !isBoxDrawn && !bPressOnWidget && IsBoxTaught() && isAlive(soughtFoe) &&
                   FindTouched(*camera).object == soughtFoe.get()) {
            // The tutorial asks for a box, but the player has touched the marked enemy at once. Now all heroes are
            // chosen for him, as a box would do, and the next touch is the order.
            ChooseIn({0, 0, static_cast<float>(Graphics::width()), static_cast<float>(Graphics::height())});
        }
        const bool isDragged = bPickDragModeValue || isBoxDrawn;
        if (!isDragged && isAlive(pickingObject) && isTouchEarly(*unitOf(pickingObject.get())))
            pickingObject->send("OnTouched");
        EndPick();
    }
}

void UIBattleHUD::EndPick() {
    pickingObject = nullptr;
    isOnLeaveSign = false;
    SetPickDragMode(false);
    looks.End();
    broughtOut.clear();
    lastTargetObject = nullptr;
    ShowWays({});
    HideThinkBox();
    SetAllDestroyPortraits();
}

// Creates the marks that show an order, once. They are copies of templates, and stand in the world, not on the screen.
void UIBattleHUD::PlaceMarks() {
    for (auto* mark : {&dragTargetMarker, &dragTargetLine, &attackTargetMarker, &attackTargetLine, &healTargetMarker,
                       &healTargetLine}) {
        if (!*mark || !(*mark)->isTemplate()) continue;
        *mark = clone(**mark);
        (*mark)->hide();
    }
}

void UIBattleHUD::SetPickDragMode(bool on) {
    const bool wasOn = std::exchange(bPickDragModeValue, on);
    if (Battle* battle = Battle::Current()) battle->SetDragSlomo(WaitsForOrder());
    if (wasOn == on) return;
    std::vector<Ref<Object>> targets;
    for (Object& monster : objectsWithTag(names::Monster)) targets.emplace_back(monster);
    if (const PlayerController* hero = unitOf(pickingObject.get()); hero && hero->bHealer())
        for (Object& other : objectsWithTag(names::Player)) targets.emplace_back(other);
    SetChoiceMaterial(on, &targets);
    PlaceMarks();
    ShowTargetMarker(on);
}

// Returns by how many percent the hero's element changes his damage to this enemy, for example " +25%": another hero
// may do more. Empty: not at all, or the player hasn't been told of elements yet.
static std::string worthOf(const PlayerController& hero, const PlayerController& foe) {
    const int more = roundToInt((elementFactor(hero.characterInfo->Type, foe.characterInfo->Type) - 1) * 100);
    return more == 0 || !UIBattleHUD::HasToldOfElements() ? "" : format(more > 0 ? " +{0}%" : " {0}%", more);
}

void UIBattleHUD::ShowDrag(const Pick& hit) {
    const PlayerController& dragged = *unitOf(pickingObject.get());
    const bool attacks = isMonster(hit.object);
    // A hero who is dragged back onto himself gets no order.
    const bool isOther = isHero(hit.object) && hit.object != pickingObject.get();
    const bool helps = isOther && waitsForFriend(*unitOf(hit.object)), heals = isOther && (helps || dragged.bHealer());
    const auto heroes = attacks ? strikersOf(Led()) : Led();
    PlayerController& hero = *heroes.front();
    const bool brings = std::ranges::any_of(heroes, [](auto* hero) { return hero->Has(EffectType::Bomb); });
    if (brings && attacks) ShowThinkBox("Text_Battle_OrderBring", enemyColor);
    else if (attacks)
        ShowThinkBox("Text_Battle_OrderAttack", enemyColor,
                     heroes.size() > 1 ? "" : worthOf(hero, *unitOf(hit.object)));
    else if (heals) ShowThinkBox(helps ? "Text_Battle_OrderHelp" : "Text_Battle_OrderHeal", heroColor);
    else if (hit.point && !hit.object) ShowThinkBox("Text_Battle_OrderGo", placeColor);
    else HideThinkBox();
    SetTargetMarker(attacks ? attackTargetMarker : heals ? healTargetMarker : dragTargetMarker);
    SetTargetLine(attacks ? attackTargetLine : heals ? healTargetLine : dragTargetLine);
    MarkTarget(attacks || heals ? hit.object : nullptr);
    const Vector3 place = attacks || heals ? hit.object->transform().position()
                                           : hit.point.value_or(hero.LandPosition()) + Vector3{0, 0.01f, 0};
    if (Object* marker = TargetMarker()) marker->transform().setPosition(place);
    ShowWays(heroes);
    UpdateTargetLine(TargetLine(), &hero.object(), hit.object);
}

// Highlights the unit that the finger points at, and replaces its ring by the mark of the order. Null: nobody.
void UIBattleHUD::MarkTarget(Object* target) {
    if (lastTargetObject.get() == target) return;
    lastTargetObject = target;
    const auto targets = choiceTargets;
    SetChoiceMaterial(true, &targets);
    PlayerController* unit = unitOf(target);
    if (!unit) return;
    setShown(unit->Marker, false);
    setShown(unit->floorCondition, false);
    BringOut(*target);
}

// ---- Giving the order ----

// Leaves a copy of the mark at a unit. Particles grow with their object, so their size is divided by its scale.
static Object& leaveMark(const Object& source, Object& under, float scale, float size) {
    Object& mark = clone(source, under);
    mark.transform().setLocalScale(source.transform().localScale() * scale);
    for (auto* particles : mark.allBelow<ParticleSystem>(Hidden::Include)) particles->startSize = size / scale;
    mark.show();
    return mark;
}

// Returns where one of the heroes will stand, near the point. The point itself may be in a wall, or about to be struck.
static Vector3 goalNear(const std::vector<PlayerController*>& heroes, Vector3 point) {
    std::optional<Vector3> nearest;
    for (const PlayerController* hero : heroes) {
        const auto* order = hero->object().component<StandingOrder>();
        const auto goal = order ? order->Goal() : std::nullopt;
        if (goal && (!nearest || distance(*goal, point) < distance(*nearest, point))) nearest = goal;
    }
    return nearest.value_or(point);
}

void UIBattleHUD::GiveOrder(const std::vector<PlayerController*>& heroes, const Pick& hit) {
    for (PlayerController* hero : heroes) hero->object().send("OnMove");
    if (isMonster(hit.object)) {
        const float radius = unitOf(hit.object)->move_radius();
        if (monsterMarkerPrefab) leaveMark(*monsterMarkerPrefab, *hit.object, radius, 2 * radius);
        sendTo(heroes, *hit.object);
    } else if (isHero(hit.object)) {
        const PlayerController& friendly = *unitOf(hit.object);
        const bool isAwaited = waitsForFriend(friendly);
        const auto helper = std::ranges::find_if(heroes, [&](const PlayerController* hero) {
            return hero != &friendly && (hero->bHealer() || isAwaited);
        });
        if (helper == heroes.end()) return;
        if (playerMakerPrefab) {
            const float radius = friendly.skinCollider ? friendly.skinCollider->radius : friendly.move_radius();
            Object& mark = leaveMark(*playerMakerPrefab, *hit.object, 1, 2 * radius);
            for (auto* renderer : mark.allBelow<ObjectRenderer>())
                if (Material* material = renderer->ownMaterial()) material->setColor({0, 1, 1, 1});
        }
        if (isAwaited) sendTo(**helper, friendly.LandPosition());
        else sendTo(**helper, *hit.object);
    } else if (hit.point) {
        sendTo(heroes, *hit.point);
        if (locationMarker) locationMarker->destroy();
        if (locationMarkerPrefab) {
            const Transform& usual = locationMarkerPrefab->transform();
            const Vector3 goal = goalNear(heroes, *hit.point);
            locationMarker = clone(*locationMarkerPrefab, goal + usual.localPosition(), usual.localRotation());
            locationMarker->show();
        }
    } else return;
    EndGroup();
}

// ---- Marker and line ----

Object* UIBattleHUD::TargetMarker() const { return targetMarker ? targetMarker.get() : dragTargetMarker.get(); }
Object* UIBattleHUD::TargetLine() const { return targetLine ? targetLine.get() : dragTargetLine.get(); }

void UIBattleHUD::SetTargetMarker(const Ref<Object>& marker) {
    if (marker.get() == TargetMarker()) return;
    if (Object* old = TargetMarker()) old->hide();
    targetMarker = marker;
    if (Object* now = TargetMarker()) now->show(bShowTargetMarker);
}

void UIBattleHUD::SetTargetLine(const Ref<Object>& line) {
    if (line.get() == TargetLine()) return;
    if (Object* old = TargetLine()) old->hide();
    targetLine = line;
    if (Object* now = TargetLine()) now->show(bShowTargetMarker);
}

void UIBattleHUD::ShowTargetMarker(bool bEnable) {
    bShowTargetMarker = bEnable;
    if (Object* line = TargetLine()) line->show(bEnable);
    if (Object* marker = TargetMarker()) marker->show(bEnable);
}

void UIBattleHUD::UpdateTargetLine(Object* targetObject, Object* ownerObject, Object* /*pickObject*/) {
    Object* marker = TargetMarker();
    if (!targetObject || !ownerObject || !marker) return;
    const Vector3 from = ownerObject->transform().position(), to = marker->transform().position();
    const Quaternion back = Quaternion::looking(from - to);
    Transform& line = targetObject->transform();
    const Object* parent = targetObject->parent();
    const float parentScale = parent ? parent->transform().scale().y : 1;
    const Vector3 usual = line.localScale();
    const Vector3 size{usual.x, std::max(distance(from, to), 0.01f) / parentScale, usual.z};
    line.setPosition(from + (to - from) / 2 + Vector3{0, 0.001f, 0});
    line.setLocalScale(size);
    line.setRotation(back * Quaternion::euler(90, 0, 0));
    auto* renderer = targetObject->below<ObjectRenderer>(Hidden::Include);
    if (Material* material = renderer ? renderer->ownMaterial() : nullptr) {
        const float scale = material->textureScale("_MainTex").x;
        material->setTextureScale("_MainTex", {scale, scale * size.y / size.x});
    }
    marker->transform().setRotation(back * Quaternion::euler(90, 180, 0));
}

// ---- How units look while the player chooses ----

// Highlights a unit: its outline is golden if it is the enemy who strikes next, and otherwise white. Units in front of
// it become half transparent. In a crowd, this shows to whom a sign belongs.
void UIBattleHUD::BringOut(Object& object) {
    const PlayerController* unit = unitOf(&object);
    const Camera* camera = Camera::main();
    if (!unit || !camera || !CharacterAlphaShader || !CharacterOutlineShader || unit->heroChoiceNotApply) return;
    const bool strikes = isMonster(&object) && !isAiming && !pickingObject && urgent == unit;
    looks.Outline(object, *CharacterOutlineShader, strikes ? enemyColor : Color());
    for (PlayerController* hider : hidersOf(*camera, *unit)) {
        Object& other = hider->object();
        const bool isMeant = &other == CurrentSkillObject.get() || &other == pickingObject.get() ||
                             std::ranges::find(broughtOut, &other, &Ref<Object>::get) != broughtOut.end();
        // The player wants to see how his own heroes are, so they stay solid in front of an enemy.
        const bool isOwn = isHero(&other) && !isHero(&object) && !pickingObject;
        if (isMeant || isOwn || hider->heroChoiceNotApply || hider->Boss) continue;
        // A fainter unit would look as if something had happened to it.
        looks.SeeThrough(other, *CharacterAlphaShader, hiderColor.withAlpha(0.75f));
    }
}

void UIBattleHUD::Seek(Object& hero, Object& sign) {
    soughtHero = hero;
    soughtBy = sign;
}

Object* UIBattleHUD::Sought() const { return soughtBy && soughtBy->isActive() ? soughtHero.get() : nullptr; }

PlayerController* UIBattleHUD::SoughtUnder(Vector2 point, const std::vector<PlayerController*>& units) const {
    std::vector<PlayerController*> sought;
    for (Object* object : {Sought(), soughtFoe.get()})
        if (PlayerController* unit = unitOf(object); std::ranges::find(units, unit) != units.end())
            sought.push_back(unit);
    const Camera* camera = Camera::main();
    return camera && !sought.empty() ? targetUnder(*camera, point, sought, 0) : nullptr;
}

// Highlights whom the player has to find in a crowd: the group, and units that the tutorial marks, or else the enemy
// who strikes next.
void UIBattleHUD::BringOutSought() {
    constexpr double often = 0.25; // seconds until the units in front are looked for again
    if (bPickDragModeValue) return; // the marked enemy stays the same, even if his mark disappears during the drag
    std::vector<Ref<Object>> sought = group;
    if (Object* hero = Sought(); isAlive(hero) && !HasGroup()) sought.emplace_back(*hero);
    soughtFoe = nullptr;
    for (const Object& mark : objectsWithTag("TutorialObject")) {
        Object* unit = mark.parent();
        if (!isAlive(unit)) continue;
        sought.emplace_back(*unit);
        if (isMonster(unit)) soughtFoe = *unit;
    }
    const bool isGuided = !sought.empty();
    const bool strikes = urgent && isMonster(&urgent->object()) && !urgent->Boss && isOverHead(*urgent);
    if (!isGuided && strikes) sought.emplace_back(urgent->object());
    const bool isLate = !isGuided && !sought.empty() && realTime() > broughtOutAt + often;
    if (isAiming || pickingObject || (!isLate && sought == broughtOut)) return;
    looks.End();
    broughtOut = sought;
    broughtOutAt = realTime();
    for (auto& unit : sought) BringOut(*unit);
}

void UIBattleHUD::SetChoiceMaterial(bool bEnable, const std::vector<Ref<Object>>* targets) {
    looks.End();
    choiceTargets.clear();
    const Object* caster = CurrentSkillObject.get();
    auto outline = [&](PlayerController& unit, Color color) {
        if (CharacterOutlineShader && !unit.heroChoiceNotApply)
            looks.Outline(unit.object(), *CharacterOutlineShader, color);
    };
    auto seeThrough = [&](PlayerController& unit) {
        if (CharacterAlphaShader && !unit.heroChoiceNotApply)
            looks.SeeThrough(unit.object(), *CharacterAlphaShader, hiderColor);
    };
    auto showOverlays = [](const PlayerController& unit, bool on) {
        setShown(unit.Marker, on);
        setShown(unit.floorCondition, on);
    };
    auto look = [&](PlayerController& unit) {
        if (auto* icons = unit.object().below<EffectCharacterState>(Hidden::Include))
            icons->object().show(!bEnable); // the portraits would cover these icons
        if (unit.IsDead() && bEnable && caster) looks.Darken(unit.object(), fallenColor);
        if (unit.IsDead() || unit.IsInvisible()) return;
        Object& object = unit.object();
        const Color color = isHero(&object) ? heroColor : enemyColor;
        if (!bEnable) {
            showOverlays(unit, true);
        } else if (!targets) {
            if (isHero(&object)) seeThrough(unit);
            else outline(unit, enemyColor);
        } else {
            const bool isTarget = std::ranges::any_of(*targets, [&](auto& target) { return target.get() == &object; });
            showOverlays(unit, isTarget);
            if (isTarget) choiceTargets.emplace_back(object);
            if (&object == caster || &object == pickingObject.get() || IsMarked(&object)) outline(unit, Color());
            else if (isTarget) outline(unit, color);
            else seeThrough(unit);
        }
    };
    eachUnit(names::Player, look);
    eachUnit(names::Monster, look);
}

// ---- The camera ----

bool UIBattleHUD::IsFreeCam() const { return Settings::integer("freecam", 0) == 1; }

void UIBattleHUD::EndCameraInput() {
    if (std::exchange(bCameraInput, false)) setShown(DragRect, false);
    isBoxDrawn = false;
    firstCameraInput = lastCameraInput = {};
}

void UIBattleHUD::UpdateCameraInput() {
    Battle* battle = Battle::Current();
    const bool hasRect = DragRect && !IsFreeCam();
    if (!getMouseButton()) return EndCameraInput();
    const Vector3 pointer = getMousePosition();
    auto slowDown = [&] {
        if (battle && battle->IsPlaying()) battle->SetSlomo(0.2f, 0.1f, false);
    };
    if (!bCameraInput) {
        if (bPressOnWidget) return;
        const bool wasDown = lastCameraInput != Vector3();
        const bool isFlick = IsFreeCam() && distance(lastCameraInput, pointer) > dragBegins;
        bCameraInput = wasDown && (hasRect || isFlick);
        if (!wasDown) firstCameraInput = pointer;
        lastCameraInput = pointer;
    }
    if (!bCameraInput) return;
    if (IsFreeCam()) {
        if (Camera* camera = Camera::main())
            camera->object().send("CameraControl", pointer - lastCameraInput, Receiver::Required);
        slowDown();
    } else if (hasRect) {
        const float unit = UIRoot::pixelsFor(object());
        const Rect box = boxOf(firstCameraInput, pointer);
        const Vector2 half = UIRoot::sizeFor(object()) / 2;
        DragRect->width = static_cast<int>(box.width / unit);
        DragRect->height = static_cast<int>(box.height / unit);
        DragRect->transform().setLocalPosition({box.x / unit - half.x, box.y / unit - half.y, 0});
        isBoxDrawn |= distance(firstCameraInput, pointer) > boxBegins * unit && !pickingObject;
        DragRect->object().show(isBoxDrawn);
        if (isBoxDrawn) {
            ChooseIn(box);
            if (!HasGroup()) slowDown(); // with a group, time nearly stands still anyway
        }
    }
    lastCameraInput = pointer;
}

} // namespace game
