#include "client/items/ItemSetText.h"

#include "client/data/GameDataTable.h"
#include "client/data/Items.h"
#include "engine/base/Number.h"
#include "engine/widgets/Localization.h"

namespace game {

std::string ItemSetText(ITEM_SET set) {
    auto info = GameDataTable::Instance().GetItemSetInfo(set);
    return localized("Text_Item_ITEMSET_" + enumText(set) + "_DESC", info->SetForm, info->Value1 * 100, info->Value2,
                     meleeIgnoreDefChance(*info));
}

int meleeIgnoreDefChance(const CItemSetInfo& set) {
    const float fails = 1 - set.Value1;
    return roundToInt((1 - fails * fails) * 100);
}

} // namespace game
