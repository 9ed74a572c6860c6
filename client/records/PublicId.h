#pragma once

#include <string>

namespace game {

class UserInfo;

// The account id for screens and web pages. A guest logs in with his kId alone, so it is a secret; his player number
// takes its place.
std::string publicId(const UserInfo& user);

} // namespace game
