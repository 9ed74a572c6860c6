/*
 * Chooses the id to display: a guest with player number 57 appears as "guest-57".
 */
#include "client/records/PublicId.h"

#include "client/records/UserInfo.h"

namespace game {

std::string publicId(const UserInfo& user) {
    return user.GuestMode ? "guest-" + std::to_string(user.pzguid) : user.kId;
}

} // namespace game
