// Comment boards: one for each hero and stage, chosen by a content id, and one for each guild.
#include "client/net/Ask.h"
#include "client/net/requests/NetworkGuildRequests.h"
#include "client/net/requests/NetworkSocialRequests.h"
#include "client/records/SocialRecords.h"

namespace game {
namespace {

struct UserForumResult : DefaultResult {
    int64_t Id = 0;
    int Point_TotalCount = 0; // sum of all ratings
    int Point_UserCount = 0;
    ListOf<UserForumData> posts = blank;

    Shared<UserForumInformation> information() const {
        return make<UserForumInformation>(UserForumInformation{Id, Point_TotalCount, Point_UserCount});
    }
};
struct UserForumPointResult : DefaultResult {
    int Point_TotalCount = 0;
    int Point_UserCount = 0;
};
struct LikeUserForumResult : DefaultResult {
    int likes = 0;
    int dislikes = 0;
};

const char* likeType(bool isLike) { return isLike ? "LIKE" : "DISLIKE"; }
const char* likeError(bool isLike) { return isLike ? "Text_ErrorUserForum_Like" : "Text_ErrorUserForum_DisLike"; }

} // namespace

// ---- Heroes and stages ----

Request<ListOf<UserForumData>, Shared<UserForumInformation>> NetworkSocialRequests::GetUserForumData(
    int64_t ContentId, int StartNum, int Count,
    Callback<ListOf<UserForumData>, Shared<UserForumInformation>> response) {
    NetworkForm form("getHeroForum");
    form.AddField("vnum", ContentId);
    form.AddField("start", StartNum);
    form.AddField("count", Count);
    auto answer = co_await Ask<UserForumResult>(form);
    if (!answer->r) {
        co_await RefusedBox(answer->e, 10000);
        co_return response(nullptr, make<UserForumInformation>());
    }
    response(answer->posts, answer->information());
}

Request<int, int> NetworkSocialRequests::VoteUserForumPoint(int64_t ContentId, int Point,
                                                            Callback<int, int> onResponse) {
    NetworkForm form("voteHeroForum");
    form.AddField("vnum", ContentId);
    form.AddField("point", Point);
    auto answer = co_await Ask<UserForumPointResult>(form);
    if (!answer->r) {
        co_await RefusedBox(answer->e, 10000, "Text_ErrorUserForum_Vote");
        co_return onResponse(0, 0);
    }
    onResponse(answer->Point_TotalCount, answer->Point_UserCount);
}

Request<bool> NetworkSocialRequests::WriteUserForumData(int64_t ContentId, std::string message,
                                                        Callback<bool> onResponse) {
    NetworkForm form("writeHeroForum");
    form.AddField("vnum", ContentId);
    form.AddField("message", message);
    auto answer = co_await Ask<DefaultResult>(form);
    onResponse(answer->r);
    if (!answer->r) co_await RefusedBox(answer->e, 10000);
}

Request<bool> NetworkSocialRequests::DeleteUserForumData(int64_t ContentId, int64_t DataId, Callback<bool> onResponse) {
    NetworkForm form("deleteHeroForum");
    form.AddField("vnum", ContentId);
    form.AddField("postId", DataId);
    auto answer = co_await Ask<DefaultResult>(form);
    onResponse(answer->r);
    if (!answer->r) co_await RefusedBox(answer->e, 10000, "Text_ErrorUserForum_Delete");
}

Request<bool, int, int> NetworkSocialRequests::LikeUserForumData(int64_t ContentId, int64_t DataId, bool isLike,
                                                                 Callback<bool, int, int> response) {
    NetworkForm form("likeHeroForum");
    form.AddField("vnum", ContentId);
    form.AddField("postId", DataId);
    form.AddField("likeType", likeType(isLike));
    auto answer = co_await Ask<LikeUserForumResult>(form);
    if (!answer->r) {
        co_await RefusedBox(answer->e, 10000, likeError(isLike));
        co_return response(false, 0, 0);
    }
    response(true, answer->likes, answer->dislikes);
}

// ---- The board of the player's guild ----

Request<ListOf<UserForumData>, Shared<UserForumInformation>> NetworkGuildRequests::GetGuildForumData(
    int StartNum, int Count, Callback<ListOf<UserForumData>, Shared<UserForumInformation>> response) {
    NetworkForm form("getGuildForum");
    form.AddField("start", StartNum);
    form.AddField("count", Count);
    auto answer = co_await Ask<UserForumResult>(form);
    if (!answer->r) {
        co_await RefusedBox(answer->e, 10000);
        co_return response(nullptr, make<UserForumInformation>());
    }
    response(answer->posts, answer->information());
}

Request<bool> NetworkGuildRequests::WriteGuildForumData(std::string message, Callback<bool> onResponse) {
    NetworkForm form("writeGuildForum");
    form.AddField("message", message);
    auto answer = co_await Ask<DefaultResult>(form);
    onResponse(answer->r);
    if (!answer->r) co_await RefusedBox(answer->e, 10000, "Text_ErrorUserForum_Write");
}

Request<bool> NetworkGuildRequests::DeleteGuildForumData(int64_t DataId, int64_t DataOwner, Callback<bool> onResponse) {
    NetworkForm form("deleteGuildForum");
    form.AddField("postId", DataId);
    form.AddField("postOwner", DataOwner);
    auto answer = co_await Ask<DefaultResult>(form);
    onResponse(answer->r);
    if (!answer->r) co_await RefusedBox(answer->e, 10000, "Text_ErrorUserForum_Delete");
}

Request<bool> NetworkGuildRequests::LikeGuildForumData(int64_t DataId, bool isLike, Callback<bool> onResponse) {
    NetworkForm form("likeGuildForum");
    form.AddField("postId", DataId);
    form.AddField("likeType", likeType(isLike));
    auto answer = co_await Ask<DefaultResult>(form);
    onResponse(answer->r);
    if (!answer->r) co_await RefusedBox(answer->e, 10000, likeError(isLike));
}

RECORD_FROM(UserForumResult, DefaultResult) { FIELDS(Id, Point_TotalCount, Point_UserCount, posts); }
RECORD_FROM(UserForumPointResult, DefaultResult) { FIELDS(Point_TotalCount, Point_UserCount); }
RECORD_FROM(LikeUserForumResult, DefaultResult) { FIELDS(likes, dislikes); }

} // namespace game
