#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

class UserDataManager;

// Return the text key of what prevents another friend, or a heart to a friend; empty: nothing does.
std::string whyNotBefriend(const UserDataManager& player); // if the list of friends is full
std::string whyNotSendHeart(const UserDataManager& player); // if he could not carry the points that it brings

// Requests the list of friends if it is still null. Await this before you count or search friends.
Task<> knowFriends();
bool isFriend(const UserDataManager& player, int64_t pzguid);

// How many friends the player must have invited for each reward. He gets the rewards in this order.
constexpr int invitationSteps[] = {1, 10, 20, 30, 40};

} // namespace game
