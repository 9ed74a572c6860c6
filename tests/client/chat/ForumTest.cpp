// The boards on which players write about heroes and stages.
#include <gtest/gtest.h>

#include "client/net/NetworkUtilFunctions.h"
#include "client/presentation/UtilScene.h"
#include "client/records/SocialRecords.h"
#include "client/settings/ServerInfo.h"
#include "client/social/forum/BoardReplySlot.h"
#include "client/social/forum/ForumScript.h"
#include "client/social/forum/StageForumScript.h"
#include "client/social/forum/UserForumScript.h"
#include "client/social/forum/UserForumSlot.h"
#include "engine/web/Http.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Table.h"
#include "engine/widgets/TextInput.h"
#include "tests/client/emulation/RealScreen.h"

namespace game {

struct ForumTest : RealScreen {
    ~ForumTest() override { UserDataManagerStandalone::latency = {}; }
    static Task<> refuse() {
        co_await nextFrame();
        throw std::runtime_error("refused");
    }
    static std::vector<UserForumSlot*> posts(ForumBoard& board) {
        std::vector<UserForumSlot*> shown;
        for (UserForumSlot* post : board.forumListTable->object().allBelow<UserForumSlot>()) shown.push_back(post);
        return shown;
    }
};

TEST_F(ForumTest, ShowsWritesAndDeletes) {
    auto& board = open<UserForumScript>("UserForum", 1100);
    wait(2);
    for (size_t shown = 10; posts(board).size() == shown && posts(board).size() < player.TestContentData.size();
         shown += 10) { // the button for more posts is scrolled out of sight, so the test calls its handler
        board.OnMoreShowForum();
        wait(2);
    }
    EXPECT_EQ(posts(board).size(), player.TestContentData.size());

    board.CommentInput->set("short");
    board.OnWrite();
    wait(2);
    EXPECT_EQ(boxes.shown.size(), 1u);
    EXPECT_EQ(board.CommentInput->text(), "short"); // the player keeps what he has written

    board.CommentInput->set("Snores, but bravely.");
    tap(part("Send"));
    wait(3);
    ASSERT_FALSE(posts(board).empty());
    EXPECT_EQ(posts(board)[0]->content->text, "Snores, but bravely.");
    EXPECT_EQ(board.CommentInput->text(), "");
    ASSERT_TRUE(posts(board)[0]->deleteButton->isActive());
    tap(*posts(board)[0]->deleteButton);
    wait(3);
    EXPECT_NE(posts(board)[0]->content->text, "Snores, but bravely.");
}

TEST_F(ForumTest, APostStaysInItsRowAndARefusalKeepsTheWayToMore) {
    gameRandom().seed(3); // with these random numbers the board has many posts
    auto& board = open<UserForumScript>("UserForum", 1100);
    wait(2);
    ASSERT_GT(player.TestContentData.size(), 10u);
    const size_t before = posts(board).size();
    UserDataManagerStandalone::latency = refuse;
    board.OnMoreShowForum();
    wait(2);
    EXPECT_EQ(posts(board).size(), before);
    bool offersMore = false;
    for (Object& each : board.moreShowBtn->parent()->children())
        offersMore |= each.isActive() && each.name().starts_with("More");
    EXPECT_TRUE(offersMore);
    UserDataManagerStandalone::latency = {};
    UserForumData long_{.nickname = "Mina", .content = "a" + std::string(26, '\n') + "b"};
    posts(board)[0]->Initialize(long_, 1100);
    EXPECT_EQ(posts(board)[0]->content->text, "a b");
}

TEST_F(ForumTest, VotesAndRatesOnce) {
    auto& board = open<UserForumScript>("UserForum", 1100);
    wait(2);
    UserForumSlot& post = *posts(board)[0];
    const int likes = post.forumData.likeCount;
    tap(*post.object().find("Like"));
    wait(2);
    EXPECT_EQ(post.likeCount->text, std::to_string(likes + 1));

    const int voters = player.TestForumInfo.Point_UserCount;
    tap(part("Rate"));
    wait(0.5);
    tap(part("4_Star"));
    tap(part("Ok"));
    wait(2);
    EXPECT_EQ(player.TestForumInfo.Point_UserCount, voters + 1);
}

TEST_F(ForumTest, ShowsNoRatingOfTheHeroBefore) {
    auto& board = open<UserForumScript>("UserForum", 80100);
    wait(2);
    ASSERT_NE(board.heroGrade->text, "(0)");
    UserDataManagerStandalone::latency = refuse;
    tap(part("After"));
    wait(2);
    EXPECT_EQ(board.contentId, 80101);
    EXPECT_EQ(board.heroGrade->text, "(0)");
    EXPECT_FALSE(board.starSprite[0]->isShown());
}

struct CommunityBoardTest : RealScreen {
    std::vector<std::string> addresses;
    std::string vote; // the reply that was voted for
    std::string verdict = R"({"r":true})"; // answer of the server to votes and replies
    HttpScript server{[this](const HttpRequest& request) {
        addresses.push_back(request.address);
        for (auto& [name, value] : request.fields)
            if (name == "reply_id") vote = NetworkUtilFunctions::DecodeString(value);
        const std::string page =
            R"({"r":true,"total_pages":8,"reply":[{"id":7,"author":"[FF0000]Mina","author_level":12,"reply":"Hello\n\nall","positive":3},)"
            R"({"id":6,"author":"Odo","author_level":3,"reply":"Good soup","positive":1,"is_best":true}]})";
        const bool isPage = request.address.find("&m=") == std::string::npos;
        return HttpScript::Answer{
            .body = NetworkUtilFunctions::EncodeString(isPage ? page : verdict, NetworkUtilFunctions::CryptKey())};
    }};
    ForumScript& board =
        *clone(*loadTemplate("screens/social/CommunityBoard"), *UtilFunctions::GetUIRoot()).component<ForumScript>();

    CommunityBoardTest() {
        ServerInfo::Current().CommunityBoard = "http://board.example/board.php?v=1";
        board.Open(nullptr, "Soup", 3);
        wait(1);
    }
    ~CommunityBoardTest() override { ServerInfo::Current().CommunityBoard.clear(); }
};

TEST_F(CommunityBoardTest, ShowsItsPagesAndKeepsARefusedReply) {
    std::string shown;
    for (Label* label : board.CommentGrid->object().allBelow<Label>()) shown += label->text + "|";
    EXPECT_NE(shown.find("|Hello all|"), std::string::npos) << shown;
    EXPECT_EQ(board.PageGrid->object().allBelow<Button>().size(), 5u);
    EXPECT_TRUE(!board.PageFirst->isShown() && board.PageEnd->isShown());

    verdict = R"({"r":false,"e":"ERR_ALREADY_VOTE"})";
    tap(*board.object().find("Write"));
    wait(0.5);
    TextInput& field = *board.WritePanel->below<TextInput>();
    field.set("Too salty for me");
    tap(*board.object().find("Send"));
    wait(1);
    EXPECT_EQ(boxes.shown.back().text, "ERR_ALREADY_VOTE");
    EXPECT_EQ(field.text(), "Too salty for me");

    verdict = R"({"r":true})";
    tap(*board.object().find("Send"));
    wait(2);
    EXPECT_EQ(field.text(), "");
    EXPECT_EQ(addresses.back().find("&m="), std::string::npos) << "the page is loaded again";
}

TEST_F(CommunityBoardTest, VotesForTheReplyBesideTheHeart) {
    const auto rows = board.CommentGrid->object().allBelow<BoardReplySlot>();
    ASSERT_EQ(rows.size(), 2u);
    EXPECT_TRUE(rows[1]->Best->isShown() && !rows[1]->No->object().isShown());
    tap(*rows[1]->object().find("Like"));
    wait(2);
    EXPECT_EQ(vote, "6");
}

} // namespace game
