#pragma once

#include "client/emulation/UserDataManagerStandalone.h"
#include "client/model/requests/SocialRequests.h"

namespace game {

class EmulatedSocialRequests : public virtual UserDataManagerStandalone, public SocialRequests {
public:
    SocialRequests& social() override { return *this; }
#define REQUEST(...) __VA_ARGS__ override
#include "client/model/requests/SocialRequests.inc"
#undef REQUEST
};

} // namespace game
