#pragma once

#include "tests/client/journey/Journey.h"
#include "tools/progress/Player.h"

namespace game {

// Returns the past of a new player who has just won this stage of the story, as a Journey needs it. He has chosen,
// spent and collected like the simulated players of tools/progress, but has won each battle without a fight. This takes
// seconds, with the same result each time:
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
