#include "client/net/UserDataManagerNetwork.h"
#include "engine/base/Log.h"

namespace game {

Task<> UserDataManagerNetwork::GetCostumeInformation() {
    log::error("[GetCostumeInformation] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::RequestChangeCostumeState(int64_t target, CostumeState costumeState) {
    log::error("[RequestChangeCostumeState] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::RequestEquipCostume(int64_t target, int costumeID) {
    log::error("[RequestEquipCostume] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetFavoriteHeroes() {
    log::error("[GetFavoriteHeroes] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::EditFavoriteHeroes(int slotIndex, std::vector<int64_t> favoriteHeroes,
                                                  Callback<bool> response) {
    log::error("[EditFavoriteHeroes] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::UnlockFavoriteSlot(int slotIndex, Callback<bool> response) {
    log::error("[UnlockFavoriteSlot] not built yet");
    co_return;
}

} // namespace game
