/*
 * Fills the name text of the set with the set word, the thing and the grade word, in that order.
 */
#include "client/data/GearName.h"

#include "client/data/MemberText.h"

namespace game {

std::string gearName(ITEM_SET set, const std::string& thing, ITEM_GRADE grade) {
    return memberText<"Text_ItemName_">(set, memberText<"Text_Item_ITEMSET_">(set), thing,
                                        memberText<"Text_Item_ITEMGRADE_">(grade));
}

} // namespace game
