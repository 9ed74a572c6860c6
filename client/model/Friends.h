#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

class UserDataManager;

// These return the text key of the reason why the player cannot add a friend, or send a heart to one; empty: he can.
std::string whyNotBefriend(const UserDataManager& player); // the reason: his list of friends is full
std::string whyNotSendHeart(const UserDataManager& player); // the reason: he cannot carry the points that he gets

// Requests the list of friends if it is still null. Await this before you count or search friends.
Task<> knowFriends();
bool isFriend(const UserDataManager& player, int64_t pzguid);

// How many friends the player must have invited for each reward. He gets the rewards in this order.
constexpr int invitationSteps[] = {1, 10, 20, 30, 40};

} // namespace game
