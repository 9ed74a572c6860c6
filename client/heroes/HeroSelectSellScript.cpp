#include "client/heroes/HeroSelectSellScript.h"

#include "client/heroes/WorldInventoryScript.h"
#include "client/records/CharacterInformation.h"

namespace game {

void HeroSelectSellScript::Initialize() {}
void HeroSelectSellScript::DataInput(const Shared<CharacterInformation>&, int, int) {}
void HeroSelectSellScript::Clear() {}

REGISTER(HeroSelectSellScript, Component) { FIELDS(heroInventoryScript); }

} // namespace game
