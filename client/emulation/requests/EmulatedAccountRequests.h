#pragma once

#include "client/emulation/UserDataManagerStandalone.h"
#include "client/model/requests/AccountRequests.h"

namespace game {

class EmulatedAccountRequests : public virtual UserDataManagerStandalone, public AccountRequests {
public:
    AccountRequests& account() override { return *this; }
#define REQUEST(...) __VA_ARGS__ override
#include "client/model/requests/AccountRequests.inc"
#undef REQUEST
};

} // namespace game
