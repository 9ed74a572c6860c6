#include "client/battle_view/GameInsideAnimParam.h"

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "engine/motion/Animator.h"

namespace game {

void GameInsideAnimParam::Set(float value) {
    if (auto* animator = object().component<Animator>()) animator->set(Name(ParamName), value);
}

static bool walksIn(std::string_view state) { return state == "BackToStart" || state == "FirstGoInside"; }

void GameInsideAnimParam::onStarted() {
    if (!Battle::Current() || object().tag() == Name("Untagged") || object().tag() == Name()) Set(InsideValue);
}

void GameInsideAnimParam::OnStateChange(const std::string& state) {
    const auto* unit = unitOf(&object());
    if (!Battle::Current() || !unit || object().tag() == Name()) return;
    if (walksIn(unit->PrevStateName())) Set(EndValue);
    if (walksIn(state)) Set(InsideValue);
}

REGISTER(GameInsideAnimParam, Component) {
    FIELDS(ParamName, InsideValue, EndValue);
    OPERATIONS(OnStateChange);
}

} // namespace game
