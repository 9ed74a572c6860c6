#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

class UserDataManager;

// Limits of friendships, for screens and for the emulation. The texts are keys; empty: nothing is in the way.
std::string whyNotBefriend(const UserDataManager& player); // the player has as many friends as possible
std::string whyNotSendHeart(const UserDataManager& player); // sending brings points, and the player can carry no more

// The list of friends is null until it has been requested. Code that counts or searches friends waits for this.
Task<> knowFriends();
bool isFriend(const UserDataManager& player, int64_t pzguid);

// How many friends must have been invited for each reward. They are taken in this order.
constexpr int invitationSteps[] = {1, 10, 20, 30, 40};

} // namespace game
