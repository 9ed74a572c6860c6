#pragma once

#include <gtest/gtest.h>

#include "client/model/UserDataManager.h"
#include "client/model/requests/HeroRequests.h"
#include "client/model/requests/ItemRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RuneInformation.h"

namespace game {

// Gives a hero items and a rune. At the end, everything is sold, even the hero. The result must be the same with a
// server and with the emulation.
inline Task<> changeEquipment(UserDataManager& player, int64_t hero, int64_t item, int64_t betterItem, int64_t rune) {
    const auto record = player.charInfo->at(hero);
    const int slot = CharacterInformation::GetItemSlot(*player.newItemInfo->at(betterItem));
    const int64_t& worn = *record->itemSlots()[static_cast<size_t>(slot)];
    co_await player.items().EquipItemTo(hero, item, slot);
    EXPECT_EQ(worn, item);
    EXPECT_EQ(player.newItemInfo->at(item)->equip_char_id, hero);
    co_await player.items().EquipItemTo(hero, betterItem, slot);
    EXPECT_EQ(worn, betterItem);
    EXPECT_FALSE(player.newItemInfo->contains(item));
    co_await player.items().UnequipItem(betterItem);
    EXPECT_EQ(worn, 0);
    EXPECT_EQ(player.newItemInfo->at(betterItem)->equip_char_id, 0);

    co_await player.items().EquipRuneTo(hero, rune, 0);
    EXPECT_EQ(record->runeSlot0, rune);
    EXPECT_EQ(player.runeInfo->at(rune)->equip_char_id, hero);
    co_await player.items().UnequipRune(rune);
    EXPECT_EQ(record->runeSlot0, 0);
    EXPECT_EQ(player.runeInfo->at(rune)->equip_char_id, 0);

    co_await player.items().LockItem(betterItem, true);
    co_await player.heroes().LockHero(hero, true);
    EXPECT_TRUE(player.newItemInfo->at(betterItem)->is_lock && record->is_lock);
    co_await player.items().SellItem({betterItem});
    co_await player.items().SellRune({rune});
    co_await player.heroes().SellHero({hero});
    EXPECT_FALSE(player.newItemInfo->contains(betterItem));
    EXPECT_FALSE(player.runeInfo->contains(rune));
    EXPECT_FALSE(player.charInfo->contains(hero));
}

} // namespace game
