#include "client/net/UserDataManagerNetwork.h"
#include "engine/base/Log.h"

namespace game {

Task<> UserDataManagerNetwork::GetRunes() {
    log::error("[GetRunes] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::SellRune(std::vector<int64_t> ids) {
    log::error("[SellRune] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::OpenRuneSlot(int64_t heroID, int slotIdx, Callback<bool> onResponse) {
    log::error("[OpenRuneSlot] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::EquipRuneTo(int64_t heroID, int64_t runeID, int slotIdx) {
    log::error("[EquipRuneTo] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::UnequipRune(int64_t runeID) {
    log::error("[UnequipRune] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::EnhanceRune(int64_t target, std::vector<int64_t> materials) {
    log::error("[EnhanceRune] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::RandomPromoteRune(int64_t target, int64_t material,
                                                 Callback<Shared<RuneInformation>> onResponse) {
    log::error("[RandomPromoteRune] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::FixedPromoteRune(int64_t target, int64_t material,
                                                Callback<Shared<RuneInformation>> onResponse) {
    log::error("[FixedPromoteRune] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::LockRune(int64_t target, bool is_lock) {
    log::error("[LockRune] not built yet");
    co_return;
}

} // namespace game
