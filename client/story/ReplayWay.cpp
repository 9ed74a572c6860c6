// The lobby's entry for the list of stories that the player has seen.
#include "client/lobby/LobbyWay.h"
#include "client/ui/UtilPanels.h"

namespace game {

static void OpenScenarioReplay(WorldMapScript& lobby) {
    WorldMapScript::currentMenu = ECurrentMenu::Town; // the list is only a pop-up over the town
    if (lobby.IsThere("ScenarioReplayPanel")) UtilFunctions::CreateScenarioReplayPanel();
}

static const LobbyWay replay({.open = {"OpenScenarioReplay", OpenScenarioReplay},
                              .menu = ECurrentMenu::ScenarioReplay,
                              .townFirst = true});

} // namespace game
