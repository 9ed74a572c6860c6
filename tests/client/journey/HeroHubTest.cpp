#include <utility>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Mixing.h"
#include "client/data/SpecialUnits.h"
#include "client/heroes/HeroInventoryView.h"
#include "client/heroes/SkillSlot.h"
#include "client/heroes/growth/HeroMixMtlSlot.h"
#include "client/heroes/growth/HeroMixScript.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/HeroGrowth.h"
#include "client/model/InventoryMenu.h"
#include "client/records/NewItemInformation.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/ScrollView.h"
#include "tests/client/journey/Explorer.h"
#include "tests/client/journey/HeroJourney.h"

namespace game {
namespace {

struct HeroHubTest : testing::Test {
    Journey journey;
    HeroJourney heroes;
    BoxScript boxes;
    UserDataManagerStandalone& device = dynamic_cast<UserDataManagerStandalone&>(*UserDataManager::Instance);
    UserInfo& user = *device.userinfo;

    HeroHubTest() { heroes.bringHeroes(device); }
    std::string lastBox() const { return boxes.shown.empty() ? "" : boxes.shown.back().text; }
    // Presses a button while the server refuses everything. Returns the text of the last box.
    std::string pressInVain(const char* button) {
        boxes.shown.clear();
        UserDataManagerStandalone::latency = []() -> Task<> { throw std::runtime_error("refused"); };
        const Guard accepts([] { UserDataManagerStandalone::latency = {}; });
        Journey::touch(button);
        World::run(120);
        return lastBox();
    }
    // Opens the heroes' screen as if the player had agreed, on a result screen, to promote `twin` with `material`.
    void goToAgreedStar() {
        InventoryMenu::hero = heroes.twin;
        InventoryMenu::partner = heroes.material;
        InventoryMenu::agreedStar = {heroes.material, heroes.twin};
        TellLobby("OpenHeroFusionInventory");
    }
};

TEST_F(HeroHubTest, GrowsAHeroInEachWay) {
    device.GetParty(PARTY_TYPE::DUNGEON)->Set(1, heroes.twin);
    device.heroFavorites = {{heroes.twin, heroes.material}, {}, {}};
    const int gold = user.gold;
    const int price =
        device.charInfo->at(heroes.hero)->FUSION_COST() + device.charInfo->at(heroes.hero)->PROMOTE_COST();
    heroes.growInEachWay();
    EXPECT_EQ(user.gold, gold - price - 2 * 50000 - 1000000);
}

TEST_F(HeroHubTest, ADefenceDeckKeepsItsHeroesAndAllOtherParties) {
    device.GetParty(PARTY_TYPE::DUNGEON)->Set(1, heroes.twin);
    device.GetParty(PARTY_TYPE::ARENA_DEFENCE)->Set(0, heroes.twin);
    heroes.open();
    heroes.touchHero(heroes.twin);
    Journey::touch("Sales/Sell");
    heroes.touchHero(heroes.twin);
    EXPECT_EQ(lastBox(), "Text_SelectSell_HeroLeaderArenaDeck");
    EXPECT_TRUE(heroes.hub().SelectSellHeroUIDs.empty());
    Journey::touch("Sale/Exit");
    heroes.touchHero(heroes.hero);
    heroes.go("Growth");
    heroes.touchHero(heroes.twin);
    EXPECT_EQ(lastBox(), "Text_FusionMtlArenaMember");
    EXPECT_EQ(heroes.hub().heroFusionScript->CurrentMTL_COUNT(), 0);
    EXPECT_EQ(device.GetParty(PARTY_TYPE::DUNGEON)->Get(1), heroes.twin);
    EXPECT_EQ(device.GetParty(PARTY_TYPE::ARENA_DEFENCE)->Get(0), heroes.twin);
}

TEST_F(HeroHubTest, AHeroWhoIsOnlyChosenStaysInHisPartyAndAFavourite) {
    device.GetParty(PARTY_TYPE::DUNGEON)->Set(1, heroes.twin);
    device.heroFavorites = {{heroes.twin}, {}, {}};
    const auto stays = [&] {
        return device.GetParty(PARTY_TYPE::DUNGEON)->Get(1) == heroes.twin && device.heroFavorites->front().size() == 1;
    };
    heroes.open();
    Journey::touch("Sales/Sell");
    heroes.touchHero(heroes.twin);
    EXPECT_EQ(heroes.hub().SelectSellHeroUIDs.size(), 1u);
    Journey::touch("Sale/Exit");
    EXPECT_TRUE(stays());
    heroes.touchHero(heroes.hero);
    heroes.go("Growth");
    heroes.touchHero(heroes.twin);
    EXPECT_EQ(heroes.hub().heroFusionScript->CurrentMTL_COUNT(), 1);
    heroes.go("Information");
    EXPECT_TRUE(stays());
}

TEST_F(HeroHubTest, TheMaterialOfATranscendenceIsTakenAwayWithoutAQuestion) {
    const auto hero = device.CreateCharacter(80103, 6, 42);
    device.charInfo->set(hero->id, hero);
    device.GetParty(PARTY_TYPE::DUNGEON)->Set(1, heroes.awake);
    heroes.open();
    heroes.touchHero(hero->id);
    heroes.go("Beyond");
    heroes.touchHero(heroes.awake);
    EXPECT_EQ(boxes.shown.size(), 1u);
    heroes.touchHero(heroes.awake);
    EXPECT_EQ(boxes.shown.size(), 1u);
    EXPECT_TRUE(heroes.hub().heroTranscendenceScript->EMPTY_MATERIAL());
}

TEST_F(HeroHubTest, AFarewellShowsTheHeroWhomItNames) {
    const auto add = [&](int vnum, int stars) {
        const auto one = device.CreateCharacter(vnum, stars, 1);
        device.charInfo->set(one->id, one);
        return one->id;
    };
    const int64_t stays = add(80300, 6), better = add(80300, 5), last = add(80500, 1);
    const std::string face = device.charInfo->at(last)->FACE();
    heroes.open();
    Journey::touch("Sales/Sell");
    for (int64_t id : {better, last}) heroes.touchHero(id);
    Journey::touch("Sale/Sell");
    ASSERT_TRUE(Journey::until([&] { return !device.charInfo->contains(last); }));
    EXPECT_EQ(boxes.shown.back().iconPath, face);
    EXPECT_TRUE(device.charInfo->contains(stays));
}

TEST_F(HeroHubTest, SellsChosenHeroesForTheShownPrice) {
    device.heroFavorites = {{heroes.other}, {}, {}};
    heroes.open();
    Journey::touch("Sales/Sell");
    const int gold = user.gold, price = sellPrice(heroes.record(heroes.other)) + sellPrice(heroes.record(heroes.guide));
    heroes.touchHero(heroes.leader); // cannot be sold
    heroes.touchHero(heroes.other);
    heroes.touchHero(heroes.guide);
    EXPECT_EQ(heroes.hub().SelectedSellHeorPrice, price);
    Journey::touch("Sale/Sell");
    ASSERT_TRUE(Journey::until([&] { return !device.charInfo->contains(heroes.other); }));
    World::run(60);
    heroes.expectGone(heroes.other);
    heroes.expectGone(heroes.guide);
    EXPECT_TRUE(device.charInfo->contains(heroes.leader));
    EXPECT_EQ(user.gold, gold + price);
}

TEST_F(HeroHubTest, TheBackKeyClosesWhatLiesOnTop) {
    heroes.open();
    for (const auto& [button, opened] : {std::pair("Sales/Sell", "Sale"), std::pair("HeroList/Sort", "Orders"),
                                         std::pair("NewInventory/FavouriteMenu", "FavouriteSets")}) {
        Journey::touch(button);
        ASSERT_TRUE(Journey::shown(opened)) << opened;
        pressBackKey();
        World::run(90);
        EXPECT_FALSE(Journey::shown(opened)) << opened;
        ASSERT_TRUE(Journey::pressable(button)) << "the back key has left the heroes";
    }
}

TEST_F(HeroHubTest, AMenuThatFoldsOutGivesWayToTheNextPress) {
    heroes.open();
    for (const auto& [button, menu] :
         {std::pair("HeroList/Sort", "Orders"), std::pair("NewInventory/FavouriteMenu", "FavouriteSets")}) {
        Journey::touch(button);
        EXPECT_TRUE(Journey::shown(menu)) << menu;
        Journey::touch(button);
        EXPECT_FALSE(Journey::shown(menu)) << menu;
        Journey::touch(button);
        heroes.go("Gear");
        EXPECT_FALSE(Journey::shown(menu)) << menu << " covers the gear";
        heroes.go("Information");
    }
}

TEST_F(HeroHubTest, TrainsTheLeaderAndNeverGivesHimAway) {
    device.GetParty(PARTY_TYPE::DUNGEON)->Set(0, heroes.leader);
    const auto food = device.CreateCharacter(dumplingNumber, 1, 1);
    device.charInfo->set(food->id, food);
    heroes.open();
    heroes.touchHero(heroes.hero);
    heroes.go("Growth");
    heroes.touchHero(food->id);
    heroes.touchHero(heroes.leader); // refused, since the leader of a party must not be used up
    ASSERT_EQ(boxes.shown.size(), 1u);
    EXPECT_EQ(lastBox(), "Text_FusionMaterialHeroLeader");
    heroes.touchHero(food->id); // no longer a material, so the next touch chooses a hero to train
    heroes.touchHero(heroes.leader);
    EXPECT_EQ(boxes.shown.size(), 1u);
    EXPECT_EQ(heroes.hub().SelectedCharacterID, heroes.leader);
    EXPECT_EQ(device.GetParty(PARTY_TYPE::DUNGEON)->Get(0), heroes.leader);
}

TEST_F(HeroHubTest, AsksBeforeADumplingThatHelpsToTranscendTrainsSomebody) {
    const auto dumpling = device.CreateCharacter(Constants::VNUM_TransChic, 4, 1);
    device.charInfo->set(dumpling->id, dumpling);
    boxes.confirms = [](const BoxText&) { return false; };
    heroes.open();
    heroes.touchHero(heroes.hero);
    heroes.go("Growth");
    heroes.touchHero(dumpling->id);
    Journey::touch("Fusion/Fuse");
    World::run(120);
    EXPECT_NE(lastBox().find(localized(dumpling->proto()->NAME())), std::string::npos) << lastBox();
    EXPECT_TRUE(device.charInfo->contains(dumpling->id));
}

TEST_F(HeroHubTest, SaysThatAFanCouldGiveAStarAlsoBesideADumpling) {
    const auto fan = device.CreateHero(80100, 4), dumpling = device.CreateHero(802400, 1);
    fan->level = fan->MAX_LEVEL();
    boxes.confirms = [](auto&) { return false; };
    heroes.open();
    heroes.touchHero(heroes.hero);
    heroes.go("Growth");
    heroes.touchHero(dumpling->id);
    heroes.touchHero(fan->id);
    Journey::touch("Fusion/Fuse");
    World::run(60);
    EXPECT_EQ(lastBox(), localized("Text_Fusion_BringsStar", nameOfLeaving(*fan)));
}

TEST_F(HeroHubTest, AsksBeforeAGoldenDumplingTrainsAHeroWithFewerStars) {
    const auto dumpling = device.CreateCharacter(goldenDumplingNumber, 5, 1);
    device.charInfo->set(dumpling->id, dumpling);
    boxes.confirms = [](const BoxText&) { return false; };
    heroes.open();
    heroes.touchHero(heroes.other);
    heroes.go("Growth");
    heroes.touchHero(dumpling->id);
    Journey::touch("Fusion/Fuse");
    World::run(120);
    EXPECT_EQ(lastBox(), "Text_FusionSuperChic_Warning");
    EXPECT_TRUE(device.charInfo->contains(dumpling->id));
}

TEST_F(HeroHubTest, AsksBeforeOneDumplingEatsAnother) {
    const auto eater = device.CreateCharacter(goldenDumplingNumber, 5, 1),
               eaten = device.CreateCharacter(dumplingNumber, 1, 1);
    eaten->level = eaten->MAX_LEVEL();
    for (auto& dumpling : {eater, eaten}) device.charInfo->set(dumpling->id, dumpling);
    boxes.confirms = [](const BoxText&) { return false; };
    heroes.open();
    heroes.touchHero(eater->id);
    heroes.go("Growth");
    heroes.touchHero(eaten->id);
    Journey::touch("Fusion/Fuse");
    World::run(120);
    EXPECT_NE(lastBox().find(localized(eaten->proto()->NAME())), std::string::npos) << lastBox();
    EXPECT_NE(lastBox(), localized("Text_Fusion_BringsStar", nameOfLeaving(*eaten))) << "it can give nobody a star";
    EXPECT_TRUE(device.charInfo->contains(eaten->id));
}

TEST_F(HeroHubTest, AsksAboutTheOnlyHealerOnce) {
    const auto healer = device.CreateCharacter(3100, 3, 1);
    device.charInfo->set(healer->id, healer);
    heroes.open();
    Journey::touch("Sales/Sell");
    heroes.touchHero(healer->id);
    EXPECT_EQ(lastBox(), localized("Text_OnlyHealer", localized(healer->proto()->NAME())));
    boxes.shown.clear();
    heroes.touchHero(healer->id);
    EXPECT_TRUE(boxes.shown.empty());
    EXPECT_TRUE(heroes.hub().SelectSellHeroUIDs.empty());
}

TEST_F(HeroHubTest, AsksBeforeTheLastOfSeveralHealersLeaves) {
    std::vector<int64_t> healers;
    for (int i = 0; i < 2; i++) {
        const auto healer = device.CreateCharacter(3100, 3, 1);
        device.charInfo->set(healer->id, healer);
        healers.push_back(healer->id);
    }
    heroes.open();
    Journey::touch("Sales/Sell");
    heroes.touchHero(healers[0]);
    EXPECT_TRUE(boxes.shown.empty());
    heroes.touchHero(healers[1]);
    EXPECT_EQ(boxes.shown.size(), 1u);
}

TEST_F(HeroHubTest, TheListStaysWhereItIsAfterAFusion) {
    for (int i = 0; i < 40; i++) {
        const auto one = device.CreateCharacter(54200, 3, 1);
        device.charInfo->set(one->id, one);
    }
    heroes.open();
    heroes.touchHero(heroes.hero);
    heroes.go("Growth");
    RowList& list = *heroes.hub().heroInventory->view->rows;
    list.scrollTo(30);
    World::run(60);
    const float place = list.object().above<ScrollView>()->position().y;
    ASSERT_NE(place, 0);
    const int64_t material = heroes.hub().heroInventory->GetHeroInfo(30)->id;
    heroes.touchHero(material);
    Journey::touch("Fusion/Fuse");
    ASSERT_TRUE(Journey::until([&] { return !device.charInfo->contains(material); }));
    heroes.seeSkills();
    World::run(120);
    EXPECT_NEAR(list.object().above<ScrollView>()->position().y, place, 1);
}

TEST_F(HeroHubTest, SaysWhatAHeroLacksForTranscendence) {
    heroes.open();
    heroes.touchHero(heroes.hero);
    heroes.go("Beyond");
    const HeroTranscendenceScript& panel = *heroes.hub().heroTranscendenceScript;
    EXPECT_TRUE(panel.statContainer->isActive()) << "he can do it one day";
    for (const char* need : {"Text_Transcendence_NeedsStars", "Text_Transcendence_NeedsAwakenings"})
        EXPECT_NE(panel.lackLabel->text.find(localized(need)), std::string::npos) << need;
    Journey::touch("Beyond/Transcend");
    ASSERT_FALSE(boxes.shown.empty());
    EXPECT_EQ(boxes.shown.back().text, panel.lackLabel->text);
}

TEST_F(HeroHubTest, ListsWhoCanTranscendWhileNobodyIsChosen) {
    heroes.open();
    heroes.touchHero(heroes.hero);
    heroes.go("Growth");
    heroes.touchHero(heroes.hero); // the second touch leaves nobody chosen
    EXPECT_EQ(heroes.hub().SelectedCharacterID, 0);
    heroes.go("Beyond");
    EXPECT_EQ(heroes.hub().heroInventory->COUNT(), static_cast<int>(device.charInfo->size()));
    heroes.touchHero(heroes.awake);
    EXPECT_EQ(heroes.hub().SelectedCharacterID, heroes.awake);
}

TEST_F(HeroHubTest, TeachesATranscendedHeroWhatHeLacks) {
    const auto pupil = device.CreateCharacter(80103, 6, 42);
    device.charInfo->set(pupil->id, pupil);
    heroes.open();
    heroes.touchHero(pupil->id);
    heroes.go("Growth");
    heroes.touchHero(heroes.twin);
    Journey::touch("Fusion/Fuse");
    EXPECT_TRUE(Journey::until([] { return Journey::shown("SkillLevels"); }));
    heroes.seeSkills();
    EXPECT_EQ(pupil->skill_level_0 + pupil->skill_level_1, 3);
    EXPECT_TRUE(heroes.hub().heroFusionScript->targetSkillSlots[0]->levelLabel->object().isShown());
}

TEST_F(HeroHubTest, LeavesAHeroHisSkillsAtTheLastStep) {
    const auto hero = device.CreateCharacter(80103, 6, 42);
    hero->skill_level_0 = hero->skill_max_level_0;
    device.charInfo->set(hero->id, hero);
    heroes.open();
    heroes.touchHero(hero->id);
    heroes.go("Beyond");
    heroes.touchHero(heroes.awake);
    Journey::touch("Beyond/Transcend");
    heroes.seeMoment("TranscendenceEffect");
    const CharacterInformation& now = heroes.record(hero->id);
    EXPECT_EQ(now.trans_level, 2);
    EXPECT_EQ(now.skill_level_0, now.skill_max_level_0);
    EXPECT_LT(now.skill_level_1, now.skill_max_level_1);
}

TEST_F(HeroHubTest, NamesTheGemThatAnAwakeningLacks) {
    const auto hero = device.CreateCharacter(80101, 6, 1); // awakened once
    device.charInfo->set(hero->id, hero);
    device.userGemInfo->RainbowGems->count.assign(6, 0);
    heroes.open();
    heroes.touchHero(hero->id);
    heroes.go("Awaken");
    Journey::touch("Awakening/Awake");
    EXPECT_NE(lastBox().find(localized("TextCommonEtc_GEM_RAINBOW_1")), std::string::npos) << lastBox();
}

TEST_F(HeroHubTest, SaysWhyAHeroCannotTrainAnother) {
    heroes.open();
    heroes.touchHero(heroes.awake);
    heroes.go("Growth");
    heroes.touchHero(heroes.other);
    ASSERT_TRUE(Journey::shown("TooltipBoxPanel"));
    EXPECT_EQ(Journey::shown("TooltipBoxPanel")->below<Label>()->text, localized("Text_Fusion_NothingToLearn"));
    EXPECT_EQ(heroes.hub().heroFusionScript->CurrentMTL_COUNT(), 0);
}

TEST_F(HeroHubTest, SaysWhyAHeroGetsNoStar) {
    const auto dumpling = device.CreateCharacter(dumplingNumber, 1, 1);
    device.charInfo->set(dumpling->id, dumpling);
    heroes.open();
    const std::pair<int64_t, const char*> cases[] = {{heroes.awake, "Text_Inv_AlreadyMaxStarRate"},
                                                     {heroes.other, "Text_Inv_CannotPromote2"},
                                                     {dumpling->id, "Text_Inv_CannotPromoteSkillExpMon"}};
    for (auto& [id, why] : cases) {
        heroes.go("Information");
        heroes.touchHero(id);
        heroes.go("Growth");
        Journey::touch("Fusion/Promote");
        World::run(30);
        EXPECT_EQ(lastBox(), why);
        EXPECT_FALSE(heroes.hub().heroFusionScript->promoteToggle->isOn()) << "it shines for " << why;
    }
}

TEST_F(HeroHubTest, CountsOnlySuitableHeroesWhereNoOthersAreListed) {
    heroes.open();
    const std::string all = heroes.hub().heroAmountLabel->text, name = heroes.hub().FavoriteMenuLabel->text;
    heroes.touchHero(heroes.twin);
    heroes.go("Growth");
    Journey::touch("Fusion/Promote");
    World::run(30);
    EXPECT_EQ(heroes.hub().heroAmountLabel->text, "3"); // `twin`, `material` and `guide` are suitable
    EXPECT_NE(heroes.hub().FavoriteMenuLabel->text, name);
    heroes.go("Gear");
    EXPECT_EQ(heroes.hub().heroAmountLabel->text, all);
    EXPECT_EQ(heroes.hub().FavoriteMenuLabel->text, name);
}

TEST_F(HeroHubTest, TakesTheMarkOffANewHeroWhoHasBeenSeen) {
    heroes.record(heroes.other).bNewItem = true;
    heroes.open();
    const HeroSlot* card = heroes.hub().heroInventory->GetViewSlot(heroes.other);
    ASSERT_TRUE(card && card->newSprite->isShown());
    heroes.touchHero(heroes.other);
    EXPECT_FALSE(card->newSprite->isShown());
}

TEST_F(HeroHubTest, DoesNotAskAgainWhoGivesAStar) {
    boxes.confirms = [](auto&) { return false; };
    heroes.open();
    heroes.touchHero(heroes.twin);
    heroes.go("Growth");
    Journey::touch("Fusion/Promote");
    World::run(30);
    heroes.touchHero(heroes.material);
    Journey::touch("Promotion/Promote");
    World::run(60);
    ASSERT_TRUE(device.charInfo->contains(heroes.material)) << "he has refused";
    InventoryMenu::agreedStar = {heroes.material, heroes.twin};
    Journey::touch("Promotion/Promote");
    EXPECT_TRUE(Journey::until([&] { return !device.charInfo->contains(heroes.material); })) << lastBox();
}

TEST_F(HeroHubTest, GivesAStarAtOnceThatWasAgreedToAfterAFight) {
    goToAgreedStar();
    EXPECT_TRUE(Journey::until([&] { return !device.charInfo->contains(heroes.material); })) << lastBox();
    EXPECT_TRUE(boxes.shown.empty()) << lastBox();
}

TEST_F(HeroHubTest, GivesAnAgreedStarAlsoWhileTheListShowsFavourites) {
    device.heroFavorites = {{heroes.twin, heroes.leader}, {}, {}};
    PlayerPrefsScript::SetInt("SelectedFavoriteIndex", 0);
    const Guard all([] { PlayerPrefsScript::DeleteKey("SelectedFavoriteIndex"); });
    goToAgreedStar();
    EXPECT_TRUE(Journey::until([&] { return !device.charInfo->contains(heroes.material); })) << lastBox();
    EXPECT_TRUE(boxes.shown.empty()) << lastBox();
}

TEST_F(HeroHubTest, AsksAgainWhoGivesAStarIfThePlayerHasTurnedBack) {
    goToAgreedStar();
    ASSERT_TRUE(Journey::until([] { return Journey::shown("NewInventory") != nullptr; }));
    World::run(10);
    pressBackKey();
    World::run(120);
    ASSERT_TRUE(device.charInfo->contains(heroes.material));
    boxes.confirms = [](const BoxText&) { return false; };
    Journey::returnToTown();
    heroes.open();
    heroes.touchHero(heroes.twin);
    heroes.go("Growth");
    Journey::touch("Fusion/Promote");
    World::run(30);
    heroes.touchHero(heroes.material);
    Journey::touch("Promotion/Promote");
    World::run(120);
    EXPECT_FALSE(boxes.shown.empty());
    EXPECT_TRUE(device.charInfo->contains(heroes.material));
}

TEST_F(HeroHubTest, SellsTheChosenHeroAndChoosesAnother) {
    device.GetParty(PARTY_TYPE::DUNGEON)->Set(1, heroes.other);
    device.heroFavorites = {{heroes.other}, {}, {}};
    heroes.open();
    heroes.touchHero(heroes.other);
    const int gold = user.gold, price = sellPrice(heroes.record(heroes.other));
    Journey::touch("Sales/SellOne");
    ASSERT_TRUE(Journey::until([&] { return !device.charInfo->contains(heroes.other); }));
    World::run(60);
    for (const char* note : {"Text_HeroIsInParty", "Text_HeroIsFavorite"})
        EXPECT_NE(lastBox().find(localized(note, 1)), std::string::npos) << lastBox();
    heroes.expectGone(heroes.other);
    EXPECT_EQ(user.gold, gold + price);
    EXPECT_TRUE(device.charInfo->contains(heroes.hub().SelectedCharacterID));
}

TEST_F(HeroHubTest, GivesBackWhatMaterialsWear) {
    const auto item = make<NewItemInformation>();
    item->id = 7777;
    item->equip_char_id = heroes.twin;
    device.newItemInfo->set(item->id, item);
    heroes.record(heroes.twin).itemSlot4 = item->id;
    heroes.open();
    heroes.touchHero(heroes.hero);
    heroes.go("Growth");
    heroes.touchHero(heroes.twin);
    Journey::touch("Fusion/Fuse");
    ASSERT_TRUE(Journey::until([&] { return !device.charInfo->contains(heroes.twin); }));
    EXPECT_TRUE(lastBox().ends_with(localized("Text_HeroesLeaveItems"))) << lastBox();
    EXPECT_EQ(device.newItemInfo->at(7777)->equip_char_id, 0);
}

TEST_F(HeroHubTest, NamesAPreciousHeroBeforeHeIsUsedUp) {
    heroes.open();
    heroes.touchHero(heroes.other); // the hero to train has 3 stars, `material` has 5
    heroes.go("Growth");
    heroes.touchHero(heroes.material);
    boxes.confirms = [](auto& box) { return box.text.find("5 stars") == std::string::npos; };
    Journey::touch("Fusion/Fuse");
    World::run(60);
    EXPECT_NE(lastBox().find("5 stars"), std::string::npos) << lastBox();
    EXPECT_TRUE(device.charInfo->contains(heroes.material));
}

TEST_F(HeroHubTest, NamesEverybodyWhoIsUsedUpBesideAPreciousHero) {
    const auto other = device.CreateHero(80200, 3); // an ordinary hero with 3 stars
    const auto dumpling = device.CreateHero(802400, 6);
    heroes.record(heroes.other).level = 1; // at level 1, the trained hero has room for three materials
    boxes.confirms = [](auto&) { return false; };
    heroes.open();
    heroes.touchHero(heroes.other);
    heroes.go("Growth");
    for (const int64_t id : {heroes.material, other->id, dumpling->id}) heroes.touchHero(id);
    Journey::touch("Fusion/Fuse");
    World::run(60);
    for (const int64_t id : {heroes.material, other->id})
        EXPECT_NE(lastBox().find(nameOfLeaving(heroes.record(id))), std::string::npos) << lastBox();
    EXPECT_NE(boxes.shown.back().iconName, nameOfLeaving(*dumpling)) << "shows somebody whom it does not name";
}

TEST_F(HeroHubTest, NamesATrainedHeroBeforeAllOthersWhoAreUsedUp) {
    std::vector<int64_t> materials;
    for (int vnum : {80200, 80200, 80200, 54200}) materials.push_back(device.CreateHero(vnum, 3)->id);
    const CharacterInformation& trained = heroes.record(materials.back());
    heroes.record(trained.id).skill_level_0 = 3;
    heroes.record(heroes.hero).level = 1;
    boxes.confirms = [](auto&) { return false; };
    heroes.open();
    heroes.touchHero(heroes.hero);
    heroes.go("Growth");
    for (const int64_t id : materials) heroes.touchHero(id);
    Journey::touch("Fusion/Fuse");
    World::run(60);
    EXPECT_NE(lastBox().find(nameOfLeaving(trained)), std::string::npos) << lastBox();
}

TEST_F(HeroHubTest, SaysThatAHeroStaysOnlyIfNobodyButHisFansLeaves) {
    device.CreateHero(80200, 3); // the player keeps this hero when `guide`, of the same kind, is used up
    heroes.record(heroes.guide).level = 1;
    boxes.confirms = [](auto&) { return false; };
    heroes.open();
    heroes.touchHero(heroes.other);
    heroes.go("Growth");
    const std::string stays = localized("Text_HeroStays", localized(heroes.record(heroes.guide).proto()->NAME()), 1);
    for (const bool isFan : {true, false}) {
        heroes.touchHero(isFan ? heroes.guide : heroes.material);
        Journey::touch("Fusion/Fuse");
        World::run(60);
        EXPECT_EQ(lastBox().find(stays) != std::string::npos, isFan) << lastBox();
    }
}

TEST_F(HeroHubTest, TheFirstSetOfFavouritesCanBeFilledOnceItIsBought) {
    device.heroFavorites.emplace(); // the player has no set of favourites yet
    user.cash = 1000;
    heroes.open();
    Journey::touch("NewInventory/FavouriteMenu");
    Journey::touch("FavouriteSets/EditSets");
    World::run(30);
    heroes.touchHero(heroes.other); // the game offers the first set, and `boxes` accepts
    EXPECT_TRUE(Journey::until([&] { return device.heroFavorites->size() == 1; }));
    World::run(30);
    EXPECT_FALSE(Journey::shown("Set_1")->find("Lock")->isShown());
    heroes.touchHero(heroes.other);
    Journey::touch("Favourites/Save");
    EXPECT_TRUE(Journey::until([&] { return device.heroFavorites->front() == std::vector{heroes.other}; }));
    EXPECT_EQ(user.cash, 700);
}

TEST_F(HeroHubTest, LocksAHeroAndFreesHimAgain) {
    heroes.open();
    heroes.touchHero(heroes.other);
    for (bool locks : {true, false}) {
        Journey::touch("Buttons/Keep");
        World::run(60);
        EXPECT_EQ(heroes.record(heroes.other).is_lock, locks);
        EXPECT_EQ(heroes.hub().lockToggle->isOn(), locks);
        EXPECT_EQ(heroes.hub().lockToggle->object().below<Label>()->text, locks ? "Unlock" : "Lock");
    }
    EXPECT_EQ(lastBox(), "Text_Inventory_HeroLock");
}

TEST_F(HeroHubTest, AsksAboutChangedFavouritesOnTheWayBack) {
    device.heroFavorites = {{}, {}, {}};
    heroes.open();
    Journey::touch("NewInventory/FavouriteMenu");
    Journey::touch("FavouriteSets/EditSets");
    World::run(60);
    heroes.touchHero(heroes.other);
    boxes.keepsOpen = true;
    for (int press = 0; press < 3; press++) { // the first press asks a question, which the others must not answer
        pressBackKey();
        World::run(70);
    }
    EXPECT_EQ(lastBox(), "Text_FavoriteEdit_NoSaveWarn");
    EXPECT_EQ(MessageBox::waitCount, 1);
    boxes.keepsOpen = false;
    World::run(60);
    EXPECT_EQ(device.heroFavorites->front(), std::vector{heroes.other});
    EXPECT_TRUE(Journey::shown("NewInventory")) << "the way back leads from the editor to the heroes first";
}

TEST_F(HeroHubTest, MarksFavouritesAlsoInAnotherOrder) {
    device.heroFavorites = {{heroes.other}, {}, {}};
    heroes.open();
    Journey::touch("NewInventory/FavouriteMenu");
    Journey::touch("FavouriteSets/EditSets");
    World::run(60);
    Journey::touch("HeroList/Direction");
    World::run(10);
    EXPECT_TRUE(heroes.hub().heroInventory->IsSelectedHero(heroes.other, true));
}

TEST_F(HeroHubTest, SavesAnEditedPartyAlsoWhenItClosesFromOutside) {
    heroes.open();
    const int64_t chosen = heroes.hub().SelectedCharacterID;
    heroes.go("Party");
    const Party before = *device.GetParty(PARTY_TYPE::DUNGEON);
    EXPECT_EQ(before.Count(), 0) << "opening the menu has changed the party";
    heroes.touchHero(heroes.other);
    auto& lastSaved = (*device.partyInfo)[PARTY_TYPE::LAST_ACTIVE_PARTY];
    lastSaved.set(0, nullptr);
    UtilFunctions::GetWorldMapScript()->ShowHeroInventory(false);
    World::run(120);
    ASSERT_TRUE(lastSaved.at(0));
    EXPECT_EQ(lastSaved.at(0)->Count(), 1);
    EXPECT_NE(chosen, 0);
}

TEST_F(HeroHubTest, SaysSoIfHeroesStayAfterARefusal) {
    heroes.open();
    heroes.touchHero(heroes.other);
    EXPECT_EQ(pressInVain("Sales/SellOne"), "Error_Refused");
    Journey::touch("Sales/Sell");
    heroes.touchHero(heroes.other);
    EXPECT_EQ(pressInVain("Sale/Sell"), "Error_Refused");
    Journey::touch("Sale/Exit");
    heroes.touchHero(heroes.hero);
    heroes.go("Growth");
    heroes.touchHero(heroes.twin);
    EXPECT_EQ(pressInVain("Fusion/Fuse"), "Error_Refused");
    Journey::touch("Fusion/Fuse"); // the button works again
    EXPECT_TRUE(Journey::until([&] { return !device.charInfo->contains(heroes.twin); }));
    heroes.go("Awaken");
    EXPECT_EQ(pressInVain("Awakening/Awake"), "Error_Refused");
    EXPECT_FALSE(Journey::shown("AwakenEffect(Clone)"));
}

TEST_F(HeroHubTest, LeadsBackToTheMapAfterTheAdviceOfAResult) {
    heroes.open();
    WorldInventoryScript::IsDefeatResultGo = true;
    Journey::touch("NewInventory/Back");
    EXPECT_TRUE(Journey::until([] { return Journey::shown("WorldUI") != nullptr; }));
    EXPECT_FALSE(Journey::shown("NewInventory"));
    EXPECT_FALSE(Journey::pressable("Bottom/SetOut"));
}

TEST_F(HeroHubTest, MixesHeroesIntoANewOne) {
    auto add = [&](int vnum) {
        auto one = device.CreateCharacter(vnum, 4, 1);
        device.charInfo->set(one->id, one);
        return one->id;
    };
    const int64_t cat = add(80300), reader = add(80500);
    device.GetParty(PARTY_TYPE::DUNGEON)->Set(1, cat);
    TellLobby("OpenHeroMix");
    World::run(120);
    auto& mix = *Journey::shown("HeroMix")->component<HeroMixScript>();
    const auto recipe = GameDataTable::Instance().GetHeroMixData(6);
    for (HeroSlot* card : mix.object().allBelow<HeroSlot>())
        if (card->currentInfo && card->currentInfo->vnum == recipe->HeroVnum() && card->UID == 0) {
            mix.OnMixHeroInfo(card);
            break;
        }
    World::run(10);
    const int gold = user.gold;
    for (int64_t id : {cat, reader}) {
        HeroSlot* card = mix.heroInventory_Doc->GetViewSlot(id);
        ASSERT_TRUE(card);
        tap(card->object());
        World::run(30);
    }
    EXPECT_TRUE(mix.IsMixReady());
    EXPECT_EQ(device.GetParty(PARTY_TYPE::DUNGEON)->Get(1), cat) << "the player can still turn back";
    const int before = device.charInfo->size();
    Journey::touch("HeroMix/Mix");
    ASSERT_TRUE(Journey::until([&] { return !device.charInfo->contains(cat); }));
    EXPECT_EQ(device.charInfo->size(), before - 1);
    EXPECT_EQ(user.gold, gold - recipe->mixGold);
    bool hasCome = false;
    for (auto& [id, one] : *device.charInfo) hasCome |= one->vnum == recipe->HeroVnum() && one->bNewItem;
    EXPECT_TRUE(hasCome);
}

TEST_F(HeroHubTest, OpensTheBookOfHeroesAtTheChosenOneAndLeadsBack) {
    heroes.open();
    heroes.touchHero(heroes.awake);
    Journey::touch("Buttons/Book");
    ASSERT_TRUE(
        Journey::until([] { return currentScene() == "CatalogueStageWithN2" && !Journey::shown("Loading_PageDoor"); }));
    World::run(60);
    EXPECT_EQ(Journey::shown("Plate")->component<HeroSlot>()->currentInfo->vnum, 80102);
    Journey::touch("Bar/Back");
    EXPECT_TRUE(Journey::until(Journey::isInLobby));
}

} // namespace
} // namespace game
