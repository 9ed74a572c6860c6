#pragma once

#include <string>

namespace game {

class UserInfo;

// Returns the ID of an account that may be shown on screens and web pages. This is the kId if the publisher's portal
// has signed it, since a login then needs the signature as well. Without a signature, whoever knows the kId can log in,
// so the player number is returned instead.
std::string publicId(const UserInfo& user);

} // namespace game
