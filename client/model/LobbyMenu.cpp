#include "client/model/LobbyMenu.h"

#include "client/model/BattleKind.h"
#include "client/model/PlayerSession.h"
#include "engine/core/World.h"

namespace game {

void LobbyMenu::SetWorldMapForDungeon(WORLD_TYPE world) {
    const ECurrentMenu menu = kindOf(world).menu;
    if (menu != ECurrentMenu::NONE) current = menu;
}

// A logout does not reset `current`, since the lobby is still open at that time. The title screen resets it later.
static const SessionState forgets(LobbyMenu::questCategory, LobbyMenu::CHANGE_COSTUME);
[[maybe_unused]] static const bool resets = (World::addReset([] { LobbyMenu::current = ECurrentMenu::Town; }), true);

} // namespace game
