#pragma once

#include "client/model/Request.h"
#include "client/model/UserDataManager.h"

namespace game {

class CharacterInformation;

// Requests about heroes and costumes. Call them through UserDataManager::heroes().
class HeroRequests {
public:
#define REQUEST(...) virtual __VA_ARGS__ = 0
#include "client/model/requests/HeroRequests.inc"
#undef REQUEST
};

} // namespace game
