#include "client/data/GameDataTable.h"
#include "client/data/Shop.h"
#include "client/emulation/UserDataManagerStandalone.h"

namespace game {

Task<> UserDataManagerStandalone::GetCostumeInformation() {
    co_await WaitForRandom();
    for (auto& offer : GameDataTable::Instance().GetShopCostumeDatas()) {
        costumeInfos->push_back(make<CostumeInformation>());
        costumeInfos->back()->cnum = offer->id;
    }
}

Task<> UserDataManagerStandalone::RequestChangeCostumeState(int64_t target, CostumeState costumeState) {
    return NotEmulated("RequestChangeCostumeState");
}

Task<> UserDataManagerStandalone::RequestEquipCostume(int64_t target, int costumeID) {
    return NotEmulated("RequestEquipCostume");
}

Task<> UserDataManagerStandalone::GetFavoriteHeroes() {
    co_await WaitForRandom();
    if (!heroFavorites) heroFavorites.emplace(3);
}

Task<> UserDataManagerStandalone::EditFavoriteHeroes(int slotIndex, std::vector<int64_t> favoriteHeroes,
                                                     Callback<bool> response) {
    return NotEmulated("EditFavoriteHeroes");
}

Task<> UserDataManagerStandalone::UnlockFavoriteSlot(int slotIndex, Callback<bool> response) {
    return NotEmulated("UnlockFavoriteSlot");
}

} // namespace game
