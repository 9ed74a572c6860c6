#include "client/shop/CrystalOffer.h"

#include "client/lobby/LobbyWay.h"
#include "client/model/CrystalShop.h"
#include "client/model/Tutorial.h"
#include "client/ui/MessageBox.h"

namespace game {

// Whether the shop's page that sells crystals can be opened now: only in the lobby, and not by beginners.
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
