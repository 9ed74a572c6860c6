#pragma once

#include <string>

namespace game {

class UserInfo;

// Returns the id of an account for screens and web pages. That is the kId if the publisher's portal has signed it.
// Without a signature, the kId is all that a login needs, like a password: then the player number is returned.
std::string publicId(const UserInfo& user);

} // namespace game
