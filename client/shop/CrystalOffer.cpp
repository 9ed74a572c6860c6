#include "client/shop/CrystalOffer.h"

#include "client/lobby/LobbyWay.h"
#include "client/model/CrystalShop.h"
#include "client/model/Tutorial.h"
#include "client/ui/MessageBox.h"

namespace game {

// Whether the player can get to the shop's page with crystals. TellLobby opens it only in the lobby, and for beginners
// all pages but the summons are locked.
static bool isCrystalPageOpen() {
    return UtilFunctions::GetWorldMapScript() && !Tutorial::IsLock(Tutorial::LOCK_CATEGORY::ETC);
}

Task<> offerCrystals(std::string question, std::function<void()> leave, std::string notice) {
    if (!isCrystalPageOpen()) co_return co_await MessageBox::Tell(notice);
    if (!co_await MessageBox::Confirm(question)) co_return;
    if (leave) leave();
    TellLobby("OpenCrystalShop", CrystalShopPage{OpendCondition::ETC, OpenPageType::CRYSTAL});
}

} // namespace game
