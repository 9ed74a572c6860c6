// Tests the workshop by touching its buttons. The server is emulated.
#include "client/data/Heroes.h"
#include "client/data/Shop.h"
#include "client/heroes/HeroInventoryDoc.h"
#include "client/heroes/HeroSlot.h"
#include "client/items/GemRefinerySlot.h"
#include "client/items/crafting/CraftScript.h"
#include "client/items/crafting/GemRefineryScript.h"
#include "client/items/crafting/SoulExtractionSelectScript.h"
#include "client/items/crafting/SoulStoneScript.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GemInformation.h"
#include "client/records/Party.h"
#include "client/shop/soulstones/SoulStoneShopScript.h"
#include "client/shop/soulstones/SoulStoneShopSlot.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/PriceButton.h"
#include "tests/client/emulation/RealScreen.h"

using namespace game;

namespace {

struct Workshop : RealScreen {
    CraftScript& craft = open<CraftScript>("Craft", std::string("CRAFT"));
    std::vector<int>& red = player.userGemInfo->RedGems->count;

    void choose(GEM_TYPE colour, const std::string& grade) {
        for (auto& slot : craft.gemRefineryScript->slots)
            if (slot->gemType == colour) tap(*slot->object().find(grade));
    }
    std::string said() { // the texts of all boxes since the last call
        std::string texts;
        for (auto& box : boxes.shown) texts += box.text + " ";
        boxes.shown.clear();
        return texts;
    }
    std::string press(std::string_view button) {
        tap(part(button));
        wait(2);
        return said();
    }
};

Task<> answerLate() { co_await realSeconds(0.6); }

} // namespace

TEST_F(Workshop, RefinesAndSplitsGems) {
    player.userinfo->gold = 25000;
    EXPECT_EQ(press("Refine"), "Text_RefineSelectGemPlease ");
    EXPECT_EQ(press("Split"), "Text_RefineCompositionSelectGemPlease ");
    red = {10, 0, 0};
    choose(GEM_TYPE::RED_GEM, "Grade1");
    EXPECT_EQ(press("Split"), "Text_RefineDecompositionMinGrade ");
    EXPECT_EQ(press("Refine"), "");
    EXPECT_EQ(red, (std::vector{0, 1, 0}));
    EXPECT_EQ(player.userinfo->gold, 20000);
    EXPECT_EQ(press("Refine"), "Text_RefineNotEnoughGem ");
    choose(GEM_TYPE::RED_GEM, "Grade2");
    EXPECT_EQ(press("Split"), "");
    EXPECT_EQ(red, (std::vector{10, 0, 0}));
    EXPECT_EQ(player.userinfo->gold, 0);
    choose(GEM_TYPE::RED_GEM, "Grade1");
    EXPECT_EQ(press("Refine"), "Text_RefineNotEnoughGold ");
    choose(GEM_TYPE::RED_GEM, "Grade3");
    EXPECT_EQ(press("Refine"), "Text_RefineLastGrade ");
}

TEST_F(Workshop, MakesRainbowGemsOfTheBest) {
    player.userinfo->gold = 199999;
    red[2] = 19;
    choose(GEM_TYPE::RAINBOW_GEM, "Grade1");
    EXPECT_EQ(press("Make"), "");
    EXPECT_EQ(player.userGemInfo->RainbowGems->count[0], 1);
    EXPECT_EQ(red[2], 9);
    EXPECT_EQ(press("Make"), "Text_RefineNotEnoughGold "); // both gold and gems are lacking
    player.userinfo->gold = 100000;
    EXPECT_EQ(press("Make"), "Text_RefineNotEnoughGem ");
    tap(part("Souls"));
    tap(part("Gems"));
    EXPECT_EQ(press("Refine"), "Text_RefineSelectGemPlease "); // after a look at another page, no gem is chosen
}

TEST_F(Workshop, TakesADoubleClickForOne) {
    player.userinfo->gold = 1000000;
    std::ranges::fill(red, 99);
    choose(GEM_TYPE::RAINBOW_GEM, "Grade1");
    for (int click = 0; click < 2; click++) {
        tap(part("Make"));
        wait(0.2f);
    }
    wait(2);
    EXPECT_EQ(player.userGemInfo->RainbowGems->count[0], 1);
    EXPECT_EQ(press("Make"), "");
    EXPECT_EQ(player.userGemInfo->RainbowGems->count[0], 2);
}

TEST_F(Workshop, HearsTheNextClickAfterALateAnswer) {
    const Guard answersSoon([] { UserDataManagerStandalone::latency = {}; });
    UserDataManagerStandalone::latency = answerLate;
    player.userinfo->gold = 1000000;
    std::ranges::fill(red, 99);
    choose(GEM_TYPE::RAINBOW_GEM, "Grade1");
    for (int made = 1; made <= 2; made++) {
        tap(part("Make"));
        wait(0.9);
        EXPECT_EQ(player.userGemInfo->RainbowGems->count[0], made);
    }
}

TEST_F(Workshop, TurnsHeroesIntoSoulStones) {
    tap(part("Souls"));
    wait(0.5);
    SoulStoneScript& page = *craft.soulStoneScript;
    SoulExtractionSelectScript& choice = *page.SelectToExtract;
    std::vector<Shared<CharacterInformation>> free;
    for (auto& [id, hero] : *player.charInfo)
        if (id != player.userinfo->leaderHeroID && hero->PartyType() == PARTY_TYPE::NONE) free.push_back(hero);
    ASSERT_GE(free.size(), 3u);
    auto touch = [&](const Shared<CharacterInformation>& hero) {
        Object& object = World::make("Card");
        object.add<HeroSlot>().Initialize(Shared<BaseInformation>(hero));
        page.OnHero(object.component<HeroSlot>());
        object.destroy();
    };
    touch(player.charInfo->at(player.userinfo->leaderHeroID));
    wait(0.2);
    EXPECT_EQ(said(), "Text_SoulExtraction_HeroLeaderArenaDeck ");

    // The player chooses another hero while the question about a party member is still open. Both heroes must be chosen
    // afterwards.
    player.partyInfo->at(PARTY_TYPE::DUNGEON).at(0)->Set(5, free[0]->id);
    touch(free[0]);
    wait(0.1);
    touch(free[1]);
    wait(4);
    touch(free[2]);
    touch(free[2]); // the second touch removes this hero from the choice
    EXPECT_EQ(choice.Chosen().size(), 2u);
    EXPECT_EQ(said(), "Text_SelectSell_HeroParty ");

    const int gold = player.userinfo->gold;
    const auto heroes = player.charInfo->size();
    tap(choice.Cost->object());
    wait(1.2);
    choice.OnClose();
    EXPECT_EQ(player.charInfo->size(), heroes - 2);
    EXPECT_LT(player.userinfo->gold, gold);
    EXPECT_EQ(page.HeroContainer->COUNT(), static_cast<int>(player.charInfo->size()));
    touch(free[2]);
    wait(0.1);
    // The panel was closed during its effect. It must still accept heroes.
    EXPECT_EQ(choice.Chosen(), std::vector{free[2]->id});
}

// A hero without an element gives no soul stones: the player would lose the hero and the gold for nothing.
TEST_F(Workshop, TurnsNobodyWithoutAnElementIntoSoulStones) {
    const auto dumpling = player.CreateHero(802400, 1);
    tap(part("Souls"));
    wait(0.5);
    SoulStoneScript& page = *craft.soulStoneScript;
    EXPECT_EQ(std::ranges::count(page.HeroContainer->GetDisableHeroUIDs(), dumpling->id), 1);
    Object& card = World::make("Card");
    card.add<HeroSlot>().Initialize(Shared<BaseInformation>(dumpling));
    page.OnHero(card.component<HeroSlot>());
    wait(0.2);
    EXPECT_EQ(said(), "Text_SoulExtraction_Barred ");
    EXPECT_TRUE(page.SelectToExtract->Chosen().empty());
}

TEST_F(Workshop, SellsEachHeroLetterInTheWeekForWhichItIsAnnounced) {
    Localization::merge("key,English\nText_SoulStoneShop_CanBuyAfterNWeeks,{0}\n");
    const auto weeksToWait = [&] {
        std::string all;
        for (SoulStoneShopSlot* slot : craft.soulStoneShopScript->allBelow<SoulStoneShopSlot>())
            if (elementOfLetter(slot->productData->productType) != 0)
                all += slot->DisabledBuyButton->isShown() ? slot->ProductDesc->text : "-";
        return all;
    };
    DateTime::setClock(DateTime(2026, 12, 20, 23, 59)); // a Sunday; a new week begins after midnight
    tap(part("Shop"));
    wait(1);
    EXPECT_EQ(weeksToWait(), "1234-");
    DateTime::advanceClock(TimeSpan::minutes(1)); // while the page is open
    wait(1);
    EXPECT_EQ(weeksToWait(), "-1234");
}

TEST_F(Workshop, KeepsTheMarksOfChosenHeroesWhileThePlayerLooksIntoTheShop) {
    *player.GetParty(PARTY_TYPE::ARENA_DEFENCE) = Party(); // so that its heroes can be chosen
    tap(part("Souls"));
    wait(0.5);
    const SoulStoneScript& page = *craft.soulStoneScript;
    const HeroInventoryDoc& list = *page.HeroContainer;
    std::vector<int64_t> free;
    for (int i = 0; free.size() < 3; i++) {
        const auto hero = list.GetHeroInfo(i);
        if (hero->id != player.userinfo->leaderHeroID && hero->PartyType() == PARTY_TYPE::NONE)
            free.push_back(hero->id);
    }
    auto touch = [&](int64_t id) {
        tap(list.GetViewSlot(id)->object());
        wait(0.5);
    };
    touch(free[0]);
    touch(free[1]);
    tap(part("Shop"));
    wait(2);
    tap(part("Souls"));
    wait(0.5);
    EXPECT_TRUE(list.IsSelectedHero(free[0], true) && list.IsSelectedHero(free[1], true));
    touch(free[2]);
    EXPECT_EQ(page.SelectToExtract->Chosen(), free);
}
