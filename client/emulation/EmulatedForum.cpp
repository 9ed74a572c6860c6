#include "client/emulation/UserDataManagerStandalone.h"

namespace game {

Task<> UserDataManagerStandalone::GetUserForumData(
    int64_t ContentId, int StartNum, int Count,
    Callback<ListOf<UserForumData>, Shared<UserForumInformation>> response) {
    return NotEmulated("GetUserForumData");
}

Task<> UserDataManagerStandalone::VoteUserForumPoint(int64_t ContentId, int Point, Callback<int, int> onResponse) {
    return NotEmulated("VoteUserForumPoint");
}

Task<> UserDataManagerStandalone::WriteUserForumData(int64_t ContentId, std::string message) {
    return NotEmulated("WriteUserForumData");
}

Task<> UserDataManagerStandalone::DeleteUserForumData(int64_t ContentId, int64_t DataId) {
    return NotEmulated("DeleteUserForumData");
}

Task<> UserDataManagerStandalone::LikeUserForumData(int64_t ContentId, int64_t DataId, bool isLike,
                                                    Callback<bool, int, int> response) {
    return NotEmulated("LikeUserForumData");
}

Task<> UserDataManagerStandalone::GetGuildForumData(
    int StartNum, int Count, Callback<ListOf<UserForumData>, Shared<UserForumInformation>> response) {
    return NotEmulated("GetGuildForumData");
}

Task<> UserDataManagerStandalone::WriteGuildForumData(std::string message) {
    return NotEmulated("WriteGuildForumData");
}

Task<> UserDataManagerStandalone::DeleteGuildForumData(int64_t DataId, int64_t DataOwner) {
    return NotEmulated("DeleteGuildForumData");
}

Task<> UserDataManagerStandalone::LikeGuildForumData(int64_t DataId, bool isLike) {
    return NotEmulated("LikeGuildForumData");
}

} // namespace game
