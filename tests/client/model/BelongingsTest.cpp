#include "client/model/Belongings.h"

#include <gtest/gtest.h>

#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "tests/client/emulation/Emulation.h"

namespace game {
namespace {

// Hero 1 wears item 11, is in a party and in the favourites, and is the player's leader hero.
class Belongings : public testing::Test {
protected:
    void SetUp() override {
        player.charInfo = make<OrderedMap<int64_t, Shared<CharacterInformation>>>();
        player.newItemInfo = make<OrderedMap<int64_t, Shared<NewItemInformation>>>();
        auto hero = make<CharacterInformation>();
        hero->id = 1;
        hero->itemSlot2 = 11;
        player.charInfo->set(1, hero);
        auto item = make<NewItemInformation>();
        item->id = 11;
        item->equip_char_id = 1;
        player.newItemInfo->set(11, item);
        party = make<Party>(0, std::vector<int64_t>{1, 2});
        player.partyInfo.emplace()[PARTY_TYPE::DUNGEON].set(0, party);
        player.heroFavorites = {{1, 2}};
        player.userinfo->leaderHeroID = 1;
    }
    Emulation device;
    UserDataManager& player = device.player;
    Shared<Party> party;
};

TEST_F(Belongings, ForgetAHeroWhoLeaves) {
    removeHero(player, 1);
    EXPECT_EQ(player.newItemInfo->at(11)->equip_char_id, 0);
    EXPECT_EQ(*party, Party(1, {0, 2}));
    EXPECT_EQ(*player.heroFavorites, (std::vector<std::vector<int64_t>>{{2}}));
}

TEST_F(Belongings, FollowAHeroToANewForm) {
    auto awakened = make<CharacterInformation>();
    awakened->id = 5;
    replaceHero(player, *player.charInfo->at(1), awakened);
    EXPECT_FALSE(player.charInfo->contains(1));
    EXPECT_EQ(player.charInfo->at(5)->itemSlot2, 11);
    EXPECT_EQ(player.newItemInfo->at(11)->equip_char_id, 5);
    EXPECT_EQ(*party, Party(0, {5, 2}));
    EXPECT_EQ(*player.heroFavorites, (std::vector<std::vector<int64_t>>{{5, 2}}));
    EXPECT_EQ(player.userinfo->leaderHeroID, 5);
}

} // namespace
} // namespace game
