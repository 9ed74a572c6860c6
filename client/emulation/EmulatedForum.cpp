#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/SocialRecords.h"

namespace game {

Request<ListOf<UserForumData>, Shared<UserForumInformation>> UserDataManagerStandalone::GetUserForumData(
    int64_t ContentId, int StartNum, int Count,
    Callback<ListOf<UserForumData>, Shared<UserForumInformation>> response) {
    co_await NotEmulated("GetUserForumData");
}

Request<int, int> UserDataManagerStandalone::VoteUserForumPoint(int64_t ContentId, int Point,
                                                                Callback<int, int> onResponse) {
    co_await NotEmulated("VoteUserForumPoint");
}

Request<> UserDataManagerStandalone::WriteUserForumData(int64_t ContentId, std::string message) {
    co_await NotEmulated("WriteUserForumData");
}

Request<> UserDataManagerStandalone::DeleteUserForumData(int64_t ContentId, int64_t DataId) {
    co_await NotEmulated("DeleteUserForumData");
}

Request<bool, int, int> UserDataManagerStandalone::LikeUserForumData(int64_t ContentId, int64_t DataId, bool isLike,
                                                                     Callback<bool, int, int> response) {
    co_await NotEmulated("LikeUserForumData");
}

} // namespace game
