#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/base/Shared.h"

namespace game {

struct FriendInformation;

// How the player has sorted his list of friends. The emulation sends hearts to all friends in this order, too.
struct FriendOrder {
    // DEFAULT sorts by level, TIME by when the friend last played, HONOR by whether the player can send him a heart.
    MEMBER_ENUM(SortType, DEFAULT, TIME, HONOR);
    MEMBER_ENUM(OrderType, ASCENDING, DESCENDING);

    SortType sortType = SortType::DEFAULT;
    OrderType orderType = OrderType::DESCENDING;

    static FriendOrder Stored();
    void Store() const;
    void Sort(std::vector<Shared<FriendInformation>>& friends) const;
};

} // namespace game
