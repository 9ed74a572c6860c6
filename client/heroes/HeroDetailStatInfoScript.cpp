#include "client/heroes/HeroDetailStatInfoScript.h"

namespace game {

void HeroDetailStatInfoScript::OnOpen() {}
void HeroDetailStatInfoScript::OnSeletedHeroID(int64_t) {}

REGISTER(HeroDetailStatInfoScript, Component) { OPERATIONS(OnOpen); }

} // namespace game
