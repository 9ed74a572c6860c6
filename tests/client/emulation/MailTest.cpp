// The mailbox without a server.
#include <gtest/gtest.h>

#include "client/model/Mails.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/SocialRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GrinderInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RewardInfo.h"
#include "client/records/RewardInformation.h"
#include "client/records/SocialRecords.h"
#include "client/records/UserInfo.h"
#include "tests/client/emulation/Emulation.h"

using namespace game;

namespace {

struct EmulatedMails : testing::Test {
    Emulation device;
    UserDataManagerStandalone& player = device.player;

    EmulatedMails() { device.run(player.account().Login("", true, "", {})); }

    int64_t send(std::vector<RewardInfo> lines) {
        std::vector<Shared<RewardInfo>> rewards;
        for (auto& line : lines) rewards.push_back(make<RewardInfo>(line));
        auto mail = player.CreateMail("Title", "", rewards);
        player.mailInfos->set(mail->id, mail);
        return mail->id;
    }
};

TEST_F(EmulatedMails, PayEachRewardOnce) {
    player.userinfo->gold = 0;
    const int64_t one = send({{REWARD_TYPE::GOLD, "10"}}), two = send({{REWARD_TYPE::GOLD, "200"}}),
                  three = send({{REWARD_TYPE::GOLD, "3000"}, {REWARD_TYPE::HERO, "1100", "2"}});
    const size_t heroes = player.charInfo->size();
    EXPECT_EQ(device.ask(player.social().GetMailReward(one, {}))->GOLD, 10);
    EXPECT_FALSE(device.ask(player.social().GetMailReward(one, {})));
    const auto rest = device.ask(player.social().GetMailRewards({one, two, three, 999999}));
    EXPECT_EQ(rest->GOLD, 3200);
    EXPECT_EQ(player.userinfo->gold, 3210);
    EXPECT_EQ(player.charInfo->size(), heroes + 1);
    for (int64_t id : {one, two, three}) EXPECT_FALSE(player.mailInfos->contains(id));
}

TEST_F(EmulatedMails, LieBelowThoseThatComeLater) {
    for (const char* title : {"First", "Second", "Third"}) player.Receive(player.CreateMail(title, "", {}));
    player.mailInfos->begin()->second->ExpiredTS = UserDataManager::Now().addDays(-1);
    const size_t before = player.mailInfos->size();
    device.run(player.social().UpdateMailInfo());
    ASSERT_EQ(player.mailInfos->size(), before - 1);
    EXPECT_EQ(player.mailInfos->begin()->second->title, "Second");
    EXPECT_EQ(std::next(player.mailInfos->begin())->second->title, "First");
}

TEST_F(EmulatedMails, BringAsManyHeartsAsThePlayerCanCarry) {
    player.userinfo->friendshipScore = 950;
    auto [isDone, ids, reward] = device.ask(player.social().GetFriendshipMailsToAll());
    EXPECT_TRUE(isDone);
    EXPECT_EQ(ids->size(), 5);
    EXPECT_EQ(reward->FRIENDSHIP, 50);
    EXPECT_EQ(player.userinfo->friendshipScore, 1000);
    EXPECT_EQ(newMails(player, true), 5); // the other hearts stay in the mailbox
    EXPECT_FALSE(std::get<0>(device.ask(player.social().GetFriendshipMailsToAll())));
}

TEST_F(EmulatedMails, GiveWhatThePlayerHasChosen) {
    const int64_t scroll = send({{REWARD_TYPE::SELECT_SCROLL, "3", "0"}, {REWARD_TYPE::GOLD, "10"}});
    auto reward = device.ask(player.social().GetMailReward(scroll, {}, {{"1100", ""}}));
    ASSERT_TRUE(reward && reward->HERO);
    EXPECT_EQ(reward->HERO->at(0)->vnum, 1100);

    const int64_t item = send({{REWARD_TYPE::GOLD, "10"}, {REWARD_TYPE::SELECT_ITEM_RING, "4", "HEROIC"}});
    reward = device.ask(player.social().GetMailReward(item, {}, {{"", "SetCriDmg", "AtkPercent"}}));
    ASSERT_TRUE(reward && reward->ITEM);
    const NewItemInformation& ring = *reward->ITEM->at(0);
    EXPECT_EQ(std::tuple(ring.itemType, ring.set_type, ring.main_stat, ring.star_rate),
              std::tuple(ITEM_TYPE::RING, ITEM_SET::SetCriDmg, ITEM_STAT::AtkPercent, 4));
    EXPECT_TRUE(player.newItemInfo->contains(ring.id));

    player.GrinderInfos->clear();
    const int64_t grinder = send({{REWARD_TYPE::SELECT_GRINDER, "LEGEND"}});
    reward = device.ask(player.social().GetMailReward(grinder, {}, {{"SetATK"}}));
    ASSERT_TRUE(reward && reward->GRINDER);
    EXPECT_EQ(reward->GRINDER->at(0)->grinder_id(), 15);
    EXPECT_NE(reward->GRINDER->at(0)->id, 0) << "no screen would show it";

    // If the player chooses a hero that the mail does not offer, the mail stays.
    const int64_t other = send({{REWARD_TYPE::SELECT_SCROLL, "3", "0"}});
    EXPECT_FALSE(device.ask(player.social().GetMailReward(other, {}, {{"95500"}})));
    EXPECT_TRUE(player.mailInfos->contains(other));
}

} // namespace
