#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/NewItemInformation.h"

namespace game {

static void grind(NewItemInformation& item, size_t option, int by) {
    item.options()[option].value_01 = by;
    item.options()[option].value += by;
}

// Two sets of weapon, armour and ring, some with fine stats, some ground already.
static void addStartingItems(OrderedMap<int64_t, Shared<NewItemInformation>>& owned) {
    auto add = [&](ITEM_SET set, ITEM_TYPE type, int level = 10) -> NewItemInformation& {
        auto item = UserDataManagerStandalone::CreateItemNew(set, type, ITEM_GRADE::LEGEND, 6, level);
        return *owned.set(item->id, item);
    };
    auto strengthen = [](NewItemInformation& item) {
        item.main_stat = ITEM_STAT::AtkPercent;
        item.main_value = 51;
    };

    NewItemInformation& sword = add(ITEM_SET::SetProperty, ITEM_TYPE::SWORD);
    sword.GrinderCount = 2;
    grind(sword, 0, 26);
    grind(sword, 2, 194);
    grind(sword, 3, 4);
    add(ITEM_SET::SetProperty, ITEM_TYPE::PLATE).main_value = 6543;
    add(ITEM_SET::SetProperty, ITEM_TYPE::ROBE);
    NewItemInformation& ring = add(ITEM_SET::SetProperty, ITEM_TYPE::RING);
    strengthen(ring);
    ring.GrinderCount = 3;
    grind(ring, 1, 100);

    strengthen(add(ITEM_SET::SetAtkSpeed, ITEM_TYPE::SWORD, 1));
    strengthen(add(ITEM_SET::SetAtkSpeed, ITEM_TYPE::PLATE));
    add(ITEM_SET::SetAtkSpeed, ITEM_TYPE::ROBE);
    add(ITEM_SET::SetAtkSpeed, ITEM_TYPE::RING);
}

Request<> UserDataManagerStandalone::GetItems() {
    co_await WaitForRandom();
    if (newItemInfo->empty())
        for (int i = 0; i < 5; i++) addStartingItems(*newItemInfo);
}

Request<> UserDataManagerStandalone::SellItem(std::vector<int64_t> ids) { co_await NotEmulated("SellItem"); }

Request<> UserDataManagerStandalone::EquipItemTo(int64_t heroID, int64_t itemID, int slotIdx) {
    co_await NotEmulated("EquipItemTo");
}

Request<> UserDataManagerStandalone::UnequipItem(int64_t itemID) { co_await NotEmulated("UnequipItem"); }

Request<> UserDataManagerStandalone::FusionItem(int64_t target, std::vector<int64_t> materials) {
    co_await NotEmulated("FusionItem");
}

Request<> UserDataManagerStandalone::LockItem(int64_t target, bool is_lock) { co_await NotEmulated("LockItem"); }

Request<> UserDataManagerStandalone::ChangeItemOption(int64_t target, bool lockSlot1, bool lockSlot2, bool lockSlot3,
                                                      bool lockSlot4) {
    co_await NotEmulated("ChangeItemOption");
}

} // namespace game
