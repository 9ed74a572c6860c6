#pragma once

#include "client/model/Request.h"
#include "client/model/UserDataManager.h"

namespace game {

class CharacterInformation;
class NewItemInformation;
struct ShopItemInformation;

// Requests about the shop and summoning. Call them through UserDataManager::shop().
class ShopRequests {
public:
#define REQUEST(...) virtual __VA_ARGS__ = 0
#include "client/model/requests/ShopRequests.inc"
#undef REQUEST
};

} // namespace game
