#pragma once

#include <string>

#include "client/data/Enumerations.h"
#include "client/data/Row.h"

namespace game {

class NewItemInformation;
struct CItemPerData;

// Returns the icon of a reward, or a question mark for an unknown one. The meaning of the values depends on the type:
// see client/data/RewardKinds.cpp.
std::string RewardIcon(REWARD_TYPE type, const std::string& value0, const std::string& value1, bool bMail = false);
int RewardCount(REWARD_TYPE type, const std::string& value0, const std::string& value1); // 0 if there is no amount
std::string ItemIcon(ITEM_TYPE type, int star, ITEM_GRADE grade);
Row<CItemPerData> ItemBox(const std::string& id); // what a random item can be: stars, grades, sets; null: unknown id

} // namespace game
