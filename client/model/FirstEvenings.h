#pragma once

#include "client/model/UserDataManager.h"
#include "client/records/UserInfo.h"

namespace game {

// The levels from which the game shows the festival and the shop's offers. Beginners could not use them yet.
struct FirstEvenings {
    static constexpr int festival = 5, keyOffer = 8, crystalOffer = 10, presenceOffer = 12;
    static constexpr int offers = 8; // from this level on, pop-ups offer packages

    static bool AreOver(const UserDataManager& player, int level) {
        return player.userinfo && player.userinfo->level >= level;
    }
};

} // namespace game
