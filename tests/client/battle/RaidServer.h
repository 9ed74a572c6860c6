#pragma once

#include <vector>

#include "client/emulation/requests/AllEmulatedRequests.h"

namespace game {

// Stands in for the server of the guild raid. It keeps the reports of cleared zones, and accepts or refuses them.
class RaidServer : public AllEmulatedRequests {
public:
    Request<bool> ClearGuildRaidZone(Callback<bool> onResponse, Shared<UserPlayData> playData) override {
        reports.push_back(playData);
        co_await nextFrame();
        onResponse(accepts);
    }
    std::vector<Shared<UserPlayData>> reports;
    bool accepts = true;
};

} // namespace game
