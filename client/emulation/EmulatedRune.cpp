#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/RuneInformation.h"

namespace game {

Task<> UserDataManagerStandalone::GetRunes() {
    co_await WaitForRandom();
    if (!runeInfo->empty()) co_return;
    for (int i = 0; i < 10; i++)
        for (RUNE_TYPE type : enumValues<RUNE_TYPE>()) {
            if (type == RUNE_TYPE::NONE) continue;
            auto rune = CreateNewRune(type, RUNE_GRADE::LEGEND, 3);
            runeInfo->set(rune->id, rune);
        }
}

Task<> UserDataManagerStandalone::SellRune(std::vector<int64_t> ids) { return NotEmulated("SellRune"); }

Task<> UserDataManagerStandalone::OpenRuneSlot(int64_t heroID, int slotIdx, Callback<bool> onResponse) {
    return NotEmulated("OpenRuneSlot");
}

Task<> UserDataManagerStandalone::EquipRuneTo(int64_t heroID, int64_t runeID, int slotIdx) {
    return NotEmulated("EquipRuneTo");
}

Task<> UserDataManagerStandalone::UnequipRune(int64_t runeID) { return NotEmulated("UnequipRune"); }

Task<> UserDataManagerStandalone::EnhanceRune(int64_t target, std::vector<int64_t> materials) {
    return NotEmulated("EnhanceRune");
}

Task<> UserDataManagerStandalone::RandomPromoteRune(int64_t target, int64_t material,
                                                    Callback<Shared<RuneInformation>> onResponse) {
    return NotEmulated("RandomPromoteRune");
}

Task<> UserDataManagerStandalone::FixedPromoteRune(int64_t target, int64_t material,
                                                   Callback<Shared<RuneInformation>> onResponse) {
    return NotEmulated("FixedPromoteRune");
}

Task<> UserDataManagerStandalone::LockRune(int64_t target, bool is_lock) { return NotEmulated("LockRune"); }

} // namespace game
