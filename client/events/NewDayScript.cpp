#include "client/events/NewDayScript.h"

#include "client/lobby/WorldMapScript.h"

namespace game {

void NewDayScript::onFrame() {
    const WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    const bool isOwnTown = lobby && lobby->IsReady() && !LobbyMenu::bVisitOtherUserMode;
    if (isOwnTown && hour.HasChanged()) start(Begin());
}

Task<> NewDayScript::Begin() {
    WorldMapScript& lobby = *UtilFunctions::GetWorldMapScript(); // it is above this component, and ends with it
    constexpr bool showsRefusals = false; // nobody may be playing
    co_await lobby.RenewPlayer(showsRefusals);
    lobby.UpdateDailyQuestClearStatus();
    if (day.HasChanged()) lobby.start(lobby.CheckArrival());
}

REGISTER(NewDayScript, Component) {}

} // namespace game
