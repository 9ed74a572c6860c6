#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/base/Shared.h"

namespace game {

struct FriendInformation;

// The order of the player's list of friends, which he has chosen. The device serves them in this order, too.
struct FriendOrder {
    MEMBER_ENUM(SortType, DEFAULT, TIME, HONOR); // by level, by the last time in the game, by hearts that can be sent
    MEMBER_ENUM(OrderType, ASCENDING, DESCENDING);

    SortType sortType = SortType::DEFAULT;
    OrderType orderType = OrderType::DESCENDING;

    static FriendOrder Stored();
    void Store() const;
    void Sort(std::vector<Shared<FriendInformation>>& friends) const;
};

} // namespace game
