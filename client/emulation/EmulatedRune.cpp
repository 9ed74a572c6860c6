#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/RuneInformation.h"

namespace game {

Request<> UserDataManagerStandalone::GetRunes() {
    co_await WaitForRandom();
    if (!runeInfo->empty()) co_return;
    for (int i = 0; i < 10; i++)
        for (RUNE_TYPE type : enumValues<RUNE_TYPE>()) {
            if (type == RUNE_TYPE::NONE) continue;
            auto rune = CreateNewRune(type, RUNE_GRADE::LEGEND, 3);
            runeInfo->set(rune->id, rune);
        }
}

Request<> UserDataManagerStandalone::SellRune(std::vector<int64_t> ids) { co_await NotEmulated("SellRune"); }

Request<bool> UserDataManagerStandalone::OpenRuneSlot(int64_t heroID, int slotIdx, Callback<bool> onResponse) {
    co_await NotEmulated("OpenRuneSlot");
}

Request<> UserDataManagerStandalone::EquipRuneTo(int64_t heroID, int64_t runeID, int slotIdx) {
    co_await NotEmulated("EquipRuneTo");
}

Request<> UserDataManagerStandalone::UnequipRune(int64_t runeID) { co_await NotEmulated("UnequipRune"); }

Request<> UserDataManagerStandalone::EnhanceRune(int64_t target, std::vector<int64_t> materials) {
    co_await NotEmulated("EnhanceRune");
}

Request<Shared<RuneInformation>> UserDataManagerStandalone::RandomPromoteRune(
    int64_t target, int64_t material, Callback<Shared<RuneInformation>> onResponse) {
    co_await NotEmulated("RandomPromoteRune");
}

Request<Shared<RuneInformation>> UserDataManagerStandalone::FixedPromoteRune(
    int64_t target, int64_t material, Callback<Shared<RuneInformation>> onResponse) {
    co_await NotEmulated("FixedPromoteRune");
}

Request<> UserDataManagerStandalone::LockRune(int64_t target, bool is_lock) { co_await NotEmulated("LockRune"); }

} // namespace game
