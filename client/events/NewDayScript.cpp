#include "client/events/NewDayScript.h"

#include "client/lobby/WorldMapScript.h"

namespace game {

void NewDayScript::onFrame() {
    const WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    const bool isOwnTown = lobby && lobby->IsReady() && !LobbyMenu::bVisitOtherUserMode;
    if (isOwnTown && hour.HasChanged()) start(Begin());
}

Task<> NewDayScript::Begin() {
    WorldMapScript& lobby = *UtilFunctions::GetWorldMapScript(); // this component is a part of it
    constexpr bool showsRefusals = false; // no messages, since perhaps nobody is playing
    co_await lobby.RenewPlayer(showsRefusals);
    lobby.UpdateDailyQuestClearStatus();
    if (day.HasChanged()) lobby.start(lobby.CheckArrival());
}

REGISTER(NewDayScript, Component) {}

} // namespace game
