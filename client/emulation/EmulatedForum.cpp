#include <algorithm>
#include <map>

#include "client/emulation/Translation.h"
#include "client/emulation/requests/EmulatedSocialRequests.h"
#include "client/records/SocialRecords.h"
#include "client/records/UserInfo.h"

namespace game {

namespace {
struct Board {
    std::vector<Shared<UserForumData>> posts;
    UserForumInformation summary;
};
struct EarlierBoards {
    std::map<int64_t, Board> known;
};
} // namespace

// Loads a board into TestContentData and TestForumInfo. Its posts are made up on the first visit, and then kept.
void UserDataManagerStandalone::ShowForum(int64_t board) {
    const bool isFirst = TestContentData.empty();
    if (!isFirst && board == TestForumInfo.Id) return;
    auto& known = State<EarlierBoards>().known;
    if (!isFirst) known[TestForumInfo.Id] = {TestContentData, TestForumInfo};
    const auto earlier = known.find(board);
    if (earlier == known.end()) return GenerateTestForumData(board);
    TestContentData = earlier->second.posts;
    TestForumInfo = earlier->second.summary;
}

Request<ListOf<UserForumData>, Shared<UserForumInformation>> EmulatedSocialRequests::GetUserForumData(
    int64_t ContentId, int StartNum, int Count,
    Callback<ListOf<UserForumData>, Shared<UserForumInformation>> response) {
    ShowForum(ContentId);
    auto page = make<std::vector<Shared<UserForumData>>>();
    for (size_t i = static_cast<size_t>(StartNum);
         i < TestContentData.size() && page->size() < static_cast<size_t>(Count); i++)
        page->push_back(make<UserForumData>(*TestContentData[i]));
    co_await WaitForRandom();
    response(page, make<UserForumInformation>(TestForumInfo));
}

Request<int, int> EmulatedSocialRequests::VoteUserForumPoint(int64_t ContentId, int Point,
                                                             Callback<int, int> onResponse) {
    ShowForum(ContentId);
    if (Point < 1 || Point > 5) co_return;
    TestForumInfo.Point_TotalCount += Point;
    TestForumInfo.Point_UserCount++;
    co_await WaitForRandom();
    onResponse(TestForumInfo.Point_TotalCount, TestForumInfo.Point_UserCount);
}

Request<bool> EmulatedSocialRequests::WriteUserForumData(int64_t ContentId, std::string message,
                                                         Callback<bool> onResponse) {
    ShowForum(ContentId);
    int64_t last = -1; // the highest id in use
    for (auto& post : TestContentData) last = std::max(last, post->Id);
    auto post = make<UserForumData>();
    post->pzguid = userinfo->pzguid;
    post->Id = last + 1;
    post->nickname = userinfo->username;
    post->level = userinfo->level;
    post->content = message;
    post->createdTime = Now();
    TestContentData.insert(TestContentData.begin(), post);
    co_await WaitForRandom();
    onResponse(true);
}

Request<bool> EmulatedSocialRequests::DeleteUserForumData(int64_t ContentId, int64_t DataId,
                                                          Callback<bool> onResponse) {
    ShowForum(ContentId);
    const auto deleted = std::erase_if(TestContentData, [&](auto& post) {
        return post->Id == DataId && post->pzguid == userinfo->pzguid;
    });
    co_await WaitForRandom();
    onResponse(deleted > 0);
}

Request<bool, int, int> EmulatedSocialRequests::LikeUserForumData(int64_t ContentId, int64_t DataId, bool isLike,
                                                                  Callback<bool, int, int> response) {
    ShowForum(ContentId);
    const auto post = std::ranges::find(TestContentData, DataId, [](auto& each) { return each->Id; });
    if (post == TestContentData.end() || (*post)->pzguid == userinfo->pzguid) co_return response(false, 0, 0);
    const Shared<UserForumData> liked = *post;
    (isLike ? liked->likeCount : liked->dislikeCount)++;
    co_await WaitForRandom();
    response(true, liked->likeCount, liked->dislikeCount);
}

static const Translated posts([](UserDataManagerStandalone& player, const Translation& translate) {
    std::vector<std::vector<Shared<UserForumData>>> boards = {player.TestContentData};
    for (auto& [id, board] : player.State<EarlierBoards>().known) boards.push_back(board.posts);
    for (auto& board : boards)
        for (auto& post : board)
            for (auto* text : {&post->nickname, &post->content}) translate(*text);
});

} // namespace game
