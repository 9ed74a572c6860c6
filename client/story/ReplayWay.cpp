// The way to the stories that the player has seen. It leads over the player's own panel.
#include "client/lobby/LobbyWay.h"

namespace game {

static void OpenScenarioReplay(WorldMapScript& lobby) {
    WorldMapScript::currentMenu = ECurrentMenu::Town; // both panels lie over it
    lobby.OpenMyInfoPopup();
    if (Object* panel = lobby.MadePanel("MyInfoPanel")) panel->send("OnScenarioReplay");
}

static const LobbyWay replay({.open = {"OpenScenarioReplay", OpenScenarioReplay},
                              .menu = ECurrentMenu::ScenarioReplay,
                              .townFirst = true});

} // namespace game
