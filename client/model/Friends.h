#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

class UserDataManager;

// Returns a text key if the player's list of friends is full; otherwise an empty text.
std::string whyNotBefriend(const UserDataManager& player);
// Sending a heart brings friendship points. Returns a text key if the player has no room for them; otherwise empty.
std::string whyNotSendHeart(const UserDataManager& player);

// Requests the list of friends if it is still null. Await this before you count or search friends.
Task<> knowFriends();
bool isFriend(const UserDataManager& player, int64_t pzguid);

// How many friends the player must have invited for each reward. He gets the rewards in this order.
constexpr int invitationSteps[] = {1, 10, 20, 30, 40};

} // namespace game
