#pragma once

#include "client/emulation/UserDataManagerStandalone.h"
#include "client/model/requests/HeroRequests.h"

namespace game {

class EmulatedHeroRequests : public virtual UserDataManagerStandalone, public HeroRequests {
public:
    HeroRequests& heroes() override { return *this; }
#define REQUEST(...) __VA_ARGS__ override
#include "client/model/requests/HeroRequests.inc"
#undef REQUEST
};

} // namespace game
