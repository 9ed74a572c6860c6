#include "client/events/NewDayScript.h"

#include "client/lobby/WorldMapScript.h"

namespace game {

void NewDayScript::onFrame() {
    const WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    const bool isOwnTown = lobby && lobby->IsReady() && !LobbyMenu::bVisitOtherUserMode;
    if (isOwnTown && hour.HasChanged()) start(Begin());
}

Task<> NewDayScript::Begin() {
    WorldMapScript& lobby = *UtilFunctions::GetWorldMapScript(); // not null: this component belongs to the lobby
    constexpr bool showsRefusals = false; // the player has not asked for the update, so its errors are not shown
    co_await lobby.RenewPlayer(showsRefusals);
    lobby.UpdateDailyQuestClearStatus();
    if (day.HasChanged()) lobby.start(lobby.CheckArrival());
}

REGISTER(NewDayScript, Component) {}

} // namespace game
