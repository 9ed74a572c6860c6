#pragma once

#include "tests/client/journey/Journey.h"
#include "tools/progress/Player.h"

namespace game {

// Returns a function that makes a Journey begin with a player who has just won this stage of the story. The earlier
// battles count as won without a fight, and a simulated player of tools/progress makes the choices between them. This
// takes some seconds, and the result is always the same. For example:
//
//     struct HalfWay : NewAccount {
//         Journey player{wonUntil(10204)};      // the player has won 2-4 and stands in the lobby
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
