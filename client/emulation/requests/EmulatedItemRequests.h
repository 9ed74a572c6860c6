#pragma once

#include "client/emulation/UserDataManagerStandalone.h"
#include "client/model/requests/ItemRequests.h"

namespace game {

class EmulatedItemRequests : public virtual UserDataManagerStandalone, public ItemRequests {
public:
    ItemRequests& items() override { return *this; }
#define REQUEST(...) __VA_ARGS__ override
#include "client/model/requests/ItemRequests.inc"
#undef REQUEST
};

} // namespace game
