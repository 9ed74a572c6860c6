#pragma once

#include "client/emulation/UserDataManagerStandalone.h"
#include "client/model/requests/WorldRequests.h"

namespace game {

class EmulatedWorldRequests : public virtual UserDataManagerStandalone, public WorldRequests {
public:
    WorldRequests& world() override { return *this; }
#define REQUEST(...) __VA_ARGS__ override
#include "client/model/requests/WorldRequests.inc"
#undef REQUEST
};

} // namespace game
