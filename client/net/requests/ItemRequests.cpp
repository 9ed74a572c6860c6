#include "client/net/UserDataManagerNetwork.h"
#include "engine/base/Log.h"

namespace game {

Task<> UserDataManagerNetwork::GetItems() {
    log::error("[GetItems] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::SellItem(std::vector<int64_t> ids) {
    log::error("[SellItem] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::EquipItemTo(int64_t heroID, int64_t itemID, int slotIdx) {
    log::error("[EquipItemTo] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::UnequipItem(int64_t itemID) {
    log::error("[UnequipItem] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::FusionItem(int64_t target, std::vector<int64_t> materials) {
    log::error("[FusionItem] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::LockItem(int64_t target, bool is_lock) {
    log::error("[LockItem] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::ChangeItemOption(int64_t target, bool lockSlot1, bool lockSlot2,
                                                bool lockSlot3, bool lockSlot4) {
    log::error("[ChangeItemOption] not built yet");
    co_return;
}

} // namespace game
