// The way to the stories that the player has seen.
#include "client/lobby/LobbyWay.h"
#include "client/ui/UtilPanels.h"

namespace game {

static void OpenScenarioReplay(WorldMapScript& lobby) {
    WorldMapScript::currentMenu = ECurrentMenu::Town; // the panel lies over it
    if (lobby.IsThere("ScenarioReplayPanel")) UtilFunctions::CreateScenarioReplayPanel();
}

static const LobbyWay replay({.open = {"OpenScenarioReplay", OpenScenarioReplay},
                              .menu = ECurrentMenu::ScenarioReplay,
                              .townFirst = true});

} // namespace game
