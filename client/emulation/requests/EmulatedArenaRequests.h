#pragma once

#include "client/emulation/UserDataManagerStandalone.h"
#include "client/model/requests/ArenaRequests.h"

namespace game {

class EmulatedArenaRequests : public virtual UserDataManagerStandalone, public ArenaRequests {
public:
    ArenaRequests& arena() override { return *this; }
#define REQUEST(...) __VA_ARGS__ override
#include "client/model/requests/ArenaRequests.inc"
#undef REQUEST
};

} // namespace game
