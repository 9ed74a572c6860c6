#pragma once

#include "client/model/UserDataManager.h"
#include "client/records/UserInfo.h"

namespace game {

// Levels of the player from which the town shows the festival and the shop's offers: before, he could not use them.
struct FirstEvenings {
    static constexpr int festival = 5, keyOffer = 8, crystalOffer = 10, presenceOffer = 12;
    static constexpr int offers = 8; // packages that are offered in a pop-up

    static bool AreOver(const UserDataManager& player, int level) {
        return player.userinfo && player.userinfo->level >= level;
    }
};

} // namespace game
