#include "client/model/HeroUse.h"

#include <gtest/gtest.h>

#include <functional>

#include "client/data/Constants.h"
#include "client/data/SpecialUnits.h"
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

    // A hero in a DUNGEON party can be used up for a fusion. He leaves the party then.
    player.GetParty(PARTY_TYPE::DUNGEON, 0)->Set(0, hero.id);
    EXPECT_TRUE(IsParty(hero.id));
    EXPECT_EQ(HeroUse::Fusion.WhyNot(hero.id), "");
    player.GetParty(PARTY_TYPE::GUILD_ARENA_DEFENCE, 1)->Set(2, hero.id);
    EXPECT_EQ(HeroUse::Fusion.WhyNot(hero.id), HeroUse::Fusion.guildWarDeck);
    player.GetParty(PARTY_TYPE::ARENA_DEFENCE, 0)->Set(2, hero.id);
    EXPECT_EQ(HeroUse::Fusion.WhyNot(hero.id), HeroUse::Fusion.arenaDeck);
    hero.is_lock = true;
    EXPECT_EQ(HeroUse::Fusion.WhyNot(hero.id), HeroUse::Fusion.locked);
    EXPECT_EQ(HeroUse::Fusion.WhyNot(player.userinfo->leaderHeroID), HeroUse::Fusion.leader);
    EXPECT_EQ(HeroUse::Fusion.WhyNot(-5), ""); // the player has no such hero
}

// The game proposes only two kinds of heroes as material: dumplings, and admirers (further copies of a hero) whom the
// player has no reason to keep.
TEST(HeroUse, ProposesOnlyFoodAndAdmirersWhomNothingTies) {
    constexpr int64_t hero = 1, admirer = 2, only = 3, food = 4, moonDumpling = 5;
    const auto joins = [](PARTY_TYPE type) {
        return [type](UserDataManager& player, int64_t id) { player.GetParty(type)->Set(1, id); };
    };
    const struct {
        const char* what;
        int64_t id;
        std::function<void(UserDataManager&, int64_t)> tie;
        bool isExpendable;
    } cases[] = {
        {"a dumpling", food, {}, true},
        {"a dumpling that helps to transcend", moonDumpling, {}, false},
        {"an admirer", admirer, {}, true},
        {"whom he admires", hero, {}, false},
        {"the only one of a kind", only, {}, false},
        {"an admirer who has more stars: he is the hero now", admirer,
         [](auto& player, int64_t id) { player.charInfo->at(id)->star_rate++; }, false},
        {"in the party", admirer, joins(PARTY_TYPE::DUNGEON), false},
        {"in the party of another place", admirer, joins(PARTY_TYPE::ARENA_DEFENCE), false},
        {"locked", admirer, [](auto& player, int64_t id) { player.charInfo->at(id)->is_lock = true; }, false},
        {"the champion", admirer, [](auto& player, int64_t id) { player.userinfo->leaderHeroID = id; }, false},
        {"a favourite", admirer, [](auto& player, int64_t id) { player.heroFavorites = {{id}}; }, false},
    };
    for (auto& each : cases) {
        SCOPED_TRACE(each.what);
        Emulation device;
        UserDataManager& player = device.player;
        player.charInfo = make<OrderedMap<int64_t, Shared<CharacterInformation>>>();
        player.partyInfo.emplace();
        for (auto [id, vnum] : {std::pair(hero, 11100),
                                {admirer, 11100},
                                {only, 73200},
                                {food, dumplingNumber},
                                {moonDumpling, int(Constants::VNUM_TransChic)}}) {
            auto own = make<CharacterInformation>();
            own->id = id;
            own->vnum = vnum;
            own->star_rate = 2;
            player.charInfo->set(id, own);
        }
        if (each.tie) each.tie(player, each.id);
        EXPECT_EQ(isExpendable(*player.charInfo->at(each.id)), each.isExpendable);
    }
}

} // namespace
} // namespace game
