#pragma once

#include "client/model/UserDataManager.h"
#include "client/records/UserInfo.h"

namespace game {

// The town of a new player fills slowly: each of these appears when he has reached the level at which he can use it.
struct FirstEvenings {
    static constexpr int festival = 5, keyOffer = 8, crystalOffer = 10, presenceOffer = 12;
    static constexpr int offers = 8; // that open by themselves

    static bool AreOver(const UserDataManager& player, int level) {
        return player.userinfo && player.userinfo->level >= level;
    }
};

} // namespace game
