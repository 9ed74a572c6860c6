#pragma once

#include "client/model/UserDataManager.h"
#include "client/records/UserInfo.h"

namespace game {

// A new player's first evenings with the game end at these levels. Only then the game shows him the festival and the
// shop's offers, since he could not use them before.
struct FirstEvenings {
    static constexpr int festival = 5, keyOffer = 8, crystalOffer = 10, presenceOffer = 12;
    static constexpr int offers = 8; // from this level on, pop-ups offer packages

    static bool AreOver(const UserDataManager& player, int level) {
        return player.userinfo && player.userinfo->level >= level;
    }
};

} // namespace game
