// Selected heroes, the marks of their orders, and the camera. Gestures.h finds out what the finger means.
#include <algorithm>
#include <optional>
#include <utility>

#include "client/battle/Units.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/orders/StruckPlaces.h"
#include "client/battle/units/StatusRules.h"
#include "client/battle_ui/hud/FigureUnder.h"
#include "client/battle_ui/hud/SkillButton.h"
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "client/data/Elements.h"
#include "client/presentation/EffectCharacterState.h"
#include "client/presentation/UtilScene.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ObjectRenderer.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/input/Input.h"
#include "engine/motion/CapsuleCollider.h"
#include "engine/store/Settings.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/UIRoot.h"

namespace game {

// Colours of units, and of the texts about orders. Red is left out, since it marks the places that enemies will strike.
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

// Whether the player is giving orders, or has given one a moment ago. Then nothing may open below his finger, since he
// would touch it by mistake.
bool UIBattleHUD::IsGivingOrders(double since) const {
    constexpr double untilNext = 0.6; // real seconds after a touch in which another order may follow
    const bool hasNewGroup = HasGroup() && groupChosenAt > since;
    return Input::pointerIsDown() || WaitsForOrder() || hasNewGroup || realTime() - onWorldAt < untilNext;
}

bool UIBattleHUD::IsSteered() const {
    return Input::pointerIsDown() || Input::pointerWentUp() || IsAiming() || bPickDragModeValue || HasGroup();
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

// Only notes the touch: SkillButton::OnSubButton orders the cast.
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
        // The marker may still belong to a dead hero whom this hero has replaced.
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

// ---- Dragging a hero ----

static bool isSentToSafety(const PlayerController& hero) {
    const auto* order = hero.object().component<StandingOrder>();
    return order && order->IsOnTheWay() && !isInStruckPlace(hero, *order->Goal());
}

// Called when the player touches the icon of a running man, which warns of places that will be struck. Sends all heroes
// out of these places, except heroes who are already on their way to a safe place.
void UIBattleHUD::SendOutOfCircles() {
    auto heroes = Pointing::OwnHeroes();
    std::erase_if(heroes, [](const PlayerController* hero) { return !markedPlaceOf(*hero) || isSentToSafety(*hero); });
    for (PlayerController* hero : heroes) hero->object().send("OnMove");
    sendOut(heroes);
    sentOutAt = realTime();
    EndGroup();
}

void UIBattleHUD::UpdatePickupSelection() {
    if (Battle::ForceAutoMode()) return;
    if (!bPressOnWidget && (Input::pointerIsDown() || Input::pointerWentUp())) onWorldAt = realTime();
    gestures.Update();
}

void UIBattleHUD::EndPick() {
    pickingObject = nullptr;
    gestures.LetGo();
    SetPickDragMode(false);
    looks.End();
    broughtOut.clear();
    lastTargetObject = nullptr;
    ShowWays({});
    HideThinkBox();
    SetAllDestroyPortraits();
}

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

// Returns by how many percent the hero's element changes his damage to this enemy, for example " +25%", so that the
// player can choose the best hero. Empty: the element changes nothing, or the player hasn't been told of elements yet.
static std::string elementBonus(const PlayerController& hero, const PlayerController& foe) {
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
                     heroes.size() > 1 ? "" : elementBonus(hero, *unitOf(hit.object)));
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

// Highlights the unit to which the player would send a hero now. `target` is null if there is no such unit.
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

static Object& leaveMark(const Object& source, Object& under, float scale, float size) {
    Object& mark = clone(source, under);
    mark.transform().setLocalScale(source.transform().localScale() * scale);
    for (auto* particles : mark.allBelow<ParticleSystem>(Hidden::Include)) particles->startSize = size / scale;
    mark.show();
    return mark;
}

// Returns the goal of the hero who will come nearest to the point. The point itself may be out of reach, for example in
// a wall.
static Vector3 goalNear(const std::vector<PlayerController*>& heroes, Vector3 point) {
    std::optional<Vector3> nearest;
    for (const PlayerController* hero : heroes) {
        const auto* order = hero->object().component<StandingOrder>();
        const auto goal = order ? order->Goal() : std::nullopt;
        if (goal && (!nearest || distance(*goal, point) < distance(*nearest, point))) nearest = goal;
    }
    return nearest.value_or(point);
}

void UIBattleHUD::GiveOrder(const Pick& hit) {
    const auto heroes = Led();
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
// it become half transparent.
void UIBattleHUD::BringOut(Object& object) {
    const PlayerController* unit = unitOf(&object);
    const Camera* camera = Camera::main();
    if (!unit || !camera || !CharacterAlphaShader || !CharacterOutlineShader || unit->heroChoiceNotApply) return;
    const bool strikes = isMonster(&object) && !IsAiming() && !pickingObject && urgent == unit;
    looks.Outline(object, *CharacterOutlineShader, strikes ? enemyColor : Color());
    for (PlayerController* hider : hidersOf(*camera, *unit)) {
        Object& other = hider->object();
        const bool isMeant = &other == CurrentSkillObject() || &other == pickingObject.get() ||
                             std::ranges::find(broughtOut, &other, &Ref<Object>::get) != broughtOut.end();
        // The player wants to see how his own heroes are, so they stay solid in front of an enemy.
        const bool isOwn = isHero(&other) && !isHero(&object) && !pickingObject;
        if (isMeant || isOwn || hider->heroChoiceNotApply || hider->Boss) continue;
        // At a lower opacity, the player might think that the unit is disappearing.
        looks.SeeThrough(other, *CharacterAlphaShader, hiderColor.withAlpha(0.75f));
    }
}

// Highlights the chosen group and the units that the tutorial marks. If there are none, highlights the enemy who
// strikes next.
void UIBattleHUD::BringOutSought() {
    constexpr double often = 0.25; // real seconds between two searches for units that hide the highlighted unit
    if (bPickDragModeValue) return; // soughtFoe must not change during a drag
    std::vector<Ref<Object>> sought = group;
    if (Object* hero = pointing.Sought(); isAlive(hero) && !HasGroup()) sought.emplace_back(*hero);
    pointing.soughtFoe = nullptr;
    for (const Object& mark : objectsWithTag("TutorialObject")) {
        Object* unit = mark.parent();
        if (!isAlive(unit)) continue;
        sought.emplace_back(*unit);
        if (isMonster(unit)) pointing.soughtFoe = *unit;
    }
    const bool isGuided = !sought.empty();
    const bool strikes = urgent && isMonster(&urgent->object()) && !urgent->Boss && isOverHead(*urgent);
    if (!isGuided && strikes) sought.emplace_back(urgent->object());
    const bool isLate = !isGuided && !sought.empty() && realTime() > broughtOutAt + often;
    if (IsAiming() || pickingObject || (!isLate && sought == broughtOut)) return;
    looks.End();
    broughtOut = sought;
    broughtOutAt = realTime();
    for (auto& unit : sought) BringOut(*unit);
}

void UIBattleHUD::SetChoiceMaterial(bool bEnable, const std::vector<Ref<Object>>* targets) {
    looks.End();
    choiceTargets.clear();
    const Object* caster = CurrentSkillObject();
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
        constexpr float flick = 10; // pixels in one frame
        const bool isFlick = IsFreeCam() && distance(lastCameraInput, pointer) > flick;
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
        const Rect box = Rect{firstCameraInput.x, firstCameraInput.y}.around({pointer.x, pointer.y});
        const Vector2 half = UIRoot::sizeFor(object()) / 2;
        DragRect->width = static_cast<int>(box.width / unit);
        DragRect->height = static_cast<int>(box.height / unit);
        DragRect->transform().setLocalPosition({box.x / unit - half.x, box.y / unit - half.y, 0});
        isBoxDrawn |= distance(firstCameraInput, pointer) > Gestures::boxBegins * unit && !pickingObject;
        DragRect->object().show(isBoxDrawn);
        if (isBoxDrawn) {
            ChooseIn(box);
            if (!HasGroup()) slowDown(); // with a group, time nearly stands still anyway
        }
    }
    lastCameraInput = pointer;
}

} // namespace game
