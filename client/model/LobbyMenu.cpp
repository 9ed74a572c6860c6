#include "client/model/LobbyMenu.h"

#include "client/model/BattleKind.h"

namespace game {

void LobbyMenu::SetWorldMapForDungeon(WORLD_TYPE world) {
    const ECurrentMenu menu = kindOf(world).menu;
    if (menu != ECurrentMenu::NONE) current = menu;
}

} // namespace game
