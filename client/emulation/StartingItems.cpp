// The items of the rich account.
#include "client/emulation/Samples.h"
#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/NewItemInformation.h"

namespace game {

static void grind(NewItemInformation& item, size_t option, int by) {
    item.options()[option].value_01 = by;
    item.options()[option].level_01 = 1;
}

void addSampleItems(OrderedMap<int64_t, Shared<NewItemInformation>>& owned) {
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

} // namespace game
