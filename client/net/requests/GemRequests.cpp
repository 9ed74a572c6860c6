#include "client/net/UserDataManagerNetwork.h"
#include "engine/base/Log.h"

namespace game {

Task<> UserDataManagerNetwork::GetUserGemInformation() {
    log::error("[GetUserGemInformation] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::RefineGem(GEM_TYPE src_type, int src_grade, bool bDecomposition,
                                         Callback<bool> response) {
    log::error("[RefineGem] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::RefineRainbowGem(Callback<bool> response) {
    log::error("[RefineRainbowGem] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetGrinderInformation() {
    log::error("[GetGrinderInformation] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GrindingItem(int64_t ItemId, int64_t GrinderId) {
    log::error("[GrindingItem] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::ItemGrinderReset(int64_t ItemId) {
    log::error("[ItemGrinderReset] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::SellGrinder(std::vector<int64_t> ids) {
    log::error("[SellGrinder] not built yet");
    co_return;
}

} // namespace game
