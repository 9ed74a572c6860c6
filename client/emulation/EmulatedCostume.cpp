#include "client/data/GameDataTable.h"
#include "client/data/Shop.h"
#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/CharacterInformation.h"

namespace game {

Request<> UserDataManagerStandalone::GetCostumeInformation() {
    co_await WaitForRandom();
    for (auto& offer : GameDataTable::Instance().GetShopCostumeDatas()) {
        costumeInfos->push_back(make<CostumeInformation>());
        costumeInfos->back()->cnum = offer->id;
    }
}

Request<> UserDataManagerStandalone::RequestChangeCostumeState(int64_t target, CostumeState costumeState) {
    co_await NotEmulated("RequestChangeCostumeState");
}

Request<> UserDataManagerStandalone::RequestEquipCostume(int64_t target, int costumeID) {
    co_await NotEmulated("RequestEquipCostume");
}

Request<> UserDataManagerStandalone::GetFavoriteHeroes() {
    co_await WaitForRandom();
    if (!heroFavorites) heroFavorites.emplace(3);
}

Request<bool> UserDataManagerStandalone::EditFavoriteHeroes(int slotIndex, std::vector<int64_t> favoriteHeroes,
                                                            Callback<bool> response) {
    co_await NotEmulated("EditFavoriteHeroes");
}

Request<bool> UserDataManagerStandalone::UnlockFavoriteSlot(int slotIndex, Callback<bool> response) {
    co_await NotEmulated("UnlockFavoriteSlot");
}

} // namespace game
