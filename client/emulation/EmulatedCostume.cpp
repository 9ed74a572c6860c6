#include "client/emulation/UserDataManagerStandalone.h"

namespace game {

Task<> UserDataManagerStandalone::GetCostumeInformation() {
    return NotEmulated("GetCostumeInformation");
}

Task<> UserDataManagerStandalone::RequestChangeCostumeState(int64_t target, CostumeState costumeState) {
    return NotEmulated("RequestChangeCostumeState");
}

Task<> UserDataManagerStandalone::RequestEquipCostume(int64_t target, int costumeID) {
    return NotEmulated("RequestEquipCostume");
}

Task<> UserDataManagerStandalone::GetFavoriteHeroes() {
    return NotEmulated("GetFavoriteHeroes");
}

Task<> UserDataManagerStandalone::EditFavoriteHeroes(int slotIndex, std::vector<int64_t> favoriteHeroes,
                                                     Callback<bool> response) {
    return NotEmulated("EditFavoriteHeroes");
}

Task<> UserDataManagerStandalone::UnlockFavoriteSlot(int slotIndex, Callback<bool> response) {
    return NotEmulated("UnlockFavoriteSlot");
}

} // namespace game
