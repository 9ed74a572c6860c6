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

Request<ListOf<UserForumData>, Shared<UserForumInformation>> UserDataManagerStandalone::GetGuildForumData(
    int StartNum, int Count, Callback<ListOf<UserForumData>, Shared<UserForumInformation>> response) {
    co_await NotEmulated("GetGuildForumData");
}

Request<bool> UserDataManagerStandalone::WriteGuildForumData(std::string message, Callback<bool> onResponse) {
    co_await NotEmulated("WriteGuildForumData");
}

Request<bool> UserDataManagerStandalone::DeleteGuildForumData(int64_t DataId, int64_t DataOwner,
                                                              Callback<bool> onResponse) {
    co_await NotEmulated("DeleteGuildForumData");
}

Request<bool> UserDataManagerStandalone::LikeGuildForumData(int64_t DataId, bool isLike, Callback<bool> onResponse) {
    co_await NotEmulated("LikeGuildForumData");
}

} // namespace game
