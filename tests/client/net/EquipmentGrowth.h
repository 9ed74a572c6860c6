#pragma once

#include <gtest/gtest.h>

#include "client/model/UserDataManager.h"
#include "client/model/requests/ItemRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GemInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RuneInformation.h"

namespace game {

// Improves `item` and the rune in the hero's first rune slot, and then promotes the rune. Used in tests with and
// without a game server, since the game must behave alike in both.
inline Task<> improveEquipment(UserDataManager& player, int64_t hero, int64_t item, int64_t itemMaterial,
                               int64_t runeMaterial, int64_t runeTwin) {
    co_await player.items().FusionItem(item, {itemMaterial});
    EXPECT_EQ(player.newItemInfo->at(item)->level, 10);
    EXPECT_FALSE(player.newItemInfo->contains(itemMaterial));

    co_await player.items().GetGrinderInformation();
    const int64_t grinder = player.GrinderInfos->begin()->first, sold = (player.GrinderInfos->begin() + 1)->first;
    co_await player.items().GrindingItem(item, grinder);
    EXPECT_EQ(player.newItemInfo->at(item)->GrinderCount, 1);
    co_await player.items().ItemGrinderReset(item);
    EXPECT_EQ(player.newItemInfo->at(item)->GrinderCount, 0);
    co_await player.items().SellGrinder({sold});
    EXPECT_FALSE(player.GrinderInfos->contains(grinder) || player.GrinderInfos->contains(sold));

    const int64_t rune = player.charInfo->at(hero)->runeSlot0;
    co_await player.items().EnhanceRune(rune, {runeMaterial});
    EXPECT_EQ(player.runeInfo->at(rune)->level, 3);
    EXPECT_FALSE(player.runeInfo->contains(runeMaterial));
    const auto promoted = co_await player.items().RandomPromoteRune(rune, runeTwin);
    EXPECT_TRUE(promoted);
    if (!promoted) co_return;
    EXPECT_EQ(promoted, player.runeInfo->at(promoted->id));
    EXPECT_EQ(promoted->equip_char_id, hero);
    EXPECT_EQ(player.charInfo->at(hero)->runeSlot0, promoted->id);
    EXPECT_FALSE(player.runeInfo->contains(rune) || player.runeInfo->contains(runeTwin));

    co_await player.items().GetUserGemInformation();
    const std::vector<int> owned = player.userGemInfo->RedGems->count;
    const bool isRefined = co_await player.items().RefineGem(GEM_TYPE::RED_GEM, 0, false);
    EXPECT_TRUE(isRefined);
    EXPECT_EQ(player.userGemInfo->RedGems->count.at(0), owned.at(0) - 10);
    EXPECT_EQ(player.userGemInfo->RedGems->count.at(1), owned.at(1) + 1);
}

} // namespace game
