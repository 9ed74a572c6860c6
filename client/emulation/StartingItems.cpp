// The items of the account that has some of everything (RichAccount).
#include "client/data/GameDataTable.h"
#include "client/data/Grinders.h"
#include "client/emulation/Samples.h"
#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/NewItemInformation.h"

namespace game {

// Improves the option at the index `number` with `stones` legendary whetstones.
static void grind(NewItemInformation& item, size_t number, int stones) {
    const auto options = item.options();
    const auto& option = options.at(number);
    const auto rule = GameDataTable::Instance().GetGrinderStatInfo_type(option.stat);
    if (!rule) return;
    option.value_01 = stones * rule->LEGENDMin;
    option.level_01 = stones;
    item.GrinderCount += stones;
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
    grind(sword, 0, 1);
    grind(sword, 2, 1);
    add(ITEM_SET::SetProperty, ITEM_TYPE::PLATE).main_value = 6543;
    add(ITEM_SET::SetProperty, ITEM_TYPE::ROBE);
    NewItemInformation& ring = add(ITEM_SET::SetProperty, ITEM_TYPE::RING);
    strengthen(ring);
    grind(ring, 1, 3);

    strengthen(add(ITEM_SET::SetAtkSpeed, ITEM_TYPE::SWORD, 1));
    strengthen(add(ITEM_SET::SetAtkSpeed, ITEM_TYPE::PLATE));
    add(ITEM_SET::SetAtkSpeed, ITEM_TYPE::ROBE);
    add(ITEM_SET::SetAtkSpeed, ITEM_TYPE::RING);
}

} // namespace game
