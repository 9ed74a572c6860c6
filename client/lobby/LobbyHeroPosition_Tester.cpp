#include "client/lobby/LobbyHeroPosition_Tester.h"

#include "client/battle_view/SetupEnvironmentMaterial.h"
#include "client/lobby/LobbyHeroPositionManager.h"
#include "engine/core/World.h"

namespace game {

void LobbyHeroPosition_Tester::onEnabled() {
    for (auto& hero : tempHeroes)
        if (hero) hero->destroy();
    tempHeroes.clear();
    for (auto& source : heroes) {
        if (!source) continue;
        Object& hero = clone(*source, object()); // a child of this object, destroyed together with it
        hero.need<SetupEnvironmentMaterial>();
        tempHeroes.emplace_back(hero);
    }
    auto* manager = object().component<LobbyHeroPositionManager>();
    if (!manager) return;
    manager->SetHeroes(tempHeroes);
    manager->Setup();
}

REGISTER(LobbyHeroPosition_Tester, Component) { FIELDS(heroes); }

} // namespace game
