#include "client/battle_ui/DamageMetorScript.h"

#include "engine/core/Object.h"
#include "engine/widgets/Label.h"

namespace game {

void DamageMetorScript::SetMetorType(Label*) {}
void DamageMetorScript::OnOpen() {}
void DamageMetorScript::OnClose() {}
void DamageMetorScript::onStarted() {}

REGISTER(DamageMetorScript, Component) {
    FIELDS(TotalSlot, Slots, SlotDots, DataTabelObject, Button);
    OPERATIONS(SetMetorType, OnOpen, OnClose);
}

} // namespace game
