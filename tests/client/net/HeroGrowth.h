#pragma once

#include <gtest/gtest.h>

#include "client/model/UserDataManager.h"
#include "client/model/requests/HeroRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GemInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/RuneInformation.h"
#include "client/records/UserInfo.h"

namespace game {

// Gives the player enough gold and gems to improve any hero.
inline void makeRich(UserDataManager& player) {
    player.userinfo->gold = 90'000'000;
    for (auto* gems :
         {&player.userGemInfo->RedGems, &player.userGemInfo->BlueGems, &player.userGemInfo->GreenGems,
          &player.userGemInfo->YellowGems, &player.userGemInfo->GrayGems, &player.userGemInfo->RainbowGems})
        (*gems)->count.assign(6, 99);
}

// Trains, promotes, awakens and transcends a hero; training, promotion and transcendence use up one material each. The
// hero must wear an item and a rune in his first slots. Used in tests with and without a game server, since the game
// must behave alike in both.
inline Task<> growHero(UserDataManager& player, int64_t hero, std::vector<int64_t> materials) {
    const CharacterInformation before = *player.charInfo->at(hero);
    const int gold = player.userinfo->gold;
    player.userinfo->leaderHeroID = hero;
    player.GetParty(PARTY_TYPE::DUNGEON)->Set(0, hero);
    auto grown = [&](int64_t id, size_t steps) -> const CharacterInformation& {
        const CharacterInformation& record = *player.charInfo->at(id);
        EXPECT_EQ(record.itemSlot0, before.itemSlot0);
        EXPECT_EQ(record.runeSlot0, before.runeSlot0);
        EXPECT_EQ(player.newItemInfo->at(before.itemSlot0)->equip_char_id, id);
        EXPECT_EQ(player.runeInfo->at(before.runeSlot0)->equip_char_id, id);
        EXPECT_EQ(player.userinfo->leaderHeroID, id);
        EXPECT_EQ(player.GetParty(PARTY_TYPE::DUNGEON)->slot0, id);
        for (size_t i = 0; i < materials.size(); i++)
            EXPECT_EQ(player.charInfo->contains(materials[i]), i >= steps) << materials[i];
        return record;
    };

    const bool isGreatSuccess = co_await player.heroes().FusionHero(hero, {materials.at(0)});
    EXPECT_TRUE(isGreatSuccess);
    EXPECT_GT(grown(hero, 1).level, before.level);
    EXPECT_EQ(grown(hero, 1).skill_level_0 + grown(hero, 1).skill_level_1 + grown(hero, 1).skill_level_2,
              before.skill_level_0 + before.skill_level_1 + before.skill_level_2 + 1);
    EXPECT_LT(player.userinfo->gold, gold);

    co_await player.heroes().PromoteHero(hero, {materials.at(1)});
    EXPECT_EQ(grown(hero, 2).star_rate, before.star_rate + 1);
    EXPECT_EQ(grown(hero, 2).level, 1);

    const int64_t awake = co_await player.heroes().AwakeHero(hero);
    EXPECT_NE(grown(awake, 2).vnum, before.vnum);

    auto [isDone, transcended] = co_await player.heroes().TranscendenceHero(awake, materials.at(2));
    EXPECT_TRUE(isDone && transcended);
    if (!transcended) co_return;
    EXPECT_EQ(transcended, player.charInfo->at(transcended->id));
    EXPECT_EQ(grown(transcended->id, 3).trans_level, 1);
}

} // namespace game
