// Items, runes, gems and grinders without a server.
#include <gtest/gtest.h>

#include "client/data/Items.h"
#include "client/data/Runes.h"
#include "client/model/requests/ItemRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GemInformation.h"
#include "client/records/GrinderInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RuneInformation.h"
#include "tests/client/emulation/Emulation.h"
#include "tests/client/net/EquipmentChanges.h"
#include "tests/client/net/EquipmentGrowth.h"

using namespace game;

namespace {

// Needs no login, since the device already creates userinfo. The order of the members matters:
// addHero uses player while hero and otherHero are initialised, so player must come before them.
struct EmulatedEquipment : testing::Test {
    Emulation device;
    UserDataManagerStandalone& player = device.player;
    UserInfo& user = *player.userinfo;
    int64_t hero = addHero(), otherHero = addHero();

    // Enough for all requests below. Tests that check a price subtract it from this amount, and
    // those that need a refusal lower the amount first.
    EmulatedEquipment() { user.gold = user.cash = user.soulcoin = 1000000; }

    int64_t addHero() {
        auto made = player.CreateCharacter(87403, 6, 40); // a transcended hero
        player.charInfo->set(made->id, made);
        return made->id;
    }
    // Creates an item of 6 stars and grade LEGEND and puts it where the requests look for it.
    // Tests that look up prices pass the same 6 and LEGEND to the tables.
    int64_t addItem(int level = 1, ITEM_TYPE type = ITEM_TYPE::SWORD) {
        auto item = player.CreateItemNew(ITEM_SET::SetATK, type, ITEM_GRADE::LEGEND, 6, level);
        player.newItemInfo->set(item->id, item);
        return item->id;
    }
    // The defaults give a NORMAL rune of level 1. Level 3 is the highest for this grade, which
    // matters where a rune is promoted.
    int64_t addRune(RUNE_TYPE type, int level = 1, RUNE_GRADE grade = RUNE_GRADE::NORMAL) {
        auto rune = player.CreateNewRune(type, grade, level);
        player.runeInfo->set(rune->id, rune);
        return rune->id;
    }
    // Looks the hero up at each call, so the slots are read as they are after the latest request.
    CharacterInformation& wearer(int64_t id) { return *player.charInfo->at(id); }
};

} // namespace

TEST_F(EmulatedEquipment, ChangesAsWithAServer) {
    // A request that is refused may end without an error and only log the reason. So the test
    // checks both the result of run and the complaints.
    EXPECT_TRUE(device.run(changeEquipment(player, hero, addItem(), addItem(), addRune(RUNE_TYPE::Rune1))));
    EXPECT_EQ(device.complaints(), "");
}

TEST_F(EmulatedEquipment, ImprovesAsWithAServer) {
    const int64_t item = addItem(), rune = addRune(RUNE_TYPE::Rune1);
    device.run(player.items().EquipRuneTo(hero, rune, 0));
    player.newItemInfo->at(item)->exp = player.runeInfo->at(rune)->exp = 100000000; // enough for the highest level
    // The last rune has level 3, the highest of its grade, because a promotion accepts no material
    // below that.
    EXPECT_TRUE(device.run(
        improveEquipment(player, hero, item, addItem(), addRune(RUNE_TYPE::Rune2), addRune(RUNE_TYPE::Rune2, 3))));
    EXPECT_EQ(device.complaints(), "");
}

TEST_F(EmulatedEquipment, AnItemHasOneWearer) {
    const int64_t item = addItem(), replaced = addItem();
    device.run(player.items().EquipItemTo(hero, item, 0));
    device.run(player.items().EquipItemTo(otherHero, replaced, 0));
    // Moves the item from one hero to the other. The first hero's slot becomes 0, which means
    // empty, and the item that it replaces is destroyed.
    device.run(player.items().EquipItemTo(otherHero, item, 0));
    EXPECT_EQ(wearer(hero).itemSlot0, 0);
    EXPECT_EQ(wearer(otherHero).itemSlot0, item);
    EXPECT_FALSE(player.newItemInfo->contains(replaced));
    EXPECT_EQ(device.complaints(), "");

    // Equipping destroys what was in the slot. Here that is the item itself, so the request must
    // be refused or the item would be lost.
    device.run(player.items().EquipItemTo(otherHero, item, 0));
    EXPECT_TRUE(player.newItemInfo->contains(item));
    EXPECT_EQ(device.complaints(), "The slot already holds this item.");

    const int gold = user.gold;
    device.run(player.items().UnequipItem(item));
    // The second request finds the item already taken off. It must cost nothing, so the gold falls
    // by LiftGold only once.
    device.run(player.items().UnequipItem(item));
    EXPECT_EQ(wearer(otherHero).itemSlot0, 0);
    EXPECT_EQ(user.gold, gold - GameDataTable::Instance().GetItemLevelInfo(1, 6, ITEM_GRADE::LEGEND)->LiftGold);
}

TEST_F(EmulatedEquipment, EnhancementOfItemsStopsAtTheHighestLevel) {
    const int64_t item = addItem(), material = addItem();
    // The material is worn, so the enhancement must also empty the slot of the hero who wears it.
    // Otherwise the slot would hold the id of an item that is gone.
    device.run(player.items().EquipItemTo(hero, material, 0));
    player.newItemInfo->at(item)->exp = 100000000;
    // An id of 0 stands for no material and is passed over.
    device.run(player.items().FusionItem(item, {0, material}));
    // The experience would be enough for more, but the level stops at 10 and the rest is dropped.
    EXPECT_EQ(player.newItemInfo->at(item)->level, 10);
    EXPECT_EQ(player.newItemInfo->at(item)->exp, 0);
    EXPECT_FALSE(player.newItemInfo->contains(material));
    EXPECT_EQ(wearer(hero).itemSlot0, 0);
    // An item given as its own material must not be used up.
    device.run(player.items().FusionItem(item, {item}));
    EXPECT_TRUE(player.newItemInfo->contains(item));
}

TEST_F(EmulatedEquipment, ChosenJewelsAreNoWeakerThanOthers) {
    const auto& tables = GameDataTable::Instance();
    for (auto type : {ITEM_TYPE::EARRING, ITEM_TYPE::NECKLACE, ITEM_TYPE::RING})
        for (auto stat : tables.GetAvailableItemStatInfo(type, false))
            for (int star = 1; star <= 6; star++) {
                const auto jewel = player.CreateItemNewWithEquipmentSelectScroll(ITEM_SET::SetHP, type,
                                                                                 ITEM_GRADE::LEGEND, star, stat, 1);
                // The list starts with one star at index 0, so 6 stars are at index 5.
                const auto usual =
                    tables.GetItemStatInfo(stat, false)->minValuesForStar.at(static_cast<size_t>(star) - 1);
                EXPECT_GE(jewel->main_value, usual) << enumText(type) << ", " << enumText(stat);
            }
}

TEST_F(EmulatedEquipment, RunesEndStrongerWithEachGrade) {
    // Takes the lowest start and adds the highest gain twice. With a Lowest of 10 and a Highest of
    // 4 this gives 10 + 2 * 4 = 18.
    const auto endOf = [](const CRuneStatInfo& stat, RUNE_GRADE grade) {
        return stat.Lowest(grade) + 2 * stat.Highest(grade);
    };
    for (auto type : enumValues<RUNE_TYPE>())
        for (auto main : GameDataTable::Instance().GetAvailableRuneStatInfo(type, false)) {
            const auto stat = GameDataTable::Instance().GetRuneStatInfo(main, false);
            using enum RUNE_GRADE;
            // MAGIC may end equal to NORMAL. From RARE on, each grade must end higher than the one
            // before.
            EXPECT_GE(endOf(*stat, MAGIC), endOf(*stat, NORMAL)) << enumText(main);
            EXPECT_GT(endOf(*stat, RARE), endOf(*stat, MAGIC)) << enumText(main);
            EXPECT_GT(endOf(*stat, HEROIC), endOf(*stat, RARE)) << enumText(main);
            EXPECT_GT(endOf(*stat, LEGEND), endOf(*stat, HEROIC)) << enumText(main);
        }
}

TEST_F(EmulatedEquipment, GrindingAddsToAnOptionUntilItIsReset) {
    // Loads the grinders. They are counted and used up below.
    device.run(player.items().GetGrinderInformation());
    const int64_t id = addItem(10);
    // This reference is read after each request, so the test relies on grinding and resetting to
    // change the item itself and not to replace it.
    NewItemInformation& item = *player.newItemInfo->at(id);
    // Without any option there is nothing to grind. Later only the fourth option is set, so each
    // grinding must go to that one.
    for (auto& option : item.options()) option.stat = ITEM_STAT::NONE;
    device.run(player.items().GrindingItem(id, 1));
    EXPECT_EQ(device.complaints(), "Grinding : the item has no options");
    item.opt4_stat = ITEM_STAT::AtkPoint;
    item.opt4_value = 5;
    const auto grinders = player.GrinderInfos->size();
    // The first three stones raise the option to level 3, the highest. The fourth is refused and
    // stays in the inventory, so only three are gone.
    for (int stone = 1; stone <= 4; stone++) device.run(player.items().GrindingItem(id, stone));
    EXPECT_EQ(device.complaints(), "Grinding : already Value Max");
    EXPECT_EQ(player.GrinderInfos->size(), grinders - 3);
    EXPECT_EQ(item.opt4_value, 5); // unchanged: grinding adds to opt4_value_01, and heroes get the sum of both
    EXPECT_GT(item.opt4_value_01, 0);
    EXPECT_EQ(item.opt4_level_01, 3);
    device.run(player.items().ItemGrinderReset(id));
    // One sum checks that the added value, its level and the count of grindings are all back at 0.
    EXPECT_EQ(item.opt4_value_01 + item.opt4_level_01 + item.GrinderCount, 0);
    EXPECT_EQ(user.soulcoin, 1000000 - 200);
    // A reset costs 200 soul coins, so this is one too few.
    user.soulcoin = 199;
    device.run(player.items().ItemGrinderReset(id));
    EXPECT_EQ(device.complaints(), "Not enough soul coin.");
    // Grinding needs an item of level 10, and this one has only 9.
    device.run(player.items().GrindingItem(addItem(9), 5));
    EXPECT_EQ(device.complaints(), "Grinding : the item impossible");
}

TEST_F(EmulatedEquipment, OpenOptionsChangeForCrystals) {
    const int64_t id = addItem(10);
    const auto before = player.newItemInfo->at(id);
    // The flags lock the options 0 and 2. Only 1 and 3 may change.
    device.run(player.items().ChangeItemOption(id, true, false, true, false));
    NewItemInformation& item = *player.newItemInfo->at(id);
    EXPECT_NE(&item, before.get()); // the screen recognises the success by the new object
    const auto was = before->options(), is = item.options();
    for (size_t i : {0u, 2u}) EXPECT_EQ(std::pair(is[i].stat, is[i].value), std::pair(was[i].stat, was[i].value));
    // Either of the two could draw its old value again, so they are compared as a pair.
    EXPECT_NE(std::pair(is[1].value, is[3].value), std::pair(was[1].value, was[3].value));
    // The new options must also differ from each other in their stat.
    EXPECT_NE(is[1].stat, is[3].stat);
    const auto& tables = GameDataTable::Instance();
    // The price for 6 stars is a base amount and an extra charge for each lock, here two.
    EXPECT_EQ(user.cash, 1000000 - tables.GetItemExchangePay(6) - 2 * tables.GetItemExchangeLockPay(6));
    user.cash = 0;
    device.run(player.items().ChangeItemOption(id, false, false, false, false));
    EXPECT_EQ(device.complaints(), "Not enough cash.");
}

TEST_F(EmulatedEquipment, GemsAreRefinedAndDecomposed) {
    device.run(player.items().GetUserGemInformation());
    // Without decomposition, gems of this grade become one of the next grade. With it, one gem
    // becomes several of the grade below.
    auto refine = [&](int grade, bool decomposition) {
        return device.ask(player.items().RefineGem(GEM_TYPE::RED_GEM, grade, decomposition));
    };
    EXPECT_TRUE(refine(0, false));
    EXPECT_TRUE(refine(2, true));
    // These three requests are refused: one more refining at grade 2, taking apart the lowest
    // grade, and a grade below 0. They must change neither the counts nor the gold.
    EXPECT_FALSE(refine(2, false));
    EXPECT_FALSE(refine(0, true));
    EXPECT_FALSE(refine(-1, false));
    // Each grade starts with 99. Refining takes 10 of grade 0 and adds 1 to grade 1, so 89 and
    // 100. Decomposing takes 1 of grade 2 and adds 10 to grade 1, so 98 and 110.
    EXPECT_EQ(player.userGemInfo->RedGems->count, (std::vector{89, 110, 98, 99, 99, 99}));
    EXPECT_TRUE(device.ask(player.items().RefineRainbowGem()));
    // The rainbow gem takes 10 red gems of grade 2, so 98 becomes 88.
    EXPECT_EQ(player.userGemInfo->RedGems->count[2], 88);
    EXPECT_EQ(player.userGemInfo->RainbowGems->count[0], 1);
    // The three requests that succeeded cost 145000 together.
    EXPECT_EQ(user.gold, 1000000 - 5000 - 40000 - 100000);
}

TEST_F(EmulatedEquipment, RuneRequestsSayWhyTheyRefuse) {
    const int64_t first = addRune(RUNE_TYPE::Rune1), same = addRune(RUNE_TYPE::Rune1),
                  other = addRune(RUNE_TYPE::Rune2), locked = addRune(RUNE_TYPE::Rune3);
    device.run(player.items().LockRune(locked, true));
    device.run(player.items().EquipRuneTo(hero, first, 0));
    // Exactly the price of one rune slot. The first opening leaves 0, so the one for the other
    // hero is refused.
    user.cash = 100;
    struct {
        Task<> request;
        const char* refusal;
    } steps[] = {
        {player.items().SellRune({other, locked}), "Cannot sell locked rune."},
        {player.items().SellRune({other, first}), "Cannot sell equipped rune."},
        {player.items().SellRune({other, 999999}), "No target rune."},
        {player.items().EquipRuneTo(hero, other, 1), "Target rune slot is not open."},
        {player.items().EquipRuneTo(hero, other, 2), "Wrong rune slot index."},
        {player.items().EquipRuneTo(hero, first, 0), "The slot already holds this rune."},
    };
    // Runs one request at a time. complaints() empties the log, so each refusal is compared with
    // the messages of its own request only. A sale is refused as a whole if one of its runes can't
    // be sold, so the other rune stays too.
    for (auto& step : steps) {
        device.run(std::move(step.request));
        EXPECT_EQ(device.complaints(), step.refusal);
    }
    // Slot 0 is open from the start, and only slot 1 can be bought.
    EXPECT_FALSE(device.ask(player.items().OpenRuneSlot(hero, 0)));
    EXPECT_EQ(device.complaints(), "Wrong rune slot index.");
    EXPECT_TRUE(device.ask(player.items().OpenRuneSlot(hero, 1)));
    EXPECT_EQ(user.cash, 0);
    EXPECT_FALSE(device.ask(player.items().OpenRuneSlot(otherHero, 1)));
    EXPECT_EQ(device.complaints(), "Not enough cash.");

    device.run(player.items().EquipRuneTo(hero, same, 1));
    EXPECT_EQ(device.complaints(), "Cannot equip same type rune in other slot.");
    // A locked rune may be put into a slot, but then no other rune can replace it there.
    device.run(player.items().EquipRuneTo(hero, locked, 1));
    device.run(player.items().EquipRuneTo(hero, other, 1));
    EXPECT_EQ(device.complaints(), "The rune in target rune slot is locked.");
    device.run(player.items().EquipRuneTo(otherHero, first, 0)); // takes the rune from the first hero
    EXPECT_EQ(wearer(hero).runeSlot0, 0);
    device.run(player.items().UnequipRune(first));
    EXPECT_EQ(wearer(otherHero).runeSlot0, 0);
    // All four runes are still there. The refused requests have used up none, and a rune that is
    // moved or taken off isn't destroyed.
    EXPECT_EQ(player.runeInfo->size(), 4);
    EXPECT_EQ(device.complaints(), "");
}

TEST_F(EmulatedEquipment, PromotedRunesStayOnTheirHero) {
    const int64_t rune = addRune(RUNE_TYPE::Rune1, 3), material = addRune(RUNE_TYPE::Rune2, 3);
    device.run(player.items().EquipRuneTo(hero, rune, 0));
    // Kept for later, because the promotion removes this rune and creates another with the same
    // main stat.
    const RUNE_STAT stat = player.runeInfo->at(rune)->main_stat;
    // A rune can't be its own material, and a material of level 1 is below the highest level. Each
    // request logs one reason, and complaints() joins the two with a semicolon.
    EXPECT_FALSE(device.ask(player.items().FixedPromoteRune(rune, rune)));
    EXPECT_FALSE(device.ask(player.items().FixedPromoteRune(rune, addRune(RUNE_TYPE::Rune2))));
    EXPECT_EQ(device.complaints(), "Wrong rune id.; Material rune's level is not max.");
    auto promoted = device.ask(player.items().FixedPromoteRune(rune, material));
    ASSERT_TRUE(promoted);
    EXPECT_EQ(promoted->grade, RUNE_GRADE::MAGIC);
    EXPECT_EQ(promoted->level, 1);
    EXPECT_EQ(promoted->main_stat, stat);
    // The promoted rune has a new id. The hero's slot and the rune's equip_char_id must both
    // follow, or the hero would wear a rune that no longer exists.
    EXPECT_EQ(wearer(hero).runeSlot0, promoted->id);
    EXPECT_EQ(promoted->equip_char_id, hero);
    EXPECT_FALSE(player.runeInfo->contains(rune) || player.runeInfo->contains(material));
}

TEST_F(EmulatedEquipment, EnhancementOfRunesPaysForEachMaterial) {
    const int64_t rune = addRune(RUNE_TYPE::Rune1), material = addRune(RUNE_TYPE::Rune2);
    player.runeInfo->at(rune)->exp = 100000000;
    // Read for level 1, the level at which the rune is when the material is paid for.
    const int price = GameDataTable::Instance().GetRuneLevelInfo(RUNE_GRADE::NORMAL, 1)->BuildGold;
    // Refused, so it costs nothing. The gold checked below has fallen by the price of one material
    // only.
    device.run(player.items().EnhanceRune(rune, {rune}));
    EXPECT_EQ(device.complaints(), "Wrong rune id.");
    device.run(player.items().EnhanceRune(rune, {material}));
    EXPECT_EQ(user.gold, 1000000 - price);
    // A NORMAL rune stops at level 3, and the experience that is left over is dropped.
    EXPECT_EQ(player.runeInfo->at(rune)->level, 3);
    EXPECT_EQ(player.runeInfo->at(rune)->exp, 0);
    EXPECT_FALSE(player.runeInfo->contains(material));
}
