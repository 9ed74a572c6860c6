#include "client/events/NewDayScript.h"

#include "client/lobby/WorldMapScript.h"
#include "client/model/requests/QuestRequests.h"

namespace game {

void NewDayScript::onFrame() {
    const WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    if (lobby && lobby->IsReady() && day.HasChanged()) start(Begin());
}

Task<> NewDayScript::Begin() {
    co_await UserDataManager::Instance->quests().GetQuestInfo();
    WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    if (!lobby) co_return;
    lobby->UpdateDailyQuestClearStatus();
    lobby->UpdateNotifies();
    lobby->start(lobby->CheckArrival());
}

REGISTER(NewDayScript, Component) {}

} // namespace game
