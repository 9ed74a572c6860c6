#pragma once

#include <string>

#include "client/data/Enumerations.h"
#include "client/data/Row.h"

namespace game {

class NewItemInformation;
struct CItemPerData;

// Returns the icon of a reward. For an item or a rune, value1 is the id of the box from which it is drawn. If there is
// no such box, returns the plainest icon of the item's or rune's type. An unknown reward gets a question mark.
std::string RewardIcon(REWARD_TYPE type, const std::string& value0, const std::string& value1, bool bMail = false);
int RewardCount(REWARD_TYPE type, const std::string& value0, const std::string& value1); // 0 if there is no amount
std::string ItemIcon(ITEM_TYPE type, int star, ITEM_GRADE grade);
Row<CItemPerData> ItemBox(const std::string& id); // null if there is no such box

} // namespace game
