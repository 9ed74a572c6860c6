#include "client/emulation/UserDataManagerStandalone.h"

namespace game {

Task<> UserDataManagerStandalone::GetUserGemInformation() {
    return NotEmulated("GetUserGemInformation");
}

Task<> UserDataManagerStandalone::RefineGem(GEM_TYPE src_type, int src_grade, bool bDecomposition,
                                            Callback<bool> response) {
    return NotEmulated("RefineGem");
}

Task<> UserDataManagerStandalone::RefineRainbowGem(Callback<bool> response) {
    return NotEmulated("RefineRainbowGem");
}

Task<> UserDataManagerStandalone::GetGrinderInformation() {
    return NotEmulated("GetGrinderInformation");
}

Task<> UserDataManagerStandalone::GrindingItem(int64_t ItemId, int64_t GrinderId) {
    return NotEmulated("GrindingItem");
}

Task<> UserDataManagerStandalone::ItemGrinderReset(int64_t ItemId) {
    return NotEmulated("ItemGrinderReset");
}

Task<> UserDataManagerStandalone::SellGrinder(std::vector<int64_t> ids) {
    return NotEmulated("SellGrinder");
}

} // namespace game
