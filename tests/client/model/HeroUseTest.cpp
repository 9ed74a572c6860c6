#include "client/model/HeroUse.h"

#include <gtest/gtest.h>

#include "client/records/CharacterInformation.h"
#include "client/records/Party.h"
#include "tests/client/emulation/Emulation.h"

namespace game {
namespace {

TEST(HeroUse, LooksAtBothDefenceDecks) {
    Emulation device;
    UserDataManager& player = device.player;
    player.charInfo = make<OrderedMap<int64_t, Shared<CharacterInformation>>>();
    for (int64_t id : {1, 2}) (*player.charInfo)[id] = make<CharacterInformation>();
    CharacterInformation& hero = *player.charInfo->at(2);
    hero.id = 2;
    player.userinfo->leaderHeroID = 1;
    player.partyInfo.emplace();
    EXPECT_EQ(HeroUse::Fusion.WhyNot(hero.id), "");

    player.GetParty(PARTY_TYPE::DUNGEON, 0)->Set(0, hero.id); // he can leave it
    EXPECT_TRUE(IsParty(hero.id));
    EXPECT_EQ(HeroUse::Fusion.WhyNot(hero.id), "");
    player.GetParty(PARTY_TYPE::GUILD_ARENA_DEFENCE, 1)->Set(2, hero.id);
    EXPECT_EQ(HeroUse::Fusion.WhyNot(hero.id), HeroUse::Fusion.guildWarDeck);
    player.GetParty(PARTY_TYPE::ARENA_DEFENCE, 0)->Set(2, hero.id);
    EXPECT_EQ(HeroUse::Fusion.WhyNot(hero.id), HeroUse::Fusion.arenaDeck);
    hero.is_lock = true;
    EXPECT_EQ(HeroUse::Fusion.WhyNot(hero.id), HeroUse::Fusion.locked);
    EXPECT_EQ(HeroUse::Fusion.WhyNot(player.userinfo->leaderHeroID), HeroUse::Fusion.leader);
    EXPECT_EQ(HeroUse::Fusion.WhyNot(-5), ""); // no hero of the player
}

} // namespace
} // namespace game
