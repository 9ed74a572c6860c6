#pragma once

#include <string>

namespace game {

class UserInfo;

// The account's id for screens and web pages. The kId is public only if the publisher's portal has signed it. Anybody
// else logs in with the kId of his device alone: it is his password, and his player number takes its place.
std::string publicId(const UserInfo& user);

} // namespace game
