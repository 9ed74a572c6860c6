#include "client/emulation/UserDataManagerStandalone.h"

namespace game {

Task<> UserDataManagerStandalone::GetItems() {
    return NotEmulated("GetItems");
}

Task<> UserDataManagerStandalone::SellItem(std::vector<int64_t> ids) {
    return NotEmulated("SellItem");
}

Task<> UserDataManagerStandalone::EquipItemTo(int64_t heroID, int64_t itemID, int slotIdx) {
    return NotEmulated("EquipItemTo");
}

Task<> UserDataManagerStandalone::UnequipItem(int64_t itemID) {
    return NotEmulated("UnequipItem");
}

Task<> UserDataManagerStandalone::FusionItem(int64_t target, std::vector<int64_t> materials) {
    return NotEmulated("FusionItem");
}

Task<> UserDataManagerStandalone::LockItem(int64_t target, bool is_lock) {
    return NotEmulated("LockItem");
}

Task<> UserDataManagerStandalone::ChangeItemOption(int64_t target, bool lockSlot1, bool lockSlot2,
                                                   bool lockSlot3, bool lockSlot4) {
    return NotEmulated("ChangeItemOption");
}

} // namespace game
