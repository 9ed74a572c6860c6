#include "client/platform/PublicId.h"

#include "client/platform/OrvanePlatform.h"
#include "client/records/UserInfo.h"

namespace game {

std::string publicId(const UserInfo& user) {
    const bool isSigned = !OrvanePlatform::userSign.empty() && user.kId == OrvanePlatform::userId;
    if (isSigned) return user.kId;
    return (user.GuestMode ? "guest-" : "") + std::to_string(user.pzguid);
}

} // namespace game
