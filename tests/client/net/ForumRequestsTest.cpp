#include <gtest/gtest.h>

#include "client/model/requests/GuildRequests.h"
#include "client/model/requests/SocialRequests.h"
#include "client/records/SocialRecords.h"
#include "tests/client/net/GameServer.h"

namespace game {

static const std::string nobody = ", callback null {}";

const std::vector<RequestRow> forumRequests = {
    {"GetUserForumData", [](auto& s) { return s.player.social().GetUserForumData(1000007, 10, 10, s.callback()); },
     "getHeroForum vnum=1000007 start=10 count=10",
     R"("Id":7,"Point_TotalCount":9,"Point_UserCount":2,"posts":[{"Id":3,"content":"Hello"}])",
     "callback [{Id=3 content=Hello}] {Id=7 Point_TotalCount=9 Point_UserCount=2}",
     "error ERR, box ERR [] 10000" + nobody},
    {"GetGuildForumData without posts", [](auto& s) { return s.player.guild().GetGuildForumData(0, 10, s.callback()); },
     "getGuildForum start=0 count=10", R"("Id":7)", "callback [] {Id=7}", "error ERR, box ERR [] 10000" + nobody},
    {"VoteUserForumPoint", [](auto& s) { return s.player.social().VoteUserForumPoint(7, 5, s.callback()); },
     "voteHeroForum vnum=7 point=5", R"("Point_TotalCount":14,"Point_UserCount":3)", "callback 14 3",
     "error ERR, box Text_ErrorUserForum_Vote [] 10000, callback 0 0"},
    {"WriteUserForumData", [](auto& s) { return s.player.social().WriteUserForumData(7, "Hello", s.callback()); },
     "writeHeroForum vnum=7 message=Hello", "", "callback true", "callback false, error ERR, box ERR [] 10000"},
    {"WriteGuildForumData", [](auto& s) { return s.player.guild().WriteGuildForumData("Hello", s.callback()); },
     "writeGuildForum message=Hello", "", "callback true",
     "callback false, error ERR, box Text_ErrorUserForum_Write [] 10000"},
    {"DeleteUserForumData", [](auto& s) { return s.player.social().DeleteUserForumData(7, 3, s.callback()); },
     "deleteHeroForum vnum=7 postId=3", "", "callback true",
     "callback false, error ERR, box Text_ErrorUserForum_Delete [] 10000"},
    {"DeleteGuildForumData", [](auto& s) { return s.player.guild().DeleteGuildForumData(3, 1001, s.callback()); },
     "deleteGuildForum postId=3 postOwner=1001", "", "callback true",
     "callback false, error ERR, box Text_ErrorUserForum_Delete [] 10000"},
    {"LikeUserForumData", [](auto& s) { return s.player.social().LikeUserForumData(7, 3, true, s.callback()); },
     "likeHeroForum vnum=7 postId=3 likeType=LIKE", R"("likes":4,"dislikes":1)", "callback true 4 1",
     "error ERR, box Text_ErrorUserForum_Like [] 10000, callback false 0 0"},
    {"LikeGuildForumData, a dislike",
     [](auto& s) { return s.player.guild().LikeGuildForumData(3, false, s.callback()); },
     "likeGuildForum postId=3 likeType=DISLIKE", "", "callback true",
     "callback false, error ERR, box Text_ErrorUserForum_DisLike [] 10000"},
};

TEST(ForumRequests, SendFormsAndApplyAnswers) { check(forumRequests); }

} // namespace game
