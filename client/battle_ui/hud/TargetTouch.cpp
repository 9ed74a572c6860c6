#include "client/battle_ui/hud/TargetTouch.h"

#include <algorithm>
#include <utility>

#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/dangers/SkillHarm.h"
#include "client/battle/orders/MeantTarget.h"
#include "client/battle_ui/hud/FigureUnder.h"
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "engine/core/Time.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Touches.h"
#include "engine/widgets/UIRoot.h"

namespace game {

void TargetTouch::Offer(std::vector<Ref<Object>> units) {
    candidates = std::move(units);
    hud.SetChoiceMaterial(true, &candidates);
}

void TargetTouch::LeaveOutFallen() {
    const auto isGone = [](auto& one) { return !one || (unitOf(one.get()) && unitOf(one.get())->IsDead()); };
    if (std::erase_if(candidates, isGone) == 0) return;
    const Ref<Object> unit = std::exchange(pointedAt, nullptr);
    hud.SetChoiceMaterial(true, &candidates);
    if (isAlive(unit)) PointAt(unit.get());
}

void TargetTouch::Update() {
    if (Input::pointerWentDown()) Begin();
    const float dragBegins = Gestures::boxBegins * UIRoot::pixelsFor(hud.object());
    if (state == State::MaybeDrag && distance(Input::pointer(), pressedAt) > dragBegins)
        hud.LetGestureGoFirst(pressedAt); // the player drags something instead of choosing a target
    Object* unit = state == State::None ? nullptr : UnitUnder(Input::pointer());
    if (state == State::None || !Input::pointerWentUp()) return PointAt(unit);
    state = State::None;
    PointAt(nullptr);
    if (unit) hud.SelectedSkillInteraction(*unit);
}

void TargetTouch::Begin() {
    // Touches are ignored for this many seconds after the choice of a target has opened, since the player may have
    // touched the skill's button twice.
    constexpr float reaction = 0.2f;
    // If the choice has opened by itself less than this many seconds ago, a drag chooses no target: the player began it
    // before he saw the choice.
    constexpr float surprise = 0.3f;
    state = State::None;
    pressedAt = Input::pointer();
    if (!hud.IsAiming()) return;
    const bool isOnUnit = UnitUnder(pressedAt);
    if (!isOnUnit && (hud.QueueHiddenSkill(pressedAt) || Touches::isOverWidget())) return;
    const double open = realTime() - hud.SkillInteractionStartTime;
    if (!hud.aim->hasOpenedItself && open <= reaction) return;
    // If the choice has opened by itself, a drag that begins on the ground never chooses a target: the player goes on
    // with what he was doing.
    const bool maybeDrag = hud.aim->hasOpenedItself && (open <= surprise || !isOnUnit);
    state = maybeDrag ? State::MaybeDrag : State::Choosing;
}

void TargetTouch::End() {
    PointAt(nullptr);
    candidates.clear();
    state = State::None;
}

// Returns the unit that a touch at this point would choose, or null. Portraits come first: they lie above all figures.
Object* TargetTouch::UnitUnder(Vector2 point) const {
    const Object* touched = Touches::at(point);
    for (auto& [unit, entry] : hud.portraits) {
        if (entry->bDestroy || !entry->delegateFunc || !entry->portrait) continue;
        const bool isHidden = touched && !touched->isBelow(*entry->portrait);
        if (!isHidden && UIBattleHUD::IsPartUnder(entry->portrait->find("Badge"), point)) return unit.get();
    }
    const Camera* camera = Camera::main();
    const Skill* skill = hud.CurrentSkillInteractionObject();
    if (!camera || !skill || touched) return nullptr;
    PlayerController* unit = targetUnder(*camera, point, choiceFor(*skill));
    return unit ? &unit->object() : nullptr;
}

// ---- What the player sees ----

// Returns the candidates whom the skill would strike if it were aimed at the chosen unit.
static std::vector<Ref<Object>> struckBy(const Skill* skill, Object& chosen, std::vector<Ref<Object>> candidates) {
    if (!skill || !canAim(*skill)) return {Ref<Object>(chosen)};
    std::erase_if(candidates, [&](auto& unit) {
        return !isAlive(unit) || !wouldStrike(*skill, *unitOf(unit.get()), *unitOf(&chosen));
    });
    return candidates;
}

void TargetTouch::PointAt(Object* unit) {
    if (pointedAt.get() == unit) return;
    pointedAt = unit;
    struckWith.clear();
    if (unit) struckWith = struckBy(hud.CurrentSkillInteractionObject(), *unit, candidates);
    for (auto& [owner, entry] : hud.portraits)
        if (Object* face = entry->portrait ? entry->portrait->find("Badge") : nullptr) {
            face->transform().setLocalScale(Vector3::one() * (owner.get() == unit ? 1.2f : 1));
            setShown(Ref<Object>(face->find("Rim")), owner.get() == unit);
        }
    if (!hud.IsAiming()) return;
    hud.SetChoiceMaterial(true, unit ? &struckWith : &candidates);
    if (unit) hud.BringOut(*unit);
    hud.choiceTargets = candidates; // the camera keeps these units in the picture
}

bool TargetTouch::IsLeftOut(const Object* unit) const {
    return pointedAt && std::ranges::find(struckWith, unit, &Ref<Object>::get) == struckWith.end();
}

} // namespace game
