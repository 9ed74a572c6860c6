#include <gtest/gtest.h>

#include <set>

#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/ItemRequests.h"
#include "client/model/requests/ShopRequests.h"
#include "client/model/requests/SocialRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GemInformation.h"
#include "client/records/RewardInfo.h"
#include "client/records/RewardInformation.h"
#include "client/records/ShopRecords.h"
#include "engine/store/Json.h"
#include "tests/client/emulation/Emulation.h"

using namespace game;
using Device = UserDataManagerStandalone;

TEST(Fixtures, SetRewardInformationAddsUpRewards) {
    Emulation device;
    RewardInformation info;
    auto add = [&](REWARD_TYPE type, const char* value0, const char* value1 = "") {
        Device::SetRewardInformation(type, value0, value1, info);
    };
    add(REWARD_TYPE::GEM_RED, "3", "10"); // ten gems of grade 3
    add(REWARD_TYPE::GEM_RED, "3", "2");
    add(REWARD_TYPE::GEM_RED, "1", "4");
    add(REWARD_TYPE::GEM_RAINBOW, "1", "1");
    add(REWARD_TYPE::SOULSTONE_GREEN, "4", "7");
    add(REWARD_TYPE::SOULSTONE_GREEN, "5");
    add(REWARD_TYPE::GOLD, "100");
    add(REWARD_TYPE::GOLD, "plenty");
    add(REWARD_TYPE::KEY, "5");
    add(REWARD_TYPE::ARENA_KEY, "6");
    add(REWARD_TYPE::HERO, "80100");
    add(REWARD_TYPE::NONE, "1");
    add(REWARD_TYPE::COSTUME, "1");
    EXPECT_EQ(*info.GEM, (OrderedMap<std::string, int>{{"red_3", 12}, {"red_1", 4}, {"rainbow_1", 1}}));
    EXPECT_EQ(*info.SOULSTONE, (OrderedMap<std::string, int>{{"SOULSTONE_GREEN", 9}}));
    EXPECT_EQ(info.GOLD, 100);
    EXPECT_EQ(info.DUNGEON_COST, 5);
    EXPECT_EQ(info.ARENA_COST, 6);
    EXPECT_EQ(info.HERO->at(0)->vnum, 80100);
    EXPECT_THROW(add(REWARD_TYPE::HERO, "1"), Error);

    GEM_TYPE colour;
    int grade = 0;
    for (auto& [name, count] : *info.GEM) UserGemInformation::ConvertNameToGemType(name, colour, grade);
    EXPECT_EQ(colour, GEM_TYPE::RAINBOW_GEM);
}

TEST(Fixtures, CreateRewardChangesThePlayer) {
    Emulation device;
    EXPECT_TRUE(device.run(device.player.items().GetUserGemInformation()));
    EXPECT_TRUE(device.run(device.player.shop().GetUserSummonResourceInformation()));
    device.player.CreateReward(REWARD_TYPE::GEM_GRAY, 5, 3);
    device.player.CreateReward(REWARD_TYPE::SOULSTONE_YELLOW, 4, 0);
    device.player.CreateReward(REWARD_TYPE::RARE_SCROLL, 2, 0);
    device.player.CreateReward(REWARD_TYPE::HERO, 80100, 5);
    EXPECT_EQ(device.player.userGemInfo->GrayGems->count, (std::vector{99, 99, 99, 99, 99, 102}));
    EXPECT_EQ(device.player.userSummonResourceInformation->soul_stones, (std::vector{99, 99, 99, 103, 99}));
    EXPECT_EQ(device.player.userSummonResourceInformation->rare_scroll, 102);
    EXPECT_EQ(device.player.charInfo->begin()->second->star_rate, 5);
    EXPECT_THROW(device.player.CreateReward(REWARD_TYPE::GEM_GRAY, 6, 3), std::exception);
}

TEST(Fixtures, MailsHaveAnExpiryDateAndTheirOwnRewards) {
    DateTime::setClock(DateTime(2024, 5, 1, 12));
    auto gift = make<RewardInfo>();
    auto mail = Device::CreateMail("Title", "Text", {{gift}}), points = Device::CreateFriendshipMail();
    EXPECT_EQ(points->id, mail->id + 1);
    gift->value0 = "7"; // must not change the mail
    EXPECT_EQ(mail->rewards->at(0)->value0, "");
    EXPECT_EQ(mail->ExpiredTS, DateTime(2024, 5, 31, 12));
    EXPECT_EQ(points->ExpiredTS, DateTime(2024, 5, 31, 12));
    EXPECT_EQ(toJson(points->rewards->at(0)),
              R"({"reward":10,"value0":"10","value1":"","value2":"","value3":"","value4":""})");
    DateTime::setClock({});
}

TEST(Fixtures, RandomGoodsCanBeBoughtAndUsed) {
    Emulation device;
    std::set<REWARD_TYPE> kinds;
    for (int i = 0; i < 200; i++) {
        const auto goods = Device::MakeRandomShopItemInfo();
        const ShopPackageInformation& package = *goods->package;
        EXPECT_EQ(goods->status, PACKAGE_STATUS_TYPE::DISPLAY);
        EXPECT_GT(package.price, 0);
        if (package.type == REWARD_TYPE::HERO) EXPECT_TRUE(GameDataTable::Instance().GetHeroInfo(package.id));
        if (package.type == REWARD_TYPE::ITEM || package.type == REWARD_TYPE::RUNE) EXPECT_TRUE(package.info);
        kinds.insert(package.type);
    }
    EXPECT_EQ(kinds.size(), 5); // HERO, ITEM, RUNE, NORMAL_SCROLL and RARE_SCROLL
}

TEST(Fixtures, ForumPostsAreFromThePastDays) {
    Emulation device;
    for (int64_t content = 1; content <= 50; content++) {
        device.player.GenerateTestForumData(content);
        auto& posts = device.player.TestContentData;
        ASSERT_TRUE(!posts.empty() && posts.size() < 100);
        std::set<std::pair<std::string, int64_t>> authors;
        for (size_t i = 0; i < posts.size(); i++) {
            authors.insert({posts[i]->nickname, posts[i]->pzguid});
            EXPECT_TRUE(!posts[i]->content.empty()) << posts[i]->content;
            EXPECT_LE(posts[i]->createdTime, device.player.Today().addDays(-static_cast<int>(i)));
        }
        EXPECT_EQ(device.player.TestForumInfo.Id, content);
        EXPECT_LE(authors.size(), device.player.TestForumInfo.Point_UserCount);
        EXPECT_LT(device.player.TestForumInfo.Point_TotalCount, 5 * device.player.TestForumInfo.Point_UserCount);
    }
}

TEST(Fixtures, ABoardKeepsThePlayersPostWhileHeReadsAnother) {
    Emulation device;
    device.run(device.player.account().Login("", true, "", {}));
    auto firstPost = [&](int64_t board) {
        return std::get<0>(device.ask(device.player.social().GetUserForumData(board, 0, 1)))->front()->content;
    };
    EXPECT_TRUE(device.ask(device.player.social().WriteUserForumData(1100, "Snores, but bravely.")));
    EXPECT_NE(firstPost(3100), "Snores, but bravely.");
    EXPECT_EQ(firstPost(1100), "Snores, but bravely.");
}
