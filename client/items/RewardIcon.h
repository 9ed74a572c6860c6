#pragma once

#include <string>

#include "client/data/Enumerations.h"
#include "client/data/Row.h"

namespace game {

class NewItemInformation;
struct CItemPerData;

// The icon of a reward. The second value of an item or a rune is the box that it comes from. If there is no such box, the
// icon is the plainest one of its type. What the tables do not know is a riddle.
std::string RewardIcon(REWARD_TYPE type, const std::string& value0, const std::string& value1, bool bMail = false);
int RewardCount(REWARD_TYPE type, const std::string& value0, const std::string& value1); // 0 if the values tell none
std::string ItemIcon(ITEM_TYPE type, int star, ITEM_GRADE grade);
Row<CItemPerData> ItemBox(const std::string& id); // null if there is no such box

} // namespace game
