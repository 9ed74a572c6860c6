#include "client/battle_view/SkillEffect_Bomb.h"

#include <algorithm>

#include "engine/core/Object.h"

namespace game {

void SkillEffect_Bomb::SetDuration(float seconds) {
    cancelCalls("ShowCounter");
    if (seconds > CountTime && CounterObject) CounterObject->hide();
    if (seconds > CountTime) callLater("ShowCounter", seconds - CountTime);
    else ShowCounter();
}

void SkillEffect_Bomb::ShowCounter() {
    if (CounterObject) CounterObject->show();
}

REGISTER(SkillEffect_Bomb, Component) {
    FIELDS(CounterObject, CountTime);
    OPERATIONS(SetDuration, ShowCounter);
}

} // namespace game
