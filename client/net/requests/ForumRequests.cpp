#include "client/net/UserDataManagerNetwork.h"
#include "engine/base/Log.h"

namespace game {

Task<> UserDataManagerNetwork::GetUserForumData(
    int64_t ContentId, int StartNum, int Count,
    Callback<ListOf<UserForumData>, Shared<UserForumInformation>> response) {
    log::error("[GetUserForumData] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::VoteUserForumPoint(int64_t ContentId, int Point,
                                                  Callback<int, int> onResponse) {
    log::error("[VoteUserForumPoint] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::WriteUserForumData(int64_t ContentId, std::string message) {
    log::error("[WriteUserForumData] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::DeleteUserForumData(int64_t ContentId, int64_t DataId) {
    log::error("[DeleteUserForumData] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::LikeUserForumData(int64_t ContentId, int64_t DataId, bool isLike,
                                                 Callback<bool, int, int> response) {
    log::error("[LikeUserForumData] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetGuildForumData(
    int StartNum, int Count, Callback<ListOf<UserForumData>, Shared<UserForumInformation>> response) {
    log::error("[GetGuildForumData] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::WriteGuildForumData(std::string message) {
    log::error("[WriteGuildForumData] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::DeleteGuildForumData(int64_t DataId, int64_t DataOwner) {
    log::error("[DeleteGuildForumData] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::LikeGuildForumData(int64_t DataId, bool isLike) {
    log::error("[LikeGuildForumData] not built yet");
    co_return;
}

} // namespace game
