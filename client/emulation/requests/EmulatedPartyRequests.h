#pragma once

#include "client/emulation/UserDataManagerStandalone.h"
#include "client/model/requests/PartyRequests.h"

namespace game {

class EmulatedPartyRequests : public virtual UserDataManagerStandalone, public PartyRequests {
public:
    PartyRequests& parties() override { return *this; }
#define REQUEST(...) __VA_ARGS__ override
#include "client/model/requests/PartyRequests.inc"
#undef REQUEST
};

} // namespace game
