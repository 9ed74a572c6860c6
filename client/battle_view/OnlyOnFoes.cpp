#include "client/battle_view/OnlyOnFoes.h"

#include "client/battle/Units.h"
#include "engine/core/Object.h"

namespace game {

void OnlyOnFoes::SetTarget(Object* unit) { object().show(unit && unit->tag() == names::Monster); }

REGISTER(OnlyOnFoes, Component) { OPERATIONS(SetTarget); }

} // namespace game
