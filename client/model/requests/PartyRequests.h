#pragma once

#include "client/model/Request.h"
#include "client/model/UserDataManager.h"

namespace game {

class CharacterInformation;
class Party;

// Requests about parties and favourites. Call them through UserDataManager::parties().
class PartyRequests {
public:
#define REQUEST(...) virtual __VA_ARGS__ = 0
#include "client/model/requests/PartyRequests.inc"
#undef REQUEST
};

} // namespace game
