// Training, improving and selling heroes in a game without a server.
#include <gtest/gtest.h>

#include "client/data/Constants.h"
#include "client/data/Heroes.h"
#include "client/data/Shop.h"
#include "client/model/HeroGrowth.h"
#include "client/model/Money.h"
#include "client/model/requests/HeroRequests.h"
#include "client/model/requests/ItemRequests.h"
#include "client/model/requests/PartyRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GemInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/RuneInformation.h"
#include "client/records/ShopRecords.h"
#include "client/ui/MessageBox.h"
#include "tests/client/emulation/Emulation.h"
#include "tests/client/net/HeroGrowth.h"

using namespace game;

namespace {

struct EmulatedHeroes : testing::Test {
    Emulation device;
    UserDataManagerStandalone& player = device.player;
    UserInfo& user = *player.userinfo;

    EmulatedHeroes() { user.gold = user.cash = 10'000'000; }
    int64_t add(int vnum, int star_rate = 6, int level = 1) {
        auto hero = player.CreateCharacter(vnum, star_rate, level);
        player.charInfo->set(hero->id, hero);
        return hero->id;
    }
    // Puts an item into the hero's first item slot and a rune into his second rune slot. Returns their IDs.
    std::pair<int64_t, int64_t> equip(int64_t hero) {
        auto item = player.CreateItemNew(ITEM_SET::SetATK, ITEM_TYPE::SWORD, ITEM_GRADE::LEGEND, 6, 1);
        auto rune = player.CreateNewRune(RUNE_TYPE::Rune1, RUNE_GRADE::LEGEND, 1);
        player.newItemInfo->set(item->id, item);
        player.runeInfo->set(rune->id, rune);
        // Slots hold IDs, so 0 means empty. It is set by hand so that the rune finds a place
        // whatever CreateCharacter has left in this slot.
        player.charInfo->at(hero)->runeSlot1 = 0;
        device.run(player.items().EquipItemTo(hero, item->id, 0));
        device.run(player.items().EquipRuneTo(hero, rune->id, 1));
        return {item->id, rune->id};
    }
};

} // namespace

TEST_F(EmulatedHeroes, GrowAsWithAServer) {
    device.run(player.items().GetUserGemInformation());
    const int64_t hero = add(80101, 5);
    // Gives the gems that the table lists for the next awakening of this form, so that growHero
    // can pay for it.
    for (auto& gems : player.charInfo->at(hero)->proto()->awakeDatas)
        give(player, gems.GemType, gems.Amount, gems.Grade);
    equip(hero);
    auto rune = player.CreateNewRune(RUNE_TYPE::Rune2, RUNE_GRADE::LEGEND, 1);
    player.runeInfo->set(rune->id, rune);
    device.run(player.items().EquipRuneTo(hero, rune->id, 0));
    EXPECT_TRUE(device.run(growHero(player, hero, {add(80100, 6, 44), add(80200), add(80200)})));
    EXPECT_EQ(device.complaints(), "");
}

// The material wears an item and a rune and stands in a party, so the fusion has to undo these
// ties, too: the equipment stays with the player but is worn by nobody, and the party is left
// empty.
TEST_F(EmulatedHeroes, FusionConsumesMaterials) {
    const int64_t hero = add(80100, 1), material = add(80100, 3, 20);
    const auto [item, rune] = equip(material);
    player.GetParty(PARTY_TYPE::DUNGEON)->Set(1, material);
    const int gold = user.gold, price = player.charInfo->at(hero)->FUSION_COST();

    EXPECT_TRUE(device.ask(player.heroes().FusionHero(hero, {material})));
    EXPECT_GT(player.charInfo->at(hero)->level, 1);
    EXPECT_FALSE(player.charInfo->contains(material));
    EXPECT_EQ(user.gold, gold - price);
    EXPECT_EQ(player.newItemInfo->at(item)->equip_char_id, 0);
    EXPECT_EQ(player.runeInfo->at(rune)->equip_char_id, 0);
    EXPECT_EQ(player.GetParty(PARTY_TYPE::DUNGEON)->Count(), 0);
}

TEST_F(EmulatedHeroes, FusionRoundsExperienceDownAndStopsAtTheHighestLevel) {
    const int64_t hero = add(80100, 1);
    // The reference is read again after the request, so this test counts on FusionHero changing
    // the record in place.
    CharacterInformation& record = *player.charInfo->at(hero);
    const int64_t material = add(80100, 1);
    // A material of the hero's own kind counts one and a half times, rounded down: 5 points would
    // give 15 / 2 = 7.
    const int gained = player.charInfo->at(material)->FUSION_EXP() * 3 / 2;
    record.level = record.MAX_LEVEL();
    record.exp = 10 * record.MAX_EXP() + 1;
    const int total = record.exp + gained, needed = record.MAX_EXP();
    device.run(player.heroes().FusionHero(hero, {material}));
    EXPECT_EQ(record.level, record.MAX_LEVEL());
    // Full bars are taken off and the rest stays. If 100 points are needed and 7 gained, 1001 + 7
    // = 1008 leaves 8. The check for 0 prevents a division by zero if the highest level needs no
    // points.
    EXPECT_EQ(record.exp, needed > 0 ? total % needed : 0);
}

TEST_F(EmulatedHeroes, GoldenDumplingsRaiseHeroesWithAsManyStarsToTheHighestLevel) {
    // The stars of the food count, not just its kind: 803500 with 5 stars fills a hero with 5, but
    // with 3 stars it is not enough even for a hero with 3. The request succeeds in each row; the
    // last value tells whether the highest level is reached.
    const struct {
        int dumpling, stars, heroStars;
        bool suffices;
    } meals[] = {{803100, 1, 1, true}, {803300, 3, 3, true}, {803300, 3, 2, true}, {803300, 3, 4, false},
                 {803400, 4, 4, true}, {803500, 5, 5, true}, {803500, 3, 3, false}};
    for (auto& [dumpling, stars, heroStars, suffices] : meals) {
        const int64_t hero = add(1100, heroStars), food = add(dumpling, stars);
        EXPECT_TRUE(device.ask(player.heroes().FusionHero(hero, {food})));
        const CharacterInformation& fed = *player.charInfo->at(hero);
        EXPECT_EQ(fed.level == fed.MAX_LEVEL(), suffices) << dumpling << " for " << heroStars << ": " << fed.level;
    }
}

TEST_F(EmulatedHeroes, NothingHappensIfAMaterialIsWrong) {
    const int64_t hero = add(80100), other = add(80100);
    const int gold = user.gold;
    device.run(player.heroes().PromoteHero(hero, {other}));
    EXPECT_EQ(device.complaints(), "The hero already has all stars.");
    // The hero himself, the same material twice, and a known material beside an unknown ID. The
    // last two lists contain a usable hero, so they show that a request is refused as a whole and
    // does not consume the good part.
    for (auto& materials : std::vector<std::vector<int64_t>>{{hero}, {other, other}, {other, 999999}}) {
        EXPECT_FALSE(device.ask(player.heroes().FusionHero(hero, materials)));
        device.run(player.heroes().PromoteHero(hero, materials));
        EXPECT_NE(device.complaints(), "");
    }
    EXPECT_FALSE(std::get<0>(device.ask(player.heroes().TranscendenceHero(hero, hero))));
    EXPECT_EQ(player.charInfo->size(), 2);
    EXPECT_EQ(player.charInfo->at(hero)->star_rate, 6);
    EXPECT_EQ(user.gold, gold);
}

TEST_F(EmulatedHeroes, AwakeningKeepsTheUidAndTheEquipment) {
    device.run(player.items().GetUserGemInformation());
    const int64_t hero = add(80100, 5, 7);
    // Fetched before the awakening, since the hero's record refers to another kind afterwards.
    const auto kind = player.charInfo->at(hero)->proto();
    ASSERT_FALSE(kind->awakeDatas.empty());
    const auto [item, rune] = equip(hero);
    const auto& price = kind->awakeDatas.front();
    // No gems are given by hand here, so what GetUserGemInformation brings has to cover the price.
    const int owned = player.userGemInfo->GetAmount(price.GemType, price.Grade);

    EXPECT_EQ(device.ask(player.heroes().AwakeHero(hero)), hero);
    const CharacterInformation& awake = *player.charInfo->at(hero);
    EXPECT_EQ(awake.vnum, kind->AwakeDest);
    // Compares stars and level in one number: 5 stars at level 7 give 507.
    EXPECT_EQ(awake.star_rate * 100 + awake.level, 507);
    EXPECT_EQ(awake.itemSlot0, item);
    EXPECT_EQ(awake.runeSlot1, rune);
    EXPECT_EQ(player.userGemInfo->GetAmount(price.GemType, price.Grade), owned - price.Amount);
}

TEST_F(EmulatedHeroes, TranscendenceCostsMoreEachTime) {
    const int64_t hero = add(80102, 6, 40);
    for (int step = 0; step < Constants::TRANSCENDENCE_MAX_LEVEL; step++) {
        // This pointer keeps the old record alive while the request puts a new one in its place.
        // If the record were changed in place, the checks below would compare it with itself.
        const auto old = player.charInfo->at(hero);
        const int gold = user.gold;
        auto [done, now] = device.ask(player.heroes().TranscendenceHero(hero, add(80102)));
        ASSERT_TRUE(done && now == player.charInfo->at(hero));
        EXPECT_EQ(now->trans_level, old->trans_level + 1);
        EXPECT_EQ(now->level, GameDataTable::Instance().GetStarMaxLevel(6, now->trans_level));
        EXPECT_EQ(now->skill_level_0, old->skill_level_0 + step); // the second step raises the skill by a level
        EXPECT_EQ(now->skill_max_level_0, old->skill_max_level_0);
        EXPECT_EQ(user.gold, gold - 1000000 * (old->trans_level + 1));
    }
    // The two steps cost 1,000,000 and 2,000,000 of the 10,000,000 gold, so the third is not
    // refused for want of gold. It must not use up its material either, hence the two heroes at
    // the end.
    const int gold = user.gold;
    EXPECT_FALSE(
        std::get<0>(device.ask(player.heroes().TranscendenceHero(hero, add(80102))))); // there is no third step
    EXPECT_EQ(user.gold, gold);
    EXPECT_EQ(player.charInfo->size(), 2);
}

TEST_F(EmulatedHeroes, ExtractionPaysStonesOfTheirProperty) {
    const int64_t hero = add(80100);
    const auto kind = player.charInfo->at(hero)->proto();
    // Price and yield depend on the stars with which the kind starts, not on the six that this
    // hero has.
    const auto product = GameDataTable::Instance().GetSoulStoneProductData(kind->StartStarRate);
    const int gold = user.gold;
    EXPECT_TRUE(device.ask(player.heroes().ExtractSoulStone({hero})));
    int stones = 0;
    for (int count : player.userSummonResourceInformation->soul_stones) stones += count;
    EXPECT_EQ(stones, product->SoulStoneDrop);
    EXPECT_EQ(user.gold, gold - product->NeedGold);
    EXPECT_TRUE(player.charInfo->empty());
}

TEST_F(EmulatedHeroes, AreSoldOnce) {
    const int64_t hero = add(80100), other = add(80100);
    const int gold = user.gold, price = sellPrice(*player.charInfo->at(hero));
    // Unlike a fusion, a sale skips unknown and repeated IDs and carries on, so two heroes are
    // paid for, not three or four.
    device.run(player.heroes().SellHero({hero, 999999, other, hero}));
    EXPECT_EQ(user.gold, gold + 2 * price);
    EXPECT_TRUE(player.charInfo->empty());
}

TEST_F(EmulatedHeroes, AreNotSoldForGoldThatThePurseCannotTake) {
    const BoxScript boxes;
    const std::vector<int64_t> heroes = {add(80100), add(80100)};
    const int price = sellPrice(*player.charInfo->at(heroes[0]));
    // One gold too many: with a limit of 1000 and a price of 100 the purse would hold 801, and the
    // sale would make it 1001. One gold less gives exactly 1000, which is allowed.
    user.gold = Constants::USER_GOLD_MAX - 2 * price + 1;
    device.run(player.heroes().SellHero(heroes));
    EXPECT_EQ(boxes.shown.back().text, "Text_Exceed_UserGold");
    EXPECT_EQ(player.charInfo->size(), 2);
    user.gold--;
    device.run(player.heroes().SellHero(heroes));
    EXPECT_EQ(user.gold, Constants::USER_GOLD_MAX);
    EXPECT_TRUE(player.charInfo->empty());
}

TEST_F(EmulatedHeroes, HaveThreeToFiveFavouriteSlots) {
    // Refused as long as the favourites have not been requested.
    EXPECT_FALSE(device.ask(player.parties().UnlockFavoriteSlot(3)));
    device.run(player.parties().GetFavoriteHeroes());
    std::string answers;
    // Slots are counted from 0 and open in order, once each: 4 is refused before 3 is open, 3
    // opens at the first try but not at the second, then 4 opens, and 5 does not exist.
    for (int slot : {4, 3, 3, 4, 5}) answers += device.ask(player.parties().UnlockFavoriteSlot(slot)) ? "+" : "-";
    EXPECT_EQ(answers, "-+-+-");
    EXPECT_TRUE(device.ask(player.parties().EditFavoriteHeroes(4, {7, 8})));
    EXPECT_EQ(player.heroFavorites->at(4), (std::vector<int64_t>{7, 8}));
    EXPECT_FALSE(device.ask(player.parties().EditFavoriteHeroes(5, {7, 8})));
}
