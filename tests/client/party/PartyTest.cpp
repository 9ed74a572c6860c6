// Opens the party screen from a stage, changes the party and starts the battle, by touches like a player.
#include "client/battle/Battle.h"
#include "client/battle/entry/EnterStageScript.h"
#include "client/battle/stage/Reserves.h"
#include "client/battle_ui/before/BattleEnterInfoScript.h"
#include "client/data/Constants.h"
#include "client/data/Heroes.h"
#include "client/data/Shop.h"
#include "client/data/Stages.h"
#include "client/heroes/HeroInventoryDoc.h"
#include "client/heroes/HeroSlot.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/PartyRules.h"
#include "client/model/requests/GuildRequests.h"
#include "client/model/requests/PartyRequests.h"
#include "client/model/requests/SocialRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/party/HeroPartyScript.h"
#include "client/party/PartyScript.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/GuildInfo.h"
#include "client/records/Party.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/RepeatedBattle.h"
#include "client/ui/MessageBox.h"
#include "client/ui/Screens.h"
#include "client/ui/TooltipBox.h"
#include "engine/core/Template.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Toggle.h"
#include "tests/client/emulation/RealScreen.h"

using namespace game;

namespace {

struct PartyRoad : RealScreen {
    PartyRoad() {
        for (WORLD_TYPE world : {WORLD_TYPE::DUNGEON, WORLD_TYPE::CULVERT})
            device.run(player.world().GetWorldInfo(world));
        // Keeps one hero of each family, and at most 18, so that the list shows all of them at once.
        std::set<int> families;
        for (auto& [id, hero] : OrderedMap(*player.charInfo))
            if (families.size() == 18 || !families.insert(hero->vnum / 10).second) player.charInfo->remove(id);
        // The saved party has only two heroes, so that the screen has places to fill.
        const auto heroes = player.charInfo->begin();
        device.run(player.parties().SetParty(PARTY_TYPE::DUNGEON, 0,
                                             make<Party>(0, std::vector{heroes->first, std::next(heroes)->first})));
    }
    PartyScript& open(PartyScreen::Request request) {
        lobby().OpenBattleParty(request);
        PartyScript& party = *findObject(PartyScreen::panel)->component<PartyScript>();
        for (int frame = 0; frame < 600 && !party.bAutoReady; frame++) World::frame(1.0 / 60);
        EXPECT_TRUE(party.bAutoReady);
        World::run(3); // until the hero slots are in place
        return party;
    }
    static const TempPartyInfo& shown(PartyScript& party) {
        return *party.temp_parties.find(party.LastActivePartyIndex());
    }
    static EnterStageScript* loader() { return findAny<EnterStageScript>(); }
    // Returns the first hero of the list who may join the party; null if there is none.
    static HeroSlot* joiner(PartyScript& party) {
        for (auto& entry : party.heroInv->heroInfos) {
            HeroSlot* card = party.heroInv->GetViewSlot(entry->key());
            if (card && !party.CheckDuplicateHero(*card)) return card;
        }
        return nullptr;
    }
};

} // namespace

TEST_F(PartyRoad, LeadsFromAStageIntoItsBattle) {
    lobby().OpenBattleInfo(WORLD_TYPE::DUNGEON, 1, 3, DUNGEON_DIFFICULTY::EASY);
    wait(0.5);
    auto& stage = *findObject("EnterGamePanel")->component<BattleEnterInfoScript>();
    tap(*stage.enterButton);
    wait(3);
    EXPECT_FALSE(findObject("EnterGamePanel"));
    ASSERT_TRUE(findObject(PartyScreen::panel));
    auto& party = *findObject(PartyScreen::panel)->component<PartyScript>();
    ASSERT_TRUE(party.bAutoReady);
    EXPECT_EQ(PlayerPrefsScript::GetInt("AutoBattle"), 1); // 1: the battle is not repeated

    EXPECT_EQ(shown(party).COUNT(), 5) << "the saved party had only two";
    HeroSlot* hero = joiner(party);
    ASSERT_TRUE(hero);
    const int64_t id = hero->UID;
    tap(party.GetPartySlots()[2]->object());
    EXPECT_EQ(shown(party).COUNT(), 4);
    tap(hero->object());
    EXPECT_EQ(shown(party).COUNT(), 5);
    EXPECT_EQ(device.complaints(), "");
    tap(*party.enterButton);
    EXPECT_TRUE(party.bEnterDungeon());
    for (int frame = 0; frame < 600 && !loader(); frame++) World::frame(1.0 / 60);
    ASSERT_TRUE(loader());
    EXPECT_EQ(loader()->stage, 3);
    EXPECT_EQ(loader()->eventObject, &party.object());
    EXPECT_GT(player.GetParty(PARTY_TYPE::DUNGEON, 0)->GetPartySlot(id), 0);
}

// If nobody else could join the party, the player starts the battle directly from the stage's panel.
TEST_F(PartyRoad, IsSkippedWhereNobodyCouldJoin) {
    const auto stageOf = [&](int number) -> BattleEnterInfoScript& {
        lobby().OpenBattleInfo(WORLD_TYPE::DUNGEON, 1, number, DUNGEON_DIFFICULTY::EASY);
        wait(0.5);
        return *findObject("EnterGamePanel")->component<BattleEnterInfoScript>();
    };
    EXPECT_TRUE(stageOf(3).enterButton->isShown()) << "others could come along";
    EXPECT_FALSE(stageOf(3).setOutButton->isShown());
    while (player.charInfo->size() > 2) player.charInfo->remove(std::prev(player.charInfo->end())->first);
    EXPECT_FALSE(stageOf(3).setOutButton->isShown()) << "a friend could come along, though nobody has asked for them";
    player.friendInfos = make<OrderedMap<int64_t, Shared<FriendInformation>>>();
    EXPECT_FALSE(stageOf(8).setOutButton->isShown()) << "a guest of the story waits there";

    auto& stage = stageOf(3);
    ASSERT_TRUE(stage.setOutButton->isShown());
    EXPECT_FALSE(stage.enterButton->isShown());
    tap(*stage.setOutButton);
    for (int frame = 0; frame < 600 && !loader(); frame++) World::frame(1.0 / 60);
    ASSERT_TRUE(loader());
    EXPECT_EQ(loader()->stage, 3);
    auto& party = *findObject(PartyScreen::panel)->component<PartyScript>();
    EXPECT_FALSE(party.partyMainContainer->isShown());

    loader()->object().destroy(); // as the loader does when the battle cannot begin
    party.OnCancelEnterStage();
    wait(2);
    EXPECT_TRUE(party.partyMainContainer->isShown());
    EXPECT_FALSE(party.bEnterDungeon());
}

// The button that closes a hero's card lies over the button that begins the battle.
TEST_F(PartyRoad, ADoubleClickThatClosesACardBeginsNoBattle) {
    PartyScript& party = open({.world = WORLD_TYPE::DUNGEON, .act = 1, .stage = 3});
    joiner(party)->OpenInfo();
    wait(0.5);
    const Vector2 x = Touches::screenRect(*findObject("HeroPopup(Clone)")->find("Close")->below<Area>()).centre();
    for (int presses = 0; presses < 2; presses++) {
        Input::tap(x);
        wait(0.2);
    }
    EXPECT_FALSE(findObject("HeroPopup(Clone)"));
    const Object* uncovered = Touches::at(x);
    EXPECT_TRUE(uncovered && uncovered->isBelow(*party.enterButton));
    EXPECT_FALSE(party.bEnterDungeon());
}

TEST_F(PartyRoad, GoesBackToTheStage) {
    auto& party = open({.world = WORLD_TYPE::DUNGEON, .act = 1, .stage = 3});
    tap(*party.object().find("Back"));
    wait(1);
    EXPECT_FALSE(findObject(PartyScreen::panel));
    Object* stage = findObject("EnterGamePanel");
    ASSERT_TRUE(stage);
    tap(*stage->find("Close"));
    wait(1);
    EXPECT_FALSE(findObject("EnterGamePanel"));
}

TEST_F(PartyRoad, ShowsTheDifficultyByAnotherNameIfOneIsGiven) {
    lobby().OpenBattleInfo(WORLD_TYPE::PROP, 1, 2, DUNGEON_DIFFICULTY::EASY, "Cosy");
    wait(0.5);
    const auto& stage = *findObject("EnterGamePanel")->component<BattleEnterInfoScript>();
    EXPECT_EQ(stage.difficulty_text->text, localized("Text_Battle_Enter_Difficulty") + "Cosy");
}

TEST_F(PartyRoad, AsksForTheTicketBeforeTheParty) {
    player.userinfo->goldenticket = 0;
    lobby().OpenBattleInfo(WORLD_TYPE::GOLDENCAT, 1, 1, DUNGEON_DIFFICULTY::EASY);
    wait(0.5);
    tap(*findObject("EnterGamePanel")->component<BattleEnterInfoScript>()->enterButton);
    wait(0.5);
    EXPECT_FALSE(findObject(PartyScreen::panel));
    ASSERT_EQ(boxes.shown.size(), 1u);
    EXPECT_EQ(boxes.shown[0].text, localized("Text_NotEnoughGoldenTicket"));
}

TEST_F(PartyRoad, SellsEntriesWhereNoneAreLeft) {
    const std::tuple<WORLD_TYPE, int UserInfo::*, PRODUCT_TYPE> cases[] = {
        {WORLD_TYPE::SOUL, &UserInfo::soulDungeonCost, PRODUCT_TYPE::SOULDUNGEONCOST_1},
        {WORLD_TYPE::GUERILLA, &UserInfo::guerillaCost, PRODUCT_TYPE::GUERRILLACOST_1}};
    for (const auto& [world, left, entries] : cases) {
        const int price = GameDataTable::Instance().FindProductByProductType(entries).at(0)->priceValue1;
        (*player.userinfo).*left = 0;
        const int crystals = player.userinfo->cash;
        auto& party = open({.world = world, .act = 1, .stage = 1});
        boxes.shown.clear();
        tap(*party.enterButton);
        wait(3);
        ASSERT_EQ(boxes.shown.size(), 2u) << enumText(world);
        EXPECT_EQ(boxes.shown[1].text, "Text_CrystalShop_BuySuccess");
        EXPECT_GT((*player.userinfo).*left, 0);
        EXPECT_EQ(player.userinfo->cash, crystals - price);
        EXPECT_FALSE(loader()); // buying entries does not begin the battle
        EXPECT_TRUE(party.enterButton->component<Button>()->isEnabled());
    }
}

TEST_F(PartyRoad, SellsNoEntriesThatHaveComeMeanwhile) {
    player.userinfo->guerillaCost = 0;
    const int crystals = player.userinfo->cash;
    auto& party = open({.world = WORLD_TYPE::GUERILLA, .act = 1, .stage = 1});
    boxes.confirms = [&](const BoxText&) {
        player.userinfo->guerillaCost = 10;
        return true;
    };
    tap(*party.enterButton);
    wait(3);
    EXPECT_EQ(boxes.shown.size(), 1u);
    EXPECT_EQ(player.userinfo->cash, crystals);
    EXPECT_TRUE(party.enterButton->component<Button>()->isEnabled());
}

TEST_F(PartyRoad, AsksBeforeRewardsGetLost) {
    UserInfo& user = *player.userinfo;
    const int gain = GameDataTable::Instance().GetStageRewardInfo(WORLD_TYPE::DUNGEON, 1, 3, {}).gold;
    lobby().OpenBattleInfo(WORLD_TYPE::DUNGEON, 1, 3, DUNGEON_DIFFICULTY::EASY);
    wait(0.5);
    auto& stage = *findObject("EnterGamePanel")->component<BattleEnterInfoScript>();
    boxes.confirms = [](const BoxText&) { return false; };
    user.gold = 99'999'999 - gain + 1;
    tap(*stage.enterButton);
    wait(0.5);
    user.gold = 0;
    user.goldenticket = 999;
    tap(*stage.enterButton);
    wait(0.5);
    EXPECT_FALSE(findObject(PartyScreen::panel));
    user.gold = 99'999'999 - gain;
    user.goldenticket = 998;
    tap(*stage.enterButton);
    wait(0.5);
    EXPECT_TRUE(findObject(PartyScreen::panel));
    ASSERT_EQ(boxes.shown.size(), 2u);
    EXPECT_EQ(boxes.shown[0].text, "Text_Exceed_UserGoldYesNo");
    EXPECT_EQ(boxes.shown[1].text, "Text_Exceed_UserGoldenTicketYesNo");
}

TEST_F(PartyRoad, LetsThePlayerTryAgainAfterARefusal) {
    const UserInfo rich = *player.userinfo;
    const struct {
        const char* box;
        std::function<void(PartyScript&)> trouble;
    } cases[] = {
        {"Text_Party_SelectParty_Plz", [](PartyScript& party) { party.temp_parties[0].Clear(); }},
        {"Text_Party_SelectParty_Plz",
         [&](PartyScript& party) {
             device.run(player.social().GetGameFriendList());
             party.temp_parties[0].Clear();
             party.temp_parties[0].AddFriend(player.friendInfos->begin()->second);
         }},
        {"", [&](PartyScript&) { player.userinfo->dungeonCost = 0; }},
        {"Text_SlotInsufficiency_Hero", [&](PartyScript&) { player.userinfo->heroSlotBuyCount = -10; }},
        {"", [&](PartyScript& party) { party.stage = 99; }},
    };
    boxes.confirms = [](const BoxText&) { return false; };
    auto& party = open({.world = WORLD_TYPE::DUNGEON, .act = 1, .stage = 3});
    for (auto& given : cases) {
        boxes.shown.clear();
        given.trouble(party);
        tap(*party.enterButton);
        wait(1.5);
        ASSERT_EQ(boxes.shown.size(), 1u) << given.box;
        if (*given.box) EXPECT_EQ(boxes.shown[0].text, given.box);
        EXPECT_FALSE(loader());
        EXPECT_TRUE(party.enterButton->component<Button>()->isEnabled());
        *player.userinfo = rich;
        party.stage = 3;
        party.InitTempParties();
    }
    // After the battle loader has given up, the screen is set up anew.
    party.setbEnterDungeon(true);
    party.object().send("OnCancelEnterStage");
    for (int frame = 0; frame < 600 && !party.bAutoReady; frame++) World::frame(1.0 / 60);
    tap(*party.enterButton);
    for (int frame = 0; frame < 600 && !loader(); frame++) World::frame(1.0 / 60);
    EXPECT_TRUE(loader());
}

// An arena receives the party through `function_enter`. If the arena refuses the battle, the screen is set up anew for
// the same request.
TEST_F(PartyRoad, RemembersWhatItWasOpenedFor) {
    int entered = 0;
    PartyScreen::Request request{.world = WORLD_TYPE::ARENATWO, .act = 1, .stage = 1, .bNoCost = true};
    request.function_enter = [&](Shared<Party> given) { entered += given != nullptr; };
    request.banned_vnums = {player.charInfo->begin()->second->vnum / 100 + 1};
    auto& party = open(request);
    const auto banned = party.banned_vnums;
    for (int attempt = 1; attempt < 4; attempt++) {
        if (shown(party).COUNT() == 0) tap(joiner(party)->object());
        party.OnEnterDungeon();
        wait(1.5);
        EXPECT_EQ(entered, attempt);
        EXPECT_FALSE(loader());
        party.object().send("OnCancelEnterStage");
        for (int frame = 0; frame < 600 && !party.bAutoReady; frame++) World::frame(1.0 / 60);
        EXPECT_EQ(party.banned_vnums, banned);
        World::run(3);
    }
}

TEST_F(PartyRoad, ShowsThePartyOfEachTab) {
    for (WORLD_TYPE world : {WORLD_TYPE::DUNGEON, WORLD_TYPE::CULVERT}) {
        SCOPED_TRACE(enumText(world));
        auto& party = open({.world = world, .act = 1, .stage = 1});
        tap(party.partyIndex[3]->object());
        wait(0.5);
        EXPECT_EQ(party.LastActivePartyIndex(), 3);
        tap(joiner(party)->object());
        EXPECT_EQ(party.temp_parties[3].COUNT(), 1);
    }
    EXPECT_EQ(PlayerPrefsScript::GetInt("ACTIVE_CULVERT_PARTY_INDEX"), 3);
}

TEST_F(PartyRoad, TakesHeroesByTheRulesOfTheBattle) {
    auto twin = make<CharacterInformation>(*player.charInfo->begin()->second);
    twin->id = 1'000'000;
    player.charInfo->set(twin->id, twin);
    auto& party = open({.world = WORLD_TYPE::DUNGEON, .act = 1, .stage = 3});
    TempPartyInfo& heroes = party.temp_parties[0];
    for (int slot = 2; slot < TempPartyInfo::slots; slot++) heroes.RemoveAt(slot);

    HeroSlot* second = party.heroInv->GetViewSlot(twin->id);
    ASSERT_TRUE(second);
    tap(second->object());
    EXPECT_EQ(boxes.shown.back().text, "Text_CannotAddToParty_Duplicated_Vnum");
    EXPECT_EQ(heroes.COUNT(), 2);
    wait(0.5);
    tap(party.heroInv->GetViewSlot(heroes.GetUID(0))->object());
    EXPECT_FALSE(heroes.heroesInfo[0]);
    EXPECT_EQ(heroes.leader, 1);
    tap(party.partyMembers[1]->object());
    EXPECT_EQ(heroes.COUNT(), 0);
    EXPECT_EQ(heroes.leader, -1);

    for (int i = 0; i < 5; i++) {
        HeroSlot* next = joiner(party);
        ASSERT_TRUE(next);
        tap(next->object());
    }
    EXPECT_EQ(heroes.COUNT(), 5);
    tap(joiner(party)->object()); // refused: the party is full
    EXPECT_EQ(heroes.COUNT(), 5);
    tap(party.leaderButton->object());
    tap(party.partyMembers[3]->object());
    EXPECT_EQ(heroes.leader, 3);
    EXPECT_EQ(heroes.COUNT(), 5);
    EXPECT_TRUE(party.leaderMarker[3]->isShown());
}

// Heroes in `ignore_ids` and `banned_vnums` are taken out of a saved party. Heroes in `used_vnums` stay.
TEST_F(PartyRoad, KeepsOfASavedPartyWhoMayFight) {
    std::vector<int64_t> ids;
    std::vector<int> vnums;
    for (auto& [id, hero] : *player.charInfo) ids.push_back(id), vnums.push_back(hero->vnum);
    ids.resize(4);
    device.run(player.parties().SetParty(PARTY_TYPE::ARENATWO, 0, make<Party>(0, ids)));
    auto& party = open({.world = WORLD_TYPE::ARENATWO,
                        .act = 1,
                        .stage = 1,
                        .ignore_ids = make<std::vector<int64_t>>(1, ids[0]),
                        .used_vnums = {vnums[1]},
                        .banned_vnums = {vnums[2]},
                        .bNoCost = true});
    const auto left = shown(party).GetPartyIds();
    EXPECT_EQ(std::vector(left.begin(), left.begin() + 4), (std::vector<int64_t>{0, ids[1], 0, ids[3]}));
}

TEST_F(PartyRoad, SavesNoBorrowedHero) {
    auto& party = open({.world = WORLD_TYPE::DUNGEON, .act = 1, .stage = 3});
    TempPartyInfo& heroes = party.temp_parties[0];
    heroes.RemoveAt(2);
    tap(party.friendsToggle->object());
    wait(2);
    tap(joiner(party)->object());
    ASSERT_TRUE(heroes.IsFriend(2));
    tap(party.leaderButton->object());
    tap(party.partyMembers[2]->object());
    EXPECT_TRUE(heroes.IS_FRIEND_LEADER());
    tap(*party.enterButton);
    for (int frame = 0; frame < 600 && !loader(); frame++) World::frame(1.0 / 60);
    ASSERT_TRUE(loader());
    const Party& saved = *player.GetParty(PARTY_TYPE::DUNGEON, 0);
    EXPECT_EQ(saved.Count(), 4);
    EXPECT_EQ(saved.leader, 0);
}

TEST_F(PartyRoad, BorrowsOneHeroOfTheGuildForARaid) {
    const auto guilds = device.ask(player.guild().GetGuildRecommentList(true));
    const auto found = std::ranges::find_if(*guilds, [](auto& one) { return one->join_free && one->members > 3; });
    ASSERT_NE(found, guilds->end());
    const auto guild = *found;
    device.run(player.guild().RequestGuildJoin(guild->id));
    auto& party = open({.world = WORLD_TYPE::GUILDRAID, .act = 1, .stage = 1});
    TempPartyInfo& heroes = party.temp_parties[0];
    for (int i = 0; i < 4; i++) tap(joiner(party)->object());
    tap(joiner(party)->object());
    EXPECT_EQ(heroes.COUNT(), 4);
    EXPECT_EQ(boxes.shown.back().text, "Text_CannotAddToParty_GuildPlace");
    tap(party.mercenaryMember->object());
    wait(2);
    EXPECT_EQ(party.heroInv->COUNT(), guild->members) << "all members but the player";
    tap(joiner(party)->object());
    EXPECT_TRUE(heroes.IsGuildMember(4));
    tap(joiner(party)->object());
    EXPECT_EQ(boxes.shown.back().text, "Text_UseGuildOnlyOneChoice");
    tap(*party.object().find("Strongest"));
    wait(0.5);
    EXPECT_TRUE(heroes.IsGuildMember(4));
    EXPECT_EQ(heroes.COUNT(), 5);
}

TEST_F(PartyRoad, SharesNoCharacterAmongThePartiesAgainstAWorldBoss) {
    auto& party = open({.world = WORLD_TYPE::WORLDBOSS, .act = 1, .stage = 1});
    std::set<int> characters;
    int members = 0;
    for (int tab = 0; tab < 3; tab++)
        for (auto& hero : party.temp_parties[tab].heroesInfo)
            if (hero) characters.insert(hero->vnum / 100), members++;
    EXPECT_EQ(party.temp_parties[0].COUNT(), 6);
    EXPECT_GT(party.temp_parties[1].COUNT(), 0);
    EXPECT_EQ(static_cast<int>(characters.size()), members);
    EXPECT_EQ(party.strength->text, "Text_Party_Strength") << "nobody beats the boss";

    const int64_t id = party.temp_parties[0].GetUID(0);
    tap(party.partyIndex[1]->object());
    wait(0.5);
    party.temp_parties[1].Clear();
    tap(party.heroInv->GetViewSlot(id)->object());
    EXPECT_EQ(boxes.shown.back().text, "Text_CannotAddToParty_UsedAnotherWorldBossParty");
    wait(0.5);
    tap(party.partyIndex[0]->object());
    wait(0.5);
    tap(party.heroInv->GetViewSlot(id)->object());
    tap(party.partyIndex[1]->object());
    wait(0.5);
    tap(party.heroInv->GetViewSlot(id)->object());
    EXPECT_EQ(party.temp_parties[1].COUNT(), 1);
    tap(party.WorldBossEnterButton->object());
    wait(1.5);
    EXPECT_EQ(boxes.shown.back().text, "Text_WorldBossParty1slot_Empty_Warring");
    EXPECT_TRUE(party.WorldBossEnterButton->isEnabled());
}

// Easy and hard stages of an element share a saved party, but only heroes of that element may enter the hard ones.
TEST_F(PartyRoad, FillsAPartyFromWhichMostMayNotFight) {
    const auto isOfElement = [](auto& entry) { return entry.second->proto()->Prop == PROPERTY_TYPE::Water; };
    std::vector<int64_t> ids;
    for (auto& entry : *player.charInfo)
        if (ids.empty() ? isOfElement(entry) : !isOfElement(entry)) ids.push_back(entry.first);
    const auto fighters = std::ranges::count_if(*player.charInfo, isOfElement);
    ASSERT_GT(fighters, 1);
    ids.resize(5);
    device.run(player.world().GetWorldInfo(WORLD_TYPE::PROP));
    device.run(player.parties().SetParty(PARTY_TYPE::PROP, 0, make<Party>(1, ids)));
    auto& party = open({.world = WORLD_TYPE::PROP, .act = 1, .stage = 1, .difficulty = DUNGEON_DIFFICULTY::HARD});
    EXPECT_EQ(shown(party).COUNT(), std::min<int64_t>(fighters, 5));
    EXPECT_GE(shown(party).FindIndex(ids[0]), 0);

    // The second saved party has no hero who may fight here. It is not filled, since the first party has such heroes.
    ids.erase(ids.begin());
    device.run(player.parties().SetParty(PARTY_TYPE::PROP, 1, make<Party>(0, ids)));
    tap(party.partyIndex[1]->object());
    wait(0.5);
    party.OnCancelEnterStage();
    wait(2);
    EXPECT_EQ(party.LastActivePartyIndex(), 1);
    EXPECT_EQ(shown(party).COUNT(), 0);
}

// Only heroes of one element may enter a tunnel. Other heroes of the saved party must not make the stage look easier.
TEST_F(PartyRoad, JudgesAStageByThoseWhoMayFightThere) {
    const auto strengthShownIn = [&](int act) {
        lobby().OpenBattleInfo(WORLD_TYPE::CULVERT, act, 1, DUNGEON_DIFFICULTY::EASY);
        wait(0.5);
        return findObject("EnterGamePanel")->component<BattleEnterInfoScript>()->challengeText->text;
    };
    std::vector<int64_t> water;
    for (auto& [id, hero] : OrderedMap(*player.charInfo)) {
        const PROPERTY_TYPE element = hero->proto()->Prop;
        if (element == PROPERTY_TYPE::Water) water.push_back(id);
        if (element == PROPERTY_TYPE::Forest) player.charInfo->remove(id);
    }
    const std::string alone = strengthShownIn(2);
    device.run(player.parties().SetParty(PARTY_TYPE::CULVERT, 0, make<Party>(0, water)));
    EXPECT_EQ(strengthShownIn(2), alone) << "nobody may fight there";
    EXPECT_NE(strengthShownIn(1), alone);
}

// A guest rests after a lost battle. When the player tries again, the party's strength is shown without him.
TEST_F(PartyRoad, CountsNoGuestWhoStillRests) {
    for (auto& [id, hero] : *player.charInfo) {
        for (int64_t* item : hero->itemSlots()) *item = 0;
        hero->runeSlot0 = hero->runeSlot1 = 0;
        hero->star_rate = 2;
        hero->level = 8;
    }
    auto& party = open({.world = WORLD_TYPE::DUNGEON, .act = 2, .stage = 8});
    EXPECT_EQ(party.strength->text, "Text_Party_Strength");
    for (auto& guest : party.scenarioHeroes) guest->lastUseTime = UserDataManager::Now();
    for (int slot = 0; slot < TempPartyInfo::slots; slot++)
        if (shown(party).IsScenario(slot)) tap(party.GetPartySlots()[slot]->object());
    tap(*party.object().find("Strongest"));
    wait(0.5);
    EXPECT_EQ(shown(party).COUNT(), 5);
    EXPECT_EQ(party.strength->text, "Text_Party_ToughEnemies");
}

// For arenas, raids and duels the screen proposes the strongest heroes. The button "Strongest" chooses them again.
TEST_F(PartyRoad, ProposesTheStrongestHeroes) {
    const auto strengths = [](const TempPartyInfo& party) {
        std::multiset<double> all;
        for (auto& hero : party.heroesInfo)
            if (hero) all.insert(strengthOf(*hero));
        return all;
    };
    auto& party = open({.world = WORLD_TYPE::ARENA_OFFENSE, .act = 1, .stage = 1});
    const auto proposed = strengths(shown(party));
    ASSERT_EQ(proposed.size(), 5u);
    EXPECT_GE(shown(party).leader, 0);
    double best = 0;
    for (auto& [id, hero] : *player.charInfo) best = std::max(best, strengthOf(*hero));
    EXPECT_EQ(*proposed.rbegin(), best);

    for (auto& place : party.GetPartySlots()) tap(place->object());
    EXPECT_EQ(shown(party).COUNT(), 0);
    tap(*party.object().find("Strongest"));
    wait(0.5);
    EXPECT_EQ(strengths(shown(party)), proposed);
}

// After a touch on "Strongest", no exchange of a hero may raise the strength that the screen shows. Stage 1-8 is
// tested, too, since healers and heroes who are strong against its boss count more there.
TEST_F(PartyRoad, ShowsNoMoreStrengthThanThatOfTheStrongestHeroes) {
    Localization::merge("KEY,English\nText_Party_Strength,{0}\n");
    for (const auto& [world, stage] : {std::pair(WORLD_TYPE::ARENA_OFFENSE, 1), std::pair(WORLD_TYPE::DUNGEON, 8)}) {
        auto& party = open({.world = world, .act = 1, .stage = stage});
        tap(*party.object().find("Strongest"));
        wait(0.5);
        const auto strength = [&] {
            std::string digits = party.strength->text;
            std::erase_if(digits, [](char c) { return c < '0' || c > '9'; });
            return toInt(digits);
        };
        const int most = strength();
        auto& heroes = party.temp_parties[party.LastActivePartyIndex()].heroesInfo;
        const auto strongest = heroes;
        for (size_t place = 0; place < 5; place++)
            for (auto& [id, hero] : *player.charInfo) {
                heroes = strongest;
                heroes[place] = nullptr;
                const auto isTwin = [&](auto& one) { return one && characterOf(one->vnum) == characterOf(hero->vnum); };
                if (std::ranges::any_of(heroes, isTwin)) continue;
                heroes[place] = hero;
                party.RefreshPartySlots();
                EXPECT_LE(strength(), most) << hero->vnum << " at place " << place;
            }
    }
    Localization::clear();
}

TEST_F(PartyRoad, ClosesTheMenuOfOrdersWhenThePlayerGoesOn) {
    Object& screen = open({.world = WORLD_TYPE::DUNGEON, .act = 1, .stage = 3}).object();
    const Object& menu = *screen.find("HeroList")->find("Orders");
    for (const char* next : {"Friends", "Strongest"}) {
        tap(*screen.find("HeroList")->find("Sort"));
        EXPECT_TRUE(menu.isShown());
        tap(*screen.find(next));
        wait(0.5);
        EXPECT_FALSE(menu.isShown()) << next;
    }
}

TEST_F(PartyRoad, FindsAnotherLeaderIfTheLastOneIsNotAmongTheStrongest) {
    auto& party = open({.world = WORLD_TYPE::DUNGEON, .act = 1, .stage = 3});
    const auto leader = [&] { return shown(party).heroesInfo[shown(party).leader]; };
    const auto last = leader();
    last->star_rate = last->level = 1;
    const auto best = std::ranges::max_element(*player.charInfo, {}, [](auto& one) { return strengthOf(*one.second); });
    // The strongest hero joins the party, but has no leader skill.
    best->second->leader_level = 0;
    tap(*party.object().find("Strongest"));
    wait(0.5);
    EXPECT_NE(leader(), last);
    EXPECT_GT(leader()->leader_level, 0);
}

// In stage 2-8, "Strongest" must keep lent heroes only if the player's own heroes are weaker.
TEST_F(PartyRoad, KeepsLentHeroesWhoMakeThePartyStronger) {
    device.run(player.social().GetGameFriendList());
    for (const int stars : {1, 6}) {
        for (auto& [id, hero] : *player.charInfo) hero->star_rate = stars, hero->level = 1;
        auto& party = open({.world = WORLD_TYPE::DUNGEON, .act = 2, .stage = 8});
        ASSERT_EQ(party.scenarioHeroes.size(), 2u);
        TempPartyInfo& heroes = party.temp_parties[party.LastActivePartyIndex()];
        heroes.Clear();
        heroes.Add(party.scenarioHeroes[0]);
        const auto& lender = player.friendInfos->begin()->second;
        lender->leaderInfo->star_rate = 4;
        lender->leaderInfo->level = 1;
        heroes.AddFriend(lender);
        tap(*party.object().find("Strongest"));
        wait(0.5);
        EXPECT_EQ(heroes.COUNT(), 5);
        EXPECT_EQ(heroes.FindIndexScenario(party.scenarioHeroes[0]->id) >= 0, stars == 1);
        EXPECT_EQ(heroes.HAS_FRIEND(), stars == 1);
    }
}

TEST_F(PartyRoad, LetsGuestsFillThePlacesOfABeginner) {
    while (player.charInfo->size() > 4) player.charInfo->remove(player.charInfo->begin()->first);
    auto& party = open({.world = WORLD_TYPE::DUNGEON, .act = 2, .stage = 8});
    tap(*party.object().find("Strongest"));
    wait(0.5);
    EXPECT_EQ(shown(party).COUNT(), 5);
}

// A hero begins at level 1 again when he gets a star, but is stronger than before.
TEST_F(PartyRoad, OffersAFreePlaceToTheHeroWithANewStar) {
    const auto promoted = std::prev(player.charInfo->end())->second;
    for (auto& [id, hero] : *player.charInfo) {
        hero->vnum = hero == promoted ? 73200 : hero->vnum;
        hero->star_rate = hero == promoted ? 5 : 2;
        hero->level = hero == promoted ? 1 : hero->MAX_LEVEL();
    }
    auto& party = open({.world = WORLD_TYPE::DUNGEON, .act = 1, .stage = 3});
    const int slot = shown(party).FindIndex(promoted->id);
    ASSERT_GE(slot, 0) << "he has come by himself";
    tap(party.GetPartySlots()[slot]->object());
    ASSERT_TRUE(party.guestButton->isShown());
    EXPECT_EQ(party.guestName->text, localized("Text_Party_Guest", localized(promoted->proto()->NAME())));
    tap(*party.guestButton);
    EXPECT_GE(shown(party).FindIndex(promoted->id), 0);
}

// A guest of the story joins the party in stage 2-5, and leaves it when he is touched.
TEST_F(PartyRoad, SeatsAGuestWhereAPlaceIsFree) {
    auto& party = open({.world = WORLD_TYPE::DUNGEON, .act = 2, .stage = 5});
    EXPECT_EQ(shown(party).COUNT(), 5);
    ASSERT_TRUE(shown(party).IsScenario(2));
    EXPECT_TRUE(findAny<TooltipBox>()) << "that he costs nothing";
    tap(party.GetPartySlots()[2]->object());
    wait(0.5);
    EXPECT_EQ(shown(party).COUNT(), 4);

    auto& again = open({.world = WORLD_TYPE::DUNGEON, .act = 2, .stage = 5});
    EXPECT_TRUE(shown(again).IsScenario(2));
    tap(*again.enterButton);
    for (int frame = 0; frame < 600 && !loader(); frame++) World::frame(1.0 / 60);
    EXPECT_EQ(player.GetParty(PARTY_TYPE::DUNGEON, 0)->Count(), 5) << "somebody else has his place then";
}

// In stage 1-8, the guest Odo offers to fight in one battle. This must not change the saved party.
TEST_F(PartyRoad, LetsThePlayerChooseWhoRestsForAGuest) {
    constexpr int odo = 28500;
    std::vector<int64_t> ids;
    for (auto& [id, hero] : *player.charInfo) {
        hero->star_rate = hero->level = 1;
        if (hero->proto()->SkillEnable && hero->vnum != odo && ids.size() < 5) ids.push_back(id);
    }
    const auto before = make<Party>(1, ids);
    device.run(player.parties().SetParty(PARTY_TYPE::DUNGEON, 0, before));

    auto& party = open({.world = WORLD_TYPE::DUNGEON, .act = 1, .stage = 8});
    ASSERT_TRUE(party.guestButton->isShown());
    tap(*party.guestButton);
    for (int slot = 0; slot < 5; slot++) EXPECT_TRUE(shown(party).IsMyHero(slot)) << "nobody leaves unasked";
    boxes.confirms = [](auto&) { return false; };
    tap(*party.enterButton);
    wait(1);
    ASSERT_FALSE(loader()) << "the question is still open";
    ASSERT_EQ(boxes.shown.size(), 1u);
    tap(party.GetPartySlots()[2]->object());
    EXPECT_FALSE(party.guestButton->isShown());
    EXPECT_TRUE(shown(party).IsScenario(2));
    EXPECT_EQ(shown(party).COUNT(), 5);
    tap(*party.enterButton);
    for (int frame = 0; frame < 600 && !loader(); frame++) World::frame(1.0 / 60);
    EXPECT_EQ(*player.GetParty(PARTY_TYPE::DUNGEON, 0), *before);
}

// The guest cannot join a party with a lent hero of the same kind. So the player must not be asked whom to replace.
TEST_F(PartyRoad, AsksNobodyToRestForAGuestWhoseTwinIsLent) {
    device.run(player.social().GetGameFriendList());
    auto& party = open({.world = WORLD_TYPE::DUNGEON, .act = 1, .stage = 8});
    const auto guest = party.scenarioHeroes.front();
    const auto& lender = player.friendInfos->begin()->second;
    lender->leaderInfo->vnum = guest->vnum;
    TempPartyInfo& heroes = party.temp_parties[party.LastActivePartyIndex()];
    heroes.Clear();
    heroes.AddFriend(lender);
    for (auto& [id, hero] : *player.charInfo)
        if (hero->proto()->SkillEnable && hero->vnum / 10 != guest->vnum / 10 && heroes.COUNT() < 5) heroes.Add(hero);
    party.RefreshPartySlots();
    const auto& list = party.heroInv->heroInfos;
    const auto entry = std::ranges::find_if(list, [&](auto& one) {
        const HeroSlot* card = party.heroInv->GetViewSlot(one->key());
        return card && card->IS_SCENARIO();
    });
    ASSERT_NE(entry, list.end());
    tap(party.heroInv->GetViewSlot((*entry)->key())->object());
    EXPECT_FALSE(party.arriving);
    ASSERT_FALSE(boxes.shown.empty());
    EXPECT_EQ(boxes.shown.back().text, "Text_CannotAddToParty_Full");
}

TEST_F(PartyRoad, FillsThePlaceOfAGuestWhoHasLeft) {
    for (auto& [id, hero] : *player.charInfo) hero->star_rate = hero->level = 1;
    auto& party = open({.world = WORLD_TYPE::DUNGEON, .act = 2, .stage = 8});
    tap(*party.object().find("Strongest"));
    wait(0.5);
    int guests = 0;
    for (int slot = 0; slot < TempPartyInfo::slots; slot++) guests += shown(party).IsScenario(slot);
    EXPECT_EQ(guests, 2);
    tap(*party.enterButton);
    for (int frame = 0; frame < 600 && !loader(); frame++) World::frame(1.0 / 60);
    EXPECT_EQ(player.GetParty(PARTY_TYPE::DUNGEON, 0)->Count(), 5);
}

TEST_F(PartyRoad, ProposesAHealerAgainstMonsters) {
    const auto isHealer = [](auto& hero) { return hero && heals(*hero->proto()); };
    for (auto& [id, hero] : *player.charInfo)
        if (isHealer(hero)) hero->star_rate = 4, hero->level = 1; // too weak to be chosen for their strength
    for (const WORLD_TYPE world : {WORLD_TYPE::DUNGEON, WORLD_TYPE::ARENA_OFFENSE, WORLD_TYPE::GOLDENCAT}) {
        auto& party = open({.world = world, .act = 1, .stage = 1});
        party.OnStrongest(party.object().find("Strongest")->component<Button>());
        wait(0.5);
        EXPECT_EQ(shown(party).COUNT(), 5);
        EXPECT_EQ(std::ranges::count_if(shown(party).heroesInfo, isHealer), world == WORLD_TYPE::DUNGEON);
    }
}

TEST_F(PartyRoad, SavesTheDeckThatDefendsThePlayer) {
    auto& party = open({.world = WORLD_TYPE::ARENA_DEFENCE_DECK, .act = 1, .stage = 1});
    HeroSlot* hero = joiner(party);
    const int64_t id = hero->UID;
    tap(hero->object());
    tap(*party.ArenaPartySaveContainer);
    wait(2);
    EXPECT_EQ(boxes.shown.back().text, "Text_League_ArenaDeck_NotEnough");
    EXPECT_GT(player.GetParty(PARTY_TYPE::ARENA_DEFENCE)->GetPartySlot(id), 0);
    EXPECT_FALSE(findObject(PartyScreen::panel));
}

// In a series of repeated battles, the party screen starts the next one by itself if the player is not in the lobby.
TEST_F(PartyRoad, StaysHiddenWhileABattleRepeatsItself) {
    lobby().remove();
    setBattleRepeated(true);
    for (const bool isPressed : {false, true}) {
        Object* screen =
            PartyScreen::Open({.world = WORLD_TYPE::DUNGEON, .act = 1, .stage = 3, .bIgnoreAutoBattle = isPressed});
        for (int frame = 0; frame < 600 && !PartyScreen::IsReady(*screen); frame++) World::frame(1.0 / 60);
        PartyScript& party = *screen->component<PartyScript>();
        EXPECT_EQ(party.partyMainContainer->isShown(), isPressed);
        if (isPressed) continue;

        party.temp_parties[0].Clear(); // without heroes the next battle cannot begin
        boxes.confirms = [](const BoxText&) { return false; };
        party.OnEnterDungeon();
        wait(2);
        EXPECT_TRUE(party.partyMainContainer->isShown());
        EXPECT_FALSE(isBattleRepeated());
        setBattleRepeated(true);
    }
}

// After the death of the party, heroes who have not fought yet can go on with the battle.
TEST_F(PartyRoad, GivesABattleHeroesToGoOnWith) {
    Object& battleObject = World::make(Battle::battle_key);
    Battle& battle = battleObject.add<Battle>();
    ASSERT_EQ(Battle::Current(), &battle);
    battleObject.hide(); // hidden, so that the battle does not begin
    auto& info = World::make(EnterBattleInfo::objectName).add<EnterBattleInfo>();
    info.Act = 1;
    info.Stage = 3;
    battle.used_hero_ids = {player.GetParty(PARTY_TYPE::DUNGEON, 0)->slot0};
    setBattleRepeated(false);
    player.userinfo->cash = 0;
    // Heroes are offered even if the player has no crystals. The battle checks the price later.
    EXPECT_FALSE(Reserves::who(battle).empty());
    const std::vector<int64_t> fallen = battle.used_hero_ids;
    for (auto& [id, hero] : *player.charInfo) battle.used_hero_ids.push_back(id);
    EXPECT_TRUE(Reserves::who(battle).empty()) << "nobody is left";
    battle.used_hero_ids = fallen;
    const auto reserves = Reserves::who(battle);
    const auto answer = Battle::chooseNewParty(battle);
    ASSERT_TRUE(answer);
    wait(2);
    auto& party = *findObject(PartyScreen::panel)->component<PartyScript>();
    EXPECT_EQ(shown(party).COUNT(), static_cast<int>(reserves.size()));
    for (auto& hero : reserves) EXPECT_GE(shown(party).FindIndex(hero->id), 0) << "the question has named him";
    for (auto& entry : party.heroInv->heroInfos)
        if (HeroSlot* card = party.heroInv->GetViewSlot(entry->key()); card && card->UID == battle.used_hero_ids[0])
            party.OnHeroInventorySlotClick(card);
    EXPECT_EQ(shown(party).COUNT(), static_cast<int>(reserves.size())); // a dead hero cannot join again
    tap(*party.continueButton);
    wait(2);
    ASSERT_TRUE(answer->isChosen);
    EXPECT_EQ(answer->party->Count(), static_cast<int>(reserves.size()));
    EXPECT_FALSE(findObject(PartyScreen::panel));
    EXPECT_EQ(player.GetParty(PARTY_TYPE::DUNGEON, 0)->slot0, fallen[0])
        << "the next battle begins with those who fell";
}

// The player is not asked to pay for going on if his remaining heroes have no real chance.
TEST_F(PartyRoad, SendsNoReservesWithoutAChance) {
    Object& battleObject = World::make(Battle::battle_key);
    Battle& battle = battleObject.add<Battle>();
    ASSERT_EQ(Battle::Current(), &battle);
    battleObject.hide(); // hidden, so that the battle does not begin
    auto& info = World::make(EnterBattleInfo::objectName).add<EnterBattleInfo>();
    info.Act = 3;
    info.Stage = 8;
    info.difficult = DUNGEON_DIFFICULTY::HARD;
    for (const bool isStrong : {true, false}) {
        for (auto& [id, hero] : *player.charInfo) hero->star_rate = isStrong ? 6 : 1, hero->level = isStrong ? 40 : 1;
        EXPECT_EQ(Reserves::who(battle).empty(), !isStrong);
    }
}

// The tab with the saved parties, beside the player's list of heroes. The list calls OnHero() for the hero who is
// touched.
TEST_F(PartyRoad, EditsSavedPartiesOutsideOfBattles) {
    auto& tab = *clone(*loadTemplate("screens/heroes/parts/HeroParties"), *root).component<HeroPartyScript>();
    auto show = [&](PARTY_TYPE type) {
        tab.Initialize(type, 0);
        wait(1);
    };
    std::vector<Shared<CharacterInformation>> heroes;
    for (auto& [id, hero] : *player.charInfo) heroes.push_back(hero);
    show(PARTY_TYPE::DUNGEON);
    tab.OnHero(heroes[2]);
    tab.OnHero(heroes[0]); // removes the leader
    const Shared<Party> party = player.GetParty(PARTY_TYPE::DUNGEON, 0);
    EXPECT_EQ(party->GetPartySlotArr(), (std::array<int64_t, 8>{0, heroes[1]->id, heroes[2]->id}));
    EXPECT_EQ(party->leader, 1);
    int attack = 0;
    for (auto& sum : tab.partyScoreLabels) attack += toInt(sum->text);
    EXPECT_EQ(attack, heroes[1]->STAT()->ATK + heroes[2]->STAT()->ATK);
    tap(tab.leaderChangeBtn->object());
    tab.OnHero(heroes[2]);
    EXPECT_EQ(party->leader, 2);

    // The last hero of a defence cannot be removed.
    show(PARTY_TYPE::ARENA_DEFENCE);
    const Shared<Party> deck = player.GetParty(PARTY_TYPE::ARENA_DEFENCE, 0);
    *deck = Party();
    for (int i : {0, 1, 0, 1}) tab.OnHero(heroes[static_cast<size_t>(i)]);
    EXPECT_EQ(deck->Count(), 1);
    EXPECT_EQ(boxes.shown.back().text, "Text_Arena_DefenceDeck_NotEmpty");
}

TEST(WorkingParty, FollowsItsLeader) {
    auto hero = [](int64_t id, int leaderLevel) {
        auto made = make<CharacterInformation>();
        made->id = id;
        made->leader_level = leaderLevel;
        return made;
    };
    TempPartyInfo party{.leader = -1};
    party.heroesInfo[0] = hero(1, 0);
    party.heroesInfo[2] = hero(2, 3);
    party.RefreshLeader(5);
    EXPECT_EQ(party.leader, 2) << "who has a leader skill goes first";
    party.RemoveAt(2);
    party.RefreshLeader(5);
    EXPECT_EQ(party.leader, 0);

    // Slots are not unlocked from left to right: the first two have the indexes 1 and 3.
    TempPartyInfo few{.leader = -1};
    EXPECT_EQ(few.Add(hero(3, 1), 2), 1);
    EXPECT_EQ(few.Add(hero(4, 1), 2), 3);
    EXPECT_EQ(few.Add(hero(5, 1), 2), -1);
    few.RemoveAt(1);
    few.RefreshLeader(2);
    EXPECT_EQ(few.leader, 3);
}
