#pragma once

#include "tests/client/journey/Journey.h"
#include "tools/progress/Player.h"

namespace game {

// What a new player has lived through until he has won a stage of the story. He has chosen, spent and collected like the
// simulated players of tools/progress; only his battles are not fought, since he wins them all. It takes seconds, and is the same
// each time:
//
//     struct HalfWay : NewAccount {
//         Journey player{wonUntil(10204)};      // 2-4; he stands in the lobby
//     };
inline Journey::Past wonUntil(int stage) {
    return [stage](UserDataManagerStandalone& user) {
        const Guard latency([before = user.latency] { UserDataManagerStandalone::latency = before; });
        const auto win = [](auto&&...) { return Outcome{.isWon = true, .seconds = 60}; };
        Player(user, win, 1).playUntil(stage);
        EXPECT_TRUE(user.HasWon(stage));
    };
}

} // namespace game
