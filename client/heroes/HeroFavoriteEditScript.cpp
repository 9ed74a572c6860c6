#include "client/heroes/HeroFavoriteEditScript.h"

#include "client/heroes/WorldInventoryScript.h"

namespace game {

void HeroFavoriteEditScript::Initialize() {}
void HeroFavoriteEditScript::OnHeroFromInventory(int64_t) {}

REGISTER(HeroFavoriteEditScript, Component) { FIELDS(heroInventoryScript); }

} // namespace game
