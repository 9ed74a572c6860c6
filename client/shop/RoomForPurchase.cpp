#include "client/shop/RoomForPurchase.h"

#include "client/lobby/LobbyWay.h"
#include "client/ui/MakeRoom.h"
#include "client/ui/UISoundManager.h"
#include "client/ui/UtilPanels.h"

namespace game {

Task<bool> offerToMakeRoom(SLOT_TYPE full) {
    const bool isInLobby = UtilFunctions::GetWorldMapScript(); // otherwise the shop lies over a battle's result screen
    if (!co_await wantsToMakeRoom(full, isInLobby) || !TellLobby("CloseSummonHeroToInventroy", full)) co_return false;
    UISoundManager::PlaySound(UISoundManager::UISOUNDKEY::UI_ShopUIOnOff);
    co_return true;
}

} // namespace game
