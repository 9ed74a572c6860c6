#pragma once

#include <vector>

#include "client/emulation/requests/AllEmulatedRequests.h"

namespace game {

// Answers the report of a cleared zone.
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
