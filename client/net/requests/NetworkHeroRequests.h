#pragma once

#include "client/model/requests/HeroRequests.h"
#include "client/net/UserDataManagerNetwork.h"

namespace game {

class NetworkHeroRequests : public virtual UserDataManagerNetwork, public HeroRequests {
public:
    HeroRequests& heroes() override { return *this; }
#define REQUEST(...) __VA_ARGS__ override
#include "client/model/requests/HeroRequests.inc"
#undef REQUEST

private:
    // The former parties and favourites of heroes, which are restored if the server refuses to use up the heroes.
    struct Memberships;
    Task<Memberships> LeaveFor(std::vector<int64_t> heroes);
    Task<> ReturnTo(Memberships old);
    template <class Result, class... Members>
    Task<Shared<Result>> AskToUse(std::vector<int64_t> heroes, NetworkForm form, Members... needed);
};

} // namespace game
