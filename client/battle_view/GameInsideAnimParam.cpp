#include "client/battle_view/GameInsideAnimParam.h"

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "engine/motion/Animator.h"

namespace game {

void GameInsideAnimParam::Set(float value) {
    if (auto* animator = object().component<Animator>()) animator->set(Name(ParamName), value);
}

static bool walksIn(Name state) { return state == "BackToStart" || state == "FirstGoInside"; }

static bool isInFight(const Object& unit) {
    return Battle::Current() && unit.tag() != Name() && unit.tag() != Name("Untagged");
}

void GameInsideAnimParam::onStarted() {
    if (!isInFight(object())) Set(InsideValue);
}

void GameInsideAnimParam::OnStateChange(const std::string& state) {
    const auto* unit = unitOf(&object());
    if (!unit || !isInFight(object())) return;
    if (walksIn(unit->PrevStateName())) Set(EndValue);
    if (walksIn(state)) Set(InsideValue);
}

REGISTER(GameInsideAnimParam, Component) {
    FIELDS(ParamName, InsideValue, EndValue);
    OPERATIONS(OnStateChange);
}

} // namespace game
