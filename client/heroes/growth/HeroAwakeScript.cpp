#include "client/heroes/growth/HeroAwakeScript.h"

#include "client/heroes/WorldInventoryScript.h"
#include "client/records/CharacterInformation.h"

namespace game {

void HeroAwakeScript::Initialize(const Shared<CharacterInformation>&) {}

REGISTER(HeroAwakeScript, Component) { FIELDS(invScript); }

} // namespace game
