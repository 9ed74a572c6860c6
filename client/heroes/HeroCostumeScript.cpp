#include "client/heroes/HeroCostumeScript.h"

#include "client/heroes/WorldInventoryScript.h"
#include "engine/core/Object.h"
#include "client/records/CharacterInformation.h"

namespace game {

void HeroCostumeScript::Initialize(const Shared<CharacterInformation>&) {}
bool HeroCostumeScript::CHANGE_COSTUME() const { return false; }
void HeroCostumeScript::ClearCostume() {}
void HeroCostumeScript::OnClose() { object().hide(); }

REGISTER(HeroCostumeScript, Component) {
    FIELDS(invScript);
    OPERATIONS(OnClose);
}

} // namespace game
