#pragma once

#include "client/model/Request.h"
#include "client/model/UserDataManager.h"

namespace game {

class CharacterInformation;

// Heroes and costumes: UserDataManager::heroes().
class HeroRequests {
public:
#define REQUEST(...) virtual __VA_ARGS__ = 0
#include "client/model/requests/HeroRequests.inc"
#undef REQUEST
};

} // namespace game
